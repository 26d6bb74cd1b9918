#include "ui/Groups/ElementImport.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Groups/DefaultLinkage.h"
#include "ui/Groups/GroupMgrInterface.h"

using namespace sentrel;

namespace {

struct Result {
    bool IsAdded = false;
    bool IsLinked = false;
    Rivet::Error::ErrorCode Error; // why it was not added
};

// The element as its device has it now; null when either is gone.
template <class Element>
Element* FindElement(const DeviceElementRow& row, std::vector<Element*> (IAbstractDevice::*getElements)() const)
{
    if (!row.Device)
        return nullptr;
    for (Element* element : (row.Device->*getElements)()) {
        if (ElementID(*element) == row.Key)
            return element;
    }
    return nullptr;
}

using ::SetDefaultLinkage;

std::vector<bool> SetDefaultLinkage(const NodeList<CDecodeOutputNode>& outputs)
{
    return std::vector<bool>(outputs.size(), true); // they have none
}

// In the order of the rows.
template <class Node, auto GetElements>
std::vector<Result> Add(const DeviceElementRows& rows, ID groupId, int index, QWidget* widget)
{
    std::vector<typename Node::ElementType*> elements;
    for (const DeviceElementRow& row : rows)
        elements.push_back(FindElement(row, GetElements));
    const auto additions = CGroupMgrInterface::Add<Node>(elements, groupId, index);
    const auto link = [&] {
        NodeList<Node> added;
        for (const auto& addition : additions) {
            if (addition.Added)
                added.push_back(addition.Added);
        }
        const std::vector<bool> areLinked = SetDefaultLinkage(added);
        std::vector<Result> results;
        for (std::size_t place = 0; const auto& [node, error] : additions)
            results.push_back({bool(node), node && areLinked[place++], error});
        return results;
    };
    return SentrelGUIToolkit::CWaitWatcher::RunAndWait(link, widget, QObject::tr("Processing..."));
}

} // namespace

struct CElementImport::Kind {
    std::vector<Result> (*Add)(const DeviceElementRows& rows, ID groupId, int index, QWidget* widget);
    int AlreadyInGroup;
    std::map<int, QString> Limits; // by error code
    QString DevicePresent;
    QString SelectionPresent;
};

struct CElementImport::Outcome {
    std::size_t Present = 0;
    QString Reason; // a limit, else that of the first failure
    QStringList Failed;
};

CElementImport::CElementImport(ID groupId, int index, Source source, QWidget* widget)
    : m_groupId(groupId)
    , m_index(index)
    , m_source(source)
    , m_widget(widget)
{
}

bool CElementImport::ImportCameras(const DeviceElementRows& rows) const
{
    return Import(rows,
        {&Add<CCamera, &IAbstractDevice::GetChannels>, ErrorNo::CameraInGroup,
            {{ErrorNo::CamerasFull, tr("Already has maximum cameras.")},
                {ErrorNo::GroupHasAllCameras, tr("This group has maximum cameras.")}},
            tr("All channel(s) of this device are already existed in the group."),
            tr("The selected channel(s) are already existed in the group.")});
}

bool CElementImport::ImportAlarmInputs(const DeviceElementRows& rows) const
{
    return Import(rows,
        {&Add<CAlarmInputNode, &IAbstractDevice::GetAlarmInputs>, ErrorNo::AlarmInputInGroup,
            {{ErrorNo::AlarmInputsFull, tr("Already has maximum alarm inputs.")},
                {ErrorNo::GroupHasAllAlarmInputs, tr("This group has maximum alarm inputs.")}},
            tr("All alarm input(s) of this device are already existed in the group."),
            tr("The selected alarm input(s) are already existed in the group.")});
}

bool CElementImport::ImportDecodeOutputs(const DeviceElementRows& rows) const
{
    return Import(rows,
        {&Add<CDecodeOutputNode, &IAbstractDevice::GetDecodeOutputs>, ErrorNo::DecodeOutputInGroup,
            {{ErrorNo::DecodeOutputsFull, tr("Already has maximum decode outputs.")},
                {ErrorNo::GroupHasAllDecodeOutputs, tr("This group has maximum decode outputs.")}},
            tr("All decode output(s) of this device are already existed in the group."),
            tr("The selected decode output(s) are already existed in the group.")});
}

CElementImport::Outcome CElementImport::AddAll(const DeviceElementRows& rows, const Kind& kind) const
{
    Outcome outcome;
    const std::vector<Result> results = kind.Add(rows, m_groupId, m_index, m_widget);
    for (std::size_t place = 0; place < rows.size(); ++place) {
        const QString& label = rows[place].Label;
        const auto& [isAdded, isLinked, error] = results[place];
        const bool isOwn = error.Module == ErrorModule::Client;
        if (isAdded && !isLinked) {
            outcome.Failed << tr("%1 (imported, but its alarm linkage was not saved)").arg(label);
        } else if (!isAdded && isOwn && error.Code == kind.AlreadyInGroup) {
            ++outcome.Present;
        } else if (!isAdded) {
            if (isOwn && kind.Limits.contains(error.Code))
                outcome.Reason = kind.Limits.at(error.Code);
            else if (outcome.Reason.isEmpty())
                outcome.Reason = Modexa::Controller().GetErrorInfoByCode(error.Module, error.Code);
            outcome.Failed << label;
        }
    }
    return outcome;
}

bool CElementImport::Import(const DeviceElementRows& rows, const Kind& kind) const
{
    if (rows.empty())
        return false;
    const Outcome outcome = AddAll(rows, kind);
    if (!outcome.Failed.isEmpty()) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(tr("Import failed!") + ' ' + outcome.Reason + ' '
                + tr("Failed list:") + '\n' + outcome.Failed.join('\n') + '\n',
            m_widget);
        return false;
    }
    const QString& allPresent = m_source == WholeDevice ? kind.DevicePresent : kind.SelectionPresent;
    if (outcome.Present == rows.size())
        Modexa::Notices().ShowInformationAtScreenRightBottom(allPresent, m_widget);
    else
        Modexa::Notices().ShowSuccess(tr("Import succeed!"), m_widget);
    return true;
}
