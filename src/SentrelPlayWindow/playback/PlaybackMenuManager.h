#pragma once

#include "SentrelPlayWindow/playback/BasePlayWndMenu.h"
#include "SentrelPlayWindow/playback/PlaybackMenuParam.h"

#include <QPointer>

namespace SentrelPlayWindow {

// The right-click menu of a window that plays recordings. It only tells what was picked: the window carries it out,
// and the playback controller keeps the entries' states. Every entry is a SentrelGUIToolkit::CAction.
class CPlaybackMenuManager : public CBasePlayWndMenu {
    Q_OBJECT

public:
    explicit CPlaybackMenuManager(QWidget* parent);

    // Once. Builds the top-level entries of these ids (PlaybackMenu::Id), each with its whole sub-menu.
    void InitMenu(const QList<int>& ids);

    void SetDigitalZoomState(bool open) override;
    void SetRecordState(bool recording);
    void SetSoundState(bool open);
    // The last entry, in place of the one given before; it stays the caller's.
    void SetExtraAction(QAction* action);

    bool IsVirtualPlaneAreaDisplayed() const;
    bool IsIntrusionAreaDisplayed() const;

public slots:
    void OnPopupMenu();

signals:
    void SignalPlaybackMenuTriggered(SentrelPlayWindow::PlaybackMenuParam param);

private:
    struct Entry;

    QMenu* GetSubMenu(int id);
    QAction* MakeAction(const Entry& entry, QActionGroup& sensitivities);
    void ShowState(int id, const QString& text, const QString& icon = {});
    bool IsChecked(int id) const;
    void OnActionTriggered(QAction* action);
    void OnPrecisePosition(const QDateTime& time);

    QPointer<QAction> m_extraAction;
};

} // namespace SentrelPlayWindow
