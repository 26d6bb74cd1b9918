#pragma once

namespace sentrel {

// Start and end of the logical layer, on the GUI thread. The databases are checked and the message loops run.
bool InitLogical();
void UninitLogical();

// Tells the device SDK how long a login may take, as the options say now.
void ApplyNetworkPerformance();

} // namespace sentrel
