/*
 * Builds the rows of the alarm outputs and shows the state of each in its Operation cell. AddRow()
 * leaves that state to SetOff(), which a caller also uses later to change a row that exists.
 */
#include "ui/AlarmTools/AlarmControlModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Skin.h"

CAlarmControlModel::CAlarmControlModel(QObject* parent)
    : QStandardItemModel(parent)
{
    setHorizontalHeaderLabels({tr("Index"), tr("Device I/O"), tr("Nick Name"), tr("IP Address"), tr("Operation")});
    for (int column = 0; column < columnCount(); ++column)
        horizontalHeaderItem(column)->setTextAlignment(Qt::AlignLeft | Qt::AlignVCenter);
}

void CAlarmControlModel::AddRow(const AlarmOutRowStruct& output)
{
    QList<QStandardItem*> row;
    for (const QString& text : {QString::number(rowCount() + 1), output.Label, output.DeviceName, output.Address, {}}) {
        row.append(new QStandardItem(text));
        row.last()->setEditable(false);
    }
    // The other columns carry only text, so whoever needs the output or its device must ask this
    // cell.
    row[Operation]->setData(output.Output, ItemRole::AlarmOutputNo);
    row[Operation]->setData(output.DeviceID, ItemRole::DeviceId);
    appendRow(row);
    // Only after appendRow(), since SetOff() finds the cell by its row in the model.
    SetOff(rowCount() - 1, output.IsOff);
}

void CAlarmControlModel::SetOff(int row, bool isOff)
{
    constexpr int Darkness = 330; // per cent; the picture stays legible on it
    const QPixmap picture(
        isOff ? ":/Sentrel/Status/Images/System/Status/IOOff.png" : ":/Sentrel/Status/Images/System/Status/IOOn.png");
    QStandardItem& cell = *item(row, Operation);
    cell.setData(isOff, IsOffRole);
    cell.setData(picture, ItemRole::FirstButtonPixmap);
    cell.setData(isOff ? tr("Off") : tr("On"), ItemRole::FirstButtonText);
    // A factor of 330 divides the colour's brightness by 3.3.
    cell.setBackground(SentrelGUIToolkit::GetSkinColour(isOff ? "alarm" : "good").darker(Darkness));
}
