/*
 * Keeps the choice as two row numbers, of the group and of the element in it, and shows the
 * element's name as the box's one entry. Presses in the pop-up and calls from outside both go
 * through Choose, which updates rows, entry and tree together. When the location model gains or
 * loses rows, the handlers shift the two numbers, or pick another element if the chosen one is
 * gone.
 */
#include "ui/Trees/GroupComboBox.h"

#include "platform/toolkit/TreeView.h"

using SentrelGUIToolkit::CFilterViewContainer;

CGroupComboBox::CGroupComboBox(QWidget* parent)
    : CLocationComboBox(parent)
    , m_popupView(new SentrelGUIToolkit::CTreeView)
{
    m_popupView->setHeaderHidden(true);
    auto* container = new CFilterViewContainer(m_popupView, true, this, Qt::Popup);
    SetViewContainer(container);
    SetViewSize(-1, 300);
    connect(container, &CFilterViewContainer::SignalPressed, this, &CGroupComboBox::OnPressed);
}

QModelIndex CGroupComboBox::ElementAt(int groupRow, int childRow) const
{
    const QModelIndex group = LocationModel() ? LocationModel()->index(groupRow, 0) : QModelIndex();
    return group.isValid() ? LocationModel()->index(childRow, 0, group) : QModelIndex();
}

QModelIndex CGroupComboBox::GetCurrentIndex() const
{
    return ElementAt(m_groupRow, m_childRow);
}

// False when nothing changes.
bool CGroupComboBox::Choose(const QModelIndex& index)
{
    // An invalid index has no valid parent either, so the first test refuses it along with the
    // groups.
    if (!index.parent().isValid() || (index.parent().row() == m_groupRow && index.row() == m_childRow))
        return false;
    m_groupRow = index.parent().row();
    m_childRow = index.row();
    // Emptied first, so that the new name becomes the only entry and thereby the current one.
    clear();
    addItem(index.data().toString());
    m_popupView->expand(index.parent());
    m_popupView->setCurrentIndex(index);
    return true;
}

void CGroupComboBox::SetCurrentIndex(const QModelIndex& index)
{
    if (Choose(index))
        emit SignalCurrentIndexChanged(index);
}

void CGroupComboBox::SetCurrentRows(int groupRow, int childRow)
{
    SetCurrentIndex(ElementAt(groupRow, childRow));
}

void CGroupComboBox::Clear()
{
    // With both at -1, the next element that is inserted can become the choice.
    m_groupRow = m_childRow = -1;
    clear();
}

void CGroupComboBox::OnPressed(const QModelIndex& index)
{
    // A press on a group is only passed on: the choice stays, and the pop-up isn't hidden here.
    if (!index.parent().isValid()) {
        emit SignalPressed(index);
        return;
    }
    hidePopup();
    if (!Choose(index))
        return;
    emit SignalPressed(index);
    // Looked up anew, since a slot of SignalPressed may have changed the rows in the meantime.
    emit SignalCurrentIndexChanged(GetCurrentIndex());
}

void CGroupComboBox::OnRowsInserted(const QModelIndex& parent, int first, int last)
{
    const int count = last - first + 1;
    if (!parent.isValid()) {
        if (m_groupRow == -1) {
            // Kept even when the group is still empty and SetCurrentRows finds nothing to choose.
            m_groupRow = first;
            SetCurrentRows(first, 0); // a group may bring its elements along
        } else if (m_groupRow >= first) {
            m_groupRow += count;
        }
    } else if (m_groupRow == -1 || m_groupRow == parent.row()) {
        // With row 4 chosen, inserting rows 2 to 3 moves the choice to 4 + 2 = 6. It is the same
        // element, so no signal is sent.
        if (m_childRow == -1)
            SetCurrentRows(parent.row(), first);
        else if (m_childRow >= first)
            m_childRow += count;
    }
}

// The chosen row is gone.
void CGroupComboBox::ReplaceChoice(const QModelIndex& index)
{
    // No element has row -1, so Choose can't take the new index for the old choice, even if the
    // row numbers are equal.
    m_childRow = -1;
    clear();
    Choose(index);
    emit SignalCurrentIndexChanged(index);
}

void CGroupComboBox::OnRowsRemoved(const QModelIndex& parent, int first, int last)
{
    if (!parent.isValid())
        return OnGroupsRemoved(first, last);
    if (parent.row() != m_groupRow || first > m_childRow)
        return;
    // With row 5 chosen, removing rows 1 to 2 leaves it at 5 - 2 = 3.
    if (last < m_childRow) {
        m_childRow -= last - first + 1;
        return;
    }
    // The element that moved up is next, or else the last one. Of 5 rows, removing 3 to 4 leaves
    // 3, and min(2, 3) gives row 2. In an emptied group nothing is chosen and the group row stays
    // -1, so that an element in any group may be next.
    m_groupRow = -1;
    ReplaceChoice(ElementAt(parent.row(), std::min(LocationModel()->rowCount(parent) - 1, first)));
}

void CGroupComboBox::OnGroupsRemoved(int first, int last)
{
    // Without a group the row is -1, which is below any first, so this returns too.
    if (first > m_groupRow)
        return;
    if (last < m_groupRow) {
        m_groupRow -= last - first + 1;
        return;
    }
    m_groupRow = std::min(LocationModel()->rowCount() - 1, first);
    ReplaceChoice(ElementAt(0, 0));
}

void CGroupComboBox::OnDataChanged(const QModelIndex& topLeft, const QModelIndex& bottomRight)
{
    const QModelIndex choice = GetCurrentIndex();
    // The entry is a copy of the name and must follow a rename. contains() compares the parent as
    // well, so the same row in another group doesn't count.
    if (choice.isValid() && QItemSelectionRange(topLeft, bottomRight).contains(choice))
        setItemText(0, choice.data().toString());
}
