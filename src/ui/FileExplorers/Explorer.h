#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/TodayRange.h"

#include <memory>
#include <optional>

class CBaseDisplayCtrl;

namespace Ui {
class CExplorer;
}

// The modeless window in which the files of a group or a camera are searched. Closed, it keeps what it has found.
class CExplorer : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    ~CExplorer() override;

protected:
    CExplorer(const QString& title, QWidget* parent);

    // Shows it, and gives it the buttons that both explorers have.
    void SetDisplay(CBaseDisplayCtrl* display);

    const std::unique_ptr<Ui::CExplorer> m_ui;

private:
    std::optional<SentrelGUIToolkit::CTodayRange> m_today;
};

class CSnapShotExplorer : public CExplorer {
    Q_OBJECT

public:
    explicit CSnapShotExplorer(QWidget* parent);
};

class CVedioExplorer : public CExplorer {
    Q_OBJECT

public:
    explicit CVedioExplorer(QWidget* parent);
};
