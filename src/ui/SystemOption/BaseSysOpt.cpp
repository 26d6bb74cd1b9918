/*
 * Holds what the option pages share: the way to the settings stores, the showing of a path, and
 * the ends of a failed save. Each failure goes through Fail, which marks the result and keeps the
 * sentence that GetErrorText gives out afterwards.
 */
#include "ui/SystemOption/BaseSysOpt.h"

#include "platform/modexa/ErrorText.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Text.h"

#include <QComboBox>

namespace Sentrel {

CBaseSysOpt::CBaseSysOpt(Ui::CSysOptWidget* form, QWidget* dialog, QWidget* page)
    : m_ui(form)
    , m_dialog(dialog)
    , m_page(page)
{
}

void CBaseSysOpt::SetEditable(bool isEditable)
{
    m_page->setEnabled(isEditable);
}

sentrel::CSystemManager& CBaseSysOpt::Stores()
{
    return Rivet::The<sentrel::CSystemManager>();
}

void CBaseSysOpt::ShowPath(QComboBox& box, const std::string& path)
{
    // The stored path becomes the single entry, and Qt makes the first entry of an empty box the
    // current one, so the box shows it at once.
    box.clear();
    box.addItem(SentrelGUIToolkit::ConvertToUnicode(path));
}

bool CBaseSysOpt::Fail(SysOptSaveResult* result, const QString& reason)
{
    result->Status = SysOptSaveResult::Failed;
    m_error = tr("The settings were not saved.") + u'\n' + reason;
    return false;
}

bool CBaseSysOpt::FailForLength(SysOptSaveResult* result, QWidget& field)
{
    field.setFocus();
    return Fail(result, tr("The entry is too long."));
}

bool CBaseSysOpt::FailForDatabase(SysOptSaveResult* result)
{
    return Fail(result, ReportDatabaseFailure());
}

QString ReportDatabaseFailure()
{
    RIVET_LOG(Error, "[SystemOption]", "dbError: local param saving failed.");
    return Modexa::GetLastErrorText();
}

} // namespace Sentrel
