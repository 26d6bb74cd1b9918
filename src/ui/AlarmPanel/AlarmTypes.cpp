/*
 * Keeps one constant table that ties each listed alarm type to its group, its client event number
 * and its English text, and answers look-ups by type from it. Two small helpers compute event
 * numbers while the table is compiled, so nothing has to be set up before the first call and
 * nothing changes afterwards. Callers get either a view of the whole table or a reference to one
 * entry, with a neutral entry standing in for types that are not listed.
 */
#include "ui/AlarmPanel/AlarmTypes.h"

#include "api/ClientLinkageParam.h"

#include <QtGlobal>

#include <algorithm>

namespace {

namespace Alarm = sentrel::Alarm;
namespace Event = sentrel::ClientEvent;
using enum AlarmGroup;

// Also the event of the entry for unlisted types, so this number alone does not tell a listed type
// from an unlisted one.
constexpr int NoEventOfItsOwn = 0;

// By the device's code for the exception.
constexpr int DeviceEvent(int code)
{
    // The code is an offset: 5 gives the fifth number after the first device event. The range is
    // not checked here.
    return Event::FirstDeviceEvent + code;
}

// One serves both alarms about a board's slot, and one both about its temperature.
constexpr int CascadingEvent(int code)
{
    // Each pair uses the lower of its two codes: 0 for the board and 2 for the temperature, so 1
    // and 3 do not occur below and the fan goes on with 4.
    return Event::FirstCascadingEvent + code;
}

// A type should stand here once, since a look-up stops at the first match. Events do repeat, as
// for the sensor, wireless and help alarms, so an event does not lead back to one type. Group and
// event are chosen separately: a video signal error is in the video group but has a device event.
// The macro only marks a text for translation and leaves it in English; the text is the key to its
// translation, so changing a letter loses that until the translation files follow.
constexpr AlarmTypeInfo Types[] = {
    {Alarm::Sensor, AlarmInput, Event::AlarmInputEvent, QT_TRANSLATE_NOOP("CAlarmModel", "Sensor Alarm")},
    {Alarm::HddFull, DeviceAbnormal, DeviceEvent(0), QT_TRANSLATE_NOOP("CAlarmModel", "HDD Full Alarm")},
    {Alarm::VideoLost, VideoAbnormal, Event::VideoException, QT_TRANSLATE_NOOP("CAlarmModel", "Video lost Alarm")},
    {Alarm::MotionDetection, Motion, Event::Motion, QT_TRANSLATE_NOOP("CAlarmModel", "Motion Detection Alarm")},
    {Alarm::HddUnformatted, DeviceAbnormal, DeviceEvent(1), QT_TRANSLATE_NOOP("CAlarmModel", "HDD unFormatted Alarm")},
    {Alarm::HddError, DeviceAbnormal, DeviceEvent(1), QT_TRANSLATE_NOOP("CAlarmModel", "HDD R/W error Alarm")},
    {Alarm::VideoTampering, VideoAbnormal, Event::Tamper, QT_TRANSLATE_NOOP("CAlarmModel", "Video tampering Alarm")},
    {Alarm::VideoStandardMismatch, DeviceAbnormal, DeviceEvent(5),
        QT_TRANSLATE_NOOP("CAlarmModel", "Video Standard Mismatch Alarm")},
    {Alarm::IllegalAccess, DeviceAbnormal, DeviceEvent(4), QT_TRANSLATE_NOOP("CAlarmModel", "Illegal Access Alarm")},
    {Alarm::VideoSignalError, VideoAbnormal, DeviceEvent(6),
        QT_TRANSLATE_NOOP("CAlarmModel", "Video Signal error Alarm")},
    {Alarm::RecordError, DeviceAbnormal, DeviceEvent(7),
        QT_TRANSLATE_NOOP("CAlarmModel", "Alarm for record error Alarm")},
    {Alarm::RaidException, DeviceAbnormal, DeviceEvent(8), QT_TRANSLATE_NOOP("CAlarmModel", "Raid exception Alarm")},
    {Alarm::ResolutionMismatch, DeviceAbnormal, DeviceEvent(9),
        QT_TRANSLATE_NOOP("CAlarmModel", "Input/recording resolution mismatch")},
    {Alarm::VcaDetection, DeviceAbnormal, Event::VcaException, QT_TRANSLATE_NOOP("CAlarmModel", "VCA Detection")},
    {Alarm::PoePower, DeviceAbnormal, NoEventOfItsOwn, QT_TRANSLATE_NOOP("CAlarmModel", "POE Power Alarm")},
    {Alarm::BoardRemoved, DeviceAbnormal, CascadingEvent(0), QT_TRANSLATE_NOOP("CAlarmModel", "Pull Out Sub Board")},
    {Alarm::BoardInserted, DeviceAbnormal, CascadingEvent(0), QT_TRANSLATE_NOOP("CAlarmModel", "Insert Sub Board")},
    {Alarm::TemperatureHigh, DeviceAbnormal, CascadingEvent(2),
        QT_TRANSLATE_NOOP("CAlarmModel", "Over temperature Max limits")},
    {Alarm::TemperatureLow, DeviceAbnormal, CascadingEvent(2),
        QT_TRANSLATE_NOOP("CAlarmModel", "Over Temperature Min Limits")},
    {Alarm::FanException, DeviceAbnormal, CascadingEvent(4), QT_TRANSLATE_NOOP("CAlarmModel", "Fan State Exception")},
    {Alarm::SubSystemException, DeviceAbnormal, CascadingEvent(5),
        QT_TRANSLATE_NOOP("CAlarmModel", "Sub System Exception")},
    {Alarm::MatrixIllegalAccess, DeviceAbnormal, CascadingEvent(6),
        QT_TRANSLATE_NOOP("CAlarmModel", "Matrix illegal Access Alarm")},
    {Alarm::OpticalException, DeviceAbnormal, CascadingEvent(7), QT_TRANSLATE_NOOP("CAlarmModel", "Optical Excption")},
    {Alarm::FrontPanelException, DeviceAbnormal, CascadingEvent(8),
        QT_TRANSLATE_NOOP("CAlarmModel", "Front Panel Excption")},
    {Alarm::UnknownAux, None, NoEventOfItsOwn, QT_TRANSLATE_NOOP("CAlarmModel", "Unknown AUX Alarm")},
    {Alarm::PirAux, Motion, Event::Pir, QT_TRANSLATE_NOOP("CAlarmModel", "PIR AUX Alarm")},
    {Alarm::WirelessAux, AlarmInput, Event::AlarmInputEvent, QT_TRANSLATE_NOOP("CAlarmModel", "Wireless AUX Alarm")},
    {Alarm::HelpAux, AlarmInput, Event::AlarmInputEvent, QT_TRANSLATE_NOOP("CAlarmModel", "Help AUX Alarm")},
    {Alarm::VcaTraversePlane, Motion, Event::LineCrossing,
        QT_TRANSLATE_NOOP("CAlarmModel", "VCA traverse plane Alarm")},
    {Alarm::VcaEnterArea, Motion, NoEventOfItsOwn, QT_TRANSLATE_NOOP("CAlarmModel", "VCA Enter Area")},
    {Alarm::VcaExitArea, Motion, NoEventOfItsOwn, QT_TRANSLATE_NOOP("CAlarmModel", "VCA Exit Area")},
    {Alarm::VcaIntrusion, Motion, Event::Intrusion, QT_TRANSLATE_NOOP("CAlarmModel", "VCA intrusion Alarm")},
    {Alarm::FaceDetection, Motion, Event::Face, QT_TRANSLATE_NOOP("CAlarmModel", "Face Detection Alarm")},
    {Alarm::Defocus, VideoAbnormal, Event::Defocus, QT_TRANSLATE_NOOP("CAlarmModel", "Defocus Alarm")},
    {Alarm::SceneChange, VideoAbnormal, Event::SceneChange, QT_TRANSLATE_NOOP("CAlarmModel", "Scence Change Alarm")},
    {Alarm::AudioException, VideoAbnormal, Event::Audio, QT_TRANSLATE_NOOP("CAlarmModel", "Audio Exception Alarm")},
    {Alarm::AudioMutation, VideoAbnormal, Event::Audio, QT_TRANSLATE_NOOP("CAlarmModel", "Audio Mutation Alarm")},
    {Alarm::VideoQuality, VideoAbnormal, Event::VideoQuality,
        QT_TRANSLATE_NOOP("CAlarmModel", "Video Quality Diagnostics Alarm")},
};

} // namespace

std::span<const AlarmTypeInfo> GetAlarmTypes()
{
    // A view without a copy, valid as long as the program runs, in the order of the table.
    return Types;
}

const AlarmTypeInfo& GetAlarmTypeInfo(int type)
{
    // Its type is -1, not the number that was asked for, and its text is empty. The group None is
    // no sure sign of it, as the unknown AUX alarm has that too.
    static constexpr AlarmTypeInfo unknown{Alarm::AlarmType(-1), None, NoEventOfItsOwn, ""};
    const auto* found = std::ranges::find(Types, Alarm::AlarmType(type), &AlarmTypeInfo::Type);
    // Both branches are constant objects of static lifetime and the same type, so the reference
    // binds to no temporary and may be kept.
    return found == std::end(Types) ? unknown : *found;
}
