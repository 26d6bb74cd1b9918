#pragma once

// What the client and its stream server write into the memory that they share: the port, then a text that ends with a
// zero byte.
namespace StreamServerMemory {

inline constexpr int Size = 256;
inline constexpr int TextPlace = 4;
inline constexpr char ReadyText[] = "Quellbox has Inited";
inline constexpr char ExitText[] = "from-Sentrel-shared-exit";

// The server holds a lock file, named by the memory's key file with this ending, until it has let go of the memory:
// that takes the key file away, also one that the next client has just made.
inline constexpr char LockEnding[] = ".lock";

} // namespace StreamServerMemory
