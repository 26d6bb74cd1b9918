#pragma once

#include <QString>

#include <cstdint>

// One server's data on the way between the pages, their dialogs and their models.
struct LDEVICE_LOGIN_INFO {
    enum AddMode : int {
        Segment = 1, // every address from the first to the last
        Address = 2,
        AddressServer = 3, // which is asked for a device's name or serial number
    };

    std::uint16_t port = 8000;
    int addMode = Address;
    QString nickName;
    QString address;
    QString endAddress; // of a segment
    QString extraText; // the serial number that a managed server has told
    QString serial; // what the address server is asked for
    QString userName;
    QString password;
    unsigned serverId = 0;

    // What a dialog has changed. The rest stays: a peer may have set it meanwhile.
    void TakeChanges(const LDEVICE_LOGIN_INFO& shown, const LDEVICE_LOGIN_INFO& entered)
    {
        const auto take = [&](auto... field) {
            if (((shown.*field != entered.*field) || ...))
                ((this->*field = entered.*field), ...);
        };
        using Info = LDEVICE_LOGIN_INFO;
        take(&Info::nickName);
        take(&Info::addMode, &Info::address, &Info::port, &Info::serial); // together they say where it is
        take(&Info::userName);
        take(&Info::password);
    }
};
