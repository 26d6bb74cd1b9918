/*
 * Reads and switches the alarm outputs of one device through the SDK. SetDevice binds the device
 * and fetches its states into an array, and the getter answers from that array without asking the
 * device again.
 */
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
    m_device = &device;
    return RefreshState();
}

bool CAlarmOutControlState::RefreshState()
{
    // The user id is taken afresh at each refresh, and SetOutput switches with the one taken last.
    m_userID = m_device ? m_device->GetUserID() : -1;
    if (m_userID < 0)
        return sentrel::Refuse(sentrel::ErrorNo::NotLoggedIn);
    // Cleared first, so that the states of an earlier device do not outlast a failed read.
    m_outputStates = {};
    return Check(TALV_GetAlarmOut_V30(m_userID, m_outputStates.data()));
}

int CAlarmOutControlState::GetOutputState(int output) const
{
    // Any number outside 0 to 95 reads as off.
    return output >= 0 && output < MaxOutputs ? m_outputStates[output] : 0;
}

bool CAlarmOutControlState::SetOutput(int output, bool on) const
{
    if (output < 0 || output >= MaxOutputs)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    return Check(TALV_SetAlarmOut(m_userID, output, on));
}

} // namespace Sentrel
