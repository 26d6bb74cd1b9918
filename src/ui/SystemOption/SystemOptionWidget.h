#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>
#include <vector>

class QComboBox;

namespace Modexa {
struct MailOutcome;
}

namespace Ui {
class CSysOptWidget;
}

namespace Sentrel {
class CBaseSysOpt;
class CSysOptEmailSettings;
} // namespace Sentrel

// The client's own settings. The page objects load, check and save; the dialog decides when, asks before edits are
// lost, and tells the outcome. Every showing reads the user's right and the stores anew.
class CSystemOptionWidget : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    enum Page { General, File, KeyboardAndJoystick, AlarmSound, Email };

    CSystemOptionWidget(QWidget* parent, int initialPage);
    ~CSystemOptionWidget() override;

    bool CanModify() const; // by the rights of now

    void setVisible(bool visible) override;
    void reject() override { OnClose(); } // the close button and Escape

signals:
    void SignalDisplayScaleChanged();

public slots:
    void OnClickSytemOption(int row);
    void OnBtnMotionClicked();
    void OnBtnVideoClicked();
    void OnBtnAlarmClicked();
    void OnBtnDeviceClicked();
    void OnBtnTestEmailClicked();
    void OnChkAutoSyncTime();
    void OnDefault();
    void OnSave();
    void OnClose();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    enum Occasion { Working, Closing };

    void ConnectForm();
    void ShowIntroductions();
    void ShowRight();
    bool RequireRight(); // tells when it is missing
    void LoadPage(int row);
    void LoadAllPages();
    void GoToPage(int row);
    bool OnListKey(const QKeyEvent& key);
    Sentrel::CBaseSysOpt& GetShownPage() const;
    Sentrel::CSysOptEmailSettings& GetEmailPage() const;
    bool MayLeavePage(Occasion occasion);
    bool SaveAndPrompt(Sentrel::CBaseSysOpt& page, Occasion occasion); // false: it failed
    static QString GetVideoFolderNote();
    void TestSound(const QComboBox& box);
    Modexa::MailOutcome SendTestMail();

    const std::unique_ptr<Ui::CSysOptWidget> m_ui;
    std::vector<std::unique_ptr<Sentrel::CBaseSysOpt>> m_pages; // by Page
};
