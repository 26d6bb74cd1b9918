#pragma once

// An error is a pair: the module says whose numbers the code is one of.
namespace sentrel::ErrorModule {

enum : int {
    Client = 0, // ErrorNo
    DeviceSDK = 1, // TALV_ERROR_...
};

}

// The client's own errors.
namespace sentrel::ErrorNo {

enum : int {
    NoSuchRole = 1,
    Deleted = 2, // or its device is missing
    NotAllowed = 3,
    DatabaseRefused = 4,

    NoSuchServer = 103,
    NoSuchStreamMediaServer = 104,
    NoSuchStorageServer = 105,
    AddressTaken = 108,
    AlreadyLoggedIn = 112,
    NotLoggedIn = 113,
    TwoLoginsWait = 114,
    NoSuchChannel = 115,
    ServersFull = 118,
    AddressNotResolved = 119,
    StorageServerSilent = 120,

    GroupsFull = 200,
    CamerasFull = 201,
    AlarmInputsFull = 202,
    DecodeOutputsFull = 203,
    CameraInGroup = 204,
    AlarmInputInGroup = 205,
    DecodeOutputInGroup = 206,
    NoSuchCamera = 207,
    NoSuchAlarmInput = 208,
    NoSuchDecodeOutput = 209,
    GroupNameTaken = 210,
    NoSuchGroup = 211,
    GroupHasAllCameras = 212,
    GroupHasAllAlarmInputs = 213,
    GroupHasAllDecodeOutputs = 214,

    MailNotComposed = 505,
    MailNotSent = 507,

    RoleRefused = 523,
    NoSuchUser = 525, // or nobody is signed in
    WrongPassword = 526, // or a wrong name
    UsersFull = 527,
    UserNameTaken = 528,

    FileNotWritten = 601,
    FileNotRead = 602,
    NoPicture = 603,
    ModuleMissing = 604,
    DiskFull = 605,
    DiskFails = 606,
};

}
