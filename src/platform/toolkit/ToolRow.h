#pragma once

#include <QFrame>

namespace SentrelGUIToolkit {

// The row of buttons and fields above a list. It gives its layout the margins and spacing that all such rows have.
class CToolRow : public QFrame {
    Q_OBJECT

public:
    explicit CToolRow(QWidget* parent = nullptr);

protected:
    bool event(QEvent* event) override;
};

} // namespace SentrelGUIToolkit
