#pragma once

#include "api/records/Recording.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class AdvancedRecordCfgClass;
}

// Edits copies of what a channel's recording has besides its schedule. The setters come first, then UpdateUi.
class CAdvancedRecordCfg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CAdvancedRecordCfg(QWidget* parent, bool serverRecord);
    ~CAdvancedRecordCfg() override;

    void SetRecordParam(const RecordCfgStruct& record) { m_record = record; }
    void SetCabacParam(const CabacCfgStruct& cabac) { m_cabac = cabac; }
    void ResetPreRecordItems(); // for a device that can't pre-record without a limit
    void UpdateUi(bool showRedundant);

    const RecordCfgStruct& GetRecordParam() const { return m_record; }
    const CabacCfgStruct& GetCabacParam() const { return m_cabac; }

private:
    void SlotSettings();

    const std::unique_ptr<Ui::AdvancedRecordCfgClass> m_ui;
    RecordCfgStruct m_record{};
    CabacCfgStruct m_cabac{};
};
