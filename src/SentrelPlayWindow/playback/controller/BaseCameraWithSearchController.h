/*
 * Ties a playback to two searches that live elsewhere, so that ending the playback also empties
 * their results. Other code sets the searches and reads them back through here.
 */
#pragma once

#include "SentrelPlayWindow/playback/controller/BaseCameraPlaybackController.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

namespace SentrelPlayWindow {

// A playback together with the searches for its recordings and its tags. It owns neither, and either may be missing.
class CBaseCameraWithSearchController : public CBaseCameraPlaybackController {
    Q_OBJECT

public:
    using CBaseCameraPlaybackController::CBaseCameraPlaybackController;

    void SetSearchFileController(CBaseSearchFileController* files) { m_searchFileController = files; }
    CBaseSearchFileController* GetSearchFileController() const { return m_searchFileController; }
    void SetSearchLabelController(CSearchPlaybackLabelFileController* labels) { m_searchLabelController = labels; }
    CSearchPlaybackLabelFileController* GetSearchLabelController() const { return m_searchLabelController; }

    // The base goes first, so the playback is reset before the results it was fed from are
    // cleared. A search that isn't set is skipped.
    void DisableParams() override
    {
        CBaseCameraPlaybackController::DisableParams();
        if (m_searchLabelController)
            m_searchLabelController->Clear();
        if (m_searchFileController)
            m_searchFileController->Clear();
    }

private:
    // Both pointers turn null by themselves when the search object is destroyed, which is why a
    // null check before use is enough.
    QPointer<CBaseSearchFileController> m_searchFileController;
    QPointer<CSearchPlaybackLabelFileController> m_searchLabelController;
};

} // namespace SentrelPlayWindow
