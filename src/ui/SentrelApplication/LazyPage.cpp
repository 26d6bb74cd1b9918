#include "ui/SentrelApplication/LazyPage.h"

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

QWidget* CLazyPage::GetWidget()
{
    if (!m_page) {
        m_page.reset(m_make());
        m_page->Init();
        if (m_hasUser)
            m_page->OnUserLogin();
    }
    return m_page->GetWidget();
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
