-- Rows are read by column position: new columns go to the end of their table.

CREATE TABLE System (                     -- at most one row; without one the defaults hold
  LogRetentionTime INTEGER NOT NULL DEFAULT 30,
  DisplayScale INTEGER NOT NULL DEFAULT 0,
  InstantPlaybackTime INTEGER NOT NULL DEFAULT 180,
  NetworkPerformance INTEGER NOT NULL DEFAULT 0,
  PlayPerformance INTEGER NOT NULL DEFAULT 1,
  EnableToolBar INTEGER NOT NULL DEFAULT 1,
  EnableAutoLogin INTEGER NOT NULL DEFAULT 0,
  PlaybackPriority INTEGER NOT NULL DEFAULT 1,
  EnableResumePreview INTEGER NOT NULL DEFAULT 1,
  EnableAutoChangeStreamType INTEGER NOT NULL DEFAULT 1,
  EnableAutoSyncTime INTEGER NOT NULL DEFAULT 0,
  SyncTime TEXT NOT NULL DEFAULT '00:00:00',
  COMJoystick INTEGER NOT NULL DEFAULT 0,
  SnapshotPicType INTEGER NOT NULL DEFAULT 0,
  EnableHighlightShow INTEGER NOT NULL DEFAULT 0,
  EnableATMOSD INTEGER NOT NULL DEFAULT 1,
  VideoSavedPath TEXT NOT NULL DEFAULT 'C:/Marlume_VMS/video/',
  PictureSavedPath TEXT NOT NULL DEFAULT 'C:/Marlume_VMS/capture/',
  ProfileSavedPath TEXT NOT NULL DEFAULT 'C:/Marlume_VMS/config/',
  MotionSoundFile TEXT NOT NULL DEFAULT 'motion.wav',
  VideoAbnormalSoundFile TEXT NOT NULL DEFAULT 'video_abnormal.wav',
  AlarmInputSoundFile TEXT NOT NULL DEFAULT 'alarm_input.wav',
  DeviceAbnormalSoundFile TEXT NOT NULL DEFAULT 'device_abnormal.wav',
  OtherAlarmSoundFile TEXT NOT NULL DEFAULT 'other_alarm.wav');

CREATE TABLE Email (                      -- at most one row; user name and password are Base64
  SMTPAddr TEXT NOT NULL DEFAULT '',
  SMTPPort INTEGER NOT NULL DEFAULT 25,
  SMTPUserName TEXT NOT NULL DEFAULT '',
  SMTPPwd TEXT NOT NULL DEFAULT '',
  EmailFrom TEXT NOT NULL DEFAULT '',
  EmailTo TEXT NOT NULL DEFAULT '',
  EnableSSL INTEGER NOT NULL DEFAULT 0,
  EnableSmtpServerVerify INTEGER NOT NULL DEFAULT 0);

CREATE TABLE Joystick (
  KeyNo INTEGER NOT NULL,
  FunctionCode INTEGER NOT NULL);

CREATE TABLE Keyboard (
  KeyNo INTEGER NOT NULL,
  FunctionCode INTEGER NOT NULL);

CREATE TABLE User (                       -- name and password are Base64
  ID INTEGER PRIMARY KEY,
  Name TEXT NOT NULL,
  Password TEXT NOT NULL,
  Role INTEGER NOT NULL,
  LoginTimes INTEGER NOT NULL DEFAULT 0,
  LastLoginTime TEXT NOT NULL DEFAULT '');

-- Each right is there once. It is its own key: a commit may write 12 rights on 1024 cameras for each administrator.
CREATE TABLE UserPermission (
  UserID INTEGER NOT NULL,
  PermissionType INTEGER NOT NULL,
  IParam INTEGER NOT NULL DEFAULT -1,
  IParam2 INTEGER NOT NULL DEFAULT -1,
  SParam TEXT NOT NULL DEFAULT '',
  PRIMARY KEY (UserID, PermissionType, IParam, IParam2, SParam) ON CONFLICT IGNORE) WITHOUT ROWID;

CREATE TABLE PlanTemplate (
  ID INTEGER PRIMARY KEY,
  TemplateNo INTEGER NOT NULL,            -- within its category, from 1
  TemplateName TEXT NOT NULL DEFAULT '',  -- empty: the schedule editor's own name
  Category INTEGER NOT NULL);

CREATE TABLE TemplateDay (
  ID INTEGER PRIMARY KEY,
  DayIndex INTEGER NOT NULL,              -- 0 to 6 from Monday, 7 the holiday
  PlanTemplateID INTEGER NOT NULL REFERENCES PlanTemplate(ID) ON DELETE CASCADE);

CREATE TABLE TemplatePeriod (
  ID INTEGER PRIMARY KEY,
  BeginTime TEXT NOT NULL,
  EndTime TEXT NOT NULL,
  PeriodType INTEGER NOT NULL,
  TemplateDayID INTEGER NOT NULL REFERENCES TemplateDay(ID) ON DELETE CASCADE,
  Enable INTEGER NOT NULL DEFAULT 1);

CREATE INDEX DayOfTemplate ON TemplateDay(PlanTemplateID);
CREATE INDEX PeriodOfDay ON TemplatePeriod(TemplateDayID);

-- 11 templates for each of the 12 categories. The first three are all days, the weekdays, and the weekend with
-- the holidays, from midnight to midnight; the others are empty until the user fills them.
WITH RECURSIVE number(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM number WHERE n < 131)
INSERT INTO PlanTemplate (ID, TemplateNo, Category) SELECT n + 1, n % 11 + 1, n / 11 + 1 FROM number;

WITH RECURSIVE day(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM day WHERE n < 7)
INSERT INTO TemplateDay (ID, DayIndex, PlanTemplateID)
SELECT (PlanTemplate.ID - 1) * 8 + n + 1, n, PlanTemplate.ID FROM PlanTemplate, day;

WITH type(Category, PeriodType) AS (
  VALUES (1, 0), (2, 3), (3, 4), (4, 5), (5, 6), (6, 0), (7, 9), (8, 10), (9, 11), (10, 12), (11, 13), (12, 14))
INSERT INTO TemplatePeriod (BeginTime, EndTime, PeriodType, TemplateDayID)
SELECT '00:00:00', '23:59:59', PeriodType, TemplateDay.ID
FROM TemplateDay JOIN PlanTemplate ON PlanTemplate.ID = PlanTemplateID JOIN type USING (Category)
WHERE TemplateNo = 1 OR (TemplateNo = 2 AND DayIndex < 5) OR (TemplateNo = 3 AND DayIndex >= 5)
ORDER BY TemplateDay.ID;

PRAGMA user_version = 2;
