#pragma once

#include "devices/DeviceManager.h"
#include "fixtures/SimulatedSite.h"

#include <QTest>

// The devices of these tests, all in the plug-in's real database.
inline sentrel::DeviceKind EncodingKind()
{
    return {"Fennick", sentrel::IAbstractDeviceManager::EncodingDevices, sentrel::Device::EncodingDevice,
        "EncodeDevice", sentrel::Permission::DeviceManagement, 0, 1, 2, 0, "Encoding Device", "Device.png"};
}

// A recorder with so many cameras and an alarm input.
inline QByteArray DescribeRecorder(int number, int cameras)
{
    QByteArray xml = QString("<device name='Recorder %1' address='10.0.1.%1'>").arg(number).toUtf8();
    for (int camera = 1; camera <= cameras; ++camera) { // 32 of them at most are analog
        const QString ip = camera > 32 ? QString("ip='%1'").arg(camera - 32) : QString();
        xml += QString("<camera name='Camera %1' %2/>").arg(camera).arg(ip).toUtf8();
    }
    return xml + "<input name='Door'/></device>";
}

inline QByteArray DescribeSite(int recorders, int cameras)
{
    QByteArray xml = "<site user='admin' password='harbour12'>";
    for (int number = 1; number <= recorders; ++number)
        xml += DescribeRecorder(number, cameras);
    return xml + "</site>";
}

// Adds the site's recorder with this number and logs it in; null when that fails.
inline sentrel::IAbstractDevice* AddRecorder(sentrel::CDeviceManager& manager, int number)
{
    const std::string name = "Recorder " + std::to_string(number);
    sentrel::IAbstractDevice* device =
        manager.AddDevice(name, {0, "10.0.1." + std::to_string(number), 8000, "admin", "harbour12", ""});
    return device && device->Login(true) && device->WaitForLogin() > 0 ? device : nullptr;
}
