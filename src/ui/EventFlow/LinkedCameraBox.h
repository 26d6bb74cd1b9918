#pragma once

#include "api/Id.h"
#include "ui/Trees/GroupComboBox.h"

// The camera that an alarm shows, or none. Only the operator changes the choice, not cameras that come and go.
class CLinkedCameraBox : public CGroupComboBox {
    Q_OBJECT

public:
    explicit CLinkedCameraBox(QWidget* parent = nullptr);

    void SetCamera(sentrel::ID cameraId);
    sentrel::ID GetCamera() const { return m_cameraId; } // also when it has been deleted since
    bool IsCameraThere() const { return FindCamera().isValid(); }

private:
    void OnRowsInserted(const QModelIndex& parent, int first, int last) override;
    void OnRowsRemoved(const QModelIndex& parent, int first, int last) override;
    void OnComboBoxTriggerCameraPressed(const QModelIndex& index);
    void ShowChoice();
    QModelIndex FindCamera() const;

    sentrel::ID m_cameraId;
};
