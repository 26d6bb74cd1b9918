#include "CapabilitySet/BasicCapability.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void RS485::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(localRs485No, expandRS485No, fullDuplexRS485No, semiDuplexRS485No));
}

void ZoneNum::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(localZoneNo, extendZoneNo));
}

void TriggerNum::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(localTriggerNo, extendTriggerNo));
}

void Sensor::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(totalSensorNum, localSensorNo, expandSensorNo));
}

void HardwareCapability::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(HardwareVersion, AlarmInPortNum, AlarmOutPortNum, RS232Num, RS485Num, NetworkPortNum, USBNum,
        FlashSize, RamSize, USBVersion, SDNum, HardDiskNum, SATANum, eSATANum, miniSASNum, VideoInNum, AudioInNum,
        VideoOutNum, AudioOutNum, AudioTalkNum, SDSupport, WiFiSupport, POESupport, IRSupport, VideoOutSupport,
        ResetSupport, AnalogChannelNum, IPChannelNum, MultiNetworkCard, NetworkCardNumber, BondingSupport, VGANumber,
        HDMINumber, CVBSNumber, AuxoutNumber, RAIDType, RS485, ZoneNum, sirenNo, electroLockNo, mobileGateNo,
        TriggerNum, Sensor));
}

void LocalVout::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(mainVoutType));
}

void NeedReboot::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(ImportConfigurationFileReboot, EsataUseageChange, AlarmInTypeChange, AnalogChanEnableChange,
        RestoreConfig, RS232workModeChange, NetPortChange, RtspPortChange, DhcpEnableChange, HttpPortChange,
        PPPoEChange, NetMultiCastIPChange, HardDiskParamChange, RecordTimeChange, VideoEncodeTypeChange,
        AudioEncodeTypeChange, StandardTypeChange, DehazeEnableChange, LineCodingEnableChange, LocalOutputEnableChange,
        LocalMainVoutTypeChange));
}

void SoftwareCapability::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(NewHdNo, MaxNetworkHDNum, NasSupport, NasNumber, ShowStringNumber, MotionDetectAlarmSupport,
        VILostAlarmSupport, HideAlarmSupport, ShelterSupport, RtspSupport, RtpoverRtspSupport, RtspoverHttpSupport,
        NtpSupport, EptzSupport, PtzSupport, DDNSSupport, DDNSHostType, SNMPSupport, SNMPVersion, UPNPSupport,
        iSCSISupport, iSCSINum, Ipv6Support, VCASupport, MultipleStreamSupport, SubStreamSupport, EmailSupport,
        FINDUVersion, ZeroChanNumber, BackupSupport, FindFileByEventSupport, SmartSearchSupport, ATMSupport,
        FileLockSupport, BitrateLimitSupport, MaxLoginNum, MaxPreviewNum, MaxPlayBackNum, MaxChanLinkNum,
        ShutDownSupport, FrameFreezeSupport, HDgroupConfig, RS232Config, PPPoEConfig, RedundancyRecord,
        VideoOutScaleConfig, GuestUser, UploadFTP, NotSupportDiskQuota, QuotaRatio, LocalVout, SingleStorageMaxCap,
        IPCPlug, DrawFrameRecord, DelInvalidDisk, MountOrUnmountDisk, MaxDvcsSubDevNumNum,
        NotSupportInputOutputConfigFile, NotSupportLogSearch, NeedReboot));
}

bool BasicCapability::Parse(const std::string& text)
{
    const CDocument document(text, "BasicCapability");
    CElementReader in(document.GetFirst(), valid);
    in.Read(FIELDS(HardwareCapability, SoftwareCapability));
    return document.IsUsable();
}

bool BasicCapability::GetBasicCapability(BasicCapability& record, unsigned& error, int userId)
{
    error = 0;
    return Fetch({.record = "BasicCapability", .type = 1}, userId, {}, record, error);
}

} // namespace CapabilitySet
