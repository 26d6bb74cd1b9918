#pragma once

#include "api/records/Record.h"

// Records that the client only carries. One that gains a meaning becomes a struct in the header of its subject.

template <std::size_t Bytes, RecordCommands Its> struct PlainRecord : PlainBlock<Bytes> {
    static constexpr RecordCommands Commands = Its;
};

using Block128 = PlainRecord<68, RecordCommands{.get = 128, .set = 129}>;
using Block134 = PlainRecord<108, RecordCommands{.get = 134, .set = 135}>;
using Block224 = PlainRecord<80, RecordCommands{.get = 224, .set = 225}>;
using Block230 = PlainRecord<1156, RecordCommands{.get = 230, .set = 231}>;
using Block305 = PlainRecord<1048, RecordCommands{.get = 305}>;
using Block307 = PlainRecord<296, RecordCommands{.get = 307, .set = 306}>;
using Block309 = PlainRecord<8, RecordCommands{.get = 309, .set = 308}>;
using Block1000 = PlainRecord<1956, RecordCommands{.get = 1000, .set = 1001}>;
using Block1006 = PlainRecord<25348, RecordCommands{.get = 1006, .set = 1007}>;
using Block1010 = PlainRecord<1900, RecordCommands{.get = 1010, .set = 1011}>;
using Block1012 = PlainRecord<564, RecordCommands{.get = 1012, .set = 1013}>;
using Block1036 = PlainRecord<492, RecordCommands{.get = 1036, .set = 1037}>;
using Block1038 = PlainRecord<5508, RecordCommands{.get = 1038, .set = 1039}>;
using Block1056 = PlainRecord<1224, RecordCommands{.get = 1056, .set = 1057}>;
using Block1060 = PlainRecord<10660, RecordCommands{.get = 1060, .set = 1061}>;
using Block1102 = PlainRecord<48, RecordCommands{.get = 1102, .set = 1103, .scope = RecordScope::First}>;
using Block1104 = PlainRecord<288, RecordCommands{.get = 1104, .set = 1105}>;
using Block1114 = PlainRecord<320, RecordCommands{.get = 1114, .set = 1115}>;
using Block1134 = PlainRecord<48, RecordCommands{.get = 1134, .set = 1135, .presetSize = true}>;
using Block1161 = PlainRecord<3848, RecordCommands{.get = 1161, .set = 1162}>;
using Block1254 = PlainRecord<1000, RecordCommands{.get = 1254, .set = 1255}>;
using Block3218 = PlainRecord<36, RecordCommands{.get = 3218, .set = 3219}>;
using Block3221 = PlainRecord<44, RecordCommands{.get = 3221}>;
using Block6001 = PlainRecord<40, RecordCommands{.get = 6001, .set = 6002, .presetSize = true}>;
using Block6005 = PlainRecord<12, RecordCommands{.get = 6005, .set = 6006}>;
using Block6008 = PlainRecord<68, RecordCommands{.set = 6008, .scope = RecordScope::Any, .anyNumber = true}>;
using Block6009 = PlainRecord<52, RecordCommands{.get = 6009}>;
using Block6012 = PlainRecord<276, RecordCommands{.set = 6012, .scope = RecordScope::Any, .anyNumber = true}>;
using Block6103 = PlainRecord<108, RecordCommands{.get = 6103, .set = 6104}>;
using Block6109 = PlainRecord<68, RecordCommands{.get = 6109, .set = 6110}>;
using Block6114 = PlainRecord<272, RecordCommands{.get = 6114, .set = 6115}>;
using Block6116 = PlainRecord<812, RecordCommands{.get = 6116, .set = 6117, .scope = RecordScope::Channel}>;
using Block6120 = PlainRecord<148, RecordCommands{.get = 6120, .set = 6121}>;
using Block155649 = PlainRecord<68, RecordCommands{.get = 155649, .set = 155650}>;

template <class... Records> struct RecordList { };
using PlainRecords = RecordList<Block128, Block134, Block224, Block230, Block305, Block307, Block309, Block1000,
    Block1006, Block1010, Block1012, Block1036, Block1038, Block1056, Block1060, Block1102, Block1104, Block1114,
    Block1134, Block1161, Block1254, Block3218, Block3221, Block6001, Block6005, Block6008, Block6009, Block6012,
    Block6103, Block6109, Block6114, Block6116, Block6120, Block155649>;

// These have functions of their own in place of commands.
struct RtspStruct : PlainBlock<60> { };
struct ScaleStruct : PlainBlock<20> { };
struct AtmFrameFormatStruct : PlainBlock<2084> { };
struct AtmProtocolStruct : PlainBlock<36920> { };
struct IpcProtocolListStruct : PlainBlock<1016> { };
struct DiskListStruct : PlainBlock<2760> { };
struct ArrayListStruct : PlainBlock<1544> { };
struct VirtualDiskListStruct : PlainBlock<33800> { };
struct ArraySpaceStruct : PlainBlock<2052> { };
struct WorkStateStruct : PlainBlock<57760> { };
