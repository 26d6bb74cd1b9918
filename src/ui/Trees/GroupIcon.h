#pragma once

#include <QIcon>
#include <QPixmap>

// The pictures of the resource trees. Each is loaded once: a tree has a thousand rows. GUI thread.
class CGroupIcon {
public:
    static QPixmap GetDeleteIcon() { return GetButtonIcon("Delete"); }
    static QPixmap GetEditIcon() { return GetButtonIcon("Edit"); }

    // By the picture's name, without folder and suffix.
    static QPixmap GetButtonIcon(const char* name);
    static QIcon GetRowIcon(const char* name);
    static QPixmap GetDragIcon(const char* name); // the row's picture, to go with the pointer
};
