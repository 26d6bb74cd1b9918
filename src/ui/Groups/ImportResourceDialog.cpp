/*
 * Puts the import page into a closable dialog of fixed size and passes SelectGroup() on to it, so
 * callers need not know the page.
 */
#include "ui/Groups/ImportResourceDialog.h"

#include "ui/Groups/ImportResource.h"

#include <QToolButton>

static constexpr QSize DialogSize(1000, 720);

CImportResourceDialog::CImportResourceDialog(QWidget* parent, int tab)
    : CBaseDialog(parent, false)
    , m_page(new CImportResource(GetSetUpUiWidget(), tab))
{
    SetContentWnd(m_page);
    SetTitle(tr("Import"));
    GetCloseBtn()->setVisible(true);
    setFixedSize(DialogSize);
}

void CImportResourceDialog::SelectGroup(sentrel::ID groupId)
{
    m_page->SelectGroup(groupId);
}
