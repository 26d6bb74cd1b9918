#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"

#include <QApplication>

namespace SentrelGUIToolkit {

void CInformationDlg::ShowInformationAtScreenRightBottom(
    const QString& text, QWidget* parent, bool isFile, const QString& picture)
{
    const QWidget* window = parent ? parent : QApplication::activeWindow();
    QScreen* screen = window ? window->screen() : QApplication::primaryScreen();
    const QString heading = isFile ? tr("File saved") : QString();
    CUiSingleton<CNoticeStack>::Instance()->Show(text, heading, picture, screen);
}

} // namespace SentrelGUIToolkit
