#pragma once

#include "api/LayoutPlugin.h"

#include <QMenuBar>
#include <QPointer>

namespace Sentrel {

class CDefaultTitle : public IClientTitleAPI {
public:
    void SetMenus(const QMap<int, QMenu*>& menus) override;
    void LayoutMainTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets) override;
    void LayoutAuxiliaryTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets) override;

private:
    QPointer<QMenuBar> m_menuBar;
};

} // namespace Sentrel
