#pragma once

#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct RS485 {
    bool valid = false;
    MinMaxElement localRs485No, expandRS485No, fullDuplexRS485No, semiDuplexRS485No;

    void Parse(Node first);
};

struct ZoneNum {
    bool valid = false;
    MinMaxElement localZoneNo, extendZoneNo;

    void Parse(Node first);
};

struct TriggerNum {
    bool valid = false;
    MinMaxElement localTriggerNo, extendTriggerNo;

    void Parse(Node first);
};

struct Sensor {
    bool valid = false;
    unsigned totalSensorNum = 0;
    MinMaxElement localSensorNo, expandSensorNo;

    void Parse(Node first);
};

struct HardwareCapability {
    bool valid = false;
    unsigned HardwareVersion = 0;
    unsigned AlarmInPortNum = 0, AlarmOutPortNum = 0;
    unsigned RS232Num = 0, RS485Num = 0, NetworkPortNum = 0, USBNum = 0;
    unsigned FlashSize = 0, RamSize = 0;
    int USBVersion = 0;
    unsigned SDNum = 0, HardDiskNum = 0, SATANum = 0, eSATANum = 0, miniSASNum = 0;
    unsigned VideoInNum = 0, AudioInNum = 0, VideoOutNum = 0, AudioOutNum = 0, AudioTalkNum = 0;
    bool SDSupport = false, WiFiSupport = false, POESupport = false, IRSupport = false;
    bool VideoOutSupport = false, ResetSupport = false;
    unsigned AnalogChannelNum = 0, IPChannelNum = 0;
    bool MultiNetworkCard = false;
    unsigned NetworkCardNumber = 0;
    bool BondingSupport = false;
    unsigned VGANumber = 0, HDMINumber = 0, CVBSNumber = 0, AuxoutNumber = 0;
    int RAIDType = 0;
    CapabilitySet::RS485 RS485;
    CapabilitySet::ZoneNum ZoneNum;
    MinMaxElement sirenNo, electroLockNo, mobileGateNo;
    CapabilitySet::TriggerNum TriggerNum;
    CapabilitySet::Sensor Sensor;

    void Parse(Node first);
};

struct LocalVout {
    bool valid = false;
    OptElement<std::string> mainVoutType;

    void Parse(Node first);
};

// True: the device must reboot after this setting has changed.
struct NeedReboot {
    bool valid = false;
    bool ImportConfigurationFileReboot = false, EsataUseageChange = false, AlarmInTypeChange = false;
    bool AnalogChanEnableChange = false, RestoreConfig = false, RS232workModeChange = false;
    bool NetPortChange = false, RtspPortChange = false, DhcpEnableChange = false, HttpPortChange = false;
    bool PPPoEChange = false, NetMultiCastIPChange = false, HardDiskParamChange = false, RecordTimeChange = false;
    bool VideoEncodeTypeChange = false, AudioEncodeTypeChange = false, StandardTypeChange = false;
    bool DehazeEnableChange = false, LineCodingEnableChange = false, LocalOutputEnableChange = false;
    bool LocalMainVoutTypeChange = false;

    void Parse(Node first);
};

struct SoftwareCapability {
    bool valid = false;
    bool NewHdNo = false;
    unsigned MaxNetworkHDNum = 0;
    bool NasSupport = false;
    unsigned NasNumber = 0, ShowStringNumber = 0;
    bool MotionDetectAlarmSupport = false, VILostAlarmSupport = false, HideAlarmSupport = false;
    bool ShelterSupport = false;
    bool RtspSupport = false, RtpoverRtspSupport = false, RtspoverHttpSupport = false, NtpSupport = false;
    bool EptzSupport = false, PtzSupport = false;
    bool DDNSSupport = false;
    std::vector<int> DDNSHostType;
    bool SNMPSupport = false;
    std::vector<int> SNMPVersion;
    bool UPNPSupport = false, iSCSISupport = false;
    unsigned iSCSINum = 0;
    bool Ipv6Support = false, VCASupport = false, MultipleStreamSupport = false, SubStreamSupport = false;
    bool EmailSupport = false;
    std::vector<int> FINDUVersion;
    unsigned ZeroChanNumber = 0;
    bool BackupSupport = false, FindFileByEventSupport = false, SmartSearchSupport = false, ATMSupport = false;
    bool FileLockSupport = false, BitrateLimitSupport = false;
    unsigned MaxLoginNum = 0, MaxPreviewNum = 0, MaxPlayBackNum = 0, MaxChanLinkNum = 0;
    bool ShutDownSupport = false, FrameFreezeSupport = false, HDgroupConfig = false, RS232Config = false;
    bool PPPoEConfig = false, RedundancyRecord = false, VideoOutScaleConfig = false, GuestUser = false;
    bool UploadFTP = false, NotSupportDiskQuota = false, QuotaRatio = false;
    CapabilitySet::LocalVout LocalVout;
    unsigned SingleStorageMaxCap = 0;
    bool IPCPlug = false, DrawFrameRecord = false, DelInvalidDisk = false, MountOrUnmountDisk = false;
    unsigned MaxDvcsSubDevNumNum = 0;
    bool NotSupportInputOutputConfigFile = false, NotSupportLogSearch = false;
    CapabilitySet::NeedReboot NeedReboot;

    void Parse(Node first);
};

// What a device says about itself as a whole.
struct BasicCapability {
    bool valid = false;
    CapabilitySet::HardwareCapability HardwareCapability;
    CapabilitySet::SoftwareCapability SoftwareCapability;

    BasicCapability() = default;
    explicit BasicCapability(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device. Blocks; the record is empty after a failure.
    static bool GetBasicCapability(BasicCapability& record, unsigned& error, int userId);
};

} // namespace CapabilitySet
