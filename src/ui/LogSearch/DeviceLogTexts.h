#pragma once

#include "ui/LogSearch/LogTypeText.h"

// The words for the numbers in a device's log; empty for an unknown one. Any thread.

QString FormatDvrTimeText(int year, int month, int day, int hour, int minute, int second);
QString GetRemoteLogMajorTypeText(int major);
QString GetRemoteLogMinorTypeText(int major, int minor);

QString GetRemoteAlarmMinorTypeText(int minor);
QString GetRemoteExceptionMinorTypeText(int minor);
QString GetRemoteOperationMinorTypeText(int minor);
QString GetRemoteInformationMinorTypeText(int minor);

std::vector<LogTypeFamily> GetDeviceLogFamilies();
