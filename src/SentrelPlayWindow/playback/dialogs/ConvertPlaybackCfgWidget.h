/*
 * A dialog that takes three codes when built and gives the chosen three back in one signal.
 */
#pragma once

#include "SentrelPlayWindow/playback/dialogs/PlaybackOptionDialog.h"

#include <memory>

namespace Ui {
class CConvertPlaybackCfgWidgetUi;
}

namespace SentrelPlayWindow {

// The picture of converted playback, in the devices' codes.
class CConvertPlaybackCfgWidget : public CPlaybackOptionDialog {
    Q_OBJECT

public:
    CConvertPlaybackCfgWidget(QWidget* parent, int resolution, int bitRate, int frameRate);
    // Defined where the Ui class is complete, since unique_ptr needs the whole type to delete it.
    ~CConvertPlaybackCfgWidget() override;

signals:
    void SignalConvertPlaybackCfg(int resolution, int bitRate, int frameRate);

private:
    void OnClickedConfirmBtn() override;

    const std::unique_ptr<Ui::CConvertPlaybackCfgWidgetUi> m_ui;
};

} // namespace SentrelPlayWindow
