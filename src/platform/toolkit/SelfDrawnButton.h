#pragma once

#include <QButtonGroup>
#include <QWidget>

namespace SentrelGUIToolkit {

// A row of buttons, of which one is down.
class CSelfDrawnButton : public QWidget {
    Q_OBJECT

public:
    explicit CSelfDrawnButton(QWidget* parent = nullptr);

    void SetTextList(const QStringList& texts); // a button for each; none is down
    void SetCurrentIndex(int index); // one that doesn't exist changes nothing
    int GetCurrentIndex() const { return m_buttons.checkedId(); }

private:
    QButtonGroup m_buttons;
};

} // namespace SentrelGUIToolkit
