#include "ui/Base/BasePage.h"

namespace Sentrel {

static QPixmap Load(const char* folder, const QString& name)
{
    return name.isEmpty() ? QPixmap() : QPixmap(folder + name);
}

CBasePage::CBasePage(PageIdentity identity)
    : m_identity(std::move(identity))
{
}

QPixmap CBasePage::GetControlPanelPixmap()
{
    return Load(":/Sentrel/ControlPanel/Images/ControlPanel/", m_identity.ControlPanelPicture);
}

QPixmap CBasePage::GetNavigationPixmap()
{
    return Load(":/Sentrel/Navigate/Images/Public/Component/Navigate/", m_identity.NavigationPicture);
}

QPixmap CBasePage::GetMenuPixmap()
{
    return Load(":/Sentrel/Menu/Images/System/Menu/", m_identity.MenuPicture);
}

} // namespace Sentrel
