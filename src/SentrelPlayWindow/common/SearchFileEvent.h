#pragma once

#include "platform/replora/BaseSearchFile.h"

#include <QMetaType>

namespace SentrelPlayWindow {

// A notice of a search for recordings, copied for its way to the GUI thread.
class CSearchFileEvent {
public:
    enum Type : int { None = 0, Started = 1, Completed = 2, Failed = 3, Interrupted = 4 };

    CSearchFileEvent() = default;
    explicit CSearchFileEvent(const Replora::SearchState& state)
        : m_type(state.type >= state.Started && state.type <= state.Interrupted ? state.type + Started : None)
        , m_state(state)
    {
    }

    int GetType() const { return m_type; }
    int GetRequest() const { return m_state.request; }
    sentrel::CameraStruct GetCameraStruct() const { return m_state.camera; }
    int GetErrorModule() const { return m_state.errorModule; }
    int GetErrorCode() const { return m_state.errorCode; }

private:
    int m_type = None;
    Replora::SearchState m_state;
};

} // namespace SentrelPlayWindow

Q_DECLARE_METATYPE(SentrelPlayWindow::CSearchFileEvent)
