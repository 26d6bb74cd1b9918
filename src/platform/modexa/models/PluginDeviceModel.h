/*
 * Declares the base of models that list the devices of one manager and ask for an update upon its
 * notices.
 */
#pragma once

#include "platform/modexa/models/AbstractDeviceMgrModel.h"

namespace Modexa {

// Follows a plug-in's manager; empty without one.
class CPluginDeviceModel : public CAbstractDeviceMgrModel {
    Q_OBJECT

public:
    CPluginDeviceModel(sentrel::IAbstractDeviceManager* manager, QObject* parent);
    ~CPluginDeviceModel() override;

protected:
    std::vector<sentrel::IAbstractDevice*> GetDevices(sentrel::Device::DeviceCategory category) const;

private:
    class CNotices;

    // Not owned. It must outlive the model, as m_notices takes its observer back from it at the
    // end.
    sentrel::IAbstractDeviceManager* const m_manager;
    std::unique_ptr<CNotices> m_notices;
};

} // namespace Modexa
