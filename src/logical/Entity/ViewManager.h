#pragma once

#include "logical/Entity/View.h"
#include "platform/rivet/Singleton.h"

#include <memory>
#include <mutex>

namespace sentrel {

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
