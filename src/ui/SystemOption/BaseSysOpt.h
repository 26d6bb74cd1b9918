#pragma once

#include "logical/System/SystemManager.h"

#include <QObject>

class QComboBox;
class QWidget;

namespace Ui {
class CSysOptWidget;
}

namespace Sentrel {

struct SysOptSaveResult {
    enum Outcome { Failed = -1, NothingSaved = 0, Saved = 1 };

    Outcome Status = NothingSaved;
    bool VideoPathChanged = false;
    bool PlayPerformanceChanged = false;
    bool NetworkPerformanceChanged = false;
    bool DisplayScaleChanged = false;
    bool HighlightAreaChanged = false;
};

// A page of the System Option dialog: it stands between the settings stores and its part of the dialog's form.
class CBaseSysOpt : public QObject {
    Q_OBJECT

public:
    CBaseSysOpt(Ui::CSysOptWidget* form, QWidget* dialog, QWidget* page);

    virtual bool Load() = 0;
    virtual bool IsModified() = 0;
    // After a failure the stores hold what they held before, and the form what was entered.
    virtual bool Save(SysOptSaveResult* result) = 0;
    virtual bool Validate() { return true; } // shows what is wrong
    virtual void SetEditable(bool isEditable);

    bool IsLoaded() const { return m_isLoaded; }
    QString GetErrorText() const { return m_error; }

    static sentrel::CSystemManager& Stores();
    static sentrel::CSystemConfig& Options() { return *Stores().GetSystemConfig(); }

protected:
    static void ShowPath(QComboBox& box, const std::string& path);

    // The ends of a save that has failed; all answer false.
    bool Fail(SysOptSaveResult* result, const QString& reason);
    bool FailForLength(SysOptSaveResult* result, QWidget& field);
    bool FailForDatabase(SysOptSaveResult* result);

    Ui::CSysOptWidget* const m_ui;
    QWidget* const m_dialog;
    bool m_isLoaded = false;

private:
    QWidget* const m_page;
    QString m_error;
};

// Writes the line of the program's log, and gives the sentence for the operator.
QString ReportDatabaseFailure();

} // namespace Sentrel
