#pragma once

#include "platform/toolkit/TabWidget.h"

#include <QPointer>

class QLabel;

namespace Sentrel {

// The tabs of a window. Each has the frame id and the plug-in id of its page as data.
class CPageTabBar : public SentrelGUIToolkit::CTabBar {
    Q_OBJECT

public:
    explicit CPageTabBar(QWidget* parent);

    // The control panel's tab, which stays.
    bool IsHome(int index) const;
    bool IsPullable(int index) const;
    void UpdateCloseButton(int index);

signals:
    void SignalPulled(int index, const QWidget* target); // dropped outside the bar; null: on no window of ours

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    void StartPulling();
    void StopPulling();

    int m_pressed = -1;
    QPointer<QLabel> m_pulledTab; // under the cursor
};

} // namespace Sentrel
