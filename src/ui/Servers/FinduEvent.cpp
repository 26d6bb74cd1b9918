#include "ui/Servers/FinduEvent.h"

using Findu::SetText;
using Findu::TextOf;

static OnlineDeviceInfo ReadDevice(const FoundDeviceStruct& report)
{
    OnlineDeviceInfo device;
    SetText(device.serialNo, TextOf(report.serialNo));
    if (report.kind == FoundDeviceStruct::WentOffLine) {
        device.onLine = 0;
        return device;
    }
    SetText(device.mac, TextOf(report.mac));
    SetText(device.address, TextOf(report.address));
    SetText(device.mask, TextOf(report.mask));
    SetText(device.gateway, TextOf(report.gateway));
    SetText(device.softwareVersion, TextOf(report.softwareVersion));
    SetText(device.secondVersion, TextOf(report.secondVersion));
    SetText(device.startTime, TextOf(report.startTime));
    SetText(device.typeText, TextOf(report.typeText));
    device.typeCode = report.typeCode;
    device.port = report.port;
    device.hasGateway = report.hasGateway;
    return device;
}

CFinduEvent::CFinduEvent(Kind kind, const OnlineDeviceInfo& device)
    : QEvent(EventType)
    , m_kind(kind)
    , m_device(device)
{
}

std::unique_ptr<CFinduEvent> CFinduEvent::FromReport(const FoundDeviceStruct& report)
{
    switch (report.kind) {
    case FoundDeviceStruct::CameOnLine:
    case FoundDeviceStruct::Answer:
        return std::make_unique<CFinduEvent>(OnLine, ReadDevice(report));
    case FoundDeviceStruct::Changed:
        return std::make_unique<CFinduEvent>(Changed, ReadDevice(report));
    case FoundDeviceStruct::WentOffLine:
        return std::make_unique<CFinduEvent>(OffLine, ReadDevice(report));
    default:
        return nullptr;
    }
}
