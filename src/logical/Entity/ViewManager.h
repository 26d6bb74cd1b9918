#pragma once

#include "api/Views.h"
#include "logical/Entity/Entity.h"
#include "platform/rivet/Singleton.h"

#include <memory>
#include <mutex>

namespace sentrel {

class CView : public CEntity, public IView {
public:
    explicit CView(const ViewStruct& view)
        : CEntity(view.ViewID)
        , m_view(view)
    {
    }

    ID GetID() const override { return CEntity::GetID(); }
    std::string GetName() const override { return GetInfo().ViewName; }
    ViewStruct GetInfo() const override; // windows of cameras that are gone are empty
    void SetInfo(const ViewStruct& view);

private:
    mutable std::mutex m_mutex;
    ViewStruct m_view;
};

// Saved live-view layouts. Reads answer on any thread; changes run on the GUI thread.
class CViewManager : public IViewManager {
public:
    void Load();
    void Unload();

    std::vector<IView*> GetViews() const override;
    IView* FindView(ID id) const override;
    IView* AddView(const ViewStruct& view) override;
    bool ModifyView(const ViewStruct& view) override;
    bool DeleteView(ID id) override;

private:
    mutable std::mutex m_mutex;
    std::vector<std::unique_ptr<CView>> m_views;
    std::vector<std::unique_ptr<CView>> m_deleted; // somebody may still hold a pointer
};

} // namespace sentrel
