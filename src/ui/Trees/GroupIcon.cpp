/*
 * Turns a picture's name into a resource path and loads it, with a cache for button and row
 * pictures; a drag picture is read at each call.
 */
#include "ui/Trees/GroupIcon.h"

#include "platform/toolkit/Singleton.h"

#include <map>

namespace {

// std::less<> lets find() take the const char* without building a std::string.
template <class Picture> using Pictures = std::map<std::string, Picture, std::less<>>;

QString ButtonPath(const char* name)
{
    return QString(":/Sentrel/Icon/Images/Public/Icon/%1.png").arg(name);
}

QString RowPath(const char* name)
{
    return QString(":/Sentrel/Tree/Images/Public/Control/Tree/%1.png").arg(name);
}

template <class Picture> Picture Load(const char* name, QString (*path)(const char*))
{
    // One map per picture type, with the name alone as key: each type must keep to one folder.
    Pictures<Picture>& loaded = *SentrelGUIToolkit::CUiSingleton<Pictures<Picture>>::Instance();
    const auto found = loaded.find(name);
    return found != loaded.end() ? found->second : loaded.emplace(name, Picture(path(name))).first->second;
}

} // namespace

QPixmap CGroupIcon::GetButtonIcon(const char* name)
{
    return Load<QPixmap>(name, ButtonPath);
}

QIcon CGroupIcon::GetRowIcon(const char* name)
{
    return Load<QIcon>(name, RowPath);
}

QPixmap CGroupIcon::GetDragIcon(const char* name)
{
    return QPixmap(RowPath(name));
}
