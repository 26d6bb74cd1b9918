#pragma once

#include "ui/LogSearch/LogTypeText.h"

// The words for the numbers in the client's own logs; empty for an unknown one. Any thread.

namespace LogKind {
enum : int { Alarm = 0, Operation = 1, System = 2 };
}

QString GetAlarmLogTypeText(int type);
QString GetOperationLogTypeText(int type);
QString GetSystemLogTypeText(int type);
QString GetServerTypeText(int type);
QString GetObjectTypeText(int type);

bool GetLogKindName(QString& name, int kind); // an unknown kind leaves the name as it is
void GetLogKindFromName(int& kind, const QString& name); // by the untranslated name; -1 for any other
QString GetLogKindText(int kind);

std::vector<LogTypeFamily> GetLocalLogFamilies();
