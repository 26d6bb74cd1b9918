/*
 * Keeps a chosen camera id apart from what the combo box displays. The id changes through
 * SetCamera or a press on a row; whenever rows come or go, the display is rebuilt from the id.
 */
#include "ui/EventFlow/LinkedCameraBox.h"

#include "api/ItemRole.h"
#include "ui/Trees/CombinationModelWithClearItem.h"
#include "ui/Trees/GroupMgrModels.h"
#include "ui/Trees/RowId.h"

CLinkedCameraBox::CLinkedCameraBox(QWidget* parent)
    : CGroupComboBox(parent)
{
    auto* model = new CCombinationModelWithClearItem(this);
    model->AddModel(new CEncodeGroupMgrModel(this));
    SetLocationModel(model);
    setSizeAdjustPolicy(AdjustToContents);
    connect(this, &CGroupComboBox::SignalPressed, this, &CLinkedCameraBox::OnComboBoxTriggerCameraPressed);
}

void CLinkedCameraBox::SetCamera(sentrel::ID cameraId)
{
    m_cameraId = cameraId;
    ShowChoice();
}

void CLinkedCameraBox::ShowChoice()
{
    // Cleared first, so a camera that is not in the tree leaves the box empty. Its id is kept, and
    // the camera is shown again once its row returns.
    Clear();
    if (const QModelIndex camera = FindCamera(); camera.isValid())
        SetCurrentIndex(camera);
}

QModelIndex CLinkedCameraBox::FindCamera() const
{
    if (m_cameraId == -1)
        return {};
    const QAbstractItemModel* model = LocationModel();
    // Searches all levels and takes the first hit; value(0) gives an invalid index when there is
    // none.
    return model->match(model->index(0, 0), ItemRole::CameraId, m_cameraId.AsUnsigned(), 1, Qt::MatchRecursive)
        .value(0);
}

void CLinkedCameraBox::OnRowsInserted(const QModelIndex&, int, int)
{
    ShowChoice();
}

void CLinkedCameraBox::OnRowsRemoved(const QModelIndex&, int, int)
{
    ShowChoice();
}

void CLinkedCameraBox::OnComboBoxTriggerCameraPressed(const QModelIndex& index)
{
    if (index.data(ItemRole::SecondValue) == QStringLiteral("Clear")) {
        SetCamera(-1);
        ClosePopup();
    } else if (index.parent().isValid()) {
        m_cameraId = RowId(index, ItemRole::CameraId);
    }
}
