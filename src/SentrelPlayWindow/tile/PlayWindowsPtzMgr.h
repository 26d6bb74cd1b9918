#pragma once

#include "SentrelPlayWindow/common/LiveViewEvent.h"

#include <QList>
#include <QObject>
#include <QPointer>

class CPTZControlWnd;
class CStreamPlayWindow;

// Points one PTZ panel at the camera of the tile that the operator has selected last. The panel is enabled only while
// that tile has a picture and the user may turn its camera. Owns neither panel nor tiles.
class CPlayWindowsPtzMgr : public QObject {
    Q_OBJECT

public:
    explicit CPlayWindowsPtzMgr(QObject* parent, int = 0); // the number changes nothing

    void SetPtzControlWnd(CPTZControlWnd* panel);
    // The panel follows at the next selection.
    void SetPlayWindows(const QList<CStreamPlayWindow*>& tiles);
    void DisconnectPlayWindows();
    void UpdatePtzControlWnd(CStreamPlayWindow* tile);

private:
    void OnUpdateActiveState(CStreamPlayWindow* tile);
    void OnUpdateLiveViewState(CStreamPlayWindow* tile, const SentrelPlayWindow::CLiveViewEvent& event);

    QPointer<CStreamPlayWindow> m_activePlayWindow;
    QPointer<CPTZControlWnd> m_ptzControlWnd;
    QList<CStreamPlayWindow*> m_playWindows;
};
