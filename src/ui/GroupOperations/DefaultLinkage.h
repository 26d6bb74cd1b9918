#pragma once

namespace sentrel {
class CAlarmInputNode;
class CCamera;
} // namespace sentrel

// A newly imported element makes the client react in every way to its events. Any thread.
bool SetDefaultLinkage(sentrel::CCamera& camera);
bool SetDefaultLinkage(sentrel::CAlarmInputNode& alarmInput);
