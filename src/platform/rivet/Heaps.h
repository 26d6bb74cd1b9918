#pragma once

#include <malloc.h>

namespace Rivet {

// First in main. The C library keeps a heap for each of up to eight threads a core, and hardly gives any back: players,
// recordings and searches would soon hold several times the memory that they use.
inline void ShareHeaps()
{
#ifdef M_ARENA_MAX
    constexpr int Heaps = 2;
    mallopt(M_ARENA_MAX, Heaps);
#endif
}

} // namespace Rivet
