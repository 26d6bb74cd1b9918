#include "ui/AlarmPanel/ListPlace.h"

#include <QApplication>
#include <QEvent>
#include <QScrollBar>
#include <QTreeView>

#include <algorithm>

namespace Sentrel {

CListPlace::CListPlace(QTreeView& view)
    : QObject(&view)
    , m_view(view)
{
    m_pause.setSingleShot(true);
    m_pause.setInterval(Patience);
    m_pause.callOnTimeout(this, [this] {
        const QWidget* keyboard = m_view.window()->focusWidget();
        if (keyboard != &m_view && m_view.isAncestorOf(keyboard))
            m_view.scrollToTop(); // and back when he goes on with his note
        else
            Leave();
    });
    qApp->installEventFilter(this); // the list's scroll bar and the editor of a note belong to it too
}

void CListPlace::Leave()
{
    m_view.selectionModel()->clear(); // a note that is being typed is written
    m_view.scrollToTop();
}

bool CListPlace::eventFilter(QObject* watched, QEvent* event)
{
    // Each key begins as ShortcutOverride, also one that is a shortcut.
    static constexpr QEvent::Type Deeds[] = {
        QEvent::MouseMove, QEvent::MouseButtonPress, QEvent::Wheel, QEvent::ShortcutOverride, QEvent::InputMethod};
    const bool isDeed = watched->isWidgetType() && std::ranges::find(Deeds, event->type()) != std::end(Deeds);
    if (isDeed && m_view.isAncestorOf(static_cast<QWidget*>(watched))) {
        m_pause.start();
        const bool isKey = event->type() == QEvent::ShortcutOverride || event->type() == QEvent::InputMethod;
        if (isKey && watched != &m_view)
            m_view.scrollTo(m_view.currentIndex()); // to the note that he goes on with
    }
    if (watched == &m_view && event->type() == QEvent::KeyPress) { // the row that is chosen with it comes into sight
        m_view.setAutoScroll(true);
        QMetaObject::invokeMethod(&m_view, [this] { m_view.setAutoScroll(false); }, Qt::QueuedConnection);
    }
    return false;
}

void CListPlace::KeepIn(const QAbstractItemModel& list)
{
    connect(&list, &QAbstractItemModel::rowsInserted, this, [this, &list](const QModelIndex&, int first, int last) {
        if (first <= GetUppermost())
            Move(list, last - first + 1);
    });
    connect(&list, &QAbstractItemModel::rowsRemoved, this, [this, &list](const QModelIndex&, int first, int last) {
        if (first < GetUppermost())
            Move(list, first - std::min(last + 1, GetUppermost()));
    });
}

int CListPlace::GetUppermost() const
{
    return m_view.verticalScrollBar()->value();
}

void CListPlace::Move(const QAbstractItemModel& list, int rows)
{
    QScrollBar& bar = *m_view.verticalScrollBar();
    if (m_view.model() != &list || bar.value() == 0)
        return;
    const QSignalBlocker quiet(bar); // the view places its rows later, once for all that have come
    bar.setMaximum(std::max(bar.maximum(), bar.value() + rows));
    bar.setValue(bar.value() + rows);
}

} // namespace Sentrel
