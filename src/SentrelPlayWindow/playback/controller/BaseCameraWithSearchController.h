#pragma once

#include "SentrelPlayWindow/playback/controller/BaseCameraPlaybackController.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

namespace SentrelPlayWindow {

// A playback together with the searches for its recordings and its tags. It owns neither, and either may be missing.
class CBaseCameraWithSearchController : public CBaseCameraPlaybackController {
    Q_OBJECT

public:
    using CBaseCameraPlaybackController::CBaseCameraPlaybackController;

    void SetSearchFileController(CBaseSearchFileController* files) { m_pSearchFileController = files; }
    CBaseSearchFileController* GetSearchFileController() const { return m_pSearchFileController; }
    void SetSearchLabelController(CSearchPlaybackLabelFileController* labels) { m_pSearchLabelController = labels; }
    CSearchPlaybackLabelFileController* GetSearchLabelController() const { return m_pSearchLabelController; }

    void DisableParams() override
    {
        CBaseCameraPlaybackController::DisableParams();
        if (m_pSearchLabelController)
            m_pSearchLabelController->Clear();
        if (m_pSearchFileController)
            m_pSearchFileController->Clear();
    }

private:
    QPointer<CBaseSearchFileController> m_pSearchFileController;
    QPointer<CSearchPlaybackLabelFileController> m_pSearchLabelController;
};

} // namespace SentrelPlayWindow
