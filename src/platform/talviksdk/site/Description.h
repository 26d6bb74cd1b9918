#pragma once

#include <QStringList>

#include <cstdint>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace site {

struct Camera {
    enum Kind { Analog, Ip, Zero };

    std::string name;
    int number = 0; // channel number
    Kind kind = Analog;
    int ipDevice = 0; // id of the IP device, from 1; 0 for the other kinds
    int slot = -1; // place among the IP channels, from 0
    bool ptz = false;
    bool sound = false;
    bool fisheye = false;
    bool recorded = true;
    bool pir = false;
    bool wireless = false;
    bool help = false;
    std::string key; // of its streams
    std::vector<std::pair<int, int>> gaps; // seconds of the day between which it has no recordings; in order
    QStringList abilities; // sets of capability documents; the first that holds the wanted file answers
    std::string alarm; // word of an alarm that comes by itself
    int alarmEvery = 0; // seconds
};

// An alarm input or output.
struct Port {
    std::string name;
    int number = 0; // local ones from 0, those of IP devices from 32
    int ipDevice = 0; // 0: local
    int ipNumber = 0; // on the IP device, from 1
};

// One device as the site file tells it. It doesn't change while the site is open, so any thread may read it. Address
// and password are the first ones: the Device knows those that hold now.
struct Description {
    enum Kind { Encoder, Decoder, Storage, Cascade };

    std::string name, serial, address, user, password;
    std::uint16_t port = 8000;
    std::string mac, mask, gateway;
    std::string resetCode; // brings the password back; empty: nothing does
    Kind kind = Encoder;
    int board = 0; // a board of a cascading server is a device of its own, with the server's address
    int typeCode = 0;
    bool ntsc = false;
    int clockAhead = 0; // seconds
    bool talk = false;
    bool holiday = false;
    int disks = 1;
    int groups = 1; // of 64 IP channels
    int usedSlots = 0; // of a storage server
    std::set<unsigned> lacks; // commands that it answers with 23
    bool oldAlarms = false;
    int lanType = 0;
    QStringList abilityFolders; // where sets of capability documents lie; the first that holds a set has it
    std::vector<Camera> cameras; // in channel order, a zero channel last
    std::vector<Port> inputs, outputs; // in order of their numbers
    std::vector<std::string> screens;
    std::vector<Description> boards;

    const Camera* FindCamera(int number) const;
    const Port* FindInput(int number) const;
    const Port* FindOutput(int number) const;
    int CountCameras(Camera::Kind cameraKind) const;
    int CountLocal(const std::vector<Port>& ports) const;
    int FirstIpChannel() const { return kind == Storage ? 1 : 33; }
};

} // namespace site
