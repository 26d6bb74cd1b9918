#include "ui/Base/BaseFrame.h"

namespace Sentrel {

static QPixmap Load(const char* folder, const QString& name)
{
    return name.isEmpty() ? QPixmap() : QPixmap(folder + name);
}

CBaseFrame::CBaseFrame(Identity identity, QWidget* parent)
    : QFrame(parent)
    , m_identity(std::move(identity))
{
}

QPixmap CBaseFrame::GetControlPanelPixmap()
{
    return Load(":/Sentrel/ControlPanel/Images/ControlPanel/", m_identity.ControlPanelPicture);
}

QPixmap CBaseFrame::GetNavigationPixmap()
{
    return Load(":/Sentrel/Navigate/Images/Public/Component/Navigate/", m_identity.NavigationPicture);
}

QPixmap CBaseFrame::GetMenuPixmap()
{
    return Load(":/Sentrel/Menu/Images/System/Menu/", m_identity.MenuPicture);
}

} // namespace Sentrel
