#pragma once

#include "api/Id.h"
#include "platform/toolkit/BaseDialog.h"

#include <map>
#include <memory>
#include <set>

class QAbstractItemModel;

namespace Ui {
class SMSConfigUi;
}

// Chooses the cameras whose video one stream-media server relays, among those that the user may configure.
class CSMSConfigDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CSMSConfigDlg(unsigned serverID, QWidget* parent);
    ~CSMSConfigDlg() override;

private:
    void TickRows(const QModelIndex& parent, int first, int last);
    void TickGroup(const QModelIndex& group);
    std::map<int, bool> GetChanges() const; // by camera id: whether it is to be relayed
    void OnSignalClickedOKBtn();

    const std::unique_ptr<Ui::SMSConfigUi> m_ui;
    const sentrel::ID m_serverID;
    QAbstractItemModel* const m_cameras;
    std::set<int> m_relayed; // the cameras that were ticked when their row came
};
