#pragma once

#include "platform/toolkit/InformationDlg.h"

#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <QWidget>

#include <functional>
#include <memory>
#include <vector>

class QLabel;

namespace SentrelGUIToolkit {

class CWrapLabel;

struct NoticeContent {
    NoticeKind Kind;
    QString Text;
    QString Heading;
    QString Picture; // path of a thumbnail, which takes the place of the icon
    QPointer<const QWidget> About; // the page or dialog; null: none
};

// One passing notice. It hides after its time or when it is clicked.
class CNotice : public QWidget {
    Q_OBJECT

public:
    // "arrange" is called when the notices may have to move.
    explicit CNotice(std::function<void()> arrange);

    // One that waits has its time only once somebody has used the mouse or the keyboard.
    void Present(const NoticeContent& content, QScreen* screen, bool waits);
    bool IsPresented() const { return m_isPresented; }
    bool IsWaiting() const { return m_isPresented && !m_time.isActive(); }
    QString GetText() const;
    bool TakesIn(const NoticeContent& content) const; // no second notice is needed for it
    // A success about this widget has followed: a failure about the same no longer holds, nor one about a page that has
    // been left since.
    bool IsOutdatedBy(const QWidget& success) const;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    QLabel* m_picture;
    QLabel* m_heading;
    CWrapLabel* m_text;
    QColor m_edge;
    bool m_isPresented = false;
    NoticeKind m_kind = NoticeKind::Information;
    QPointer<const QWidget> m_about;
    QElapsedTimer m_age;
    QTimer m_time;
    std::function<void()> m_arrange;
};

// The notices on the screen, the oldest lowest. Hidden ones are used again.
class CNoticeStack {
public:
    void Show(const NoticeContent& content, QScreen* screen);
    // What this notice says no longer holds.
    void Withdraw(const QString& text);
    // Notices step over this panel as they step over a dialog's buttons.
    void KeepClear(const QWidget& panel);
    // To be called when a dialog or that panel has moved or grown.
    void Arrange();
    // For a place that shows a failure for longer than its notice. "tell" gets the text of a failure that was
    // withdrawn, or of the newest one when a success has outdated it.
    void OnFailureOver(std::function<void(const QString& failure)> tell) { m_tellOver = std::move(tell); }

private:
    void EndFailure(const QWidget& success);
    CNotice& TakeNotice(const NoticeContent& content);

    std::vector<std::unique_ptr<CNotice>> m_notices; // the oldest first
    QPointer<const QWidget> m_panel;
    NoticeContent m_failure{}; // the newest
    QElapsedTimer m_failureAge;
    std::function<void(const QString& failure)> m_tellOver;
};

} // namespace SentrelGUIToolkit
