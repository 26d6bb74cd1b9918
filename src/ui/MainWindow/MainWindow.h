#pragma once

#include "platform/toolkit/WidgetSizeFactory.h"
#include "ui/MainWindow/ClientRestoreMgr.h"

#include <QWidget>

class QDialog;

namespace Sentrel {

class CBaseDragFrame;
class CMainDragFrame;

class CMainWindow : public QWidget, public SentrelGUIToolkit::CWidgetSizeFactory {
    Q_OBJECT

public:
    CMainWindow();
    ~CMainWindow() override;

    CMainDragFrame* GetDragFrame() const { return m_frame; }

    // Stops the pages, remembers windows and tabs, and logs the user's leaving; asks nothing, not even about edits: the
    // system that ends the client doesn't wait for an answer. Only the first call counts.
    void EndWork();

public slots:
    void OnOpenGuide(); // when no group holds anything yet
    void OnShowEmailConfig(); // returns when the dialog is closed

protected:
    void closeEvent(QCloseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    void RestoreWindows();

    CMainDragFrame* m_frame;
    QDialog* m_emailConfig = nullptr;
    bool m_hasEnded = false;
};

} // namespace Sentrel
