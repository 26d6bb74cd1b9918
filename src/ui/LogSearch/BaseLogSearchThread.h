#pragma once

#include "ui/LogSearch/LogRows.h"

#include <QThread>

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <optional>

namespace ErrorMsg {
enum Type : int { SearchFailed = 0, NoResult = 1, NoResource = 2, TooMany = 3, TooSlow = 4 };
}
Q_DECLARE_METATYPE(ErrorMsg::Type)

// A search that hands its rows over page by page, and waits after each until the receiver has taken it in.
// The destructor of the last class in line calls StopAndWait.
class CBaseLogSearchThread : public QThread {
    Q_OBJECT

public:
    static constexpr std::size_t MaxRows = 90000;

    bool Start(); // false while a search runs
    void Stop(); // SignalOver still comes
    void NextPage();

signals:
    // The receiver owns the rows. The counts are of the batch that the page belongs to.
    void SignalSetInfoToView(const QList<SentrelGUIToolkit::CTreeViewItem*>& rows, int delivered, int total);
    // After the last page, unless rows were found and all are delivered.
    void SignalSetErrorMsgToView(ErrorMsg::Type code);
    void SignalOver();

protected:
    virtual std::optional<ErrorMsg::Type> Search() = 0;

    bool IsStopped() const { return m_isStopped; }
    void HandOver(OwnedLogRows batch);
    void StopAndWait();

private:
    void run() final;

    std::atomic<bool> m_isStopped = false;
    std::atomic<bool> m_isPageTaken = false;
    std::mutex m_mutex;
    std::condition_variable m_answered;
};
