/*
 * Builds the main window, brings back the windows and pages of the last run and sees to an orderly
 * exit. The constructor registers the window and sets up frame and alarm dock before
 * RestoreWindows() fills them from the records of CClientRestoreMgr, which must be loaded by then.
 * On the way out, closeEvent() asks for the right, the user's consent and the pages' unfinished
 * work, and only then does EndWork() save the layout and shut the views down.
 */
#include "ui/MainWindow/MainWindow.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Border.h"
#include "platform/toolkit/NormalGeometry.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/WindowEdges.h"
#include "platform/toolkit/Windows.h"
#include "ui/AlarmPanel/AlarmEvent.h"
#include "ui/Base/CustomEvent.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/MainWindow/AlarmDock.h"
#include "ui/MainWindow/AuxiliaryDragFrame.h"
#include "ui/MainWindow/MainDragFrame.h"
#include "ui/MainWindow/Title/Guide/GuideDlg.h"
#include "ui/MainWindow/Title/QuitDialog.h"
#include "ui/SystemOption/SystemOptionWidget.h"

#include <QCloseEvent>
#include <QScreen>
#include <QTimer>

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

namespace {

constexpr QSize FirstSize(1024, 768);
constexpr int GuideDelay = 100;

CMainWindowManager& Windows()
{
    return *CUiSingleton<CMainWindowManager>::Instance();
}

CViewStoregeManager& Pages()
{
    return *CUiSingleton<CViewStoregeManager>::Instance();
}

// Falls back to the primary screen when the recorded one is no longer connected.
QScreen& FindScreen(const QString& name)
{
    const QList<QScreen*> screens = QGuiApplication::screens();
    const auto found =
        std::find_if(screens.begin(), screens.end(), [&](const QScreen* screen) { return screen->name() == name; });
    return found == screens.end() ? *QGuiApplication::primaryScreen() : **found;
}

// Turns the place stored from the screen's corner into one on the desktop: X 100 on a screen that
// begins at x 1920 becomes 2020. A size beyond the free area is cut to it, so 2560 x 1440 becomes
// 1920 x 1040 where no more is free. An empty record gets FirstSize in the middle.
void RestorePlace(CBaseDragFrame& frame, const CClientRestoreMgr::WindowRecord& record)
{
    QWidget& window = *frame.window();
    const QScreen& screen = FindScreen(record.Screen);
    const QRect free = screen.availableGeometry();
    QRect place = record.Geometry.translated(screen.geometry().topLeft());
    if (place.isEmpty()) {
        place.setSize(FirstSize);
        place.moveCenter(free.center());
    } else {
        place.setSize(place.size().boundedTo(free.size()));
    }
    place = SentrelGUIToolkit::GetAvailableGeometry(place, screen);
    window.setGeometry(place);
    const QSize size = record.FullScreen ? QSize(-1, -1) : place.size();
    frame.ShowSize(size.width(), size.height());
    // Once it is on the screen: a desktop that has never seen the normal size cannot give it back.
    if (record.Maximised) {
        // The normal place is noted before the window is maximised, as its geometry no longer
        // tells it afterwards. With the window as context, the queued call is dropped if the
        // window is deleted first.
        SentrelGUIToolkit::CNormalGeometry::Set(window, place);
        QMetaObject::invokeMethod(
            &window, [&window] { window.setWindowState(window.windowState() | Qt::WindowMaximized); },
            Qt::QueuedConnection);
    }
}

void RestoreTabs(CBaseDragFrame& frame, const CClientRestoreMgr::WindowRecord& record)
{
    const CClientRestoreMgr::PageRecord current = record.Pages.value(record.CurrentTab);
    if (!current.FrameID.isEmpty())
        frame.RestorePage(current.FrameID, current.PluginID); // a window shows, and so builds, the first that it gets
    for (const CClientRestoreMgr::PageRecord& page : record.Pages)
        frame.RestorePage(page.FrameID, page.PluginID);
    CCustomEvent event(CCustomEvent::SelectTab);
    // Looked up anew, since a page that could not be restored shifts those behind it: with the
    // second of three pages missing, the third may stand at 1 instead of 2. If the current page
    // itself is missing, the first tab is selected.
    event.SetData(CCustomEvent::TabIndex, std::max(0, frame.FindTab(current.FrameID, current.PluginID)));
    QCoreApplication::sendEvent(&frame, &event);
}

void StopBusyPages()
{
    for (const CBaseDragFrame* frame : Windows().GetDragFrames()) {
        for (int tab = 0; tab < frame->GetTabBar()->count(); ++tab) {
            sentrel::IAbstractWidget* page = frame->GetPage(tab);
            // A tab may have no page object, hence the test for null.
            if (page && page->IsBusy())
                page->StopBusyWork();
        }
    }
}

// A page may offer to save. It tells a failure in a notice, which would go with the client before anybody reads it.
bool MayLeavePages(QWidget* window)
{
    QStringList troubles;
    const QMetaObject::Connection listening = QObject::connect(&Modexa::Notices(),
        &Modexa::CInformationMgr::SignalShowEventInfo, [&troubles](const QString& text) { troubles << text; });
    StopBusyPages();
    // The lambda refers to the local list, so the connection must end before this function does.
    QObject::disconnect(listening);
    if (troubles.isEmpty())
        return true;
    const QString question = troubles.join(u'\n') + "\n\n" + CMainWindow::tr("Do you still want to exit?");
    return SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(CMainWindow::tr("Exit"), question, window) == 1;
}

} // namespace

