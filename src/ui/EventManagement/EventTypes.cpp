/*
 * Holds the fixed table of the event forms that the event page can show, one row for each form,
 * and hands it out as a read-only span. A row ties a tab to an object name, a caption where there
 * is one, and a function that creates the form. Reading the table builds no form: that happens
 * when a caller picks a row and calls its make with a frame.
 */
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

// Gives each form class a function of the same signature, so that the table can hold plain
// pointers to them.
template <class Config> CBaseEventConfig* Make(const EventFrame& frame)
{
    return new Config(frame);
}

// The names are only marked for translation here and must be looked up in the context
// Sentrel::CEventManagement. Rows outside the camera tab have none, so test for null first.
constexpr EventType Types[] = {
    {Cameras, "pageMotion", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Motion Detection"),
        Make<CMotionEventConfig>},
    {Cameras, "pageCover", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Tampering Alarm"), Make<CTamperEventConfig>},
    {Cameras, "pagePir", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Pir Alarm"), Make<CPirAlarmEventConfig>},
    {Cameras, "pageVILost", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Video Loss"), Make<CVILostEventConfig>},
    {Cameras, "pageVCADetection", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "VCA Exception"),
        Make<CVCADetectionConfig>},
    {Cameras, "pageAudio", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Audio Detection"), Make<CAudioEventConfig>},
    {Cameras, "pageDefocus", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Defocus Detection"),
        Make<CDefocusEventConfig>},
    {Cameras, "pageFace", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Face Detection"), Make<CFaceEventConfig>},
    {Cameras, "pageTPlane", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Traverse Plane"),
        Make<CTraverseEventConfig>},
    {Cameras, "pageIntrusion", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Intrusion"),
        Make<CIntrusionEventConfig>},
    {Cameras, "pageScene", QT_TRANSLATE_NOOP("Sentrel::CEventManagement", "Scene Change"),
        Make<CSceneChangeEventConfig>},
    {AlarmInputs, "pageAlarmIn", nullptr, Make<CAlarmInEventConfig>},
    {Devices, "pageDevice", nullptr, Make<CDeviceEventConfig>},
};

} // namespace

// The span points to static data and stays valid as long as the program runs.
std::span<const EventType> GetEventTypes()
{
    return Types;
}

} // namespace Sentrel
