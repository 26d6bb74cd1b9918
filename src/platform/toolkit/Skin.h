#pragma once

#include <QString>

namespace SentrelGUIToolkit {

// Gives the application its style, palette and style sheet. False: there is no such skin, and the built-in one is used.
bool LoadSkin(const QString& name);

} // namespace SentrelGUIToolkit
