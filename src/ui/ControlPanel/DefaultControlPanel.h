#pragma once

#include "api/LayoutPlugin.h"

#include <QCoreApplication>
#include <QPointer>
#include <QScrollArea>

class QVBoxLayout;

namespace Sentrel {

// A button for each page, those for the daily work first.
class CDefaultControlPanel : public IClientControlPanelAPI {
    Q_DECLARE_TR_FUNCTIONS(Sentrel::CDefaultControlPanel)

public:
    QWidget* CreateWidget() override;
    void SetControlPanelManager(IControlPanelManager* manager) override;
    void Refresh() override;

private:
    void AddGroup(QVBoxLayout& column, const QString& title, int group);

    IControlPanelManager* m_manager = nullptr;
    QPointer<QScrollArea> m_widget;
};

} // namespace Sentrel
