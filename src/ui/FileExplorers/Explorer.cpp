/*
 * Builds the two explorer windows from one form. The base class sets up the form, the camera tree
 * and the time fields, and each subclass then creates its display and passes it to SetDisplay,
 * which connects the shared buttons to it. Searching and file handling happen in the display.
 */
#include "ui/FileExplorers/Explorer.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/toolkit/PicLabelList.h"
#include "ui/FileExplorers/SnapShotDisplayPicture.h"
#include "ui/FileExplorers/VedioDisplay.h"
#include "ui_Explorer.h"

#include <QToolButton>
#include <QTreeView>

static constexpr QSize ExplorerSize(948, 627);

CExplorer::CExplorer(const QString& title, QWidget* parent)
    : CBaseDialog(parent, false)
    , m_ui(std::make_unique<Ui::CExplorer>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(title);
    GetCloseBtn()->setVisible(true);
    resize(ExplorerSize);
    m_ui->m_pGroupTreeViewWidget->SetTitle(tr("Camera Group"));
    m_ui->m_pGroupTreeViewWidget->SetModel(Modexa::Controller().GetEncodeGroupMgrModel());
    // Made only now, because the two fields that it refers to exist after setupUi.
    m_today.emplace(*m_ui->m_pEditStartDateTime, *m_ui->m_pEditStopDateTime);
    // There Return searches; the tree's own search field would keep it.
    m_ui->m_pGroupTreeViewWidget->findChild<QTreeView*>()->setFocus();
}

CExplorer::~CExplorer() = default;

void CExplorer::SetDisplay(CBaseDisplayCtrl* display)
{
    m_ui->m_pGridLayout->addWidget(display);
    setTabOrder(m_ui->m_pBtnSave, display->findChild<SentrelGUIToolkit::CPicLabelList*>()); // before the pager
    connect(m_ui->m_pSearchBtn, &QPushButton::clicked, display, &CBaseDisplayCtrl::SearchPicture);
    connect(m_ui->m_pBtnSave, &QPushButton::clicked, display, &CBaseDisplayCtrl::SavePicture);
    connect(m_ui->m_pBtnRemove, &QPushButton::clicked, display, &CBaseDisplayCtrl::RemovePicture);
    // The right is checked here, since the display's SendEmail relies on its caller for that.
    connect(m_ui->m_pBtnSendEmail, &QPushButton::clicked, display, [this, display] {
        if (Modexa::Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, this, Modexa::ShowNotice))
            display->SendEmail();
    });
}

CSnapShotExplorer::CSnapShotExplorer(QWidget* parent)
    : CExplorer(tr("Browse Snapshot Files"), parent)
{
    // The display's constructor already writes its title into the form and connects to the pager,
    // so it needs the form that the base constructor has set up.
    auto* display = new CSnapShotDisplayPicture(*m_ui, this);
    SetDisplay(display);
    connect(m_ui->m_pPrintBtn, &QPushButton::clicked, display, &CSnapShotDisplayPicture::OnPrint);
}

CVedioExplorer::CVedioExplorer(QWidget* parent)
    : CExplorer(tr("Browse Clip Files"), parent)
{
    SetDisplay(new CVedioDisplay(*m_ui, this));
    // The form is shared, but no print action is connected for clips.
    m_ui->m_pPrintBtn->hide();
}
