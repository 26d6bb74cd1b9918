#pragma once

#include <QCoreApplication>
#include <QEvent>
#include <QHash>
#include <QVariant>

namespace Sentrel {

// What windows are asked to do; the values stand under role numbers.
class CCustomEvent : public QEvent {
public:
    enum EventType : int { ShowPage = 1102, SelectTab = 1103 };
    enum Role : int { TabIndex = 32, FrameId = 2132, PluginId = 2133, NewWindow = 2134 };

    explicit CCustomEvent(int type)
        : QEvent(QEvent::Type(type))
    {
    }

    void SetData(int role, const QVariant& value) { m_data.insert(role, value); }
    QVariant GetData(int role) const { return m_data.value(role); }

private:
    QHash<int, QVariant> m_data;
};

// moves: also when another window shows the page now.
inline void SendShowPage(QObject& frame, const QString& frameId, const QString& pluginId, bool moves)
{
    CCustomEvent event(CCustomEvent::ShowPage);
    event.SetData(CCustomEvent::FrameId, frameId);
    event.SetData(CCustomEvent::PluginId, pluginId);
    event.SetData(CCustomEvent::NewWindow, int(moves));
    QCoreApplication::sendEvent(&frame, &event);
}

} // namespace Sentrel
