/*
 * Fills the about box with the version and, unless the client's version type is 1, the maker's
 * contact details. The constructor does all the set-up; what can change afterwards is the log
 * switch behind the logo.
 */
#include "ui/MainWindow/Title/AboutDialog.h"

#include "platform/modexa/ClientConfigManager.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Singleton.h"

#include "ui_AboutDialog.h"

#include <QToolButton>

namespace {

constexpr int WithoutMaker = 1;

}

CAboutDialog::CAboutDialog(QWidget* parent)
    : CBaseDialog(parent, false, true, true, false, true)
{
    // The form object only points to the widgets. They belong to the dialog's widget tree, so they
    // outlive this local variable.
    Ui::AboutDialogClass form;
    form.setupUi(GetSetUpUiWidget());
    SetTitle(tr("About"));
    GetCloseBtn()->setVisible(true);
    form.m_pLogoLabel->setPixmap(QPixmap(":/Sentrel/Title/Images/System/Title/EyeAbout.png"));
    form.label_8->setText(QCoreApplication::applicationVersion() + " " SENTREL_BUILD_TAG);

    const bool hasMaker =
        SentrelGUIToolkit::CUiSingleton<Modexa::CClientConfigManager>::Instance()->GetVersionType() != WithoutMaker;
    for (QLabel* label : {form.m_pTelLabel, form.m_pTelContent, form.m_pEmailLabel, form.m_pEmailContent,
             form.m_pHomePageLabel, form.m_pHomePageContent, form.m_pRightsLabel})
        label->setVisible(hasMaker);
    resize(520, hasMaker ? 300 : 200);

    form.m_pOkBtn->setFocus();
    connect(form.m_pOkBtn, &QPushButton::clicked, this, &CAboutDialog::accept);
    connect(form.m_pLogoLabel, &SentrelGUIToolkit::CLabel::SignalDoubleClicked, this,
        &CAboutDialog::OnDoubleClickedAboutLogo);
}

void CAboutDialog::OnDoubleClickedAboutLogo()
{
    // The switch starts at off in each new dialog, so the first double click there passes 3 to the
    // SDK, the second 0.
    m_sdkLog = !m_sdkLog;
    const std::string folder = (SentrelGUIToolkit::GetTargetPath() + "log/talviksdk/").toStdString();
    TALV_SetLogToFile(m_sdkLog ? 3 : 0, folder.c_str(), 1);
}
