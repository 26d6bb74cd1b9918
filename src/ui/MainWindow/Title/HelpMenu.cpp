/*
 * Builds the help menu and saves the choice of language or skin. A chosen language is only written
 * to the configuration, so the running client keeps its own and the check mark stays with that.
 * The number in each language action's data links the parts: it selects the picture, is compared
 * with the present language and is what gets saved.
 */
#include "ui/MainWindow/Title/HelpMenu.h"

#include "api/LanguageType.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/ErrorText.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"
#include "ui/Base/ClientPropertyMgr.h"
#include "ui/MainWindow/Title/AboutDialog.h"
#include "ui/MainWindow/Title/Guide/GuideDlg.h"

#include <QActionGroup>
#include <QDesktopServices>

using namespace SentrelGUIToolkit;
using Modexa::CClientConfigManager;

namespace Sentrel {

namespace {

// In the order of the languages' numbers.
constexpr std::array LanguagePictures{"English", "Chinese", "Greek", "Dutch", "Czech", "Slovak", "French", "Italian",
    "Russian", "Korean", "Thai", "Traditional_Chinese", "Malaysia", "Hebrew", "Bulgarian", "Portuguese", "Spainish",
    "Polish", "Hungarian", "German", "Croatian", "Finnish", "Vietnamese", "Japanese", "Turkish"};
// The language number indexes this table, so a language added without a picture must stop the
// build.
static_assert(LanguagePictures.size() == LanguageCodes.size());

QString PicturePath(const QString& name)
{
    return QString(":/Sentrel/Menu/Images/System/Menu/%1.png").arg(name);
}

} // namespace

CHelpMenu::CHelpMenu(QWidget* parent)
    : CMenu(tr("&Help"), parent)
    , m_languages(new QActionGroup(this))
{
    addAction(GetIcon(PicturePath("Guide")), tr("Open Guide"), this, &CHelpMenu::OnOpenGuide);
    addAction(GetIcon(PicturePath("About")), tr("About"), this, &CHelpMenu::OnAbout);
    AddLanguages();
    // This signal comes from a user's choice and not from setChecked(), so CheckCurrentLanguage()
    // can move the mark without starting a change of language.
    connect(m_languages, &QActionGroup::triggered, this, &CHelpMenu::OnLanguageTriggered);
}

void CHelpMenu::AddLanguages()
{
    auto* menu = new CLanguageMenu(tr("Language"), this);
    menu->setIcon(GetIcon(PicturePath("Language")));
    for (const int language : CUiSingleton<CClientConfigManager>::Instance()->GetClientLanguages()) {
        // The numbers come from the configuration. With 25 pictures, 0 to 24 get an entry, while
        // -1 or 25 would read outside the table and is skipped.
        if (language < 0 || language >= int(LanguagePictures.size()))
            continue;
        QAction* action = menu->AddLanguageAction(QPixmap(PicturePath(LanguagePictures[std::size_t(language)])));
        action->setData(language);
        action->setCheckable(true);
        m_languages->addAction(action);
    }
    addMenu(menu);
    CheckCurrentLanguage();
}

void CHelpMenu::CheckCurrentLanguage()
{
    const int current = CUiSingleton<CClientPropertyMgr>::Instance()->GetLanguage();
    for (QAction* action : m_languages->actions()) {
        // The group is exclusive by default, so checking this action also clears the one that was
        // clicked. If the present language has no entry, no mark is changed.
        if (action->data().toInt() == current)
            action->setChecked(true);
    }
}

void CHelpMenu::OnOpenGuide()
{
    // The dialog is a temporary that dies when exec() returns, and that is when the borrowed page
    // goes back to its window.
    CGuideDlg(GetParentWindow(this)).exec();
}

void CHelpMenu::OnAbout()
{
    CAboutDialog(GetParentWindow(this)).exec();
}

void CHelpMenu::OnOpenUserManual()
{
    const QString path = GetTargetPathFile("Sentrel User Manual.pdf");
    // A missing file and a system that cannot open it lead to the same notice.
    if (!QFile::exists(path) || !QDesktopServices::openUrl(QUrl::fromLocalFile(path)))
        Modexa::Notices().ShowFailure(tr("Cannot find the user manual."), this);
}

void CHelpMenu::OnSkinTriggered(const QAction* action)
{
    // Success is silent, and a null action is ignored.
    if (action
        && !CUiSingleton<CClientConfigManager>::Instance()->SaveConfigXml(
            CClientConfigManager::Skin, action->data().toString()))
        Modexa::ShowLastFailure(action->text(), tr("The skin could not be changed."), nullptr);
}

// It takes effect at the next start, so the mark stays where it is.
void CHelpMenu::OnLanguageTriggered(const QAction* action)
{
    // Qt has already moved the mark to the clicked entry. Putting it back first keeps it right on
    // each of the early returns below.
    CheckCurrentLanguage();
    if (!Modexa::Controller().CheckOtherOperRight(sentrel::Permission::CloseSoftware, this, Modexa::ShowNotice))
        return;
    const int language = action->data().toInt();
    if (language == CUiSingleton<CClientPropertyMgr>::Instance()->GetLanguage())
        return;
    // Only the answer 1 goes on to save; any other leaves the configuration as it is.
    if (CWarningDlg::CheckMessageInfo(tr("Information"),
            tr("Switch Language will take effect after rebooting, do you want to continue?"), GetParentWindow(this),
            CWarningDlg::OpensOnYes)
        != 1)
        return;
    if (CUiSingleton<CClientConfigManager>::Instance()->SaveConfigXml(
            CClientConfigManager::Language, QString::number(language)))
        Modexa::Notices().ShowSuccess(tr("Switch Language succeeded."), nullptr);
    else
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            tr("Switch Language failed!") + u'\n' + Modexa::GetLastErrorText(), nullptr);
}

} // namespace Sentrel
