#pragma once

#include "platform/toolkit/TableView.h"

// A table whose drags carry the number of the pressed row, as decimal text; -1 for a press beside the rows.
class CDragableTableView : public SentrelGUIToolkit::CTableView {
    Q_OBJECT

public:
    static constexpr char MimeFormat[] = "application/x-qtablestandarditemmodeldatalist";

    explicit CDragableTableView(QWidget* parent = nullptr);

    void SetDragEnabled(bool enabled) { setDragEnabled(enabled); }

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void startDrag(Qt::DropActions actions) override;

private:
    QPoint m_pressPosition;
};
