/*
 * Picks the editor for a shortcut cell by the role that the cell carries, and provides the two
 * editors that turn a pressed key into its name. They are read-only, so typed characters do not
 * enter the text, and a key they do not know leaves the former name in place.
 */
#include "ui/SystemOption/KeyboardTableDelegate.h"

#include <QDebug>
#include <QKeyEvent>

namespace Sentrel {

QWidget* CKeyboardTableDelegate::createEditor(
    QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    if (!index.isValid())
        return nullptr;
    // Only the presence of the role counts: a stored false chooses this editor as well.
    if (index.data(TakesKeyboardKey).isValid())
        return new CKeyboardLineEdit(parent, index.data().toString());
    if (index.data(TakesJoystickKey).isValid())
        return new CJoystickLineEdit(parent, index.data().toString());
    return CAbstractItemViewDelegate::createEditor(parent, option, index);
}

CKeyboardLineEdit::CKeyboardLineEdit(QWidget* parent, const QString& text)
    : CLineEdit(parent)
{
    setReadOnly(true);
    setText(text);
}

void CKeyboardLineEdit::keyPressEvent(QKeyEvent* event)
{
    static const QHash<int, QString> names = {{Qt::Key_Minus, "-"}, {Qt::Key_Equal, "+"}, {Qt::Key_Home, "Home"},
        {Qt::Key_End, "End"}, {Qt::Key_PageUp, "Page Up"}, {Qt::Key_PageDown, "Page Down"},
        {Qt::Key_Print, "Print Screen"}};
    // Ctrl must be the sole modifier. Qt marks keypad keys with a modifier of their own, so keypad
    // digits are passed over too.
    if (event->modifiers() != Qt::ControlModifier)
        return;
    const int key = event->key();
    qDebug() << key;
    const QString name = key >= Qt::Key_0 && key <= Qt::Key_9 ? QString::number(key - Qt::Key_0) : names.value(key);
    if (!name.isEmpty())
        setText("Ctrl + " + name);
}

CJoystickLineEdit::CJoystickLineEdit(QWidget* parent, const QString& text)
    : CLineEdit(parent)
{
    setReadOnly(true);
    setText(text);
}

void CJoystickLineEdit::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_PageUp)
        setText(event->modifiers() == Qt::ControlModifier ? "Ctrl + Page Up" : "Page Up");
}

} // namespace Sentrel
