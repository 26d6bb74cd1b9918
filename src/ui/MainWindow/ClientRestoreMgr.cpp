/*
 * Writes the open windows and their pages to an XML file and reads such a file back as records.
 * Save(), FindWindowOfPage() and GetDragFrame() work on the live frames of CMainWindowManager, and
 * a window's number is its index in that list. Load() alone changes m_windows, so the records show
 * the state at the start and do not follow what the user does later.
 */
#include "ui/MainWindow/ClientRestoreMgr.h"

#include "platform/rivet/Log.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/NormalGeometry.h"
#include "ui/Base/BaseDragFrame.h"
#include "ui/Base/MainWindowManager.h"

#include <QFile>
#include <QScreen>
#include <QXmlStreamReader>

using Sentrel::CBaseDragFrame;

namespace {

QList<CBaseDragFrame*> Frames()
{
    return SentrelGUIToolkit::CUiSingleton<Sentrel::CMainWindowManager>::Instance()->GetDragFrames();
}

// Expects the reader on the start of a Window element and leaves it at that element's end, so that
// Load() goes on with the next one. A missing or unreadable number becomes 0; a size of 0 makes
// the geometry empty, for which the main window picks a place itself.
CClientRestoreMgr::WindowRecord ReadWindow(QXmlStreamReader& xml)
{
    const QXmlStreamAttributes attributes = xml.attributes();
    const auto number = [&](const char* name) { return attributes.value(QLatin1String(name)).toInt(); };
    CClientRestoreMgr::WindowRecord window;
    window.Screen = attributes.value("Screen").toString();
    window.Geometry = {number("X"), number("Y"), number("Width"), number("Height")};
    window.FullScreen = attributes.value("FullScreen") == u"true";
    window.Maximised = attributes.value("Maximized") == u"true";
    window.CurrentTab = number("CurrentTab");
    while (xml.readNextStartElement()) {
        const QXmlStreamAttributes page = xml.attributes();
        if (xml.name() == u"Page")
            window.Pages.append({page.value("FrameID").toString(), page.value("PluginPID").toString()});
        // Needed for a Page as well: without it the next call would meet the end of that Page,
        // return false and end the loop after one page.
        xml.skipCurrentElement();
    }
    return window;
}

void WriteWindow(QXmlStreamWriter& xml, const CBaseDragFrame& frame)
{
    const QWidget& window = *frame.window();
    const bool isLarge = window.isFullScreen() || window.isMaximized();
    const QRect normal = isLarge ? SentrelGUIToolkit::CNormalGeometry::Of(window) : window.geometry();
    // Counted from the screen's corner, so that the place still fits if the screens are
    // rearranged: on a screen that begins at x 1920, a window at x 2020 is stored with X 100.
    const QPoint place = normal.topLeft() - window.screen()->geometry().topLeft();
    xml.writeStartElement("Window");
    xml.writeAttribute("Screen", window.screen()->name());
    xml.writeAttribute("X", QString::number(place.x()));
    xml.writeAttribute("Y", QString::number(place.y()));
    xml.writeAttribute("Width", QString::number(normal.width()));
    xml.writeAttribute("Height", QString::number(normal.height()));
    xml.writeAttribute("FullScreen", window.isFullScreen() ? "true" : "false");
    xml.writeAttribute("Maximized", window.isMaximized() ? "true" : "false");
    xml.writeAttribute("CurrentTab", QString::number(frame.GetTabBar()->currentIndex()));
    for (int tab = 0; tab < frame.GetTabBar()->count(); ++tab) {
        // A tab's data holds the frame ID and then the plugin ID; value() gives an empty string
        // where the list is shorter.
        const QStringList ids = frame.GetTabBar()->tabData(tab).toStringList();
        xml.writeEmptyElement("Page");
        xml.writeAttribute("FrameID", ids.value(0));
        xml.writeAttribute("PluginPID", ids.value(1));
    }
    xml.writeEndElement();
}

} // namespace

int CClientRestoreMgr::FindWindowOfPage(const QString& frameId, const QString& pluginId) const
{
    const QList<CBaseDragFrame*> frames = Frames();
    for (int window = 0; window < frames.size(); ++window) {
        if (frames[window]->FindTab(frameId, pluginId) != -1)
            return window;
    }
    return -1;
}

QWidget* CClientRestoreMgr::GetDragFrame(int window) const
{
    // value() gives null for any index outside the list, so the -1 of FindWindowOfPage() may be
    // passed on as it is.
    return Frames().value(window);
}

bool CClientRestoreMgr::Load(const QString& path)
{
    m_windows.clear();
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return false;
    // Collected apart from m_windows, so that a file damaged halfway yields no windows rather than
    // the first few.
    QVector<WindowRecord> windows;
    QXmlStreamReader xml(&file);
    if (xml.readNextStartElement() && xml.name() == u"ClientRestore") {
        while (xml.readNextStartElement()) {
            if (xml.name() == u"Window")
                windows.append(ReadWindow(xml));
            else
                xml.skipCurrentElement();
        }
    }
    if (xml.hasError()) {
        RIVET_LOG(Error, "[Restore]", "%s: %s", qPrintable(path), qPrintable(xml.errorString()));
        return false;
    }
    m_windows = windows;
    return true;
}

bool CClientRestoreMgr::Save(const QString& path) const
{
    return Rivet::WriteWholeFile(path, [](QIODevice& file) {
        QXmlStreamWriter xml(&file);
        xml.setAutoFormatting(true);
        xml.writeStartDocument();
        xml.writeStartElement("ClientRestore");
        for (const CBaseDragFrame* frame : Frames())
            WriteWindow(xml, *frame);
        xml.writeEndDocument();
        // Asked after the end of the document, so that a failure while writing the last elements
        // counts too.
        return !xml.hasError();
    });
}
