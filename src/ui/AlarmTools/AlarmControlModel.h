#pragma once

#include <QStandardItemModel>

struct AlarmOutRowStruct {
    QString Label;
    QString DeviceName;
    QString Address;
    int Output = 0;
    int DeviceID = -1;
    bool IsOff = true;
};

// Alarm outputs, one a row. The column Operation is the switch and tells which output it is.
class CAlarmControlModel : public QStandardItemModel {
    Q_OBJECT

public:
    enum Column { Number, Label, DeviceName, Address, Operation };
    static constexpr int IsOffRole = 32;

    explicit CAlarmControlModel(QObject* parent = nullptr);

    void AddRow(const AlarmOutRowStruct& output);
    void SetOff(int row, bool isOff);
};
