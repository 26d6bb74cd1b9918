#pragma once

#include "platform/toolkit/LineEdits.h"

// One e-mail address. It takes no ";", typed, pasted or dropped: stored receivers are separated by it.
class CEmailEdit : public SentrelGUIToolkit::CLineEdit {
    Q_OBJECT

public:
    explicit CEmailEdit(QWidget* parent = nullptr);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    void RemoveSeparators();
};
