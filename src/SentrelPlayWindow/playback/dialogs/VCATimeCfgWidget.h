#pragma once

#include "SentrelPlayWindow/playback/dialogs/PlaybackOptionDialog.h"

#include <memory>

namespace Ui {
class CVCATimeCfgWidgetUi;
}

namespace SentrelPlayWindow {

// How the playback of a smart search treats video with and without hits. Times are seconds, a speed is 2 to that power.
class CVCATimeCfgWidget : public CPlaybackOptionDialog {
    Q_OBJECT

public:
    CVCATimeCfgWidget(QWidget* parent, int preTime, int postTime, int nonRelatedSpeed, int relatedSpeed, bool skip);
    ~CVCATimeCfgWidget() override;

signals:
    void SignalSetVCATimeCfg(int preTime, int postTime, int nonRelatedSpeed, int relatedSpeed, bool skip);

private:
    void OnClickedConfirmBtn() override;

    const std::unique_ptr<Ui::CVCATimeCfgWidgetUi> m_ui;
};

} // namespace SentrelPlayWindow
