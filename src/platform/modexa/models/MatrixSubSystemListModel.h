#pragma once

#include "platform/modexa/models/PluginDeviceModel.h"

namespace Modexa {

// All subsystems of all cascading servers, side by side.
class CIMatrixSubSystemListModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    explicit CIMatrixSubSystemListModel(sentrel::IAbstractCascadingServerManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;
};

} // namespace Modexa
