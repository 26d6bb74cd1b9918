#pragma once

#include "api/Device.h"
#include "logical/Entity/Group.h"

#include <QCoreApplication>
#include <QModelIndexList>

#include <chrono>

class QWidget;

// Imports whole devices, each into the group named after it, as one change behind the wait dialog; then one notice
// tells the outcome. Results that come too late for the notice are still logged and linked.
class CDeviceGroupImport {
    Q_DECLARE_TR_FUNCTIONS(CDeviceGroupImport)

public:
    using Devices = std::vector<const sentrel::IAbstractDevice*>;
    static constexpr std::chrono::milliseconds LongestWaitForResults{10000};

    // Rows of a device model: encoding devices, decoding devices and encode subsystems, imported in this order.
    static void Run(const QModelIndexList& deviceRows, QWidget* parent,
        std::chrono::milliseconds longestWait = LongestWaitForResults);
    static void Run(const Devices& devices, QWidget* parent);

private:
    using Result = sentrel::IGroupManagerObserver::Param;

    CDeviceGroupImport() = default;

    void ImportBehindDialog(const Devices& devices, QWidget* parent);

    // Off the GUI thread.
    void WaitForDeviceToGroupFinished(const Devices& devices);
    static void FinishLate(const std::vector<Result>& results);
    void Take(const std::vector<Result>& results);
    void OnDeviceImportGroupSucceed(const Result& result);
    void OnDeviceImportGroupFailed(const Result& result);
    void Link();

    QString GetFailureText() const;
    void Report(QWidget* parent) const;

    std::chrono::milliseconds m_longestWait = LongestWaitForResults;
    bool m_imported = false;
    sentrel::NodeList<sentrel::CCamera> m_cameras; // that came in
    sentrel::NodeList<sentrel::CAlarmInputNode> m_alarmInputs;
    std::optional<QString> m_errorText; // of the last failure
    QStringList m_failedNames;
};
