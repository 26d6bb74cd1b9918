#pragma once

#include "ui/Base/BasePage.h"
#include "ui/Base/ViewStoregeManager.h"

#include <memory>

namespace Sentrel {

// Stands for a page in the registry, and builds it when its widget is first asked for: the start doesn't wait for
// pages that nobody opens. The page then hears what it has missed.
class CLazyPage : public CBasePage {
public:
    CLazyPage(PageIdentity identity, CViewStoregeManager::PageMaker make);
    ~CLazyPage() override;

    // False also for any other kind of page, and for none.
    static bool IsUnbuilt(const IAbstractWidget* page);

    QWidget* GetWidget() override;

    void OnOpen() override;
    void OnClose() override;
    void OnUserLogin() override;
    bool IsBusy() override { return m_page && m_page->IsBusy(); }
    void StopBusyWork() override { Tell(&IAbstractWidget::StopBusyWork); }
    QString GetBusyDescription() override { return m_page ? m_page->GetBusyDescription() : QString(); }
    void Uninit() override { Tell(&IAbstractWidget::Uninit); }

private:
    void Tell(void (IAbstractWidget::*notice)());

    CViewStoregeManager::PageMaker m_make;
    std::unique_ptr<IAbstractWidget> m_page;
    bool m_hasUser = false;
    bool m_isOpen = false;
};

} // namespace Sentrel
