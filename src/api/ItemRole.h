#pragma once

// Roles of item data, header data and page events. Plain numbers: Qt::UserRole has changed its value before.
// Ids are stored as unsigned, so "none" reads back as 4294967295.
namespace ItemRole {

enum : int {
    Value = 32, // values of a model's own
    SecondValue = 33,
    LogKind = 134,
    CheckState = 136, // stored check state; views and models that keep it map Qt's role 10 to it
    ChoiceTexts = 142, // texts that the editor of a cell offers
    MaxLength = 153, // longest text that the editor of a cell takes
    HeaderCheckable = 162,
    ColumnKind = 163,
    ColumnWidth = 164,
    SortKey = 172, // sort form of an address, or a status key
    FirstButtonPixmap = 212, // the two buttons drawn at a row's right, and their tips
    SecondButtonPixmap = 213,
    FirstButtonText = 227,
    SecondButtonText = 228,
    CellKind = 232,
    NodeType = 433, // one of NodeKind
    GroupId = 442,
    GroupName = 443,
    CategoryText = 445,
    CameraId = 452,
    CameraRecord = 454,
    DecodeOutputId = 462,
    AlarmInputId = 472,
    AlarmInputType = 474,
    DeviceId = 482,
    DeviceCategory = 485,
    OnlinePort = 487, // devices found on the LAN
    OnlineSerialNo = 489,
    ChannelKey = 492,
    ChannelNo = 493,
    ChannelType = 495,
    SnapshotPath = 496,
    AlarmInputKey = 502,
    AlarmOutputNo = 503,
    DecodeOutputKey = 512,
    DecodeOutputNo = 513,
    StreamMediaServerId = 522,
    StorageServerId = 527,
    CascadingServerId = 532,
    ClipId = 562,
    CaptureId = 565,
    MediaIcon = 568,
    HoverStatus = 572,
    HeaderRow = 1131, // 100 on header rows of the server tree
    FrameId = 2132, // page events of the shell
    PluginId = 2133,
    NewWindow = 2134,
};

// Kinds of rows, under the role NodeType.
enum NodeKind : int {
    Group = 0,
    EncodeChannelFolder = 1,
    DecodeChannelFolder = 2,
    AlarmInputFolder = 3,
    Camera = 4,
    DecodeOutput = 5,
    AlarmInput = 6,
    EncodingDevice = 8,
    DecodingDevice = 9,
    EncodeSubsystem = 10,
    DecodeSubsystem = 11,
    DeviceChannel = 12,
    SubsystemChannel = 13,
    DeviceDecodeOutput = 14,
    SubsystemDecodeOutput = 15,
    DeviceAlarmInput = 16,
    StorageServer = 17,
    CascadingServer = 18,
};

} // namespace ItemRole
