#pragma once

#include "platform/toolkit/StandardItemModel.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackCameraFileController.h"

#include <QPointer>

namespace SentrelPlayWindow {

constexpr auto TagTimeFormat = "yyyy-MM-dd hh:mm:ss";

// One row for each file that a search has found; it follows the search. When that is gone the rows stay.
class CBaseTagFileModel : public SentrelGUIToolkit::CStandardItemModel {
    Q_OBJECT

public:
    // Under the header's ItemRole::ColumnKind.
    enum Column : int { CheckedIndex = 1, Index, TagName, Time, Size, Status, Edit, Delete, Locating };
    enum Role : int {
        SizeRole = 1032, // of CheckedIndex, in bytes
        StartTimeRole = 1040, // of Locating
    };

    // Without a size source every size is 0.
    CBaseTagFileModel(const QList<Column>& columns, CBaseSearchFileController* fileSource,
        CSearchPlaybackCameraFileController* sizeSource, QObject* parent);

    int FindColumn(Column kind) const { return int(m_columns.indexOf(kind)); }

public slots:
    void OnInsertLabelFile(uint index);
    void OnDeleteLabelFile(uint index);
    void OnModifyLabelName(uint index, const std::string& name);
    void OnReLoadFileModel();

protected:
    QPointer<CBaseSearchFileController> m_fileSource;

private:
    void SetUpHeader();
    QList<QStandardItem*> MakeRow(int row, const Replora::CPlaybackFile& file) const;
    void Renumber(int from);

    QPointer<CSearchPlaybackCameraFileController> m_sizeSource;
    const QList<Column> m_columns;
};

} // namespace SentrelPlayWindow
