-- The earlier release kept decoding devices in a file of their own, in the form of "NetSys.db". This form is frozen too.

CREATE TABLE Version (Version TEXT NOT NULL);
INSERT INTO Version VALUES ('1.0.4.0');

CREATE TABLE DecodeDevice_Device (ID, ParentID, Category, BoardNo, DeviceName, LoginMode, LoginAddress, LoginPort,
  UserName, UserPwd, LoginServerID, SerialNo, Guard);
CREATE TABLE DecodeDevice_Element (ID, DeviceID, ElementKind, ElementType, ElementNo, ElementIndex, ElementName, Present,
  StreamKey, StorageServerID);
CREATE TABLE DecodeDevice_Linkage (DeviceID, ElementID, EventType, AudioWarning, EmailLinkage, EMapAlarm,
  AlarmAutoPreview, ExtraAction, LinkCameraID);
