#pragma once

#include "SentrelPlayWindow/overlays/DigitalZoomDelegate.h"
#include "SentrelPlayWindow/overlays/SmartDelegate.h"
#include "SentrelPlayWindow/playback/BasePlayWndMenu.h"
#include "SentrelPlayWindow/playback/controller/BasePlaybackController.h"

#include <QFrame>
#include <QPointer>

namespace SentrelPlayWindow {

// A frame that shows video, on which the operator either zooms or marks the area of a smart search. It owns none of
// the objects that it is given, and does without those that are missing.
class CBasePlayDisplayWnd : public QFrame {
    Q_OBJECT

public:
    explicit CBasePlayDisplayWnd(QWidget* parent);
    ~CBasePlayDisplayWnd() override;

    virtual void SetMenu(CBasePlayWndMenu* menu);
    virtual void SetController(CBasePlaybackController* controller);
    CBasePlaybackController* GetController() const { return m_controller; }
    // The first of each stays.
    void SetDigitalZoomDelegate(CDigitalZoomDelegate* delegate);
    void SetSmartDelegate(CSmartDelegate* delegate);

    bool OpenDigitalZoom();
    bool CloseDigitalZoom();
    bool IsDigitalZoomOpen() const;

    bool OpenSmart(CSmartDelegate::Mode mode);
    void CloseSmart();
    void StartSmartAreaDrawing(CSmartDelegate::Mode mode);
    void SelectSmartFullScreen();
    void ClearSmartDrawing();

public slots:
    void OnPopupMenu();
    void OnSetDisplayRegion(float x1, float y1, float x2, float y2);
    void OnDigitalZoomChanged(bool open);
    void OnResetDigitalZoomState();
    void OnCloseDigitalZoom() { CloseDigitalZoom(); }
    void OnCloseSmart() { CloseSmart(); }

protected:
    void CloseDrawing();

private:
    static void DrawCallback(long port, QPainter* painter, void* window);
    void TakeDrawFunBack();

    QPointer<CBasePlayWndMenu> m_menu;
    QPointer<CBasePlaybackController> m_controller;
    QPointer<CDigitalZoomDelegate> m_digitalZoomDelegate;
    QPointer<CSmartDelegate> m_smartDelegate;
};

} // namespace SentrelPlayWindow
