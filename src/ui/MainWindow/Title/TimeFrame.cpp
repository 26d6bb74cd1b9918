#include "ui/MainWindow/Title/TimeFrame.h"

#include "platform/modexa/PublicClientController.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/UserManage/UserCom.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QTime>
#include <QTimer>

namespace {

constexpr int Period = 1000;
constexpr int LongestName = 140; // pixels

struct SignedInUser {
    QString Name;
    int Role = -1; // -1: nobody
};

SignedInUser GetUser()
{
    const auto* controller = SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Instance();
    int id = -1;
    std::string name;
    int role = -1;
    if (!controller || !controller->GetServices().SystemManager->GetUserConfig()->GetCurrentUserInfo(id, name, role))
        return {};
    return {QString::fromStdString(name), role};
}

} // namespace

CTimeFrame::CTimeFrame(QWidget* parent)
    : QFrame(parent)
    , m_label(new QLabel(this))
{
    m_label->setTextFormat(Qt::PlainText);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(8, 0, 8, 0);
    row->addWidget(m_label);

    auto* timer = new QTimer(this);
    connect(timer, &QTimer::timeout, this, &CTimeFrame::Update);
    timer->start(Period);
    Update();
}

void CTimeFrame::SetMode(int mode)
{
    m_mode = mode;
    Update();
}

void CTimeFrame::Update()
{
    m_label->setText(m_mode == User ? fontMetrics().elidedText(GetUser().Name, Qt::ElideRight, LongestName)
                                    : QTime::currentTime().toString("hh:mm:ss"));
}

void CTimeFrame::enterEvent(QEnterEvent*)
{
    const SignedInUser user = GetUser();
    if (m_mode == User && user.Role >= 0)
        SentrelGUIToolkit::CToolTip::ShowText(
            mapToGlobal(rect().bottomLeft()), user.Name + '\n' + CUserCom::GetUserTypeText(user.Role), this);
}
