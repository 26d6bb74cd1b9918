#pragma once

#include "logical/Entity/Group.h"
#include "ui/Base/BaseFrame.h"

#include <array>
#include <memory>

namespace Ui {
class CRecordSchedule;
}

namespace Sentrel {

class CEncoderPart;
class CScheduleSave;
class CServerPart;
struct DeviceFacts;

// The page on which the operator sets when a camera records and takes snapshots, on its device and on a storage server.
class CRecordSchedule : public CBaseFrame {
    Q_OBJECT

public:
    explicit CRecordSchedule(QWidget* parent);
    ~CRecordSchedule() override;

    static PageIdentity GetIdentity();
    void OnUserLogin() override;
    bool IsBusy() override; // offers to save, and is never busy

    sentrel::ID GetCameraID() const { return m_cameraID; } // of the one that is shown
    bool IsModified() const;

protected:
    void showEvent(QShowEvent* event) override;

private:
    void ReadAgain();
    void FollowDevice();
    void FollowTreeSoon();
    void OnTreeIndexChanged();
    void ClearUi();
    void Load(const sentrel::CCamera& camera, const DeviceFacts& lastDevice);
    void UpdateControlsEnabled();
    void OnSupportDeviceTypeUpdated();
    bool HasEdits() const;
    void OfferSave();
    void OnBtnSaveClicked();
    void ReadInsteadOfSave(const sentrel::CCamera& camera);
    void FinishSave(const CScheduleSave& save, QStringList failures);
    void TellFailures(const QStringList& failures); // a line each
    void OnCopyto();
    bool HasToCopy(const std::array<bool, 3>& items);

    const std::unique_ptr<Ui::CRecordSchedule> m_ui;
    CEncoderPart* m_encoder;
    CServerPart* m_server;
    sentrel::ID m_cameraID;
    std::string m_cameraName;
    QString m_trouble; // what a notice tells about the camera
    bool m_isOutdated = false; // the camera's schedule may have been set elsewhere
    bool m_isWorking = false; // in a question or a save, whose dialog may have closed already
    sentrel::NodeList<sentrel::CCamera> m_copyTargets; // for the next save
    std::array<bool, 3> m_copyItems{};
};

} // namespace Sentrel
