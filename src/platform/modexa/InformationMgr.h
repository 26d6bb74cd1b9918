#pragma once

#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/Singleton.h"

#include <QObject>

namespace Modexa {

// What the operator is told. Any thread may call; it is shown on the GUI thread. A notice doesn't block and takes no
// focus. The widget only tells the screen; it may be null and may close right after the call.
class CInformationMgr : public QObject {
    Q_OBJECT

public:
    void ShowSuccess(const QString& text, QWidget* widget);
    void ShowFailure(const QString& text, QWidget* widget); // also a refusal; it stays longer
    // What is neither. With the flag the text is the path of a finished clip.
    void ShowInformationAtScreenRightBottom(const QString& text, QWidget* widget, bool isFile = false);
    void ShowInfoAtRightBottomANDAddEvent(const QString& text, QWidget* widget,
        SentrelGUIToolkit::NoticeKind kind = SentrelGUIToolkit::NoticeKind::Failure);
    void ShowSnapshotAtScreenRightBottom(const QString& picturePath, QWidget* widget); // with a thumbnail
    void ShowEventInformation(const QString& text);
    // A failure: what it was about, what was tried, and why it failed; empty parts are left out.
    void ShowLastErrorInfo(const QString& errorText, const QString& objectName = {}, const QString& headline = {},
        QWidget* widget = nullptr);
    void ShowMessageInfo(const QString& title, const QString& text, QWidget* widget); // modal

signals:
    void SignalShowEventInfo(const QString& text);

private:
    void ShowNotice(SentrelGUIToolkit::NoticeKind kind, const QString& text, QWidget* widget);
};

} // namespace Modexa
