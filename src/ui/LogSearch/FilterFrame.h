#pragma once

#include "ui/LogSearch/LogRows.h"

#include <QFrame>

#include <array>

class CBaseMoreConditionDlg;
class CLogDisplayCtrl;
class QPushButton;

namespace Ui {
class FilterFrameUi;
}

// Narrows a log result by a keyword or by the values of its columns, and offers just those that the result has.
// It keeps what it knows of the client's and of a server's result side by side.
class CFilterFrame : public QFrame {
    Q_OBJECT

public:
    explicit CFilterFrame(QWidget* parent = nullptr);
    ~CFilterFrame() override;

    // Once: "Filter" acts on these tables, and the button shows and hides the frame, which is hidden at first.
    void Attach(CLogDisplayCtrl& clientTable, CLogDisplayCtrl& serverTable, QPushButton& showHideButton);
    void SetShown(bool isShown);

    // The result that is on show.
    void SetLogSource(int logSource);
    void ResetAnalysis(int logSource);
    // Behind the wait dialog; the rows must stay until the analysis is reset.
    void AnalyseLogs(int logSource, const LogRows& rows);

    // For each column, the allowed texts and whether every row passes.
    void GetFilter(int logSource, std::vector<QStringList>& allowed, std::vector<bool>& unrestricted);
    QString GetKeyword() const;

signals:
    void SignalFilterClient(bool byKeyword);
    void SignalFilterServer(bool byKeyword);
    void SignalFinishAnalysis();

private slots:
    void on_pFilterBtn_clicked();
    void on_pMoreBtn_clicked();
    void on_pFilterClearBtn_clicked();

private:
    struct Result {
        QList<int> columnOfCondition;
        LogRows rows; // the table's
        QList<QStringList> values; // of each column: the different ones, sorted; of the times the first and the last
        QStringList typeSelection; // as last applied
        QStringList subTypeSelection;
        CBaseMoreConditionDlg* dialog = nullptr; // made when it is first needed
    };

    void SetValues(int logSource, const LogRows& rows, const QList<QStringList>& values);
    void ShowConditions();
    static void PushConditions(const Result& result);
    CBaseMoreConditionDlg& GetDialog(int logSource);
    void OnTypeChanged(const QString& text);
    void Apply(int logSource, bool byKeyword, CLogDisplayCtrl& table);

    const std::unique_ptr<Ui::FilterFrameUi> m_ui;
    QPushButton* m_showHideButton = nullptr;
    int m_logSource = LogSource::Client;
    std::array<Result, 2> m_results; // by source
};
