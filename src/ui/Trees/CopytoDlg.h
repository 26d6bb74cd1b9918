#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <array>
#include <memory>

class QAbstractItemModel;
class QCheckBox;
class CDeletedTicks;

namespace Ui {
class CopytoDlg;
}

// Asks which parts of an item's settings go to which others. The caller reads its own model afterwards, and copies.
class CCopytoDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    using CopyItemFlags = std::array<bool, 3>; // the parts, in the order of their names

    CCopytoDlg(const QString& itemName, QWidget* parent);
    ~CCopytoDlg() override;

    void SetDescription(const QString& text); // where not all settings are copied
    void SetModel(QAbstractItemModel* targets); // keeps its owner
    void SetCopyItemNames(const QStringList& names); // boxes without a name are hidden
    void HideCopyItems();
    CopyItemFlags GetCopyItems() const;

private:
    void OnClickedConfirmBtn();
    QList<QCheckBox*> PartBoxes() const;

    const std::unique_ptr<Ui::CopytoDlg> m_ui;
    CDeletedTicks* const m_deletedTicks;
};
