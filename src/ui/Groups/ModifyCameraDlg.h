#pragma once

#include "logical/Entity/Group.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class CModifyCameraDlg;
}

// Edits how a camera's video is fetched, and stores that itself, also for the cameras chosen under "Copy to ...".
// The name is only edited here: the caller applies it when the dialog is accepted and the name was changed.
// What the operator leaves as it is stays as others set it meanwhile.
class CModifyCameraDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CModifyCameraDlg(QWidget* parent);
    ~CModifyCameraDlg() override;

    void SetCameraName(const QString& name);
    QString GetCameraName() const; // trimmed
    bool IsRenamed() const { return GetCameraName() != m_shownName; }
    void SetCamera(const Rivet::CScopedRefptr<sentrel::CCamera>& camera);

public slots:
    void OnOKBtnClicked();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    struct Connection {
        int Protocol = 0;
        int StreamType = 0;
        int ServerID = -1; // the stream-media server that relays the video
        QString Key;

        bool operator==(const Connection&) const = default;
    };

    void SetUpServerChoice();
    void OnUseSMSCheckStateChanged();
    void OnSMSMgrBtnClicked();
    void OnCopytoClicked();
    bool MayConfigure(const sentrel::CCamera& camera);
    Connection ReadForm() const;
    bool Write(sentrel::CCamera& camera, const Connection& form) const;
    QStringList WriteAll(const Connection& form);

    const std::unique_ptr<Ui::CModifyCameraDlg> m_ui;
    const bool m_offersServers;
    Rivet::CScopedRefptr<sentrel::CCamera> m_camera;
    sentrel::NodeList<sentrel::CCamera> m_targets; // until the next confirm
    QString m_shownName;
    Connection m_saved;
};
