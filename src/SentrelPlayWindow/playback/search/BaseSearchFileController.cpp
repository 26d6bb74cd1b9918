/*
 * Carries the notices of a search from the library's thread to the GUI thread and turns them into
 * start, failure and completion signals. The observer emits an event, the queued connection
 * delivers it, and OnSearchFileEvent drops those of abandoned requests before it acts.
 */
#include "SentrelPlayWindow/playback/search/BaseSearchFileController.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Windows.h"

#include <QPointer>

namespace SentrelPlayWindow {

CBaseSearchFileController::CBaseSearchFileController(QObject* parent)
    : QObject(parent)
{
    // A queued connection can copy only argument types that the meta-object system knows.
    qRegisterMetaType<CSearchFileEvent>();
    connect(
        this, &CBaseSearchFileController::SignalSearchFileEvent, this, &CBaseSearchFileController::OnSearchFileEvent);
}

void CBaseSearchFileController::CObserver::UpdateSearchState(const Replora::SearchState& state)
{
    emit m_owner.SignalSearchFileEvent(CSearchFileEvent(state));
}

QWidget* CBaseSearchFileController::Window() const
{
    return SentrelGUIToolkit::GetParentWindow(this);
}

bool CBaseSearchFileController::Requested(bool accepted, const sentrel::ICamera* camera)
{
    m_isSearching = accepted;
    if (accepted)
        return true;
    if (camera)
        Modexa::ShowLastFailure(QString::fromStdString(camera->GetName()), {}, Window());
    // No notice will follow a refused request, so its signals are made here. The flag is already
    // false when receivers run.
    emit SignalSearchFileStart();
    emit SignalSearchFileFailed();
    return false;
}

void CBaseSearchFileController::OnSearchFileEvent(const CSearchFileEvent& event)
{
    const int type = event.GetType();
    // Events may still be queued when the next search begins. With 5 abandoned, those of requests
    // 4 and 5 are dropped and 6 passes.
    if (type == CSearchFileEvent::None || event.GetRequest() <= m_abandonedRequest)
        return;
    if (type == CSearchFileEvent::Started) {
        emit SignalSearchFileStart();
        return;
    }
    // Cleared before the signals, so that a receiver finds the search ended.
    m_isSearching = false;
    const bool hasFailed = type == CSearchFileEvent::Failed;
    if (hasFailed || event.GetErrorCode() != 0) {
        Modexa::Notices().ShowLastErrorInfo(
            Modexa::Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode()),
            QString::fromStdString(event.GetCameraStruct().CameraName),
            hasFailed ? QString() : tr("Some recordings may be missing."), Window());
    }
    if (hasFailed) {
        // A receiver may also destroy this controller, so the guard is tested before any member is
        // read.
        const QPointer guard = this;
        emit SignalSearchFileFailed();
        if (!guard || event.GetRequest() <= m_abandonedRequest) // a receiver has begun the next search
            return;
    }
    emit SignalSearchFileComplete();
}

} // namespace SentrelPlayWindow
