/*
 * Declares the model of cascading servers and the flags that choose its rows; the flags are copied
 * at construction and stay the same for the model's life.
 */
#pragma once

#include "platform/modexa/models/PluginDeviceModel.h"

namespace Modexa {

// Subsystems stand under their server when there are server rows, else at the top.
struct CascadeServerParam {
    bool Servers = false;
    bool EncodeSubsystems = false;
    // Counts only together with EncodeSubsystems.
    bool EncodeChannels = false;
    bool DecodeSubsystems = false;
    // Counts only together with DecodeSubsystems.
    bool DecodeOutputs = false;
};

class CICascadeServerManagerModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CICascadeServerManagerModel(
        const CascadeServerParam& param, sentrel::IAbstractCascadingServerManager* manager, QObject* parent = nullptr);

    // Null when Servers is false, since only devices with a row are found.
    sentrel::IAbstractDevice* GetCascadeServer(sentrel::ID id) const;
    sentrel::IAbstractDevice* GetEncodeSubsystem(sentrel::ID id) const;
    sentrel::IAbstractDevice* GetDecodeSubsystem(sentrel::ID id) const;

private:
    std::vector<DeviceRow> ReadRows() override;
    std::vector<DeviceRow> DescribeSubsystems(const sentrel::IAbstractDevice& server);
    // Null if the id belongs to another category.
    sentrel::IAbstractDevice* GetOfCategory(sentrel::ID id, sentrel::Device::DeviceCategory category) const;

    const CascadeServerParam m_param;
};

} // namespace Modexa
