/*
 * Gives option dialogs their common frame and confirm step; a derived class adds the form and
 * sends its values.
 */
#include "SentrelPlayWindow/playback/dialogs/PlaybackOptionDialog.h"

#include <QComboBox>
#include <QToolButton>

namespace SentrelPlayWindow {

CPlaybackOptionDialog::CPlaybackOptionDialog(QWidget* parent, const QString& title, const QSize& size)
    : CBaseDialog(parent, true)
{
    SetTitle(title);
    GetCloseBtn()->setVisible(true);
    setFixedSize(size);
    SetConfirmBtnBehavior(false);
    // The derived handler runs before accept(), so the owner has the options by the time the
    // dialog reports acceptance.
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, [this] {
        OnClickedConfirmBtn();
        accept();
    });
}

void CPlaybackOptionDialog::Offer(QComboBox& box, const Choices& choices, int code)
{
    for (const auto& [text, itsCode] : choices)
        box.addItem(text, itsCode);
    box.setCurrentIndex(box.findData(code));
}

} // namespace SentrelPlayWindow
