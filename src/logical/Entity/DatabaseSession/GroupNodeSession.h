#pragma once

#include "api/Id.h"

#include <string>
#include <vector>

// The tables of the three kinds of group members. Within its group each row's Sequence is its place in the display.
namespace sentrel {

struct NodeTable {
    const char* Name;
    const char* NameColumn;
    const char* ElementColumn;
};

inline constexpr NodeTable CameraTable = {"Camera", "CameraName", "ChannelID"};
inline constexpr NodeTable AlarmInputTable = {"AlarmInputNode", "AlarmInputName", "AlarmInputID"};
inline constexpr NodeTable DecodeOutputTable = {"DecodeOutputNode", "DecodeOutputName", "DecodeOutputID"};

struct NodeRow {
    sentrel::ID ID;
    std::string Name;
    sentrel::ID GroupID;
    std::string PID;
    sentrel::ID ElementID;
    int StreamType = 0; // this and the next three: cameras only
    int ProtocolType = 0;
    sentrel::ID SMSID;
    bool IsCombined = false;
};

namespace GroupNodeSession {

// All rows, those of a group in display order.
std::vector<NodeRow> Query(const NodeTable& table);

// The new row's id, -1 when nothing was written.
ID Insert(const NodeTable& table, const NodeRow& row, int index);
bool Delete(const NodeTable& table, ID id, ID groupID, int index);
bool Move(const NodeTable& table, ID id, ID sourceGroupID, int sourceIndex, ID targetGroupID, int targetIndex);
bool DeleteAll(const NodeTable& table, ID groupID);
bool UpdateName(const NodeTable& table, ID id, const std::string& name);

} // namespace GroupNodeSession

namespace CameraSession {

bool Update(ID id, const std::string& name, int streamType, int protocolType, ID serverID);
bool ClearSMSID(ID serverID);
bool MarkCombined(ID id);

} // namespace CameraSession

} // namespace sentrel
