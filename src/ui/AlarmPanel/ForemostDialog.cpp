#include "ui/AlarmPanel/ForemostDialog.h"

#include "platform/toolkit/Windows.h"
#include "ui/UserManage/LockDlg.h"

#include <QApplication>
#include <QScreen>
#include <QThread>
#include <QWindow>

// What each desktop does with a window that opens by itself, and which line answers it. Before a change, and after it,
// run tests/ui/Desktops/try on all of them.
//
// | Desktop             | What it does                                         | What answers it                     |
// |---------------------|------------------------------------------------------|-------------------------------------|
// | all                 | leaves an older window behind one that covers it     | BelongTo() makes a new window       |
// | all                 | hides a dialog with the window that it belongs to    | FindOwner() takes one on the screen |
// | KDE, icewm, openbox | leaves it hidden when it belongs to another one      | BelongTo() makes a new window       |
// | KDE                 | hides all dialogs of a program that is minimised     | BelongTo(): Qt::Window              |
// | KDE                 | leaves a new window behind the one in use            | ShowInFront(): raise()              |
// | KDE                 | gives the keyboard to a new window                   | Qt::WA_ShowWithoutActivating        |
// | icewm               | gives the keyboard to a new dialog                   | Qt::WindowDoesNotAcceptFocus        |
// | xfwm4               | gives the keyboard to an older window that is raised | ShowInFront() raises only a new one |
// | icewm, openbox      | gives it the keyboard when another dialog closes     | OnWindowChanged() gives it back     |
// | metacity            | leaves it behind another program that is in use      | nothing                             |

// Whether the window is the pop-up itself, or a dialog that it has opened, like that for printing a snapshot.
static bool IsPartOf(const QWidget& popUp, const QWidget* window)
{
    while (window && window != &popUp)
        window = window->parentWidget();
    return window;
}

// False when the window is minimised, or one that it belongs to.
static bool IsOnScreen(const QWidget& window)
{
    const QWidget* parent = window.parentWidget();
    return window.isVisible() && !window.isMinimized() && (!parent || IsOnScreen(*parent->window()));
}

static bool IsClientLocked()
{
    return std::ranges::any_of(QApplication::topLevelWidgets(),
        [](const QWidget* window) { return window->isVisible() && qobject_cast<const CLockDlg*>(window); });
}

// A page's wait for a device opens a modal dialog, which comes on the screen only if the device is slow. Until then the
// dialog that it belongs to counts, if there is one.
static QWidget* FindOpenDialog()
{
    QWidget* dialog = QApplication::activeModalWidget();
    while (dialog && dialog->testAttribute(Qt::WA_DontShowOnScreen)) {
        QWidget* owner = dialog->parentWidget() ? dialog->parentWidget()->window() : nullptr;
        dialog = owner && owner->isModal() ? owner : nullptr;
    }
    return dialog;
}

CForemostDialog::CForemostDialog(QWidget* parent)
    : CBaseDialog(parent, false)
{
    // Queued, since OnWindowChanged() may replace the window that has lost the keyboard, with which Qt still works.
    connect(qApp, &QGuiApplication::focusWindowChanged, this, &CForemostDialog::OnWindowChanged, Qt::QueuedConnection);
    OnWindowChanged();
    m_deletion.callOnTimeout(this, [this] {
        constexpr int MainLoop = 1;
        if (thread()->loopLevel() <= MainLoop)
            deleteLater();
    });
}

// It can be closed while something that was begun in it still waits in an event loop of its own. Menus and tiles are at
// work beneath that, so it is deleted when only the main loop runs.
void CForemostDialog::done(int result)
{
    CBaseDialog::done(result);
    m_deletion.start(std::chrono::milliseconds(100));
}

void CForemostDialog::ShowInFront()
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    if (const QWidget* dialog = FindOpenDialog())
        StepAside(*dialog);
    BelongTo(FindOwner());
    // Qt closes an open menu when a window appears, unless it is a tool window.
    const Qt::WindowFlags flags = windowFlags();
    overrideWindowFlags(flags | Qt::Tool);
    show();
    overrideWindowFlags(flags);
    BelongToOpenDialog();
    if (windowHandle()->flags().testFlag(Qt::WindowDoesNotAcceptFocus))
        raise();
}

