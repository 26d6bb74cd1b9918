/*
 * Hands out a saved view without the windows whose camera can't be found, and replaces its data.
 */
#include "logical/Entity/View.h"

#include "logical/Entity/GroupManager.h"

namespace sentrel {

ViewStruct CView::GetInfo() const
{
    const std::scoped_lock lock(m_mutex);
    ViewStruct view = m_view;
    // Only the copy is thinned out; m_view keeps every window.
    std::erase_if(view.Windows,
        [](const ViewWindowStruct& window) { return !Rivet::The<CGroupManager>().FindCamera(window.CameraID); });
    return view;
}

void CView::SetInfo(const ViewStruct& view)
{
    const std::scoped_lock lock(m_mutex);
    m_view = view;
}

} // namespace sentrel
