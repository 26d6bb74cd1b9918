#pragma once

#include <QObject>
#include <QTimer>

class QAbstractItemModel;
class QTreeView;

namespace Sentrel {

// Where a list is scrolled to whose new rows come on top. Whoever is at it keeps his rows under the mouse. A while
// after he last used it, the newest are seen again, and none is chosen.
class CListPlace : public QObject {
    Q_OBJECT

public:
    static constexpr std::chrono::minutes Patience{1};

    explicit CListPlace(QTreeView& view); // becomes its parent

    void KeepIn(const QAbstractItemModel& list); // whenever the view shows it
    void Leave(); // at once

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void Move(const QAbstractItemModel& list, int rows);
    int GetUppermost() const;

    QTreeView& m_view;
    QTimer m_pause{this}; // since he last used the list
};

} // namespace Sentrel
