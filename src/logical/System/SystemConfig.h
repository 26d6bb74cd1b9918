/*
 * Keeps the general options twice: m_current, which getters read and setters write, and m_saved,
 * the state last exchanged with the database. A setter's change reaches the database with the next
 * Save, which compares the two copies and writes nothing if they are equal. Until Load has run,
 * the getters answer with the initial values of SystemParamStruct. Get and Set take a pointer to a
 * member, so one template each serves options of different types, while SetPath and SetSyncTime
 * check their text first.
 */
#pragma once

#include "api/GuiThread.h"
#include "api/SystemConfig.h"
#include "logical/System/DatabaseSession/SystemSession.h"
#include "platform/common/ObserverList.h"

#include <mutex>

namespace sentrel {

// The client's general options. Setters change the memory only, on the GUI thread; getters answer on any thread.
class CSystemConfig : public ISystemConfig {
public:
    // Each getter returns a copy made under the lock, so a string stays valid after a later setter
    // call. Between two getters in a row another thread may still see a change come in.
    int GetLogRetentionTime() const override { return Get(&SystemParamStruct::LogRetentionTime); }
    int GetDisplayScale() const override { return Get(&SystemParamStruct::DisplayScale); }
    int GetInstantPlaybackTime() const override { return Get(&SystemParamStruct::InstantPlaybackTime); }
    int GetNetworkPerformance() const override { return Get(&SystemParamStruct::NetworkPerformance); }
    int GetPlayPerformance() const override { return Get(&SystemParamStruct::PlayPerformance); }
    bool GetEnableToolBar() const override { return Get(&SystemParamStruct::EnableToolBar); }
    bool GetEnableAutoLogin() const override { return Get(&SystemParamStruct::EnableAutoLogin); }
    int GetPlaybackPriority() const override { return Get(&SystemParamStruct::PlaybackPriority); }
    bool GetEnableResumePreview() const override { return Get(&SystemParamStruct::EnableResumePreview); }
    bool GetEnableAutoChangeStreamType() const override { return Get(&SystemParamStruct::EnableAutoChangeStreamType); }
    bool GetEnableAutoSyncTime() const override { return Get(&SystemParamStruct::EnableAutoSyncTime); }
    std::string GetSyncTime() const override { return Get(&SystemParamStruct::SyncTime); }
    int GetCOMJoystick() const override { return Get(&SystemParamStruct::COMJoystick); }
    int GetSnapshotPicType() const override { return Get(&SystemParamStruct::SnapshotPicType); }
    bool GetEnableHighlightShow() const override { return Get(&SystemParamStruct::EnableHighlightShow); }
    bool GetEnableATMOSD() const override { return Get(&SystemParamStruct::EnableATMOSD); }
    std::string GetVideoSavedPath() const override { return Get(&SystemParamStruct::VideoSavedPath); }
    std::string GetPictureSavedPath() const override { return Get(&SystemParamStruct::PictureSavedPath); }
    std::string GetProfileSavedPath() const override { return Get(&SystemParamStruct::ProfileSavedPath); }
    std::string GetMotionSoundFile() const override { return Get(&SystemParamStruct::MotionSoundFile); }
    std::string GetVideoAbnormalSoundFile() const override { return Get(&SystemParamStruct::VideoAbnormalSoundFile); }
    std::string GetAlarmInputSoundFile() const override { return Get(&SystemParamStruct::AlarmInputSoundFile); }
    std::string GetDeviceAbnormalSoundFile() const override { return Get(&SystemParamStruct::DeviceAbnormalSoundFile); }
    std::string GetOtherAlarmSoundFile() const override { return Get(&SystemParamStruct::OtherAlarmSoundFile); }

