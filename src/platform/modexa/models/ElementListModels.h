#pragma once

#include "platform/modexa/models/GroupEvents.h"
#include "platform/modexa/models/ToldOrder.h"
#include "platform/toolkit/StandardItemModel.h"

#include <optional>

namespace Modexa {

// The elements of one kind in one group, one row each; column 0 holds the element's id. The derived class registers
// this observer with the group, then adds the rows of that moment; its destructor removes the observer.
class CAbstractElementListModel : public SentrelGUIToolkit::CStandardItemModel, public sentrel::IGroupObserver {
    Q_OBJECT

public:
    Qt::ItemFlags flags(const QModelIndex& index) const override; // no cell can be edited

    // On the Notify loop; the rows follow on the GUI thread.
    void UpdateGroupState(const sentrel::IGroupObserver::Param& param) override;

protected:
    CAbstractElementListModel(int elementKind, int idRole, QObject* parent);

    // The element joined the group at that row. It may be gone again by now: then nothing is to be added.
    virtual void InsertElementRow(sentrel::ID elementId, int row) = 0;
    virtual void RemoveElementRow(sentrel::ID elementId);

    int FindElementRow(sentrel::ID elementId) const; // -1 without a row
    bool HasRow(sentrel::ID elementId) const { return FindElementRow(elementId) != -1; }

private:
    void Follow(const sentrel::IGroupObserver::Param& param);

    const int m_elementKind;
    const int m_idRole;
    std::optional<CToldOrder> m_order; // from the first notice on
};

class CAbstractCameraListModel : public CAbstractElementListModel {
    Q_OBJECT

public:
    explicit CAbstractCameraListModel(QObject* parent);

signals:
    void SignalCameraEvent(const Modexa::CCameraEvent& event); // the rows' items feed it
};

class CAbstractGroupAlarmInputModel : public CAbstractElementListModel {
    Q_OBJECT

public:
    explicit CAbstractGroupAlarmInputModel(QObject* parent);

    bool IsExistAlarmInput(sentrel::ID nodeId) const { return HasRow(nodeId); }

signals:
    void SignalAlarmInputEvent(const Modexa::CGroupAlarmInputEvent& event);
};

class CAbstractDecodeOutputNodeListModel : public CAbstractElementListModel {
    Q_OBJECT

public:
    explicit CAbstractDecodeOutputNodeListModel(QObject* parent);

signals:
    void SignalDecodeOutputEvent(const Modexa::CDecodeOutputNodeEvent& event);
};

} // namespace Modexa
