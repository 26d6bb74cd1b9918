#pragma once

#include "platform/toolkit/WaitWatcher.h"

#include <QWidget>

// Many changes behind the wait dialog. Groups and cameras change on the GUI thread only, and each change waits for the
// disk: so that thread gets one at a time, in the list's order, and paints in between.
template <class List, class Change> void ChangeEach(const List& list, const Change& change, QWidget* parent)
{
    const auto handOver = [&] {
        for (const auto& entry : list)
            QMetaObject::invokeMethod(parent, [&] { change(entry); }, Qt::BlockingQueuedConnection);
    };
    SentrelGUIToolkit::CWaitWatcher::RunAndWait(handOver, parent, QObject::tr("Processing..."));
}
