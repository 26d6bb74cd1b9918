/*
 * Keeps the saved views in memory in step with their database rows. A change writes the row first
 * and alters memory only if that succeeds. Views are handed out as plain pointers, so a deleted
 * view is set aside, not destroyed, until Unload.
 */
#include "logical/Entity/ViewManager.h"

#include "api/GuiThread.h"
#include "logical/Entity/DatabaseSession/ViewInfoSession.h"
#include "platform/common/Refuse.h"

#include <algorithm>

namespace sentrel {

void CViewManager::Load()
{
    const std::scoped_lock lock(m_mutex);
    for (const ViewStruct& view : ViewInfoSession::Query())
        m_views.push_back(std::make_unique<CView>(view));
}

// Destroys the views, the deleted ones too, so no pointer from FindView, GetViews or AddView may
// be used afterwards.
void CViewManager::Unload()
{
    const std::scoped_lock lock(m_mutex);
    m_views.clear();
    m_deleted.clear();
}

std::vector<IView*> CViewManager::GetViews() const
{
    const std::scoped_lock lock(m_mutex);
    std::vector<IView*> views;
    for (const auto& view : m_views)
        views.push_back(view.get());
    return views;
}

IView* CViewManager::FindView(ID id) const
{
    const std::scoped_lock lock(m_mutex);
    const auto found =
        std::find_if(m_views.begin(), m_views.end(), [id](const auto& view) { return view->GetID() == id; });
    return found == m_views.end() ? nullptr : found->get();
}

IView* CViewManager::AddView(const ViewStruct& view)
{
    AssertGuiThread();
    ViewStruct added = view;
    added.ViewID = ViewInfoSession::Insert(view);
    if (added.ViewID == -1)
        return nullptr;
    // Locked only after the insert, so readers don't wait for the database.
    const std::scoped_lock lock(m_mutex);
    return m_views.emplace_back(std::make_unique<CView>(added)).get();
}

bool CViewManager::ModifyView(const ViewStruct& view)
{
    AssertGuiThread();
    // The pointer stays good without the lock, since views are deleted on this same thread.
    auto* present = static_cast<CView*>(FindView(view.ViewID));
    if (!present)
        return Refuse(ErrorNo::Deleted);
    if (!ViewInfoSession::Update(view))
        return false;
    present->SetInfo(view);
    return true;
}

bool CViewManager::DeleteView(ID id)
{
    AssertGuiThread();
    if (!FindView(id))
        return Refuse(ErrorNo::Deleted);
    if (!ViewInfoSession::Delete(id))
        return false;
    const std::scoped_lock lock(m_mutex);
    // Looked up again because the first lock is gone. It must still be there, as only the GUI
    // thread removes views.
    const auto found =
        std::find_if(m_views.begin(), m_views.end(), [id](const auto& view) { return view->GetID() == id; });
    (*found)->SetDeleted();
    // Moved before the erase, which would otherwise destroy the view.
    m_deleted.push_back(std::move(*found));
    m_views.erase(found);
    return true;
}

} // namespace sentrel
