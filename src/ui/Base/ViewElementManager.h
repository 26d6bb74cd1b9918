#pragma once

#include "api/ViewElement.h"
#include "platform/toolkit/Singleton.h"
#include "ui/Base/ToolWindow.h"

#include <QVector>

#include <span>

namespace Sentrel {

// What menus and control panel offer: a descriptor of every registered page, and the tool windows.
class CViewElementManager : public SentrelGUIToolkit::CUiSingleton<CViewElementManager> {
public:
    enum Group { Operation = 0, Maintenance = 1 };

    void Init();
    void Uninit(); // pictures must not outlive the application object

    bool GetControlPanelElements(int group, QVector<ViewElementStruct>& elements) const;
    const ViewElementStruct* FindViewElement(const QString& frameId, const QString& pluginId) const;
    void GetMenuElements(QVector<ViewMenuElementStruct>& elements) const { elements = m_menuElements; }

    void SetToolWindows(std::span<const ToolWindow> windows) { m_toolWindows = windows; }
    std::span<const ToolWindow> GetToolWindows() const { return m_toolWindows; }

private:
    std::span<const ToolWindow> m_toolWindows;
    QVector<ViewElementStruct> m_elements;
    QVector<ViewMenuElementStruct> m_menuElements;
};

} // namespace Sentrel
