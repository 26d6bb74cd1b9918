#pragma once

#include "api/LayoutPlugin.h"

#include <QObject>

namespace Sentrel {

// Between the control panel, whoever draws it, and the client. Lives from the GUI's start-up to its end.
class CControlPanelManager : public QObject, public IControlPanelManager {
    Q_OBJECT

public:
    CControlPanelManager();
    ~CControlPanelManager() override;

    QVector<ViewElementStruct> GetElements(int group) override;
    void ShowPage(const QString& frameId, const QString& pluginId) override;

signals:
    void SignalControlPanelManagerChanged(); // other device types are supported, so other pages are offered
};

CControlPanelManager* GetControlPanelManagerObject(); // null before the GUI's start-up and after its end

} // namespace Sentrel
