#pragma once

#include "platform/toolkit/ItemViewDelegate.h"
#include "platform/toolkit/LineEdits.h"

namespace Sentrel {

// Edits the shortcuts: by a list of keys, or, in a cell that has one of these roles, by pressing the key.
class CKeyboardTableDelegate : public SentrelGUIToolkit::CTableDelegate {
    Q_OBJECT

public:
    enum Role : int { TakesKeyboardKey = 1033, TakesJoystickKey = 1034 };

    using CAbstractItemViewDelegate::CAbstractItemViewDelegate;

    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
};

// Both show the name of the shortcut that is pressed.
class CKeyboardLineEdit : public SentrelGUIToolkit::CLineEdit {
    Q_OBJECT

public:
    CKeyboardLineEdit(QWidget* parent, const QString& text);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

class CJoystickLineEdit : public SentrelGUIToolkit::CLineEdit {
    Q_OBJECT

public:
    CJoystickLineEdit(QWidget* parent, const QString& text);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

} // namespace Sentrel
