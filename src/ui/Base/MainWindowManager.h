#pragma once

#include "platform/toolkit/Singleton.h"

#include <QList>
#include <QPointer>
#include <QWidget>

#include <functional>

namespace Sentrel {

class CBaseDragFrame;

// Shows pages in the client's windows. GUI thread.
class CMainWindowManager : public SentrelGUIToolkit::CUiSingleton<CMainWindowManager> {
public:
    QWidget* GetMainWindow() const { return m_mainWindow; } // null before it is built and after its end
    void SetMainWindow(QWidget* window) { m_mainWindow = window; }
    // How a further window is made; the main window tells it.
    void SetWindowMaker(std::function<CBaseDragFrame*()> make) { m_makeWindow = std::move(make); }

    // In the window that shows the page already, else in the main window. Dialogs run until they are closed.
    void ShowPage(const QString& frameId, const QString& pluginId);
    // Centred on the screen, or near the cursor.
    void ShowPageInNewWindow(const QString& frameId, const QString& pluginId, bool centre);
    void ShowPluginPageInNewWindow(const QString& pluginId, bool centre);

    // Before another user signs in: what ends with these windows is logged under the name of the one who opened them.
    void CloseToolWindows() const;
    // Everything that follows when another user has signed in.
    void UserChanged();

    // The main window's frame first, then the auxiliary windows in the order of their opening.
    QList<CBaseDragFrame*> GetDragFrames() const { return m_frames; }
    CBaseDragFrame* FindDragFrame(const QString& frameId, const QString& pluginId) const;
    void AddDragFrame(CBaseDragFrame* frame) { m_frames.append(frame); }
    void RemoveDragFrame(CBaseDragFrame* frame) { m_frames.removeOne(frame); }

private:
    std::function<CBaseDragFrame*()> m_makeWindow;
    QPointer<QWidget> m_mainWindow;
    QList<CBaseDragFrame*> m_frames;
};

} // namespace Sentrel
