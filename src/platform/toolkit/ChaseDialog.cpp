#include "platform/toolkit/ChaseDialog.h"

#include "platform/rivet/Ending.h"
#include "platform/toolkit/WrapLabel.h"

#include <QApplication>
#include <QEventLoop>
#include <QLayout>
#include <QProgressBar>
#include <QPushButton>
#include <QTimer>
#include <QWindow>

#include <chrono>

namespace SentrelGUIToolkit {

ChaseDialog::ChaseDialog(QWidget* parent, const QString&, const QString& text, bool cancel)
    : CBaseDialog(parent, false)
{
    SetTitle(tr("Please Wait"));
    SetCancelBtnVisible(cancel);
    SetCancleBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedCancleBtn, this, [this] {
        GetCancelBtn()->setEnabled(false);
        emit SignalCancel();
    });

    auto* message = new CWrapLabel(text, 320, GetSetUpUiWidget());
    auto* progress = new QProgressBar(GetSetUpUiWidget());
    progress->setRange(0, 0);
    progress->setTextVisible(false);
    progress->setStyleSheet("min-height: 6px; max-height: 6px;");
    progress->setMinimumWidth(320);
    auto* column = new QVBoxLayout(GetSetUpUiWidget());
    column->setSpacing(12);
    column->addWidget(message);
    column->addWidget(progress);
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

int ChaseDialog::exec()
{
    if (!m_stopped) {
        // Modal from now on, but on the screen only when the work takes a moment: most of it is done before.
        setWindowModality(Qt::ApplicationModal);
        setAttribute(Qt::WA_DontShowOnScreen);
        show();
        QTimer::singleShot(std::chrono::milliseconds(200), this, &ChaseDialog::Appear);
        QEventLoop loop;
        m_loop = &loop;
        loop.exec();
        // The end of the application ends every loop, but not the work: that can only be asked to stop.
        if (!m_stopped) {
            Rivet::TellEnding();
            emit SignalCancel();
        }
        while (!m_stopped)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        m_loop = nullptr;
        hide();
        ReturnKeyboard();
    }
    setResult(*m_stopped);
    return *m_stopped;
}

void ChaseDialog::Appear()
{
    if (m_stopped || !m_loop)
        return;
    CBaseDialog::setVisible(false);
    setAttribute(Qt::WA_DontShowOnScreen, false);
    windowHandle()->setGeometry(geometry()); // a window that was never on the screen stands in its corner
    CBaseDialog::setVisible(true);
}

// A dialog that closed just before the wait hands the keyboard back during it. Qt passes that on to the modal window,
// and when this was never on the screen, no window would be active until the next click.
void ChaseDialog::ReturnKeyboard()
{
    const QWindow* focused = QGuiApplication::focusWindow();
    const bool isLost =
        QGuiApplication::applicationState() == Qt::ApplicationActive && !(focused && focused->isVisible());
    QWidget* heir = QApplication::activeModalWidget() ? QApplication::activeModalWidget() : parentWidget();
    if (isLost && testAttribute(Qt::WA_DontShowOnScreen) && heir && heir->isVisible())
        heir->activateWindow();
}

// Escape and closing end here; hiding would leave the user in front of windows whose work still runs.
void ChaseDialog::done(int) { }

void ChaseDialog::setVisible(bool visible)
{
    if (visible || !m_loop)
        CBaseDialog::setVisible(visible);
}

void ChaseDialog::OnStopChaseByAccept()
{
    Stop(Accepted);
}

void ChaseDialog::OnImmediatelyStopChase()
{
    Stop(Rejected);
}

void ChaseDialog::Stop(int result)
{
    if (m_stopped)
        return;
    m_stopped = result;
    if (m_loop)
        m_loop->quit();
}

} // namespace SentrelGUIToolkit
