#pragma once

#include "api/Id.h"

#include <string>
#include <vector>

// Saved live-view layouts.
namespace sentrel {

struct ViewWindowStruct {
    int Index = 0;
    ID CameraID;
    int StreamType = 0;

    bool operator==(const ViewWindowStruct&) const = default;
};

struct ViewStruct {
    ID ViewID;
    std::string ViewName;
    int WindowCount = 0;
    std::vector<ViewWindowStruct> Windows; // the used ones
};

class IView {
public:
    virtual ~IView() = default;

    virtual ID GetID() const = 0;
    virtual std::string GetName() const = 0;
    virtual ViewStruct GetInfo() const = 0;
};

class IViewManager {
public:
    virtual ~IViewManager() = default;

    virtual std::vector<IView*> GetViews() const = 0;
    virtual IView* FindView(ID viewID) const = 0;
    virtual IView* AddView(const ViewStruct& view) = 0;
    virtual bool ModifyView(const ViewStruct& view) = 0;
    virtual bool DeleteView(ID viewID) = 0;
};

} // namespace sentrel
