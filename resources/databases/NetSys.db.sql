-- The earlier release kept several databases in one file, each table under "<database>_<table>".
-- This form is frozen: data comes out of it, nothing new goes in.

CREATE TABLE Version (Version TEXT NOT NULL);
INSERT INTO Version VALUES ('1.0.4.0');

CREATE TABLE Entity_Grouping (ID, GroupName, Sequence);
CREATE TABLE Entity_Camera (ID, CameraName, GroupID, Sequence, PID, ChannelID, StreamType, ProtocolType, SMSID);
CREATE TABLE Entity_AlarmInputNode (ID, AlarmInputName, GroupID, Sequence, PID, AlarmInputID);
CREATE TABLE Entity_DecodeOutputNode (ID, DecodeOutputName, GroupID, Sequence, PID, DecodeOutputID);
CREATE TABLE Entity_ViewInfo (ID, ViewName, WindowCount, Windows);
CREATE TABLE Entity_StorageServer (ID, ServerName, LoginMode, LoginAddress, LoginPort, UserName, UserPwd, LoginServerID,
  SerialNo);
CREATE TABLE Entity_StorageServerGuard (StorageServerID, AutoGuard);
CREATE TABLE Entity_StorageServerEvent (StorageServerID, EventType, AudioWarning, EmailLinkage);
CREATE TABLE Entity_SMS (ID, ServerName, Address, Port, Protocol);

CREATE TABLE System_System (LogRetentionTime, DisplayScale, InstantPlaybackTime, NetworkPerformance, PlayPerformance,
  EnableToolBar, EnableAutoLogin, PlaybackPriority, EnableResumePreview, EnableAutoChangeStreamType, EnableAutoSyncTime,
  SyncTime, COMJoystick, SnapshotPicType, EnableHighlightShow, EnableATMOSD, VideoSavedPath, PictureSavedPath,
  ProfileSavedPath, MotionSoundFile, VideoAbnormalSoundFile, AlarmInputSoundFile, DeviceAbnormalSoundFile,
  OtherAlarmSoundFile);
CREATE TABLE System_Email (SMTPAddr, SMTPPort, SMTPUserName, SMTPPwd, EmailFrom, EmailTo, EnableSSL,
  EnableSmtpServerVerify);
CREATE TABLE System_Joystick (KeyNo, FunctionCode);
CREATE TABLE System_Keyboard (KeyNo, FunctionCode);
CREATE TABLE System_User (ID, Name, Password, Role, LoginTimes, LastLoginTime);
CREATE TABLE System_UserPermission (UserID, PermissionType, IParam, IParam2, SParam);

CREATE TABLE Local_OperationLog (ID, LogType, OccurTime, DeviceName, DeviceCategory, GroupName, ElementName, ElementType,
  ElementID, UserName, UserID, VideoFileID, PictureFileID);
CREATE TABLE Local_SystemLog (ID, LogType, OccurTime, UserName, UserID);
CREATE TABLE Local_AlarmLog (ID, LogType, OccurTime, DeviceName, DeviceID, DeviceCategory, GroupName, ElementName,
  ElementType, ElementID, UserName, UserID, RelatedChannelNames, RelatedHDDNames, Comment);
CREATE TABLE Local_PictureFile (ID, CameraID, FileName, FilePath, OccurTime, FileSize);
CREATE TABLE Local_VideoFile (ID, CameraID, FileName, FilePath, PicturePath, OccurTime, BeginTime, EndTime, FileSize);

CREATE TABLE EncodeDevice_Device (ID, ParentID, Category, BoardNo, DeviceName, LoginMode, LoginAddress, LoginPort,
  UserName, UserPwd, LoginServerID, SerialNo, Guard);
CREATE TABLE EncodeDevice_Element (ID, DeviceID, ElementKind, ElementType, ElementNo, ElementIndex, ElementName, Present,
  StreamKey, StorageServerID);
CREATE TABLE EncodeDevice_PresetName (ElementID, PresetNo, PresetName);
CREATE TABLE EncodeDevice_Linkage (DeviceID, ElementID, EventType, AudioWarning, EmailLinkage, EMapAlarm,
  AlarmAutoPreview, ExtraAction, LinkCameraID);

CREATE TABLE DecodeDevice_Device (ID, ParentID, Category, BoardNo, DeviceName, LoginMode, LoginAddress, LoginPort,
  UserName, UserPwd, LoginServerID, SerialNo, Guard);
CREATE TABLE DecodeDevice_Element (ID, DeviceID, ElementKind, ElementType, ElementNo, ElementIndex, ElementName, Present,
  StreamKey, StorageServerID);
CREATE TABLE DecodeDevice_Linkage (DeviceID, ElementID, EventType, AudioWarning, EmailLinkage, EMapAlarm,
  AlarmAutoPreview, ExtraAction, LinkCameraID);
