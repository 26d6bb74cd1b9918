/*
 * Lets the operator choose the sound file for each kind of alarm. The table Sounds ties a combo
 * box to the getter and setter of its option, and loading, comparing and saving all walk through
 * it. Saving sets the options one after another and writes them to the database together at the
 * end.
 */
#include "ui/SystemOption/SysOptAlarmSound.h"

#include "platform/toolkit/Text.h"
#include "ui/SystemOption/PendingChanges.h"
#include "ui_SysOptWidget.h"

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

using Config = sentrel::CSystemConfig;
using Form = Ui::CSysOptWidget;

struct Sound {
    CPathComboBox* Form::* Box;
    std::string (Config::*Get)() const;
    bool (Config::*Set)(const std::string&);

    std::string Entered(const Form& form) const { return ConvertFromUnicode((form.*Box)->currentText()); }
};

// A further sound needs just a line here, as no method names a single box or option.
constexpr Sound Sounds[] = {
    {&Form::m_pCmbMotionSound, &Config::GetMotionSoundFile, &Config::SetMotionSoundFile},
    {&Form::m_pCmbVideoAbnormalSound, &Config::GetVideoAbnormalSoundFile, &Config::SetVideoAbnormalSoundFile},
    {&Form::m_pCmbAlarmInputSound, &Config::GetAlarmInputSoundFile, &Config::SetAlarmInputSoundFile},
    {&Form::m_pCmbDveAbnormalSound, &Config::GetDeviceAbnormalSoundFile, &Config::SetDeviceAbnormalSoundFile},
};

} // namespace

CSysOptAlarmSound::CSysOptAlarmSound(Form* form, QWidget* dialog)
    : CBaseSysOpt(form, dialog, form->page_3)
{
    for (const Sound& sound : Sounds) {
        CPathComboBox& box = *(form->*sound.Box);
        box.SetFileMode(QFileDialog::ExistingFile);
        box.SetTitle(tr("Open Audio File"));
        box.SetFilter(tr("Audio Files") + "(*.wav)");
    }
}

bool CSysOptAlarmSound::Load()
{
    for (const Sound& sound : Sounds)
        ShowPath(*(m_ui->*sound.Box), (Options().*sound.Get)());
    return m_isLoaded = true;
}

bool CSysOptAlarmSound::IsModified()
{
    // Compares in the encoding of the store, to which Entered converts the text of the box.
    return std::ranges::any_of(
        Sounds, [this](const Sound& sound) { return sound.Entered(*m_ui) != (Options().*sound.Get)(); });
}

bool CSysOptAlarmSound::Save(SysOptSaveResult* result)
{
    CPendingChanges changes;
    for (const Sound& sound : Sounds) {
        // On a refusal the options set so far are taken back when changes ends: if the third is
        // refused, the second returns to its former value, then the first. The focus goes to the
        // box whose entry was refused.
        if (!changes.Set(Options(), sound.Get, sound.Set, sound.Entered(*m_ui)))
            return FailForLength(result, *(m_ui->*sound.Box));
    }
    // Until this succeeds, leaving the method undoes all the new values; afterwards they stay.
    if (!changes.Save(Options()))
        return FailForDatabase(result);
    result->Status = SysOptSaveResult::Saved;
    return true;
}

} // namespace Sentrel
