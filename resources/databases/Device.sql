-- Encoding devices, decoding devices and cascading servers each have a database of this form.

CREATE TABLE Device (
  ID INTEGER PRIMARY KEY AUTOINCREMENT,
  ParentID INTEGER REFERENCES Device(ID) ON DELETE CASCADE,  -- a subsystem's cascading server
  Category INTEGER NOT NULL,
  BoardNo INTEGER NOT NULL DEFAULT 0,
  DeviceName TEXT NOT NULL,
  LoginMode INTEGER NOT NULL DEFAULT 0,
  LoginAddress TEXT NOT NULL DEFAULT '',
  LoginPort INTEGER NOT NULL DEFAULT 0,
  UserName TEXT NOT NULL DEFAULT '',
  UserPwd TEXT NOT NULL DEFAULT '',
  LoginServerID TEXT NOT NULL DEFAULT '',
  SerialNo TEXT NOT NULL DEFAULT '',
  Guard INTEGER NOT NULL DEFAULT 1,
  Present INTEGER NOT NULL DEFAULT 1);    -- 0: a subsystem that its server no longer reports

-- Where the device was before. A storage server may still fetch its cameras there.
CREATE TABLE FormerLogin (
  DeviceID INTEGER NOT NULL REFERENCES Device(ID) ON DELETE CASCADE,
  LoginMode INTEGER NOT NULL,
  LoginAddress TEXT NOT NULL,
  LoginPort INTEGER NOT NULL,
  LoginServerID TEXT NOT NULL,
  PRIMARY KEY (DeviceID, LoginMode, LoginAddress, LoginPort, LoginServerID));

CREATE TABLE Element (
  ID INTEGER PRIMARY KEY AUTOINCREMENT,
  DeviceID INTEGER NOT NULL REFERENCES Device(ID) ON DELETE CASCADE,
  ElementKind INTEGER NOT NULL,           -- 0 channel, 1 alarm input, 2 decode output
  ElementType INTEGER NOT NULL DEFAULT 0,
  ElementNo INTEGER NOT NULL,
  ElementIndex INTEGER NOT NULL DEFAULT -1,
  ElementName TEXT NOT NULL,
  Present INTEGER NOT NULL DEFAULT 1,
  StreamKey TEXT NOT NULL DEFAULT '',
  StorageServerID INTEGER NOT NULL DEFAULT -1);

CREATE TABLE PresetName (
  ElementID INTEGER NOT NULL REFERENCES Element(ID) ON DELETE CASCADE,
  PresetNo INTEGER NOT NULL,
  PresetName TEXT NOT NULL,
  PRIMARY KEY (ElementID, PresetNo));

CREATE TABLE Linkage (
  DeviceID INTEGER NOT NULL REFERENCES Device(ID) ON DELETE CASCADE,
  ElementID INTEGER NOT NULL DEFAULT 0,   -- 0: the device itself
  EventType INTEGER NOT NULL,
  AudioWarning INTEGER NOT NULL,
  EmailLinkage INTEGER NOT NULL,
  EMapAlarm INTEGER NOT NULL,
  AlarmAutoPreview INTEGER NOT NULL,
  ExtraAction INTEGER NOT NULL,
  LinkCameraID INTEGER NOT NULL DEFAULT -1,
  PRIMARY KEY (DeviceID, ElementID, EventType));

CREATE INDEX ElementOfDevice ON Element(DeviceID);

PRAGMA user_version = 3;
