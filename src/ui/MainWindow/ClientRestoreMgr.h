#pragma once

#include "platform/toolkit/Singleton.h"

#include <QRect>
#include <QString>
#include <QVector>

class QWidget;

// Which windows stand where and show which pages, also over a restart.
class CClientRestoreMgr : public SentrelGUIToolkit::CUiSingleton<CClientRestoreMgr> {
public:
    struct PageRecord {
        QString FrameID;
        QString PluginID;
    };
    struct WindowRecord {
        QString Screen;
        QRect Geometry; // of the normal size, from the screen's corner
        bool FullScreen = false;
        bool Maximised = false;
        int CurrentTab = 0;
        QVector<PageRecord> Pages;
    };

    // The main window is 0. -1: no window has a tab for that page.
    int FindWindowOfPage(const QString& frameId, const QString& pluginId) const;
    QWidget* GetDragFrame(int window) const; // null: there is no such window

    bool Load(const QString& path);
    bool Save(const QString& path) const;
    // As they were loaded.
    const QVector<WindowRecord>& GetWindows() const { return m_windows; }

private:
    QVector<WindowRecord> m_windows;
};
