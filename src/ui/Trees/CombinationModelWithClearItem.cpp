/*
 * Adds a one-row model during construction, before a caller can add others, so that its entry
 * comes first in the combined list.
 */
#include "ui/Trees/CombinationModelWithClearItem.h"

#include "api/ItemRole.h"

CCombinationModelWithClearItem::CCombinationModelWithClearItem(QObject* parent)
    : CCombinationModel(parent)
{
    auto* entry = new QStandardItem(tr("Clear"));
    entry->setEditable(false);
    entry->setData(QStringLiteral("Clear"), ItemRole::SecondValue); // the same in every language
    auto* model = new QStandardItemModel(this);
    model->appendRow(entry);
    AddModel(model);
}
