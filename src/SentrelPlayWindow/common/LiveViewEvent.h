#pragma once

#include "api/Id.h"
#include "platform/livora/PreviewObserver.h"

#include <QMetaType>

namespace SentrelPlayWindow {

// A notice of the preview library, copied for its way to the GUI thread.
class CLiveViewEvent {
public:
    using Type = Livora::PreviewState::Type;
    using enum Livora::PreviewState::Type;

    CLiveViewEvent() = default;
    explicit CLiveViewEvent(const Livora::PreviewState& state)
        : m_state(state)
    {
    }

    int GetType() const { return m_state.type; }
    sentrel::ID GetCameraID() const { return m_state.cameraId; }
    std::string GetText() const { return m_state.text; }
    int GetErrorModule() const { return m_state.errorModule; }
    int GetErrorCode() const { return m_state.errorCode; }

private:
    Livora::PreviewState m_state;
};

} // namespace SentrelPlayWindow

Q_DECLARE_METATYPE(SentrelPlayWindow::CLiveViewEvent)
