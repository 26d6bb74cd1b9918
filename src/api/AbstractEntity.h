#pragma once

#include <string>

namespace sentrel {

class IBaseObserver {
public:
    virtual ~IBaseObserver() = default;
};

class IAbstractEntity {
public:
    virtual ~IAbstractEntity() = default;

    // Id of the plug-in that owns the object, empty for the client's own servers.
    virtual std::string GetPID() const = 0;
};

} // namespace sentrel
