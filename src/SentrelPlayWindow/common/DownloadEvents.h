#pragma once

#include "platform/replora/DownloadState.h"

// The two notices of a download, copied for their way to the GUI thread. No window of this client downloads.
namespace SentrelPlayWindow {

template <class State> class CBaseDownloadEvent {
public:
    CBaseDownloadEvent() = default;
    explicit CBaseDownloadEvent(const State& state)
        : m_state(state)
    {
    }

    int GetType() const { return m_state.type >= 0 && m_state.type <= Replora::LastDownloadType ? m_state.type : 0; }
    sentrel::CameraStruct GetCameraStruct() const { return m_state.camera; }
    int GetParam1() const { return m_state.param1; }
    int GetParam2() const { return m_state.param2; }
    std::string GetText() const { return m_state.text; }
    std::int64_t GetBeginTime() const { return m_state.beginTime; }
    std::int64_t GetEndTime() const { return m_state.endTime; }
    int GetErrorModule() const { return m_state.errorModule; }
    int GetErrorCode() const { return m_state.errorCode; }

protected:
    State m_state;
};

// For plug-ins; the client itself has no use for it.
class CPlaybackDownloadEvent : public CBaseDownloadEvent<Replora::DownloadState> {
public:
    using CBaseDownloadEvent::CBaseDownloadEvent;

    std::string GetText0() const { return {}; } // no notice has it
    std::string GetText2() const { return m_state.text2; }
    std::string GetText3() const { return m_state.text3; }
};

// Likewise.
class CEventDownloadEvent : public CBaseDownloadEvent<Replora::EventDownloadState> {
public:
    using CBaseDownloadEvent::CBaseDownloadEvent;

    int GetParam3() const { return m_state.value2; } // the later one first
    int GetParam4() const { return m_state.value1; }
    std::string GetText2() const { return {}; } // no notice has it
};

} // namespace SentrelPlayWindow
