/*
 * Packs the arguments of both public calls into a NoticeContent and passes it, with a screen, to
 * the one CNoticeStack.
 */
#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"

#include <QApplication>

namespace SentrelGUIToolkit {

static void Show(NoticeContent content, const QWidget* parent)
{
    content.About = parent;
    // The parent's screen comes first, then that of the active window. There is no active window
    // while another application is in front, which leaves the primary screen.
    const QWidget* window = parent ? parent : QApplication::activeWindow();
    CUiSingleton<CNoticeStack>::Instance()->Show(content, window ? window->screen() : QApplication::primaryScreen());
}

void CInformationDlg::ShowNotice(NoticeKind kind, const QString& text, QWidget* parent)
{
    Show({.Kind = kind, .Text = text}, parent);
}

void CInformationDlg::ShowInformationAtScreenRightBottom(
    const QString& text, QWidget* parent, bool isFile, const QString& picture)
{
    const NoticeKind kind = isFile || !picture.isEmpty() ? NoticeKind::Success : NoticeKind::Information;
    Show({.Kind = kind, .Text = text, .Heading = isFile ? tr("File saved") : QString(), .Picture = picture}, parent);
}

} // namespace SentrelGUIToolkit
