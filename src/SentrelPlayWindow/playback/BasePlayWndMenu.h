#pragma once

#include "platform/toolkit/Menu.h"

namespace SentrelPlayWindow {

// A menu whose entries are found by their id, at any depth. An id that was not built changes nothing.
class CBasePlayWndMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CBasePlayWndMenu(QWidget* parent);

    virtual void SetDigitalZoomState(bool open) = 0;

    QAction* ExecMenu(const QPoint& global);
    QAction* FindAction(int id) const;
    QAction* SetActionEnabled(int id, bool enabled);
    bool IsActionEnabled(int id) const;
    void SetActionVisible(int id, bool visible);
    bool IsActionVisible(int id) const;

    // Never the first entry, and never two in a row.
    static void AddSeparatorIfNeeded(QMenu* menu);

protected:
    // Invalid for an action that is no entry of such a menu.
    static QVariant IdOf(const QAction* action);

private:
    static QAction* FindIn(const QMenu& menu, int id);
};

} // namespace SentrelPlayWindow
