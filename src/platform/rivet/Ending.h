#pragma once

namespace Rivet {

// True once the program ends while somebody still waits for slow work. Whoever goes through many slow calls asks
// before each and leaves the rest; the one under way is all that the exit waits for.
bool IsEnding();
void TellEnding(bool isEnding = true);

} // namespace Rivet
