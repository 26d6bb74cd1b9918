/*
 * Keeps one end of time for the picture and one for its use; both must have passed before a
 * waiting alarm replaces it.
 */
#include "ui/AlarmPanel/PictureStay.h"

using namespace std::chrono_literals;

static constexpr auto LongestWay = 15s;
static constexpr auto LeastLook = 3s;
static constexpr auto RestAfterUse = 10s;
static constexpr auto ForgottenAfter = 5min;

void CPictureStay::OnAsked(Time now)
{
    m_ownEnd = now + LongestWay;
}

void CPictureStay::OnCome(Time now)
{
    m_ownEnd = now + LeastLook;
}

void CPictureStay::OnClick(Time now)
{
    m_useEnd = now + RestAfterUse;
    m_lastSign = now;
}

bool CPictureStay::MayChange(Time now, bool isInUse, bool isAlarmWaiting)
{
    if (isInUse)
        m_useEnd = now + RestAfterUse;
    if (!isAlarmWaiting)
        m_lastSign = now;
    // Comes after isInUse has set m_useEnd, or a use that never ends would hold the picture.
    if (now >= m_lastSign + ForgottenAfter)
        m_useEnd = {};
    return isAlarmWaiting && now >= m_ownEnd && now >= m_useEnd;
}
