#pragma once

#include "ui/Groups/DeviceElementRow.h"

#include <QCoreApplication>

class QWidget;

// Puts elements of devices into one group, gives them their default linkage and tells the outcome in one notice.
// A limit ends the run; what came in before it stays. GUI thread.
class CElementImport {
    Q_DECLARE_TR_FUNCTIONS(CElementImport)

public:
    enum Source { Selection, WholeDevice };

    // The index is the place of the first new element, -1 the group's end.
    CElementImport(sentrel::ID groupId, int index, Source source, QWidget* widget);

    // True when nothing failed; an element that the group holds already is no failure. No rows, no notice.
    bool ImportCameras(const DeviceElementRows& rows) const;
    bool ImportAlarmInputs(const DeviceElementRows& rows) const;
    bool ImportDecodeOutputs(const DeviceElementRows& rows) const;

private:
    struct Kind;
    struct Outcome;

    bool Import(const DeviceElementRows& rows, const Kind& kind) const;
    Outcome AddAll(const DeviceElementRows& rows, const Kind& kind) const;

    const sentrel::ID m_groupId;
    const int m_index;
    const Source m_source;
    QWidget* const m_widget;
};
