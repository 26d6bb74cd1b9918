#pragma once

#include "api/LocalData.h"

namespace Modexa {

// While it lives, one user has taken over from another: what ends now has ended for the one who leaves, and its log
// rows bear his name. GUI thread.
class CUserSwitch {
public:
    CUserSwitch(); // before the next user signs in
    ~CUserSwitch();
    CUserSwitch(const CUserSwitch&) = delete;
    CUserSwitch& operator=(const CUserSwitch&) = delete;

    // During a switch: the row gets the name of the user who leaves, unless the next one has begun something.
    static void Sign(sentrel::OperationLogStruct& row);

private:
    int m_leavingID = -1;
    std::string m_leavingName;
};

} // namespace Modexa
