/*
 * Ties a list model to the device manager of a plug-in. A CNotices object is registered with the
 * manager as long as the model lives and turns each notice into a request for an update; derived
 * models get their devices through GetDevices.
 */
#include "platform/modexa/models/PluginDeviceModel.h"

namespace Modexa {

using namespace sentrel;

// An object of its own: notices may come while the models derived from this one are still being built.
class CPluginDeviceModel::CNotices final : public IDeviceManagerObserver {
public:
    CNotices(IAbstractDeviceManager& manager, CPluginDeviceModel& model)
        : m_manager(manager)
        , m_model(model)
    {
        // A notice may come from here on, so both references are set before.
        m_manager.AddObserver(this);
    }
    ~CNotices() override { m_manager.RemoveObserver(this); }

    void UpdateDeviceManagerState(const Param&) override { m_model.RequestUpdate(); }

private:
    IAbstractDeviceManager& m_manager;
    CPluginDeviceModel& m_model;
};

CPluginDeviceModel::CPluginDeviceModel(IAbstractDeviceManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_manager(manager)
    , m_notices(manager ? std::make_unique<CNotices>(*manager, *this) : nullptr)
{
}

// Needs the whole CNotices, which the header only names. It is destroyed before the base class, so
// the observer is removed while RequestUpdate can still be called.
CPluginDeviceModel::~CPluginDeviceModel() = default;

std::vector<IAbstractDevice*> CPluginDeviceModel::GetDevices(Device::DeviceCategory category) const
{
    return m_manager ? m_manager->GetDevices(category) : std::vector<IAbstractDevice*>();
}

} // namespace Modexa
