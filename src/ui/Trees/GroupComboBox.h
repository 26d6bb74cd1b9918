#pragma once

#include "platform/toolkit/LocationComboBox.h"

namespace SentrelGUIToolkit {
class CTreeView;
}

// Picks one element in a pop-up tree of groups, the location model. Its only entry is the name of the choice.
class CGroupComboBox : public SentrelGUIToolkit::CLocationComboBox {
    Q_OBJECT

public:
    explicit CGroupComboBox(QWidget* parent = nullptr);

    QModelIndex GetCurrentIndex() const; // invalid without a choice
    void SetCurrentIndex(const QModelIndex& index); // a group can't be chosen
    void SetCurrentRows(int groupRow, int childRow);
    void Clear(); // tells nobody
    void ClosePopup() { hidePopup(); }

signals:
    void SignalPressed(const QModelIndex& index);
    void SignalCurrentIndexChanged(const QModelIndex& index); // invalid: there is no choice any more

protected:
    void OnRowsInserted(const QModelIndex& parent, int first, int last) override;
    void OnRowsRemoved(const QModelIndex& parent, int first, int last) override;
    void OnDataChanged(const QModelIndex& topLeft, const QModelIndex& bottomRight) override;

private:
    void OnPressed(const QModelIndex& index);
    void OnGroupsRemoved(int first, int last);
    QModelIndex ElementAt(int groupRow, int childRow) const;
    bool Choose(const QModelIndex& index);
    void ReplaceChoice(const QModelIndex& index);

    // Without a child row, the first element that comes into this group is chosen.
    int m_groupRow = -1;
    int m_childRow = -1;
    SentrelGUIToolkit::CTreeView* const m_popupView;
};
