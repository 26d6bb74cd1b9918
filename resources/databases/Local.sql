-- Rows are read by column position: new columns go to the end of their table. Times are local, "YYYY-MM-DD hh:mm:ss".
-- Searches name a time range and any number of users or cameras. An index on the time alone serves them, and
-- gives rows of the same second in the order in which they were written.

CREATE TABLE OperationLog (
  ID INTEGER PRIMARY KEY,
  LogType INTEGER NOT NULL,
  OccurTime TEXT NOT NULL,
  DeviceName TEXT NOT NULL DEFAULT '',
  DeviceCategory INTEGER NOT NULL DEFAULT -1,
  GroupName TEXT NOT NULL DEFAULT '',
  ElementName TEXT NOT NULL DEFAULT '',
  ElementType INTEGER NOT NULL DEFAULT -1,
  ElementID INTEGER NOT NULL DEFAULT -1,
  UserName TEXT NOT NULL DEFAULT '',
  UserID INTEGER NOT NULL DEFAULT -1,
  VideoFileID INTEGER NOT NULL DEFAULT -1,
  PictureFileID INTEGER NOT NULL DEFAULT -1);

CREATE TABLE SystemLog (
  ID INTEGER PRIMARY KEY,
  LogType INTEGER NOT NULL,
  OccurTime TEXT NOT NULL,
  UserName TEXT NOT NULL DEFAULT '',
  UserID INTEGER NOT NULL DEFAULT -1);

CREATE TABLE AlarmLog (
  ID INTEGER PRIMARY KEY,
  LogType INTEGER NOT NULL,
  OccurTime TEXT NOT NULL,
  DeviceName TEXT NOT NULL DEFAULT '',
  DeviceID INTEGER NOT NULL DEFAULT -1,
  DeviceCategory INTEGER NOT NULL DEFAULT -1,
  GroupName TEXT NOT NULL DEFAULT '',
  ElementName TEXT NOT NULL DEFAULT '',
  ElementType INTEGER NOT NULL DEFAULT -1,
  ElementID INTEGER NOT NULL DEFAULT -1,
  UserName TEXT NOT NULL DEFAULT '',
  UserID INTEGER NOT NULL DEFAULT -1,
  RelatedChannelNames TEXT NOT NULL DEFAULT '',
  RelatedHDDNames TEXT NOT NULL DEFAULT '',
  Comment TEXT NOT NULL DEFAULT '');

CREATE INDEX OperationLogTime ON OperationLog(OccurTime);
CREATE INDEX SystemLogTime ON SystemLog(OccurTime);
CREATE INDEX AlarmLogTime ON AlarmLog(OccurTime);

-- Operation-log rows name snapshots and clips by ID, so an ID is never given twice.
CREATE TABLE PictureFile (
  ID INTEGER PRIMARY KEY AUTOINCREMENT,
  CameraID INTEGER NOT NULL,
  FileName TEXT NOT NULL,
  FilePath TEXT NOT NULL,
  OccurTime TEXT NOT NULL,
  FileSize INTEGER NOT NULL DEFAULT 0);

CREATE TABLE VideoFile (
  ID INTEGER PRIMARY KEY AUTOINCREMENT,
  CameraID INTEGER NOT NULL,
  FileName TEXT NOT NULL,
  FilePath TEXT NOT NULL,
  PicturePath TEXT NOT NULL DEFAULT '',
  OccurTime TEXT NOT NULL,
  BeginTime TEXT NOT NULL,
  EndTime TEXT NOT NULL,
  FileSize INTEGER NOT NULL DEFAULT 0);

CREATE INDEX PictureFileTime ON PictureFile(OccurTime);
CREATE INDEX PictureFileOfPath ON PictureFile(FilePath);
CREATE INDEX VideoFileTime ON VideoFile(OccurTime);
CREATE INDEX VideoFileOfPath ON VideoFile(FilePath);

PRAGMA user_version = 1;
