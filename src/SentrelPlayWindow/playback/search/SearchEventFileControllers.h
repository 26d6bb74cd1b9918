#pragma once

#include "SentrelPlayWindow/playback/search/BaseSearchPlaybackFileController.h"

// Searches for the recordings of events. A refusal is signalled and not told. The files come by the id of their camera
// or input; one that belongs to two comes twice.
namespace SentrelPlayWindow {

// For plug-ins; the client itself has no use for it.
class CSearchEventFileFromCameraController : public CBaseSearchPlaybackFileController {
    Q_OBJECT

public:
    explicit CSearchEventFileFromCameraController(QObject* parent);

    bool SearchEventFile(const std::vector<sentrel::ICamera*>& cameras, std::int64_t begin, std::int64_t end, int kind);
    bool GetFiles(PlaybackFiles& files) const override;
};

// Likewise.
class CSearchEventFileFromAlarmInputController : public CBaseSearchPlaybackFileController {
    Q_OBJECT

public:
    explicit CSearchEventFileFromAlarmInputController(QObject* parent);

    bool SearchEventFile(const std::vector<sentrel::IAlarmInput*>& inputs, std::int64_t begin, std::int64_t end);
    bool GetFiles(PlaybackFiles& files) const override;
};

} // namespace SentrelPlayWindow
