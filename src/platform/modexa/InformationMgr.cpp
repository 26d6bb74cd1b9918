#include "platform/modexa/InformationMgr.h"

#include "platform/rivet/Log.h"
#include "platform/toolkit/WarningDlg.h"

#include <QPointer>

namespace Modexa {

using SentrelGUIToolkit::NoticeKind;

// Whoever looks for a cause later finds what the operator was told, and when. No notice holds a secret.
static constexpr const char* LogName = "[Notice]";

void CInformationMgr::ShowNotice(NoticeKind kind, const QString& text, QWidget* widget)
{
    if (SentrelGUIToolkit::IsFailure(kind))
        RIVET_LOG(Error, LogName, "%s", qUtf8Printable(text.simplified()));
    QMetaObject::invokeMethod(this, [kind, text, widget = QPointer<QWidget>(widget)] {
        SentrelGUIToolkit::CInformationDlg::ShowNotice(kind, text, widget);
    });
}

void CInformationMgr::ShowSuccess(const QString& text, QWidget* widget)
{
    ShowNotice(NoticeKind::Success, text, widget);
}

void CInformationMgr::ShowFailure(const QString& text, QWidget* widget)
{
    ShowNotice(NoticeKind::Failure, text, widget);
}

void CInformationMgr::ShowInformationAtScreenRightBottom(const QString& text, QWidget* widget, bool isFile)
{
    QMetaObject::invokeMethod(this, [text, widget = QPointer<QWidget>(widget), isFile] {
        SentrelGUIToolkit::CInformationDlg::ShowInformationAtScreenRightBottom(text, widget, isFile);
    });
}

static void AddEvent(CInformationMgr& notices, const QString& text)
{
    QMetaObject::invokeMethod(&notices, [&notices, text] { emit notices.SignalShowEventInfo(text); });
}

void CInformationMgr::ShowInfoAtRightBottomANDAddEvent(const QString& text, QWidget* widget, NoticeKind kind)
{
    ShowNotice(kind, text, widget);
    AddEvent(*this, text);
}

void CInformationMgr::ShowSnapshotAtScreenRightBottom(const QString& picturePath, QWidget* widget)
{
    QMetaObject::invokeMethod(this, [picturePath, widget = QPointer<QWidget>(widget)] {
        SentrelGUIToolkit::CInformationDlg::ShowInformationAtScreenRightBottom(picturePath, widget, true, picturePath);
    });
}

void CInformationMgr::ShowEventInformation(const QString& text)
{
    RIVET_LOG(Info, LogName, "%s", qUtf8Printable(text.simplified())); // nothing tells whether it is a failure
    AddEvent(*this, text);
}

void CInformationMgr::ShowLastErrorInfo(
    const QString& errorText, const QString& objectName, const QString& headline, QWidget* widget)
{
    QStringList parts = {objectName, headline, errorText};
    parts.removeAll(QString());
    ShowFailure(parts.join(u'\n'), widget);
}

void CInformationMgr::ShowMessageInfo(const QString& title, const QString& text, QWidget* widget)
{
    QMetaObject::invokeMethod(this, [title, text, widget = QPointer<QWidget>(widget)] {
        SentrelGUIToolkit::CWarningDlg::ShowMessageInfo(title, text, widget);
    });
}

} // namespace Modexa
