#pragma once

#include "api/Device.h"
#include "api/Groups.h"

#include <QModelIndexList>
#include <QObject>

#include <chrono>
#include <mutex>

// Imports whole devices, each into the group named after it, behind the wait dialog; then one notice tells the outcome.
class CDeviceGroupImport : public QObject, private sentrel::IGroupManagerObserver {
    Q_OBJECT

public:
    static constexpr std::chrono::milliseconds LongestWaitForResult{10000}; // of one device

    // Rows of a device model: encoding devices, decoding devices and encode subsystems, imported in this order.
    static void Run(const QModelIndexList& deviceRows, QWidget* parent,
        std::chrono::milliseconds longestWait = LongestWaitForResult);
    // The same without a notice. Gives the names of the devices that did not come in whole.
    static QStringList RunQuietly(const std::vector<const sentrel::IAbstractDevice*>& devices, QWidget* parent);

private:
    CDeviceGroupImport();
    ~CDeviceGroupImport() override;

    void GroupManagerStateChanged(const Param& param) override;

    void ImportBehindDialog(const std::vector<const sentrel::IAbstractDevice*>& devices, QWidget* parent);

    // On the worker.
    void WaitForDeviceToGroupFinished(const sentrel::IAbstractDevice& device);
    std::vector<Param> TakeResults(const sentrel::IAbstractDevice& device);
    void OnDeviceImportGroupSucceed(const Param& result);
    void OnDeviceImportGroupFailed(const Param& result);
    template <typename Node> void Link(Node& node);

    void Report(QWidget* parent) const;

    std::chrono::milliseconds m_longestWait = LongestWaitForResult;
    std::mutex m_resultsMutex;
    std::vector<Param> m_results;

    bool m_imported = false;
    std::optional<QString> m_errorText; // of the last failure
    QStringList m_failedNames;
    QStringList m_failedDevices;
};
