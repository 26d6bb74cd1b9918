#pragma once

#include "platform/toolkit/TableView.h"

// The list of managed servers: it tells when the mouse is over a cell with a status, and takes drops.
class CTableViewWithStatus : public SentrelGUIToolkit::CTableView {
    Q_OBJECT

public:
    explicit CTableViewWithStatus(QWidget* parent = nullptr);

signals:
    void SignalModelIndexMouseOn(const QModelIndex& index);
    void SignalModelIndexMouseLeave();
    // From inside this program. What it was is for the page to find out.
    void SignalOnlineDeviceDrop();

protected:
    virtual bool HasStatus(const QModelIndex& index) const;

    void mouseMoveEvent(QMouseEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;
};
