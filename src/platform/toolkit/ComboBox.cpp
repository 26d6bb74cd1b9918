#include "platform/toolkit/ComboBox.h"

namespace SentrelGUIToolkit {

CComboBox::CComboBox(QWidget* parent)
    : CPageWheel(parent)
{
}

void CComboBox::AddItem(const QString& text, const QString& tip, const QVariant& data)
{
    addItem(text, data);
    setItemData(count() - 1, tip, Qt::ToolTipRole);
}

} // namespace SentrelGUIToolkit
