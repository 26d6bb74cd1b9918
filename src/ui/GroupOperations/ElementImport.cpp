/*
 * Adds chosen elements of devices to a group, row by row, and tells the outcome in one notice. The
 * three public methods differ only in the Kind they pass: how to add an element, which error codes
 * are special, and which texts to show. Import() has AddAll() try the rows and sort the results
 * into an Outcome, then picks the notice from it. The add functions report a refusal through the
 * last error, which AddAll() reads before it does anything else.
 */
#include "ui/GroupOperations/ElementImport.h"

#include "platform/modexa/Client.h"
#include "ui/GroupOperations/DefaultLinkage.h"
#include "ui/GroupOperations/GroupMgrInterface.h"

using namespace sentrel;

namespace {

// WithoutLinkage means that the element is in the group all the same, so it takes up a place
// there.
enum class Added { No, WithoutLinkage, Whole };

// The element as its device has it now; null when either is gone.
template <class Element>
Element* FindElement(const DeviceElementRow& row, std::vector<Element*> (IAbstractDevice::*getElements)() const)
{
    if (!row.Device)
        return nullptr;
    // The getter comes as a member pointer, so one search serves channels, alarm inputs and decode
    // outputs.
    for (Element* element : (row.Device->*getElements)()) {
        if (ElementID(*element) == row.Key)
            return element;
    }
    return nullptr;
}

template <class Node> Added Link(const Rivet::CScopedRefptr<Node>& node)
{
    // Nothing was added, so the reason is left in the last error for AddAll().
    if (!node)
        return Added::No;
    return SetDefaultLinkage(*node) ? Added::Whole : Added::WithoutLinkage;
}

Added AddCamera(const DeviceElementRow& row, ID groupId, int index)
{
    return Link(CGroupMgrInterface::AddCamera(FindElement(row, &IAbstractDevice::GetChannels), groupId, index));
}

Added AddAlarmInput(const DeviceElementRow& row, ID groupId, int index)
{
    return Link(CGroupMgrInterface::AddAlarmInput(FindElement(row, &IAbstractDevice::GetAlarmInputs), groupId, index));
}

Added AddDecodeOutput(const DeviceElementRow& row, ID groupId, int index)
{
    IAbstractDecodeOutput* output = FindElement(row, &IAbstractDevice::GetDecodeOutputs);
    // Decode outputs get no linkage, so the result is either whole or nothing.
    return CGroupMgrInterface::AddDecodeOutput(output, groupId, index) ? Added::Whole : Added::No;
}

} // namespace

struct CElementImport::Kind {
    Added (*Add)(const DeviceElementRow& row, ID groupId, int index);
    // The error code that counts as "already there" and not as a failure.
    int AlreadyInGroup;
    // Errors that would meet the following rows too; the first one ends the attempts.
    std::map<int, QString> Limits; // by error code
    QString DevicePresent;
    QString SelectionPresent;
};

struct CElementImport::Outcome {
    std::size_t Present = 0;
    // Empty as long as no limit was hit.
    QString Limit;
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
        {&AddCamera, ErrorNo::CameraInGroup,
            {{ErrorNo::CamerasFull, tr("Already has maximum cameras.")},
                {ErrorNo::GroupHasAllCameras, tr("This group has maximum cameras.")}},
            tr("All channel(s) of this device are already existed in the group."),
            tr("The selected channel(s) are already existed in the group.")});
}

bool CElementImport::ImportAlarmInputs(const DeviceElementRows& rows) const
{
    return Import(rows,
        {&AddAlarmInput, ErrorNo::AlarmInputInGroup,
            {{ErrorNo::AlarmInputsFull, tr("Already has maximum alarm inputs.")},
                {ErrorNo::GroupHasAllAlarmInputs, tr("This group has maximum alarm inputs.")}},
            tr("All alarm input(s) of this device are already existed in the group."),
            tr("The selected alarm input(s) are already existed in the group.")});
}

bool CElementImport::ImportDecodeOutputs(const DeviceElementRows& rows) const
{
    return Import(rows,
        {&AddDecodeOutput, ErrorNo::DecodeOutputInGroup,
            {{ErrorNo::DecodeOutputsFull, tr("Already has maximum decode outputs.")},
                {ErrorNo::GroupHasAllDecodeOutputs, tr("This group has maximum decode outputs.")}},
            tr("All decode output(s) of this device are already existed in the group."),
            tr("The selected decode output(s) are already existed in the group.")});
}

CElementImport::Outcome CElementImport::AddAll(const DeviceElementRows& rows, const Kind& kind) const
{
    Outcome outcome;
    // Counts on from the wanted place only for rows that were added. Starting at 2, with A added,
    // B already present and C added, A goes to 2 and C to 3.
    int index = m_index;
    for (const DeviceElementRow& row : rows) {
        // After a limit the remaining rows are not tried, but they are listed as failed so that
        // the operator sees all that is lacking.
        if (!outcome.Limit.isEmpty()) {
            outcome.Failed << row.Label;
            continue;
        }
        const Added added = kind.Add(row, m_groupId, index);
        // AtEnd is a marker and not a position, so it must not be counted up.
        if (added != Added::No && index != CGroupMgrInterface::AtEnd)
            ++index;
        if (added == Added::Whole)
            continue;
        if (added == Added::WithoutLinkage) {
            outcome.Failed << tr("%1 (imported, but its alarm linkage was not saved)").arg(row.Label);
            continue;
        }
        // Read at once, since a further call could replace the last error.
        const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
        // Codes are compared only within the client's own module, as another module may use the
        // same number for something else.
        const bool isOwn = error.Module == ErrorModule::Client;
        if (isOwn && error.Code == kind.AlreadyInGroup) {
            ++outcome.Present;
            continue;
        }
        // The row that hit the limit is also listed as failed, below.
        if (isOwn && kind.Limits.contains(error.Code))
            outcome.Limit = kind.Limits.at(error.Code);
        outcome.Failed << row.Label;
    }
    return outcome;
}

bool CElementImport::Import(const DeviceElementRows& rows, const Kind& kind) const
{
    // Without rows there is no notice.
    if (rows.empty())
        return false;
    const Outcome outcome = AddAll(rows, kind);
    // One failed row is enough for false, though other rows may have been added and stay in the
    // group.
    if (!outcome.Failed.isEmpty()) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(tr("Import failed!") + ' ' + outcome.Limit + ' '
                + tr("Failed list:") + '\n' + outcome.Failed.join('\n') + '\n',
            m_widget);
        return false;
    }
    const QString& allPresent = m_source == WholeDevice ? kind.DevicePresent : kind.SelectionPresent;
    // If 3 of 3 rows were present, nothing changed and the notice says so; with 2 of 3, one was
    // added and it is a success. Both give true.
    if (outcome.Present == rows.size())
        Modexa::Notices().ShowInformationAtScreenRightBottom(allPresent, m_widget);
    else
        Modexa::Notices().ShowSuccess(tr("Import succeed!"), m_widget);
    return true;
}
