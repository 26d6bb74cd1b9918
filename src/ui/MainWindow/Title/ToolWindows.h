#pragma once

#include <QMenu>

#include <span>

namespace Sentrel {

// A window that the File or Tools menu opens. Each has its line in the table in ToolWindows.cpp.
struct ToolWindow {
    enum Menu { File, Tools };

    Menu Place;
    int Section; // separators stand between the sections
    const char* Text; // translated in the context of the menu's class
    const char* Picture;
    void (*Open)(QMenu& menu);
};

std::span<const ToolWindow> GetToolWindows();

void AddToolWindows(QMenu& menu, ToolWindow::Menu place, std::span<const ToolWindow> windows = GetToolWindows());

} // namespace Sentrel
