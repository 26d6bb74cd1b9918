/*
 * Holds the page's state and the steps of a search. PrepareClientSearch and PrepareServerSearch
 * both return the base type that Search and WaitForRows take, so one path can serve all three
 * threads. The threads are members by value and live exactly as long as the page.
 */
#pragma once

#include "platform/toolkit/TodayRange.h"
#include "ui/Base/BaseFrame.h"
#include "ui/LogSearch/DeviceLogSearchThread.h"
#include "ui/LogSearch/LogSearchThread.h"

class CLogDisplayCtrl;

namespace sentrel {
class IAbstractDevice;
}

namespace Ui {
class CLocalLogWidgetClass;
}

// The page "Log Search": finds the rows of the client's own logs or of one device's log, and backs them up.
class CLocalLogWidget : public Sentrel::CBaseFrame {
    Q_OBJECT

public:
    explicit CLocalLogWidget(QWidget* parent);
    // Defined in the source file because m_ui points to a class that is only declared here, and
    // deleting it needs the whole class.
    ~CLocalLogWidget() override;

    static Sentrel::PageIdentity GetIdentity();
    // OnClose and Uninit may both run, and with no search going on, so OnCancelFindLog has to cope
    // with having nothing to cancel.
    void OnClose() override { OnCancelFindLog(); }
    void OnUserLogin() override;
    void Uninit() override { OnCancelFindLog(); }

protected:
    void resizeEvent(QResizeEvent* event) override;

private slots:
    void on_pSearchBtn_clicked();
    void on_pBackupBtn_clicked();

private:
    void OnLoadDeviceModel();
    void OnStateChanged();
    void ResetPage();
    void RunWork(int logType, const std::function<void()>& work);

    CBaseLogSearchThread* PrepareClientSearch(std::int64_t start, std::int64_t stop);
    CBaseLogSearchThread* PrepareServerSearch(std::int64_t start, std::int64_t stop);
    static std::vector<sentrel::ID> GetValidUserID();
    static sentrel::IAbstractDevice* GetSelectedDevice(const QModelIndex& row);
    void ClearResult(int logSource);
    void Search(CBaseLogSearchThread& thread);
    std::optional<ErrorMsg::Type> WaitForRows(CBaseLogSearchThread& thread, CLogDisplayCtrl& table);
    void OnCancelFindLog();
    void OnSetErrorMsgToView(ErrorMsg::Type code);
    void OnBackUp(const QString& path);

    int GetLogSource() const;
    CLogDisplayCtrl& GetTable(int logSource) const;
    bool IsLogDisplayed() const;

    // Stands before the threads: members are destroyed in reverse order, so the form outlives
    // them.
    const std::unique_ptr<Ui::CLocalLogWidgetClass> m_ui;
    std::optional<SentrelGUIToolkit::CTodayRange> m_today;
    CLogSearchThread m_localThread;
    CRemoteLogSearchThread m_deviceThread;
    CMatrixLogSearchThread m_matrixThread;
    bool m_isWorking = false; // another thread fills or reads a table
    bool m_isResetDue = false;
};
