#pragma once

#include "api/Device.h"
#include "api/Groups.h"

#include <QCoreApplication>
#include <QModelIndexList>

#include <chrono>

class QWidget;

// Imports whole devices, each into the group named after it, behind the wait dialog; then one notice tells the outcome.
// A result that comes too late for the notice is still logged and linked.
class CDeviceGroupImport {
    Q_DECLARE_TR_FUNCTIONS(CDeviceGroupImport)

public:
    static constexpr std::chrono::milliseconds LongestWaitForResult{10000}; // of one device

    // Rows of a device model: encoding devices, decoding devices and encode subsystems, imported in this order.
    static void Run(const QModelIndexList& deviceRows, QWidget* parent,
        std::chrono::milliseconds longestWait = LongestWaitForResult);
    static void Run(const std::vector<const sentrel::IAbstractDevice*>& devices, QWidget* parent);

private:
    using Result = sentrel::IGroupManagerObserver::Param;

    CDeviceGroupImport() = default;

    void ImportBehindDialog(const std::vector<const sentrel::IAbstractDevice*>& devices, QWidget* parent);

    // Off the GUI thread.
    void WaitForDeviceToGroupFinished(const sentrel::IAbstractDevice& device);
    static void FinishLate(const std::vector<Result>& results);
    void Take(const std::vector<Result>& results);
    void OnDeviceImportGroupSucceed(const Result& result);
    void OnDeviceImportGroupFailed(const Result& result);
    template <typename Nodes> void Link(const Nodes& nodes);

    QString GetFailureText() const;
    void Report(QWidget* parent) const;

    std::chrono::milliseconds m_longestWait = LongestWaitForResult;
    bool m_imported = false;
    std::optional<QString> m_errorText; // of the last failure
    QStringList m_failedNames;
};
