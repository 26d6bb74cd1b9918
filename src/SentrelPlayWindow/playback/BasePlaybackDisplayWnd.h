#pragma once

#include "SentrelPlayWindow/playback/BasePlayDisplayWnd.h"
#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"

#include <ctime>

namespace SentrelPlayWindow {

class CBaseCameraPlaybackController;
class CSearchPlaybackLabelFileController;

// Carries out the commands of the playback menu, with its controller and the playback dialogs.
class CBasePlaybackDisplayWnd : public CBasePlayDisplayWnd {
    Q_OBJECT

public:
    CBasePlaybackDisplayWnd(CPlaybackMenuManager* menu, QWidget* parent);
    explicit CBasePlaybackDisplayWnd(QWidget* parent);

    void SetController(CBasePlaybackController* controller) override;
    virtual void SetPlaybackMenu(CPlaybackMenuManager* menu);

    void GetVCATimeCfg(int& preTime, int& postTime, int& nonRelatedSpeed, int& relatedSpeed, bool& skip) const;

public slots:
    void OnBasePlaybackDisplayMenu(const SentrelPlayWindow::PlaybackMenuParam& param);
    void OnAddCustomTag(const QString& time, const QString& name);
    void OnSetPlaybackTime(time_t time);
    void OnSetConvertPlaybackCfg(int resolution, int bitRate, int frameRate);
    void OnSetVCATimeCfg(int preTime, int postTime, int nonRelatedSpeed, int relatedSpeed, bool skip);

protected:
    void paintEvent(QPaintEvent* event) override;

    CBaseCameraPlaybackController* GetCameraController() const;

private:
    // In the devices' codes.
    struct ConvertSettings {
        int resolution = 255; // automatic
        int bitRate = 23; // 2048 Kbps
        int frameRate = 0; // all pictures
    };
    struct VCASettings {
        int preTime = 5, postTime = 5; // seconds
        int nonRelatedSpeed = 3, relatedSpeed = 0; // 2 to this power
        bool skip = false;
    };

    CSearchPlaybackLabelFileController* GetLabelController() const;
    void Play(CBaseCameraPlaybackController& controller, int entry);
    void AddTag(time_t time, const QString& name);
    void AddCustomTag(CBaseCameraPlaybackController& controller);
    void EditTags();
    void OnEditTagActionChanged();
    void ConfigureConvertPlayback();
    void ConfigureVCA();
    void PrintSnapshot(CBaseCameraPlaybackController& controller);
    void EmailSnapshot(CBaseCameraPlaybackController& controller);

    QPointer<CPlaybackMenuManager> m_playbackMenu;
    QPointer<QWidget> m_editTagDialog;
    ConvertSettings m_convert;
    VCASettings m_vca;
};

} // namespace SentrelPlayWindow
