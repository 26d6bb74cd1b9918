#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/LogSearch/LogFile.h"

namespace Ui {
class CLoadLogFileUi;
}

// The window that shows a log backup, chosen by its path or dropped on it.
class LoadLogFile : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit LoadLogFile(QWidget* parent);
    ~LoadLogFile() override;

protected:
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    void OnComboBoxChanged(const QString& path);
    void ShowRows(LogFile::Content& content);
    void TellTrouble(LogFile::ReadResult result);

    const std::unique_ptr<Ui::CLoadLogFileUi> m_ui;
    bool m_isLoading = false;
};
