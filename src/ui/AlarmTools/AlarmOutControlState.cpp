#include "ui/AlarmTools/AlarmOutControlState.h"

#include "api/Device.h"
#include "platform/common/Refuse.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Sentrel {

static bool Check(bool isDone)
{
    if (!isDone)
        Rivet::Error::SetLastError({sentrel::ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    return isDone;
}

bool CAlarmOutControlState::SetDevice(const sentrel::IAbstractDevice& device)
{
    m_pDevice = &device;
    return RefreshState();
}

bool CAlarmOutControlState::RefreshState()
{
    m_nUserID = m_pDevice ? m_pDevice->GetUserID() : -1;
    if (m_nUserID < 0)
        return sentrel::Refuse(sentrel::ErrorNo::NotLoggedIn);
    m_byOutputState = {};
    return Check(TALV_GetAlarmOut_V30(m_nUserID, m_byOutputState.data()));
}

int CAlarmOutControlState::GetOutputState(int output) const
{
    return output >= 0 && output < MaxOutputs ? m_byOutputState[output] : 0;
}

bool CAlarmOutControlState::SetOutput(int output, bool on) const
{
    if (output < 0 || output >= MaxOutputs)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    return Check(TALV_SetAlarmOut(m_nUserID, output, on));
}

} // namespace Sentrel
