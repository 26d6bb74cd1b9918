/*
 * Hands the library's CProbe singleton to the program that loads it.
 */
#include "SingletonProbe.h"

// C linkage keeps the name as it is, so that it can be resolved as "GetProbe".
extern "C" CProbe* GetProbe()
{
    return Rivet::CSingleton<CProbe>::Instance();
}
