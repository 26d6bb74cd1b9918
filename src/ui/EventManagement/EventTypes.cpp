#include "ui/EventManagement/EventTypes.h"

#include "ui/EventDetections/AudioEventConfig.h"
#include "ui/EventDetections/DefocusEventConfig.h"
#include "ui/EventDetections/FaceEventConfig.h"
#include "ui/EventDetections/PirAlarmEventConfig.h"
#include "ui/EventDetections/SceneChangeEventConfig.h"
#include "ui/EventDetections/VCADetectionConfig.h"
#include "ui/EventDevices/AlarmInEventConfig.h"
#include "ui/EventDevices/DeviceEventConfig.h"
#include "ui/EventPictures/MotionEventConfig.h"
#include "ui/EventPictures/TamperEventConfig.h"
#include "ui/EventPictures/VILostEventConfig.h"
#include "ui/EventRules/IntrusionEventConfig.h"
#include "ui/EventRules/TraverseEventConfig.h"

namespace Sentrel {

namespace {

using enum EventTab;

template <class Config> CBaseEventConfig* Make(const EventFrame& frame)
{
    return new Config(frame);
}

constexpr EventType Types[] = {
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Motion Detection"), Make<CMotionEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Tampering Alarm"), Make<CTamperEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Pir Alarm"), Make<CPirAlarmEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Video Loss"), Make<CVILostEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "VCA Exception"), Make<CVCADetectionConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Audio Detection"), Make<CAudioEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Defocus Detection"), Make<CDefocusEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Face Detection"), Make<CFaceEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Traverse Plane"), Make<CTraverseEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Intrusion"), Make<CIntrusionEventConfig>},
    {Cameras, QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Scene Change"), Make<CSceneChangeEventConfig>},
    {AlarmInputs, nullptr, Make<CAlarmInEventConfig>},
    {Devices, nullptr, Make<CDeviceEventConfig>},
};

} // namespace

std::span<const EventType> GetEventTypes()
{
    return Types;
}

} // namespace Sentrel
