#pragma once

#include "platform/talviksdk/TalvikSDK.h"

#include <cstddef>

// The log that a device keeps itself.

enum TALV_LOG_MAJOR : unsigned {
    TALV_LOG_ALL = 0, // as major or minor type of a find
    TALV_LOG_ALARM = 1,
    TALV_LOG_EXCEPTION = 2,
    TALV_LOG_OPERATION = 3,
    TALV_LOG_INFORMATION = 4,
};

// What asking for the next entry answers. Anything else is a failure.
enum TALV_FIND_STATE : int {
    TALV_FIND_ENTRY = 1000,
    TALV_FIND_NOTHING = 1001,
    TALV_FIND_NOT_READY = 1002, // ask again
    TALV_FIND_NO_MORE = 1003,
};

constexpr int TALV_FIND_BY_TIME = 2;

// A text that fills its field has no zero at its end.
struct TALV_LOG_HEAD {
    TALV_TIME time;
    std::uint32_t majorType;
    std::uint32_t minorType;
    char localOperator[16];
    char remoteOperator[16];
    char remoteHost[144];
    std::uint8_t other1[4];
    std::uint32_t channel; // 0: none
    std::uint8_t other2[16];
};
static_assert(offsetof(TALV_LOG_HEAD, remoteHost) == 64 && offsetof(TALV_LOG_HEAD, channel) == 212);

struct TALV_LOG_V30 {
    TALV_LOG_HEAD head;
    char description[11840];
};
static_assert(sizeof(TALV_LOG_V30) == 12072 && offsetof(TALV_LOG_V30, description) == 232);

struct TALV_LOG_MATRIX {
    TALV_LOG_HEAD head;
    std::uint8_t other[55];
    char description[11785];
};
static_assert(sizeof(TALV_LOG_MATRIX) == 12072 && offsetof(TALV_LOG_MATRIX, description) == 287);

struct TALV_MATRIX_LOG_CONDITION {
    static constexpr std::uint8_t ServerItself = 254;

    std::uint8_t other1;
    std::uint8_t board;
    std::uint8_t other2[54];
};
static_assert(sizeof(TALV_MATRIX_LOG_CONDITION) == 56);

// These two give a find, -1 on failure; a start after the stop is one. A find holds the earliest entries of its range,
// as many as the device likes, in any order: go on one second after the latest. Flag 1 asks for a device's second log.
int TALV_FindDVRLog_V30(
    int userId, int mode, unsigned major, unsigned minor, const TALV_TIME* start, const TALV_TIME* stop, int flag);
int TALV_FindDVRLog_Matrix(int userId, int mode, unsigned major, unsigned minor,
    const TALV_MATRIX_LOG_CONDITION* condition, const TALV_TIME* start, const TALV_TIME* stop);

int TALV_FindNextLog_V30(int find, TALV_LOG_V30* entry);
int TALV_FindNextLog_MATRIX(int find, TALV_LOG_MATRIX* entry);
bool TALV_FindLogClose_V30(int find); // of either kind
