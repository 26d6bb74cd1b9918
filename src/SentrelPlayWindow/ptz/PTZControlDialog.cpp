/*
 * Puts a PTZ panel into a small frameless window; closing first has the panel give up its camera
 * and then hides the window, which keeps both for later.
 */
#include "SentrelPlayWindow/ptz/PTZControlDialog.h"

#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

#include <QToolButton>

CPTZControlDialog::CPTZControlDialog(QWidget* parent)
    : CBaseDialog(parent, false)
    , m_panel(new CPTZControlWnd(GetSetUpUiWidget(), false))
{
    SetContentWnd(m_panel);
    setFixedSize(205, 390);
    setWindowFlags(Qt::Dialog | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint);
    SetTitle(tr("PTZ"));
    GetCloseBtn()->setVisible(true);
}

void CPTZControlDialog::OnClickedCloseBtn()
{
    m_panel->ClosePtz();
    hide();
}