void CForemostDialog::TakeKeyboard()
{
    windowHandle()->setFlag(Qt::WindowDoesNotAcceptFocus, false);
    activateWindow();
}

// It is painted once the desktop has brought it to the screen. From then on a click may give it the keyboard.
void CForemostDialog::paintEvent(QPaintEvent* event)
{
    CBaseDialog::paintEvent(event);
    windowHandle()->setFlag(Qt::WindowDoesNotAcceptFocus, false);
}

void CForemostDialog::OnWindowChanged()
{
    QWidget* window = QApplication::activeWindow();
    // True when a dialog has closed, and when the client is no longer minimised.
    const bool isOwnerGone = !m_owner || !IsOnScreen(*m_owner);
    if (window == this && isOwnerGone && m_inUse && IsOnScreen(*m_inUse))
        m_inUse->activateWindow();
    if (!window || IsPartOf(*this, window))
        return;
    while (window->isModal() && window->parentWidget())
        window = window->parentWidget()->window();
    m_inUse = window;
    if (isVisible() && isOwnerGone)
        ShowInFront();
}

// The window that this dialog is to stay with. Null when none of the client's windows is on the screen.
QWidget* CForemostDialog::FindOwner() const
{
    QWidget* dialog = FindOpenDialog();
    if (IsPartOf(*this, QApplication::activeWindow()) || IsPartOf(*this, dialog))
        return m_owner;
    QWidget* window = m_inUse && !IsClientLocked() ? m_inUse.data() : parentWidget()->window();
    if (dialog && !IsClientLocked())
        window = dialog;
    return IsOnScreen(*window) ? window : nullptr;
}

// An open dialog blocks all windows but those that belong to it, so this one does. When that dialog closes and another
// one is open beneath it, this one belongs to that.
void CForemostDialog::BelongToOpenDialog()
{
    const QWidget* dialog = QApplication::activeModalWidget();
    if (!dialog || !isVisible() || IsPartOf(*this, dialog) || IsClientLocked())
        return;
    windowHandle()->setTransientParent(dialog->windowHandle());
    connect(dialog, &QObject::destroyed, this, &CForemostDialog::BelongToOpenDialog, Qt::UniqueConnection);
}

// Whether the program that the operator works in, or another of the client's windows, may lie over this one.
bool CForemostDialog::MayBeCovered() const
{
    constexpr int LeastTimeInFront = 1000; // in a storm of alarms it would flicker
    if (!m_sinceShown.hasExpired(LeastTimeInFront))
        return false;
    if (!QApplication::activeWindow())
        return !IsPartOf(*this, QApplication::activeModalWidget());
    return !IsPartOf(*this, QApplication::activeWindow()) && !FindOpenDialog()
        && !QApplication::activePopupWidget() // a menu closes by itself
        && !IsPartOf(*this, QApplication::topLevelAt(geometry().center()));
}

// The desktop keeps a dialog before the window that it belongs to, but looks for that window only when a dialog
// appears. So this makes a new one.
void CForemostDialog::BelongTo(QWidget* owner)
{
    if (isVisible() && owner == m_owner && !MayBeCovered())
        return;
    m_owner = owner;
    m_sinceShown.start();
    const QPoint place = pos();
    hide();
    destroy();
    move(place); // or it would begin on the first screen
    create(); // not winId(), which would make the whole panel native
    windowHandle()->setTransientParent(owner ? owner->windowHandle() : nullptr);
    if (!owner)
        windowHandle()->setFlags((windowFlags() & ~Qt::WindowType_Mask) | Qt::Window);
    windowHandle()->setFlag(Qt::WindowDoesNotAcceptFocus);
}

// Moves beside the dialog, in which the operator goes on typing.
void CForemostDialog::StepAside(const QWidget& dialog)
{
    const QRect taken = dialog.frameGeometry();
    const QRect free = dialog.screen()->availableGeometry();
    QRect place = geometry();
    if (isVisible() && !place.intersects(taken))
        return;
    place.moveTop(taken.top());
    if (free.right() - taken.right() >= taken.left() - free.left())
        place.moveLeft(taken.right() + 1);
    else
        place.moveRight(taken.left() - 1);
    move(SentrelGUIToolkit::GetAvailableGeometry(place, &dialog).topLeft());
}