CMainWindow::CMainWindow()
    : QWidget(nullptr, Qt::Window | Qt::FramelessWindowHint)
{
    Windows().SetMainWindow(this);
    Windows().SetWindowMaker([] { return new CAuxiliaryDragFrame; });
    setWindowTitle(QGuiApplication::applicationDisplayName());
    setContentsMargins(1, 1, 1, 1); // the border
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    m_frame = new CMainDragFrame(this);
    grid->setSpacing(0);
    grid->addWidget(m_frame);
    if (auto* alarms = dynamic_cast<CAlarmEvent*>(Pages().FindView(CAlarmEvent::FrameID, {})))
        grid->addWidget(new CAlarmDock(*alarms, this));
    new SentrelGUIToolkit::CWindowEdges(this);
    new SentrelGUIToolkit::CNormalGeometry(this);
    connect(
        &Modexa::Controller(), &CPublicClientController::SignalShowEmailConfig, this, &CMainWindow::OnShowEmailConfig);

    RestoreWindows();
    Pages().NotifyPluginsMainWindowCreated();
    QTimer::singleShot(GuideDelay, this, &CMainWindow::OnOpenGuide);
}

CMainWindow::~CMainWindow()
{
    // These windows have no parent that would delete them, whereas m_frame goes as a child of this
    // window. The list is a copy, so the loop holds even if a frame's end changes the manager's
    // own.
    const QList<CBaseDragFrame*> frames = Windows().GetDragFrames();
    for (CBaseDragFrame* frame : frames) {
        if (frame->isWindow())
            delete frame;
    }
    Windows().SetMainWindow(nullptr);
}

void CMainWindow::RestoreWindows()
{
    QVector<CClientRestoreMgr::WindowRecord> records = CUiSingleton<CClientRestoreMgr>::Instance()->GetWindows();
    if (records.isEmpty())
        records.resize(1);
    // The main window is never left without a page: with no record, or one without pages, it shows
    // the control panel.
    if (records[0].Pages.isEmpty())
        records[0].Pages.append(CClientRestoreMgr::PageRecord{"ControlPanel", {}});
    RestorePlace(*m_frame, records[0]);
    RestoreTabs(*m_frame, records[0]);
    for (const CClientRestoreMgr::WindowRecord& record : records.mid(1)) {
        auto* window = new CAuxiliaryDragFrame;
        RestoreTabs(*window, record);
        // None of its pages could be restored, so the window would stand empty.
        if (window->GetTabBar()->count() == 0) {
            delete window;
            continue;
        }
        // Shown after the main window, which would cover it when that is maximised.
        QMetaObject::invokeMethod(window, &QWidget::show, Qt::QueuedConnection);
        // After the queued show() above, because queued calls run in order and the maximising that
        // this may queue has to follow the showing.
        RestorePlace(*window, record);
    }
}

void CMainWindow::OnOpenGuide()
{
    if (findChild<CGuideDlg*>()) // the menu was faster
        return;
    // One camera, alarm input or decode output in any group is enough to leave the guide closed.
    for (const sentrel::IGroup* group : Modexa::Controller().GetServices().GroupManager->GetIGroups()) {
        if (!group->GetICameras().empty() || !group->GetIAlarmInputs().empty() || !group->GetIDecodeOutputs().empty())
            return;
    }
    CGuideDlg(this).exec();
}

void CMainWindow::OnShowEmailConfig()
{
    if (!SignedInUser())
        return;
    if (!m_emailConfig)
        m_emailConfig = new CSystemOptionWidget(this, CSystemOptionWidget::Email);
    // exec() runs an event loop of its own, so the signal can arrive again while the dialog is
    // open; it must not be started twice.
    if (!m_emailConfig->isVisible())
        m_emailConfig->exec();
}

void CMainWindow::closeEvent(QCloseEvent* event)
{
    // Refused at first, so that each early return below leaves the window open.
    event->ignore();
    if (!Modexa::Controller().CheckOtherOperRight(sentrel::Permission::CloseSoftware, this, Modexa::ShowNotice))
        return;
    sentrel::CQuitDialog dialog(this);
    dialog.setFixedSize(270, 183);
    if (dialog.exec() != QDialog::Accepted || !MayLeavePages(this))
        return;
    event->accept();
    EndWork();
    // quit() would ask every window once more.
    QMetaObject::invokeMethod(qApp, [] { QCoreApplication::exit(0); }, Qt::QueuedConnection);
}

void CMainWindow::EndWork()
{
    // Only the first call does the work; a later one returns here.
    if (std::exchange(m_hasEnded, true))
        return;
    // Saved first, while the frames still have the tabs that are to be recorded. The plugins are
    // then told before their views are shut down.
    CUiSingleton<CClientRestoreMgr>::Instance()->Save(SentrelGUIToolkit::GetTargetPathFile("ClientRestore.xml"));
    Pages().NotifyPluginsMainWindowClosing();
    Pages().UninitAllViews();
    Modexa::Controller().WriteSystemLog(sentrel::SystemLogStruct::UserLogout);
}

// The border is painted after the base, so that it lies on top. The margin of 1 set in the
// constructor keeps the child widgets from covering it.
void CMainWindow::paintEvent(QPaintEvent* event)
{
    QWidget::paintEvent(event);
    SentrelGUIToolkit::PaintBorder(*this);
}

} // namespace Sentrel
