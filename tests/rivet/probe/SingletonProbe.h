#pragma once

#include "platform/rivet/Singleton.h"

// Known to the test program and to the library that it loads.
class CProbe {
public:
    int value = 0;

private:
    friend class Rivet::CSingleton<CProbe>;
    CProbe() = default;
};
