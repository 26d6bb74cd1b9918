#include "ui/Base/LazyPage.h"

namespace Sentrel {

CLazyPage::CLazyPage(PageIdentity identity, CViewStoregeManager::PageMaker make)
    : CBasePage(std::move(identity))
    , m_make(make)
{
}

CLazyPage::~CLazyPage()
{
    if (m_page)
        m_page->GetWidget()->hide(); // some pages end their work when they are hidden
}

bool CLazyPage::IsUnbuilt(const IAbstractWidget* page)
{
    const auto* lazy = dynamic_cast<const CLazyPage*>(page);
    return lazy && !lazy->m_page;
}

QWidget* CLazyPage::GetWidget()
{
    if (!m_page) {
        m_page.reset(m_make());
        m_page->Init();
        if (m_hasUser)
            m_page->OnUserLogin();
        if (m_isOpen)
            m_page->OnOpen();
    }
    return m_page->GetWidget();
}

void CLazyPage::OnOpen()
{
    m_isOpen = true;
    Tell(&IAbstractWidget::OnOpen);
}

void CLazyPage::OnClose()
{
    m_isOpen = false;
    Tell(&IAbstractWidget::OnClose);
}

void CLazyPage::OnUserLogin()
{
    m_hasUser = true;
    Tell(&IAbstractWidget::OnUserLogin);
}

void CLazyPage::Tell(void (IAbstractWidget::*notice)())
{
    if (m_page)
        (*m_page.*notice)();
}

} // namespace Sentrel
