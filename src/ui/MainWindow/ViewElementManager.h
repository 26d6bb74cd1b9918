#pragma once

#include "api/ViewElement.h"
#include "platform/toolkit/Singleton.h"

#include <QVector>

namespace Sentrel {

// What menus and control panel offer: a descriptor of every registered page.
class CViewElementManager : public SentrelGUIToolkit::CUiSingleton<CViewElementManager> {
public:
    enum Group { Operation = 0, Maintenance = 1 };

    void Init();
    void Uninit(); // pictures must not outlive the application object

    bool GetControlPanelElements(int group, QVector<ViewElementStruct>& elements) const;
    const ViewElementStruct* FindViewElement(const QString& frameId, const QString& pluginId) const;
    void GetMenuElements(QVector<ViewMenuElementStruct>& elements) const { elements = m_menuElements; }

private:
    QVector<ViewElementStruct> m_elements;
    QVector<ViewMenuElementStruct> m_menuElements;
};

} // namespace Sentrel
