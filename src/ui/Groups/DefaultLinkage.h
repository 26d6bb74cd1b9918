#pragma once

#include "logical/Entity/Group.h"

// Newly imported elements make the client react in every way to their events, where nothing was ever set for these. All
// are written together. For each, in their order: whether it is saved; else the last error says why. Any thread.
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CCamera>& cameras);
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CAlarmInputNode>& alarmInputs);
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CCamera>& cameras,
    const sentrel::NodeList<sentrel::CAlarmInputNode>& alarmInputs); // first those of the cameras
