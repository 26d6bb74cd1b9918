#pragma once

#include "platform/toolkit/TableView.h"

// The list of devices found on the LAN. Its drag carries no data: the target looks at this view's selection.
class CTableViewDrag : public SentrelGUIToolkit::CTableView {
    Q_OBJECT

public:
    explicit CTableViewDrag(QWidget* parent = nullptr);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    void SelectUpTo(const QModelIndex& pressed);

    QPoint m_pressPosition;
};
