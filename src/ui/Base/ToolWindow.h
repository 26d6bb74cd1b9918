#pragma once

class QMenu;

namespace Sentrel {

// A window or dialog that the File or Tools menu opens. Each has its line in SentrelApplication/ToolWindows.cpp.
struct ToolWindow {
    enum Menu { File, Tools };

    Menu Place;
    int Section; // separators stand between the sections
    const char* Text; // translated in the context of the menu's class
    const char* Picture;
    void (*Open)(QMenu& menu);
};

} // namespace Sentrel
