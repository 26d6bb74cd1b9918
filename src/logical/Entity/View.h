/*
 * Declares one saved view, whose data is copied out and replaced as a whole under its own mutex.
 */
#pragma once

#include "api/Views.h"
#include "logical/Entity/Entity.h"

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
    // Goes through GetInfo, so it looks up the cameras as well.
    std::string GetName() const override { return GetInfo().ViewName; }
    ViewStruct GetInfo() const override; // windows of cameras that are gone are empty
    void SetInfo(const ViewStruct& view);

private:
    mutable std::mutex m_mutex;
    ViewStruct m_view;
};

} // namespace sentrel
