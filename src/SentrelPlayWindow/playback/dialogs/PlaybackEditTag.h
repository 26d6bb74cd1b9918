#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <ctime>

namespace SentrelPlayWindow {

class CEditTagFileModel;
class CSearchPlaybackLabelFileController;

// Lists the tags that a search has found; the operator renames and deletes them, and jumps to them.
class CPlaybackEditTag : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CPlaybackEditTag(CSearchPlaybackLabelFileController* labels, QWidget* parent);

signals:
    void SignalSetPlaybackTime(time_t time);

private:
    void OnClickAction(const QModelIndex& index);
    void OnSearchNameChanged(const QString& cameraName);
    void Rename(const QModelIndex& index);

    CEditTagFileModel* m_model;
};

} // namespace SentrelPlayWindow
