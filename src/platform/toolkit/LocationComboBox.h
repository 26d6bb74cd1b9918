#pragma once

#include "platform/toolkit/ComboBox.h"

#include <QFrame>
#include <QPointer>

class QAbstractItemView;

namespace SentrelGUIToolkit {

// A pop-up around a view; with a search field above it when the flag says so.
class CFilterViewContainer : public QFrame {
    Q_OBJECT

public:
    CFilterViewContainer(QAbstractItemView* view, bool filterField, QWidget* parent, Qt::WindowFlags flags);

    QAbstractItemView* GetView() const;

signals:
    // A row was chosen, by the mouse or by Return.
    void SignalPressed(const QModelIndex& index);

protected:
    void mousePressEvent(QMouseEvent* event) override;

private:
    QPointer<QAbstractItemView> m_view;
};

// A combo box whose pop-up is such a container.
class CLocationComboBox : public CComboBox {
    Q_OBJECT

public:
    explicit CLocationComboBox(QWidget* parent = nullptr, bool = false);

    void SetViewContainer(CFilterViewContainer* container);
    // The size of the pop-up; a width of -1 is that of the combo box.
    void SetViewSize(int width, int height);

    // The model that the pop-up shows. It keeps its owner.
    void SetLocationModel(QAbstractItemModel* model);
    QAbstractItemModel* LocationModel() const;

    void showPopup() override;
    void hidePopup() override;

protected slots:
    // Changes of the location model.
    virtual void OnRowsInserted(const QModelIndex& parent, int first, int last);
    virtual void OnRowsRemoved(const QModelIndex& parent, int first, int last);
    virtual void OnDataChanged(const QModelIndex& topLeft, const QModelIndex& bottomRight);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void childEvent(QChildEvent* event) override;

private:
    QPointer<CFilterViewContainer> m_container;
    QPointer<QAbstractItemModel> m_locationModel;
    QSize m_viewSize{-1, 240};
};

} // namespace SentrelGUIToolkit
