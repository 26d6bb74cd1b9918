#pragma once

#include "platform/toolkit/BaseDialog.h"

class QComboBox;

namespace SentrelPlayWindow {

// A small modal form of playback options, which its owner gets by a signal at confirm.
class CPlaybackOptionDialog : public SentrelGUIToolkit::CBaseDialog {
protected:
    using Choices = QList<std::pair<QString, int>>; // text and code

    CPlaybackOptionDialog(QWidget* parent, const QString& title, const QSize& size);

    virtual void OnClickedConfirmBtn() = 0;
    // A code that is not among the choices leaves the box empty, which reads as 0.
    static void Offer(QComboBox& box, const Choices& choices, int code);
};

} // namespace SentrelPlayWindow