    // The setters of numbers and switches take the value as it is and return true. A refusal comes
    // from the time and path setters alone.
    bool SetLogRetentionTime(int days) { return Set(&SystemParamStruct::LogRetentionTime, days); }
    bool SetDisplayScale(int scale) { return Set(&SystemParamStruct::DisplayScale, scale); }
    bool SetInstantPlaybackTime(int seconds) { return Set(&SystemParamStruct::InstantPlaybackTime, seconds); }
    bool SetNetworkPerformance(int choice) { return Set(&SystemParamStruct::NetworkPerformance, choice); }
    bool SetPlayPerformance(int choice) { return Set(&SystemParamStruct::PlayPerformance, choice); }
    bool SetEnableToolBar(bool on) { return Set(&SystemParamStruct::EnableToolBar, on); }
    bool SetEnableAutoLogin(bool on) { return Set(&SystemParamStruct::EnableAutoLogin, on); }
    bool SetPlaybackPriority(int choice) { return Set(&SystemParamStruct::PlaybackPriority, choice); }
    bool SetEnableResumePreview(bool on) { return Set(&SystemParamStruct::EnableResumePreview, on); }
    bool SetEnableAutoChangeStreamType(bool on) { return Set(&SystemParamStruct::EnableAutoChangeStreamType, on); }
    bool SetEnableAutoSyncTime(bool on) { return Set(&SystemParamStruct::EnableAutoSyncTime, on); }
    // Refused with NotAllowed unless it has exactly 8 characters; the option then keeps its value.
    bool SetSyncTime(const std::string& time); // "hh:mm:ss"
    bool SetCOMJoystick(int port) { return Set(&SystemParamStruct::COMJoystick, port); }
    bool SetSnapshotPicType(int type) { return Set(&SystemParamStruct::SnapshotPicType, type); }
    bool SetEnableHighlightShow(bool on) { return Set(&SystemParamStruct::EnableHighlightShow, on); }
    bool SetEnableATMOSD(bool on) { return Set(&SystemParamStruct::EnableATMOSD, on); }

    // At most 260 characters.
    bool SetVideoSavedPath(const std::string& path) { return SetPath(&SystemParamStruct::VideoSavedPath, path); }
    bool SetPictureSavedPath(const std::string& path) { return SetPath(&SystemParamStruct::PictureSavedPath, path); }
    bool SetProfileSavedPath(const std::string& path) { return SetPath(&SystemParamStruct::ProfileSavedPath, path); }
    bool SetMotionSoundFile(const std::string& path) { return SetPath(&SystemParamStruct::MotionSoundFile, path); }
    bool SetVideoAbnormalSoundFile(const std::string& path)
    {
        return SetPath(&SystemParamStruct::VideoAbnormalSoundFile, path);
    }
    bool SetAlarmInputSoundFile(const std::string& path)
    {
        return SetPath(&SystemParamStruct::AlarmInputSoundFile, path);
    }
    bool SetDeviceAbnormalSoundFile(const std::string& path)
    {
        return SetPath(&SystemParamStruct::DeviceAbnormalSoundFile, path);
    }
    bool SetOtherAlarmSoundFile(const std::string& path)
    {
        return SetPath(&SystemParamStruct::OtherAlarmSoundFile, path);
    }

    // Replaces both copies, so changes that were set but not saved are lost. Observers aren't
    // told.
    void Load();
    // Writes what has changed since the last time; false when the database refused it, and the next call tries again.
    bool Save();
    // Drops unsaved changes too. Observers hear of what differs from the last saved state, not
    // from the unsaved one.
    bool RestoreDefault(); // when the database refuses it, nothing has changed

    bool AddObserver(ISystemConfigObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(ISystemConfigObserver* observer) override { return m_observers.RemoveObserver(observer); }

private:
    // Returns by value on purpose: a reference would outlive the lock, and its reader could meet a
    // setter in the middle of a write.
    template <class T> T Get(T SystemParamStruct::* option) const
    {
        const std::scoped_lock lock(m_mutex);
        return m_current.*option;
    }

    // The GUI thread is the one writer of m_current, and Save relies on that when it copies
    // m_current without the lock. The lock here is for getters on other threads. T is deduced from
    // both arguments, so an int given for a bool option doesn't compile.
    template <class T> bool Set(T SystemParamStruct::* option, const T& value)
    {
        AssertGuiThread();
        const std::scoped_lock lock(m_mutex);
        m_current.*option = value;
        return true;
    }

    // Shared by the setters of folders and sound files. A path over the limit gives false and
    // leaves the option unchanged.
    bool SetPath(std::string SystemParamStruct::* option, const std::string& path);
    // Makes one call for each watched option that differs: a new display scale and a new toolbar
    // switch give two. The observer gets the number of the change, not the value, and reads that
    // through the getter.
    void AnnounceChanges(const SystemParamStruct& current);

    // Mutable so that the const getters can lock it. Guards m_current, not m_saved.
    mutable std::mutex m_mutex;
    // Other threads may read it only under the lock.
    SystemParamStruct m_current;
    // Stays behind when a write fails, which is how the next Save still finds the difference.
    SystemParamStruct m_saved; // of the GUI thread alone

    CObserverList<ISystemConfigObserver> m_observers;
};

} // namespace sentrel
