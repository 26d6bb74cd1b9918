#include "logical/Entity/DatabaseSession/ViewInfoSession.h"

#include "platform/common/EntityDBConn.h"

#include <sstream>

namespace sentrel::ViewInfoSession {

// "index:camera id:stream type" for each used window, joined by ";".
static std::string WindowsToText(const std::vector<ViewWindowStruct>& windows)
{
    std::string text;
    for (const ViewWindowStruct& window : windows) {
        text += (text.empty() ? "" : ";") + std::to_string(window.Index) + ":" + std::to_string(int(window.CameraID))
            + ":" + std::to_string(window.StreamType);
    }
    return text;
}

static std::vector<ViewWindowStruct> TextToWindows(const std::string& text)
{
    std::vector<ViewWindowStruct> windows;
    std::istringstream parts(text);
    for (std::string part; std::getline(parts, part, ';');) {
        std::istringstream fields(part);
        int index = 0, camera = -1, stream = 0;
        char first = 0, second = 0;
        if (fields >> index >> first >> camera >> second >> stream && first == ':' && second == ':')
            windows.push_back({index, camera, stream});
    }
    return windows;
}

std::vector<ViewStruct> Query()
{
    std::vector<ViewStruct> views;
    Sqlite3DO::CSQLite3Recordset records;
    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM ViewInfo ORDER BY ID", records);
    for (; !records.IsEOF(); records.MoveNext())
        views.push_back(
            {records.GetInt(0), records.GetString(1), records.GetInt(2), TextToWindows(records.GetString(3))});
    return views;
}

ID Insert(const ViewStruct& view)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute("INSERT INTO ViewInfo (ViewName, WindowCount, Windows) VALUES (?, ?, ?)",
        {view.ViewName, view.WindowCount, WindowsToText(view.Windows)});
    const ID id = Rivet::The<CEntityDBConn>().GetLastInsertID();
    return Rivet::The<CEntityDBConn>().Commit() ? id : ID();
}

bool Update(const ViewStruct& view)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "UPDATE ViewInfo SET ViewName = ?, WindowCount = ?, Windows = ? WHERE ID = ?",
        {view.ViewName, view.WindowCount, WindowsToText(view.Windows), int(view.ViewID)});
}

bool Delete(ID id)
{
    return Rivet::The<CEntityDBConn>().Execute("DELETE FROM ViewInfo WHERE ID = ?", {int(id)});
}

} // namespace sentrel::ViewInfoSession
