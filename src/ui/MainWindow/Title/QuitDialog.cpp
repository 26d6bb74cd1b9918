/*
 * Dresses the base dialog with the exit form, a title and a visible close button.
 */
#include "ui/MainWindow/Title/QuitDialog.h"

#include "ui_QuitDialog.h"

#include <QToolButton>

namespace sentrel {

CQuitDialog::CQuitDialog(QWidget* parent)
    : CBaseDialog(parent, true, true, true, false, true)
{
    Ui::CQuitClass().setupUi(GetSetUpUiWidget());
    SetTitle(tr("Exit"));
    GetCloseBtn()->setVisible(true);
}

} // namespace sentrel
