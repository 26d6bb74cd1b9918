#pragma once

#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

#include <QTimer>

class CLiveViewController;

// Carries the gestures of a tile to the PTZ panel: only with the right, and only while the panel holds the tile's
// camera. It remembers whether it has set the camera moving, so that the stop is never lost.
class CTilePtz {
public:
    explicit CTilePtz(const CLiveViewController& controller);

    void SetPanel(CPTZControlWnd* panel);

    void PtzControl(CPTZControlWnd::PtzControlType type, bool stop);
    void Nudge(CPTZControlWnd::PtzControlType type); // runs it for a moment, and returns at once
    void Position3D(int x1, int y1, int x2, int y2);
    void ManualTrack(float x, float y);
    void StopMoves(); // needs no right

private:
    bool MayControl(bool quietly) const;

    const CLiveViewController& m_controller;
    QPointer<CPTZControlWnd> m_panel;
    bool m_isMoving = false;
    CPTZControlWnd::PtzControlType m_nudged = CPTZControlWnd::NoControl;
    QTimer m_nudgeTimer;
};
