/*
 * Shows the tags of a label search in a table and turns clicks on its button cells into actions.
 * Rename and delete go through the model to the search, whose signals then change the rows; a jump
 * leaves as a signal with the tag's start time. The title follows the camera of the search.
 */
#include "SentrelPlayWindow/playback/dialogs/PlaybackEditTag.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Modal.h"
#include "platform/toolkit/TagEditDialog.h"
#include "SentrelPlayWindow/playback/dialogs/EditTagFileModel.h"
#include "ui_PlaybackEditTag.h"

#include <QToolButton>

namespace SentrelPlayWindow {

using namespace SentrelGUIToolkit;

CPlaybackEditTag::CPlaybackEditTag(CSearchPlaybackLabelFileController* labels, QWidget* parent)
    : CBaseDialog(parent, true)
{
    // A local is enough: the widgets belong to their parent widget, not to this struct.
    Ui::CPlaybackEditTagClass ui;
    ui.setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnVisible(false);
    // The view is the model's parent, so both go together.
    m_model = new CEditTagFileModel(labels, ui.m_pViewLog);
    ui.m_pViewLog->setModel(m_model);
    ui.m_pViewLog->SetEmptyText(tr("No tags"));
    resize(650, 600);

    // Without a search or a camera the name is empty, and the title then has no parentheses.
    const sentrel::ICamera* camera = labels ? labels->GetCamera() : nullptr;
    OnSearchNameChanged(camera ? QString::fromStdString(camera->GetName()) : QString());
    connect(ui.m_pViewLog, &CTableView::SignalClicked, this, &CPlaybackEditTag::OnClickAction);
    if (labels) {
        connect(labels, &CSearchPlaybackLabelFileController::SignalSearchNameChanged, this,
            &CPlaybackEditTag::OnSearchNameChanged);
    }
}

void CPlaybackEditTag::OnSearchNameChanged(const QString& cameraName)
{
    SetTitle(cameraName.isEmpty() ? tr("Edit Tag") : tr("Edit Tag") + '(' + cameraName + ')');
}

void CPlaybackEditTag::OnClickAction(const QModelIndex& index)
{
    // The kind comes from the header, not from the column's position: Delete stands in column 4
    // here, but its kind is 8. Columns may thus be rearranged without a change here.
    const int kind = m_model->headerData(index.column(), Qt::Horizontal, ItemRole::ColumnKind).toInt();
    if (kind == CEditTagFileModel::Edit)
        Rename(index);
    else if (kind == CEditTagFileModel::Delete)
        m_model->DeleteTag(index.row());
    else if (kind == CEditTagFileModel::Locating)
        emit SignalSetPlaybackTime(index.data(CEditTagFileModel::StartTimeRole).toLongLong());
}

void CPlaybackEditTag::Rename(const QModelIndex& index)
{
    // The click was on the Edit cell, so the texts are read from its neighbours in the same row.
    const auto textOf = [&](CEditTagFileModel::Column kind) {
        return index.siblingAtColumn(m_model->FindColumn(kind)).data().toString();
    };
    auto* dialog = new CTagEditDialog(this);
    dialog->SetTagTime(textOf(CEditTagFileModel::Time));
    dialog->SetInputText(textOf(CEditTagFileModel::TagName));
    // The rows may move, or go, while the dialog is open.
    connect(dialog, &CTagEditDialog::SignalSaveInput, this,
        [this, tag = QPersistentModelIndex(index)](
            const QString&, const QString& name) { m_model->ModifyTagName(tag.row(), name.toStdString()); });
    RunAndDelete(dialog);
}

} // namespace SentrelPlayWindow
