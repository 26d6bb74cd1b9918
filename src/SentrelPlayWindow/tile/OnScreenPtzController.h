#pragma once

#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

class CLiveViewMenuMgr;

// Reads mouse gestures on a live picture and tells what they ask for; the tile carries it out. Points and rectangles
// have the picture's top left corner as their origin.
class COnScreenPtzController : public QObject {
    Q_OBJECT

public:
    enum Mode : int {
        None = 0,
        WindowPtz = 1, // a press in one of nine zones turns the camera
        DigitalZoom = 2, // a box enlarges the display
        Position3D = 3, // the camera centres and zooms on a box
        ManualTrack = 4, // the camera follows what is clicked
    };

    COnScreenPtzController(QObject* parent, CLiveViewMenuMgr* menu);

    void SetPtzControlWnd(CPTZControlWnd* panel);
    void SetVideoRect(const QRect& rect);
    void SetActiveRect(const QRect& rect) { m_activeRect = rect; } // where a press counts

    int GetMode() const { return m_mode; }
    void SetMode(int mode, bool on); // off ends whichever mode runs

    // The cursor is left alone where the mode has none.
    bool MousePress(const QPoint& point, QCursor* cursor);
    bool MouseMove(const QPoint& point, QCursor* cursor);
    bool MouseRelease(const QPoint& point);
    void CancelGesture(); // the release will not come; nothing is sent
    void UpdateCursor(const QPoint& point, QCursor* cursor);

    bool IsDragging() const { return m_box.has_value(); }
    void DrawBox(QPainter* painter) const;

    // The pointer is over the tile's bars or its close button.
    void OnControlsEntered() { m_isOverControls = true; }
    void OnControlsLeft() { m_isOverControls = false; }

signals:
    void SignalOnScreenPtzCtrl(CPTZControlWnd::PtzControlType type, bool stop);
    // Fractions of the picture; (1, 1, 0, 0) is all of it.
    void SignalEZoomCtrl(float left, float top, float right, float bottom);
    void Signal3DPosition(int startX, int startY, int endX, int endY); // 0 to 255
    void SignalManualTrack(float x, float y);
    void SignalRestoreMouseCursor(); // a mode has ended

private:
    void TellMode(bool on);
    void OnPanelMode(Mode mode, bool on);
    void ZoomTo(const QLine& box);
    QRect MapZoomRect(const QRect& box) const;
    QPoint Clamp(const QPoint& point) const;
    CPTZControlWnd::PtzControlType GetZone(const QPoint& point) const;
    void GetCursor(QCursor* cursor) const;

    CLiveViewMenuMgr* const m_menu;
    QPointer<CPTZControlWnd> m_panel;
    int m_mode = None;
    CPTZControlWnd::PtzControlType m_zone = CPTZControlWnd::AutoPan;
    QRect m_videoRect;
    QRect m_activeRect;
    QRect m_zoomRect; // the part of the picture that is shown
    std::optional<QLine> m_box; // from the press to the pointer
    bool m_isDirectionPressed = false;
    bool m_isOverControls = false;
};
