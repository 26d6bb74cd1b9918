#pragma once

#include "platform/modexa/ExpandTreeView.h"

#include <optional>

// Groups at the top and their nodes beneath. A selection never mixes the two levels. Its drags carry no payload: what
// is dragged is the selection of their source. It changes no model; a drop is told as the place where it happened.
class CGroupTreeView : public CExpandTreeView {
    Q_OBJECT

public:
    // The format with which Qt draws the line between the rows of a standard item model.
    static constexpr char ItemModelFormat[] = "application/x-qstandarditemmodeldatalist";

    explicit CGroupTreeView(QWidget* parent = nullptr);

    void SetDragEnabled(bool enabled) { setDragEnabled(enabled); }
    void SetGroupDragEnabled(bool enabled) { m_groupDragEnabled = enabled; }
    void SetMultiSelection(bool multi) { setSelectionMode(multi ? ExtendedSelection : SingleSelection); }
    void SetMimeFormat(const QString& format) { m_mimeFormat = format; }

    // Where the menu belongs that SignalItemRightClicked asks for: at the pointer, or at the row for the menu key.
    QPoint GetMenuPosition() const { return m_menuPosition; }

signals:
    void SignalItemRightClicked(const QModelIndex& index);
    void SignalItemDoubleClicked(const QModelIndex& index); // and not doubleClicked
    // Before this child of the group. Dragged groups: before this top-level row, and the group row is -1.
    void SignalDrop(int row, int groupRow);
    void SignalDragDropFromOther(int row, int groupRow);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void startDrag(Qt::DropActions actions) override;

private:
    struct Place {
        int row;
        int groupRow;
    };

    void RememberPress(const QPoint& point);
    void PressPlain(QMouseEvent* event);
    void PressWithShift(QMouseEvent* event);
    void ToggleSibling(const QModelIndex& index);
    const char* DragIcon() const;
    bool IsInUpperHalf(const QPoint& point) const;
    std::optional<Place> ElementPlace(const QPoint& point) const;

    QPoint m_pressPosition;
    QPersistentModelIndex m_pressedIndex; // invalid when the row has gone since
    bool m_dragging = false; // the running drag is this view's own
    bool m_groupDragEnabled = true;
    QString m_mimeFormat = "Group/Stream";
    QPoint m_menuPosition;
};
