#pragma once

#include "platform/toolkit/FilterTreeView.h"
#include "ui/LogSearch/LogRows.h"

#include <QFrame>

namespace Ui {
class CLogDisplayCtrl;
}

// The table of a log result, in pages. A row's snapshot or clip opens with a click on its picture.
class CLogDisplayCtrl : public QFrame {
    Q_OBJECT

public:
    explicit CLogDisplayCtrl(QWidget* parent = nullptr);
    ~CLogDisplayCtrl() override;

    // Once: the columns of this source, with a width for each.
    void SetColumns(int logSource, const QList<int>& widths);

    void StartSearch();
    void AddItems(const LogRows& rows); // takes them over
    void Clear(); // the filter too
    int TopLevelItemCount() const;
    void StartFilterByTextgroup(const std::vector<QStringList>& allowed, const std::vector<bool>& unrestricted);
    void StartFilterByCustomStr(const QString& keyword);

    SentrelGUIToolkit::CFilterTreeView* GetTreeView() const;

signals:
    void SignalCurrentPageChanged(int page);

private:
    void OnGotoPage(unsigned page);
    void OnSortTable(int column, Qt::SortOrder order);
    void OnDispChanged(int pages, int rows, bool backToFirstPage);
    void OnClickAction(const QModelIndex& index);
    void ShowPageNumber();
    void PlayClip(const QModelIndex& row, int clipID);
    void ShowSnapshot(const QModelIndex& row, int captureID);
    bool CheckExists(const QString& path);

    const std::unique_ptr<Ui::CLogDisplayCtrl> m_ui;
    int m_currentPage = 1;
    int m_pageCount = 1;
};
