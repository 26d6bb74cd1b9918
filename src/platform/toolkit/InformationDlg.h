#pragma once

#include <QCoreApplication>
#include <QString>

class QWidget;

namespace SentrelGUIToolkit {

// What a notice tells of; its icon and its edge show it.
enum class NoticeKind { Information, Success, Failure };

// Passing notices at the bottom right of the screen: five seconds, a failure twelve, or until clicked.
class CInformationDlg {
    Q_DECLARE_TR_FUNCTIONS(SentrelGUIToolkit::CInformationDlg)

public:
    // Returns at once and takes no focus. The parent tells the screen only; the notice outlives it.
    static void ShowNotice(NoticeKind kind, const QString& text, QWidget* parent = nullptr);
    // With a file or a picture a success, else neither success nor failure.
    // isFile: the text is the path of a finished clip. picture: path of a thumbnail to show beside the text.
    static void ShowInformationAtScreenRightBottom(
        const QString& text, QWidget* parent = nullptr, bool isFile = false, const QString& picture = {});
};

} // namespace SentrelGUIToolkit
