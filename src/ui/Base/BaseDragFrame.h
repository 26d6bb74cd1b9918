#pragma once

#include "api/AbstractWidget.h"
#include "platform/toolkit/WidgetSizeFactory.h"
#include "ui/Base/PageTabBar.h"

#include <QFrame>
#include <QPointer>

class QVBoxLayout;

namespace Sentrel {

// What a window is made of: title bar, tab bar and room for one page.
class CBaseDragFrame : public QFrame, public SentrelGUIToolkit::CWidgetSizeFactory {
    Q_OBJECT

public:
    ~CBaseDragFrame() override; // gives the pages back to their owners

    // (-1, -1) is full screen. Acts for the sizes that the size menu offers.
    void ShowSize(int width, int height) { emit SignalShowSize(width, height); }

    SentrelGUIToolkit::CTabBar* GetTabBar() const { return m_tabs; }
    int FindTab(const QString& frameId, const QString& pluginId) const; // -1: none
    sentrel::IAbstractWidget* GetPage(int tab) const;

    // A tab of the last run. A page that is built at its first use waits until the tab is chosen.
    void RestorePage(const QString& frameId, const QString& pluginId);

    // False when the page is busy and the user lets it go on.
    bool CloseTab(int index);
    bool CloseAllTabs();

    // Puts a picture of the page in its place while another window borrows the page.
    void CaptureFillPage(const QString& frameId, const QString& pluginId);

    bool event(QEvent* event) override;

public slots:
    void OnTabChanged(int index);

signals:
    void SignalShowSize(int width, int height);

protected:
    CBaseDragFrame(QWidget* parent, Qt::WindowFlags flags);

    template <class Title> void SetTitle(Title* title)
    {
        connect(this, &CBaseDragFrame::SignalShowSize, title, &Title::SignalShowSize);
        InsertTitle(title);
    }
    virtual void OnTabsChanged() { }

private:
    void InsertTitle(QWidget* title);
    void ShowPage(const QString& frameId, const QString& pluginId, bool moves);
    int InsertTab(sentrel::IAbstractWidget& page, const QString& pluginId);
    void TakeTab(int index);
    void EmptyRoom();
    void OnTabPulled(int index, const QWidget* target);

    QVBoxLayout* m_layout;
    CPageTabBar* m_tabs;
    QFrame* m_room;
    QPointer<QWidget> m_shown;
};

} // namespace Sentrel
