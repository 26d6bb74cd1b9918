#include "ui/EventDevices/AlarmInItems.h"

#include "logical/Entity/AlarmInputNode.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/TreeViewWidget.h"

using sentrel::CAlarmInputNode;
using sentrel::ClientLinkageParam;
namespace AlarmInputKind = sentrel::AlarmInputKind;

class CAlarmInItems::CItem : public IEventItem {
public:
    explicit CItem(Rivet::CScopedRefptr<CAlarmInputNode> input)
        : m_input(std::move(input))
        , m_family(FamilyOf(m_input->GetAlarmInputType()))
    {
    }

    static Family FamilyOf(int kind)
    {
        if (kind == AlarmInputKind::Wireless)
            return Family::Wireless;
        return kind == AlarmInputKind::CallForHelp ? Family::CallHelp : Family::Wired;
    }

    Family GetFamily() const { return m_family; }
    sentrel::ID GetID() const { return m_input->GetID(); }

    QString GetName() const override { return SentrelGUIToolkit::ConvertToUnicode(m_input->GetName()); }

    std::optional<EventConfigTarget> GetTarget() const override
    {
        if (!m_input->IsValid())
            return std::nullopt;
        return EventConfigTarget{.userId = m_input->GetUserID(),
            .channel = m_input->GetAlarmInputNo(),
            .index = m_input->GetAlarmInputIndex(),
            .name = GetName(),
            .deviceId = m_input->GetDeviceID(),
            .category = m_input->GetDeviceCategory()};
    }

    QString GetOfflineText() const override
    {
        return m_input->IsOnline() ? QString() : CAlarmInItems::tr("Alarm input is offline.");
    }

    ClientLinkageParam GetLinkage(int clientEvent) const override
    {
        ClientLinkageParam linkage;
        return m_input->GetEventParam(&linkage, clientEvent) ? linkage : ClientLinkageParam();
    }

    sentrel::LinkageChange DescribeLinkage() const override
    {
        return {m_input->GetPID(), m_input->GetDeviceID(), m_input->GetElementID()};
    }

    void WriteLog() const override
    {
        Modexa::Controller().WriteAlarmInputEventConfigLog(m_input->GetAlarmInputStruct());
    }

private:
    const Rivet::CScopedRefptr<CAlarmInputNode> m_input;
    const Family m_family;
};

CAlarmInItems::CAlarmInItems(const EventFrame& frame, Kind kind)
    : CBaseEventConfig(frame, std::move(kind))
{
    frame.tree->SetTitle(tr("Alarm Input Group"));
    frame.tree->SetModel(new CAlarmInputGroupMgrModel(this));
}

CAlarmInItems::Family CAlarmInItems::GetFamily() const
{
    return GetItem() ? static_cast<CItem*>(GetItem())->GetFamily() : Family::Wired;
}

std::unique_ptr<IEventItem> CAlarmInItems::FindItem(const QModelIndex& index)
{
    const auto input = CGroupMgrModel::GetAlarmInput(index);
    return input ? std::make_unique<CItem>(input) : nullptr;
}

EventCopyOffer CAlarmInItems::GetCopyOffer() const
{
    using enum EventCopyOffer::Option;
    return GetFamily() == Family::Wired ? CBaseEventConfig::GetCopyOffer()
                                        : EventCopyOffer{{Gap, Gap, Gap, Enable, Linkage}};
}

std::optional<EventItems> CAlarmInItems::ChooseCopyTargets(CEventParamCopy& dialog)
{
    QStringList kinds;
    for (const int kind :
        {AlarmInputKind::Local, AlarmInputKind::Ip, AlarmInputKind::Wireless, AlarmInputKind::CallForHelp}) {
        if (CItem::FamilyOf(kind) == GetFamily())
            kinds << QString::number(kind);
    }
    auto* model = new CCheckedAlarmInModel(&dialog);
    auto* family = new SentrelGUIToolkit::CSortFilterModel(model);
    family->setFilterRole(ItemRole::AlarmInputType);
    family->setFilterRegularExpression(kinds.join('|'));
    family->setSourceModel(model);
    const sentrel::ID shownId = static_cast<CItem*>(GetItem())->GetID();
    dialog.SetTreeModel(
        family, ItemRole::AlarmInputId, QRegularExpression(QStringLiteral("^%1$").arg(shownId.AsUnsigned())));
    if (dialog.exec() != QDialog::Accepted)
        return std::nullopt;

    EventItems items;
    for (const auto& input : model->GetCheckedAlarmInputs()) {
        if (auto item = std::make_unique<CItem>(input); item->GetFamily() == GetFamily())
            items.push_back(std::move(item));
    }
    return items;
}
