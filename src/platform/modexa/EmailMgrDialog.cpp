#include "platform/modexa/EmailMgrDialog.h"

#include "api/ErrorCode.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/ErrorText.h"

#include "ui_EmailMgrDialog.h"

#include <QStandardItemModel>
#include <QToolButton>

static CEmailManager& Manager()
{
    return *SentrelGUIToolkit::CUiSingleton<CEmailManager>::Instance();
}

CEmailMgrDialog::CEmailMgrDialog(QWidget* parent)
    : CBaseDialog(parent, false)
    , m_ui(std::make_unique<Ui::CEmailMgrDialog>())
    , m_model(new QStandardItemModel(0, 4, this))
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Message Queue"));
    GetCloseBtn()->setVisible(true);
    resize(940, 420);
    m_model->setHorizontalHeaderLabels({tr("Time"), tr("Subject"), tr("To"), tr("Status")});
    m_ui->m_pViewEmails->setModel(m_model);
    const int widths[] = {140, 190, 135};
    for (int column = 0; column < 3; ++column)
        m_ui->m_pViewEmails->setColumnWidth(column, widths[column]);
    connect(&Manager(), &CEmailManager::SignalEmailsChanged, this, &CEmailMgrDialog::ShowEmails);
}

CEmailMgrDialog::~CEmailMgrDialog() = default;

void CEmailMgrDialog::showEvent(QShowEvent* event)
{
    ShowEmails();
    CBaseDialog::showEvent(event);
}

static QString NameState(const CEmailEx& mail)
{
    switch (mail.Progress) {
    case CEmailEx::Waiting:
        return CEmailMgrDialog::tr("Waiting");
    case CEmailEx::Sending:
        return CEmailMgrDialog::tr("Sending...");
    case CEmailEx::Sent:
        return CEmailMgrDialog::tr("Sent");
    default:
        return mail.Complaints.isEmpty() ? Modexa::GetErrorText(sentrel::ErrorModule::Client, mail.ErrorCode)
                                         : CEmailMgrDialog::tr("Failed");
    }
}

static QString DescribeState(const CEmailEx& mail)
{
    const QString complaints = QStringList(mail.Complaints.values()).join(QStringLiteral("; "));
    return complaints.isEmpty() ? NameState(mail) : QStringLiteral("%1 (%2)").arg(NameState(mail), complaints);
}

void CEmailMgrDialog::ShowEmails()
{
    if (isHidden())
        return;
    const QList<CEmailEx>& emails = Manager().GetEmails();
    m_model->setRowCount(static_cast<int>(emails.size()));
    int row = m_model->rowCount();
    for (const CEmailEx& mail : emails) {
        --row;
        const QString texts[] = {mail.Time.toString(QStringLiteral("yyyy-MM-dd hh:mm:ss")), mail.Subject.simplified(),
            mail.Receivers.join(QStringLiteral("; ")), DescribeState(mail)};
        for (int column = 0; column < 4; ++column) {
            const QModelIndex cell = m_model->index(row, column);
            if (cell.data() == texts[column])
                continue;
            m_model->setData(cell, texts[column]);
            m_model->setData(cell, texts[column], Qt::ToolTipRole);
        }
    }
}
