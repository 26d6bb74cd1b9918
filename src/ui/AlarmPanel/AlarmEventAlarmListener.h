#pragma once

#include "platform/toolkit/Singleton.h"

#include <QObject>

// Finds the source of each alarm and the reaction that is set there. GUI thread.
class CAlarmEventAlarmListener : public QObject, public SentrelGUIToolkit::CUiSingleton<CAlarmEventAlarmListener> {
    Q_OBJECT

public:
    CAlarmEventAlarmListener();

signals:
    // A CAlarmInfoEvent that lives during the emission.
    void SignalAlarmInfoEvent(QObject* event);

private:
    void OnClientAlarmEvent(QObject* object);
};
