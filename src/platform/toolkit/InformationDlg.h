#pragma once

#include <QCoreApplication>
#include <QString>

class QWidget;

namespace SentrelGUIToolkit {

// What a notice tells of; its icon and its edge show it. A refusal is a failure that the user's rights explain: many of
// them take one place, and the newest is read there.
enum class NoticeKind { Information, Success, Failure, Refusal };

constexpr bool IsFailure(NoticeKind kind)
{
    return kind == NoticeKind::Failure || kind == NoticeKind::Refusal;
}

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
