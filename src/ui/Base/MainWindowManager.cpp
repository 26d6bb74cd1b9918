#include "ui/Base/MainWindowManager.h"

#include "api/GuiThread.h"
#include "platform/modexa/UserChanges.h"
#include "platform/toolkit/TemporaryDataManager.h"
#include "platform/toolkit/Windows.h"
#include "ui/Base/BaseDragFrame.h"
#include "ui/Base/CustomEvent.h"
#include "ui/Base/ViewStoregeManager.h"

#include <QApplication>
#include <QDialog>
#include <QScreen>

using sentrel::IAbstractWidget;
using SentrelGUIToolkit::BringToFront;

namespace Sentrel {

namespace {

constexpr QSize NewWindowSize(1024, 768);
constexpr QPoint BesideTheOther(40, 40); // its title bar and its left edge stay in view

CViewStoregeManager& Pages()
{
    return *SentrelGUIToolkit::CUiSingleton<CViewStoregeManager>::Instance();
}

// The cursor holds the new window by its title bar.
QRect PlaceOf(bool centre)
{
    const QScreen* screen = QGuiApplication::screenAt(QCursor::pos());
    QRect place({}, NewWindowSize);
    if (centre)
        place.moveCenter((screen ? screen : QGuiApplication::primaryScreen())->availableGeometry().center());
    else
        place.moveTopLeft(QCursor::pos() - QPoint(60, 14));
    return place;
}

// A window that covers another one exactly hides that there are two.
QRect FindFreePlace(QRect place, const QList<CBaseDragFrame*>& frames)
{
    const auto isTaken = [&](const CBaseDragFrame* frame) {
        return frame->window()->isVisible() && frame->window()->pos() == place.topLeft();
    };
    while (std::ranges::any_of(frames, isTaken))
        place.translate(BesideTheOther);
    return place;
}

} // namespace

void CMainWindowManager::ShowPage(const QString& frameId, const QString& pluginId)
{
    sentrel::AssertGuiThread();
    IAbstractWidget* page = Pages().FindView(frameId, pluginId);
    QWidget* widget = page && m_mainWindow ? page->GetWidget() : nullptr;
    if (!widget)
        return;
    if (const QPointer<QDialog> dialog = qobject_cast<QDialog*>(widget)) {
        dialog->setParent(m_mainWindow, dialog->windowFlags());
        dialog->exec();
        if (!dialog)
            return;
        dialog->setParent(nullptr, dialog->windowFlags()); // it is its plug-in's, and must not go with the main window
        page->Uninit();
        return;
    }
    CBaseDragFrame* frame = FindDragFrame(frameId, pluginId);
    if (!frame)
        frame = m_frames.value(0);
    if (!frame)
        return;
    SendShowPage(*frame, frameId, pluginId, false);
    BringToFront(*frame->window());
}

void CMainWindowManager::ShowPageInNewWindow(const QString& frameId, const QString& pluginId, bool centre)
{
    sentrel::AssertGuiThread();
    IAbstractWidget* page = Pages().FindView(frameId, pluginId);
    if (!page || !page->GetWidget() || !m_makeWindow)
        return;
    CBaseDragFrame* window = m_makeWindow();
    SendShowPage(*window, page->GetFrameID(), pluginId, true);
    window->setGeometry(FindFreePlace(PlaceOf(centre), m_frames));
    window->ShowSize(NewWindowSize.width(), NewWindowSize.height());
    window->move(SentrelGUIToolkit::GetAvailableGeometry(window->geometry(), window).topLeft());
    BringToFront(*window);
}

void CMainWindowManager::ShowPluginPageInNewWindow(const QString& pluginId, bool centre)
{
    sentrel::AssertGuiThread();
    if (IAbstractWidget* page = Pages().FindView({}, pluginId))
        ShowPageInNewWindow(page->GetFrameID(), pluginId, centre);
}

void CMainWindowManager::UserChanged()
{
    sentrel::AssertGuiThread();
    QVector<IAbstractWidget*> pages;
    Pages().GetViews(pages);
    for (IAbstractWidget* page : pages)
        page->OnUserLogin();
    emit Modexa::UserChanges().SignalUserChanged();
    CloseToolWindows();
    SentrelGUIToolkit::CUiSingleton<SentrelGUIToolkit::CTemporaryDataManager>::Instance()->Clear();
}

// All but the windows that hold pages, the modal ones (in one of which the next user signs in) and the notices.
void CMainWindowManager::CloseToolWindows() const
{
    QList<QPointer<QWidget>> windows;
    for (QWidget* window : QApplication::topLevelWidgets()) {
        const bool holdsPages =
            window == m_mainWindow || m_frames.contains(window) || dynamic_cast<IAbstractWidget*>(window);
        if (window->isVisible() && !holdsPages && !window->isModal() && window->windowType() != Qt::ToolTip)
            windows.append(window);
    }
    for (const QPointer<QWidget>& window : windows) {
        if (window && !window->close())
            window->hide();
    }
}

CBaseDragFrame* CMainWindowManager::FindDragFrame(const QString& frameId, const QString& pluginId) const
{
    const auto found = std::find_if(m_frames.begin(), m_frames.end(),
        [&](const CBaseDragFrame* frame) { return frame->FindTab(frameId, pluginId) != -1; });
    return found == m_frames.end() ? nullptr : *found;
}

} // namespace Sentrel
