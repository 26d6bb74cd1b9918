#pragma once

#include <QDateTime>
#include <QMetaType>

namespace SentrelPlayWindow {

// The entries of the playback menu. Indented ones stand in the sub-menu of the entry above them.
namespace PlaybackMenu {
// clang-format off
enum Id : int {
    ReversePlay = 1, SequencePlay, Pause, Stop, Fast, Slow, SingleFrame, DigitalZoom,
    TagControl = 9,
        QuickAddTag, CustomAddTag, EditTag,
    ConvertPlay = 13,
        ConfigConvertPlay, StartConvertPlay,
    SmartSearch = 16,
        SmartDrawArea, SmartAllArea, SmartDeleteArea, Sensitivity1, Sensitivity2, Sensitivity3, SmartStartSearch,
        PreviousEvent, NextEvent,
    VirtualPlane = 26,
        PlaneConfiguration, PlaneDrawArea, PlaneDeleteArea, PlaneDisplayArea, PlaneSearch,
    Intrusion = 32,
        IntrusionConfiguration, IntrusionDrawArea, IntrusionDeleteArea, IntrusionDisplayArea, IntrusionSearch,
    PrecisePosition = 38, Snapshot, PrintSnapshot, EmailSnapshot, Record, Download, Sound, SwitchChannel, FishEye,
    Preview = 47,
};
// clang-format on
} // namespace PlaybackMenu

struct PlaybackMenuParam {
    int ActionID = 0;
    QDateTime Time; // of PrecisePosition only
};

} // namespace SentrelPlayWindow

Q_DECLARE_METATYPE(SentrelPlayWindow::PlaybackMenuParam)
