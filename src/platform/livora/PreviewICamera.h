#pragma once

#include "platform/livora/BasePreview.h"

namespace Livora {

class CPreviewICamera : public CBasePreview {
public:
    // The camera of the next start, or null. Neither a stop nor a failed start changes it.
    bool SetParam(sentrel::ICamera* camera)
    {
        m_nextCamera = camera;
        return true;
    }
    sentrel::ICamera* GetPreviewCamera() const { return m_nextCamera; }
};

} // namespace Livora
