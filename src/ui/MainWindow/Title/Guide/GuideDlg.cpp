/*
 * Runs the guide: a home page that presents features, then set-up steps on real pages. GoTo() is
 * the one place that changes the step, and it derives the visible page, the buttons and the step
 * bar from the number. Step 0 is the home page, so step n is found at index n - 1 of m_steps.
 * Before a step is left, LeaveStep() gives its page a chance to react.
 */
#include "ui/MainWindow/Title/Guide/GuideDlg.h"

#include "api/LanguageType.h"
#include "controller/plugin/PluginManager.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Skin.h"
#include "ui/Base/ClientPropertyMgr.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/DeviceManagement/ResourceMgr.h"
#include "ui/RecordSchedule/RecordSchedule.h"

#include "platform/modexa/Client.h"
#include "ui_GuideDlg.h"

#include <QToolButton>

using namespace SentrelGUIToolkit;
using Modexa::CClientConfigManager;

namespace Sentrel {

namespace {

constexpr auto MainViewPlugin = "Tamsett";

QString PicturePath(const QString& name)
{
    return QString(":/Sentrel/Guide/Images/Guide/%1.png").arg(name);
}

} // namespace

CGuideDlg::CGuideDlg(QWidget* parent)
    : CBaseDialog(parent, false, true, true, false, true)
    , m_ui(std::make_unique<Ui::CGuideDlgClass>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Guide"));
    GetCloseBtn()->setVisible(true);
    setFixedSize(1000, 732);
    for (QPushButton* button : {m_ui->pBackBtn, m_ui->pHomeBtn, m_ui->pNextBtn, m_ui->pLinkBtn, m_ui->pStatusBtn})
        AddButton(button);
    CreateFeatures();

    connect(m_ui->pLinkBtn, &QPushButton::clicked, this, [this] { GoTo(1); });
    connect(m_ui->pStatusBtn, &QPushButton::clicked, this, &CGuideDlg::OnStatusBtnClicked);
    // The target is a function because m_step has to be read at the click, not when the button is
    // connected.
    const auto connectStep = [this](QPushButton* button, auto target) {
        connect(button, &QPushButton::clicked, this, [this, target] {
            LeaveStep();
            GoTo(target());
        });
    };
    connectStep(m_ui->pBackBtn, [this] { return m_step - 1; });
    connectStep(m_ui->pNextBtn, [this] { return m_step + 1; });
    connectStep(m_ui->pHomeBtn, [] { return 0; });
    GoTo(0);
    if (CResourceMgr* page = m_resources.GetPage()) {
        // Two steps share this page, so each brings a Prepare function that picks its tab. Without
        // it both would show whichever tab was last open.
        AddStep({tr("Device Management"), page, [page] { page->SetCurrentTab(CResourceMgr::ServerTab); }});
        AddStep({tr("Group Management"), page, [page] { page->SetCurrentTab(CResourceMgr::GroupTab); }});
    }
    AddStep({tr("Record Schedule"), new CRecordSchedule(this), {}});
}

// Defined here because unique_ptr needs the complete form class to delete it, and the header only
// declares that class.
CGuideDlg::~CGuideDlg() = default;

void CGuideDlg::AddStep(const GuideStep& step)
{
    m_steps.push_back(step);
    // A page that serves several steps goes into the stack once. Adding it also changes its
    // parent, which is what takes a borrowed page out of its own window.
    if (m_ui->pGuideWidget->indexOf(step.Page) == -1)
        m_ui->pGuideWidget->addWidget(step.Page);
    // Recomputes the home page's buttons: the link button is hidden as long as there are no steps.
    GoTo(0);
}

void CGuideDlg::CreateFeatures()
{
    const bool isChinese =
        CUiSingleton<CClientPropertyMgr>::Instance()->GetLanguage() == tagTranslationLanguage::Chinese;
    // The letter of the feature is appended, so the first picture is GuideCA.png for Chinese and
    // GuideEA.png for any other language.
    const QString prefix = isChinese ? "GuideC" : "GuideE";
    m_features = {
        {m_ui->pLblPicA, PicturePath(prefix + 'A'), tr("View Operation"),
            tr("Support view operation when previewing or playback \nManagement of cameras is more diverse")},
        {m_ui->pLblPicB, PicturePath(prefix + 'B'), tr("Camera Linkage"),
            tr("Support camera linkage when tampering alarm or video loss happened \n"
               "Alarm linkage becomes more perfect")},
        {m_ui->pLblPicC, PicturePath(prefix + 'C'), tr("Web Access"),
            tr("Support web access \nRemote management and monitoring for devices becomes more convenient")},
    };
    for (const Feature& feature : m_features) {
        feature.Label->setPixmap(QPixmap(feature.Picture));
        // The handler keeps a reference into m_features, so the vector must not grow or be
        // refilled once these connections exist.
        connect(feature.Label, &CLabel::SignalMouseClicked, this, [this, &feature] { SelectFeature(feature); });
    }
    SelectFeature(m_features.front());

    const auto* style =
        CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(CClientConfigManager::PictureStyle);
    // Only the exact value "false" hides the second and third picture. A missing setting leaves
    // all three visible.
    const bool onlyFirst = style && style->GetValue() == "false";
    m_ui->pLblPicB->setHidden(onlyFirst);
    m_ui->pLblPicC->setHidden(onlyFirst);
}

void CGuideDlg::SelectFeature(const Feature& selected)
{
    m_ui->pHomePageFrame->SetPicture(selected.Picture);
    m_ui->pDescriptionLabel->SetTitle(selected.Title);
    m_ui->pDescriptionLabel->SetDescription(selected.Description);
    // Features are compared by address, so the argument has to be an element of m_features and not
    // a copy.
    for (const Feature& feature : m_features)
        feature.Label->SetSelected(&feature == &selected);
}

void CGuideDlg::LeaveStep()
{
    // The answer is not used: the step is left whatever the page replies, and the call is made for
    // what the page does when asked. Widgets without this interface are passed over.
    if (auto* page = dynamic_cast<sentrel::IAbstractWidget*>(m_ui->pGuideWidget->currentWidget()))
        page->IsBusy();
}

// Expects 0 to m_steps.size() and doesn't check it; the buttons keep to this range because Back is
// hidden at step 1 and Next at the last step. With three steps, step 2 shows Back, Home, Next and
// "Complete".
void CGuideDlg::GoTo(int step)
{
    m_step = step;
    const bool isHome = step == 0;
    m_ui->pSwitchWidget->setCurrentIndex(isHome ? 0 : 1);
    m_ui->pBackBtn->setVisible(step > 1);
    m_ui->pHomeBtn->setVisible(!isHome);
    m_ui->pNextBtn->setVisible(!isHome && step < int(m_steps.size()));
    m_ui->pLinkBtn->setVisible(isHome && !m_steps.empty());
    m_ui->pStatusBtn->setText(isHome ? tr("Close") : tr("Complete"));
    // Has to follow the lines above, since it chooses among the buttons that they have left
    // visible.
    OfferWayOn();
    if (isHome)
        return;
    const GuideStep& shown = m_steps[std::size_t(step - 1)];
    // Runs before the page is brought to the front, so that it appears with the right tab already
    // open.
    if (shown.Prepare)
        shown.Prepare();
    m_ui->pGuideWidget->setCurrentWidget(shown.Page);
    ShowStepBar(step);
}

void CGuideDlg::OfferWayOn()
{
    // The order is the order of preference. The status button is never hidden here, so the search
    // finds one. isHidden() also works before the dialog is on screen, when isVisible() would be
    // false for all of them.
    const std::array buttons{m_ui->pLinkBtn, m_ui->pNextBtn, m_ui->pStatusBtn};
    QPushButton* first = *std::ranges::find_if_not(buttons, &QWidget::isHidden);
    for (QPushButton* button : buttons)
        SetMainButton(*button, button == first);
    first->setFocus();
}

void CGuideDlg::ShowStepBar(int current)
{
    struct Place {
        const char* Side;
        QLabel* Mark;
        QLabel* Name;
        QLabel* LineBefore;
    };
    const std::array places{
        Place{"Left", m_ui->m_pStep1Label, m_ui->m_pStep1Info, nullptr},
        Place{"Middle", m_ui->m_pStep2Label, m_ui->m_pStep2Info, m_ui->m_pStep12Label},
        Place{"Right", m_ui->m_pStep3Label, m_ui->m_pStep3Info, m_ui->m_pStep23Label},
    };
    const auto setPicture = [](QLabel* label, const QString& name, const QString& size) {
        label->setStyleSheet(QString("background-image:url(%1);%2").arg(PicturePath(name), size));
    };
    // A single step needs no progress bar.
    m_ui->m_pStepFrame->setVisible(m_steps.size() > 1);
    // The form has three places, so a fourth step would get no mark.
    for (std::size_t i = 0; i < std::min(m_steps.size(), places.size()); ++i) {
        const Place& place = places[i];
        const int step = int(i) + 1;
        // At step 2 of three the marks are StepCompleteLeft, StepCurrentMiddle and StepBgRight.
        // The line before step 2 counts as complete, the one before step 3 does not.
        const QString state = step < current ? "StepComplete" : step == current ? "StepCurrent" : "StepBg";
        setPicture(place.Mark, state + place.Side, "min-width:25px;max-width:25px;max-height:26px;min-height:26px;");
        place.Name->setText(m_steps[i].Name);
        if (place.LineBefore)
            setPicture(place.LineBefore, step <= current ? "StepBgLineComplete" : "StepBgLine", "max-height:26px;");
    }
}

void CGuideDlg::reject()
{
    LeaveStep();
    CBaseDialog::reject();
}

void CGuideDlg::OnStatusBtnClicked()
{
    if (m_step == 0) {
        // Calls the base class directly, because this class's reject() would first ask the page in
        // the stack, and no step is being left on the home page.
        CBaseDialog::reject();
        return;
    }
    LeaveStep();
    OpenFirstPage();
    accept();
}

// Shows the page that follows a completed guide. Without the plugin this is the control panel;
// with it, its default page, after which the controller starts its work. A plugin that offers no
// page opens nothing.
void CGuideDlg::OpenFirstPage()
{
    auto* windows = CUiSingleton<CMainWindowManager>::Instance();
    sentrel::IClientAppPluginAPI* plugin = Rivet::The<sentrel::CPluginManager>().FindAppPlugin(MainViewPlugin);
    if (!plugin) {
        windows->ShowPage("ControlPanel", {});
        return;
    }
    sentrel::IClientAppWidgetAPI* provider = plugin->GetWidgetProvider();
    if (sentrel::IAbstractWidget* page = provider ? provider->GetDefaultWidget() : nullptr) {
        windows->ShowPage(page->GetFrameID(), MainViewPlugin);
        Modexa::Controller().StartWorkAfterGuide();
    }
}

} // namespace Sentrel
