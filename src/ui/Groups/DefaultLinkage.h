#pragma once

#include "logical/Entity/Group.h"

// Gives new elements all client actions for each of their events, unless somebody has set some before, in one commit.
// Answers for each element, in their order, whether that is saved; else the last error says why. Any thread.
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CCamera>& cameras);
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CAlarmInputNode>& alarmInputs);
std::vector<bool> SetDefaultLinkage(const sentrel::NodeList<sentrel::CCamera>& cameras,
    const sentrel::NodeList<sentrel::CAlarmInputNode>& alarmInputs); // first those of the cameras
