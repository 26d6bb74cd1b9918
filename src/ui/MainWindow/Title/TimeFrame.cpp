#include "ui/MainWindow/Title/TimeFrame.h"

#include "platform/toolkit/ToolTip.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/UserCom.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QTime>
#include <QTimer>

namespace {

constexpr int Period = 1000;
constexpr int LongestName = 140; // pixels

QString GetUserName()
{
    const sentrel::CUser* user = Sentrel::SignedInUser();
    return user ? QString::fromStdString(user->GetName()) : QString();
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
    m_label->setText(m_mode == User ? fontMetrics().elidedText(GetUserName(), Qt::ElideRight, LongestName)
                                    : QTime::currentTime().toString("hh:mm:ss"));
}

void CTimeFrame::enterEvent(QEnterEvent*)
{
    const sentrel::CUser* user = Sentrel::SignedInUser();
    if (m_mode == User && user)
        SentrelGUIToolkit::CToolTip::ShowHint(
            mapToGlobal(rect().bottomLeft()), GetUserName() + '\n' + CUserCom::GetUserTypeText(user->GetRole()), this);
}
