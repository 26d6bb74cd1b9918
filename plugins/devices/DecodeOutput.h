/*
 * Answers the decode output interface from the element's stored row, while the online state comes
 * from CDeviceElement, which also wants the element and its device listed.
 */
#pragma once

#include "devices/DeviceElement.h"

namespace sentrel {

class CDecodeOutput : public CElement<IAbstractDecodeOutput> {
public:
    using CElement::CElement;

    ID GetDecodeOutputID() const override { return Read(&ElementRow::ID); }
    int GetDecodeOutputNo() const override { return Read(&ElementRow::No); }
    std::string GetDecodeOutputName() const override { return Read(&ElementRow::Name); }
    bool IsOnline() const override { return CDeviceElement::IsOnline(); }
};

} // namespace sentrel
