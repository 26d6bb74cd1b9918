/*
 * Carries out renaming itself and passes changes of a group's elements on to the element
 * collections of the group manager, which hold the nodes of all groups. A rename goes to the
 * database first, then to memory, then to the observers, so a failed write leaves the group as it
 * was.
 */
#include "logical/Entity/Group.h"

#include "api/GuiThread.h"
#include "logical/Entity/DatabaseSession/GroupingSession.h"
#include "logical/Entity/GroupManager.h"
#include "platform/common/Refuse.h"

namespace sentrel {

CGroup::CGroup(ID id, const std::string& name)
    : CEntity(id)
    , m_name(name)
{
}

std::string CGroup::GetName() const
{
    const std::shared_lock lock(GroupMutex());
    return m_name;
}

int CGroup::GetSequence() const
{
    const std::shared_lock lock(GroupMutex());
    return m_sequence;
}

bool CGroup::SetName(const std::string& name)
{
    AssertGuiThread();
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    // Comes before the search for the name, which could otherwise meet this very group and refuse
    // its own name as taken.
    if (GetName() == name)
        return true;
    if (Rivet::The<CGroupManager>().FindGroupByName(name))
        return Refuse(ErrorNo::GroupNameTaken);
    if (!GroupingSession::UpdateName(GetID(), name))
        return false;
    {
        // The lock covers the assignment alone and ends before Tell, because observers may read
        // the group and would need it again.
        const std::unique_lock lock(GroupMutex());
        m_name = name;
    }
    Tell({IGroupObserver::NameChanged, GetID()});
    return true;
}

Rivet::CScopedRefptr<CCamera> CGroup::AddCamera(IAbstractChannel* channel, int index)
{
    return Rivet::The<CGroupManager>().Elements<CCamera>().Add(*this, channel, index);
}

Rivet::CScopedRefptr<CAlarmInputNode> CGroup::AddAlarmInput(IAbstractAlarmInput* alarmInput, int index)
{
    return Rivet::The<CGroupManager>().Elements<CAlarmInputNode>().Add(*this, alarmInput, index);
}

Rivet::CScopedRefptr<CDecodeOutputNode> CGroup::AddDecodeOutput(IAbstractDecodeOutput* decodeOutput, int index)
{
    return Rivet::The<CGroupManager>().Elements<CDecodeOutputNode>().Add(*this, decodeOutput, index);
}

bool CGroup::RemoveCamera(ID id)
{
    return Rivet::The<CGroupManager>().Elements<CCamera>().Remove(*this, id);
}
bool CGroup::RemoveAlarmInput(ID id)
{
    return Rivet::The<CGroupManager>().Elements<CAlarmInputNode>().Remove(*this, id);
}
bool CGroup::RemoveDecodeOutput(ID id)
{
    return Rivet::The<CGroupManager>().Elements<CDecodeOutputNode>().Remove(*this, id);
}
bool CGroup::RemoveAllCameras()
{
    return Rivet::The<CGroupManager>().Elements<CCamera>().RemoveAll(*this);
}

// A move with the same group as source and target, so the index counts the cameras without the one
// that moves.
bool CGroup::SetCameraIndex(ID id, int index)
{
    return Rivet::The<CGroupManager>().Elements<CCamera>().Move(id, *this, *this, index);
}

} // namespace sentrel
