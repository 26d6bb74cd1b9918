#pragma once

#include "platform/talviksdk/TalvikSDK.h"

#include <array>

// What devices can do with their recordings besides playing them. Each of these is not supported by a device that lacks
// it.

// The files that TALV_FindRecordings gives, but only those that were made because something moved or an alarm came: of
// kind 2 or 3.
bool TALV_FindEventRecordings(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files);
// Only those in which a cash machine has read this card.
bool TALV_FindCardRecordings(
    int userId, int channel, const std::string& card, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files);

struct TALV_POINT { // in fractions of the picture, from its top left corner
    float x = 0, y = 0;
};
// Where a movement counts: in these cells, or instead of them across this line or inside this region.
struct TALV_MOVEMENT_AREA {
    static constexpr int Rows = 18, Columns = 22;

    std::array<std::array<bool, Columns>, Rows> cells{};
    std::vector<TALV_POINT> line; // two points, or none
    std::vector<TALV_POINT> region; // three points or more, or none
};
// The parts of the files and of the range in which something moves there.
bool TALV_FindMovement(int userId, int channel, int64_t begin, int64_t end, const TALV_MOVEMENT_AREA& area,
    std::vector<TALV_RECORDING>* parts);

struct TALV_TAG { // a name for a moment of the recordings
    int64_t time = 0;
    std::string name; // UTF-8, 256 bytes at most

    bool operator==(const TALV_TAG&) const = default;
};
// Both ends belong to the range; in time order.
bool TALV_FindTags(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_TAG>* tags);
// Puts the tag "after" in the place of "before". Null for "before" adds one, null for "after" deletes one. Refused when
// the device has no tag "before", or no room.
bool TALV_ChangeTag(int userId, int channel, const TALV_TAG* before, const TALV_TAG* after);

// How a device makes recorded pictures smaller on the way, in the numbers by which devices know resolutions (1 CIF,
// 2 QCIF, 3 4CIF), bit rates and frame rates. A resolution without a number leaves the size alone.
struct TALV_CONVERSION {
    int resolution = 0, bitRate = 0, frameRate = 0;

    bool operator==(const TALV_CONVERSION&) const = default;
};
// The recordings in that form. The stream is read and closed as one of TALV_OpenStream.
int TALV_OpenConvertedStream(
    int userId, int channel, const std::string& key, const TALV_STREAM_ROUTE& route, const TALV_CONVERSION& conversion);
