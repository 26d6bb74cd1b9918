/*
 * Stacks titled boxes of pictures in one scroll area and makes their separate lists act as one
 * selection. Each group has a number from a rising counter, and m_groups is sorted by it, so its
 * order is that in which the groups were added. Clicks in a list come here first to clear the
 * other groups, and the list then selects its picture. Size and title buttons are handed to a box
 * when it is built, so Init and AddButtoninTitle belong before AddPicGroup.
 */
#include "platform/toolkit/PictureGroup.h"

#include "platform/toolkit/PictureGroupBox.h"

#include <QApplication>
#include <QScrollArea>
#include <QVBoxLayout>

namespace SentrelGUIToolkit {

CPictureGroup::CPictureGroup(QWidget* parent)
    : QFrame(parent)
    , m_area(new QScrollArea(this))
{
    auto* outer = new QVBoxLayout(this);
    outer->setContentsMargins(0, 0, 0, 0);
    outer->addWidget(m_area);

    auto* content = new QWidget;
    auto* column = new QVBoxLayout(content);
    column->setContentsMargins(0, 0, 0, 0);
    // The boxes get a layout of their own above the stretch, so that new ones can simply be
    // appended and few of them stay at the top.
    m_layout = new QVBoxLayout;
    m_layout->setSpacing(2);
    column->addLayout(m_layout);
    column->addStretch(1);
    m_area->setWidget(content);
    m_area->setWidgetResizable(true);
    m_area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
}

void CPictureGroup::Init(int titleHeight, int width, int height, int)
{
    m_titleHeight = titleHeight;
    m_pictureSize = {width, height};
}

void CPictureGroup::AddButtoninTitle(const tagTitleBtnInfo& button)
{
    m_buttons.append(button);
}

void CPictureGroup::UpdateTitleBtn(int id, bool enabled, int)
{
    // The stored buttons change too, so that groups added later start with the same state.
    for (tagTitleBtnInfo& button : m_buttons) {
        if (button.id == id)
            button.enabled = enabled;
    }
    for (CPictureGroupBox* box : std::as_const(m_groups))
        box->SetButtonEnabled(id, enabled);
}

unsigned int CPictureGroup::AddPicGroup(const QString& title, const QStringList& paths)
{
    const unsigned int group = ++m_lastGroup;
    auto* box = new CPictureGroupBox(m_titleHeight, m_pictureSize, m_buttons, m_area->widget());
    // Has to come before the insertion, or m_groups.last() would be the new box itself.
    box->PutInTabOrderBehind(m_groups.isEmpty() ? static_cast<QWidget*>(m_area) : m_groups.last()->GetPicList());
    m_groups.insert(group, box);
    m_layout->addWidget(box);
    // Finds the box by its number, so it must be in m_groups by now.
    ModifyPicGroup(group, title, paths);

    connect(box, &CPictureGroupBox::SignalButtonClicked, this,
        [this, group](int button) { emit SignalTitleBtnClicked(button, group); });
    connect(box->GetPicList(), &CPicLabelList::SignalLabelDbClicked, this, &CPictureGroup::SignalPicDbClicked);
    // Comes before the list selects the clicked picture. Without Ctrl all groups are cleared,
    // which leaves just that picture; with Ctrl alone the others stay.
    connect(box->GetPicList(), &CPicLabelList::SignalLabelClicked, this, [this] {
        if (QApplication::keyboardModifiers() != Qt::ControlModifier)
            ClearSelection();
    });
    return group;
}

void CPictureGroup::ModifyPicGroup(unsigned int group, const QString& title, const QStringList& paths)
{
    if (CPictureGroupBox* box = m_groups.value(group)) {
        box->SetTitle(title);
        box->GetPicList()->ReplacePics(paths);
    }
}

void CPictureGroup::DelPicGroup(unsigned int group)
{
    // Taken out at once, so the number is unknown from here on, and hidden because the deletion
    // waits for the event loop.
    if (CPictureGroupBox* box = m_groups.take(group)) {
        box->hide();
        box->deleteLater(); // it may be asked for by one of its own buttons
    }
}

bool CPictureGroup::ShowCurGroup(unsigned int group)
{
    // Group 0 stands for all groups. An unknown number leaves the view as it is.
    if (group != 0 && !m_groups.contains(group))
        return false;
    for (auto box = m_groups.begin(); box != m_groups.end(); ++box) {
        const bool isShown = group == 0 || box.key() == group;
        box.value()->setVisible(isShown);
        // Otherwise pictures that nobody sees would still turn up in GetSelectedPics.
        if (!isShown)
            box.value()->GetPicList()->SetNoSelectedPic();
    }
    return true;
}

void CPictureGroup::FoldAllPicList()
{
    for (CPictureGroupBox* box : std::as_const(m_groups))
        box->SetFolded(true);
}

void CPictureGroup::ExpandAllPicList()
{
    for (CPictureGroupBox* box : std::as_const(m_groups))
        box->SetFolded(false);
}

CPicLabelList* CPictureGroup::GetPicListbyLsh(unsigned int group) const
{
    const CPictureGroupBox* box = m_groups.value(group);
    return box ? box->GetPicList() : nullptr;
}

bool CPictureGroup::GetSelectedPics(QMap<unsigned int, QList<int>>& positions) const
{
    positions.clear();
    for (auto box = m_groups.begin(); box != m_groups.end(); ++box) {
        QList<CPicThumb*> thumbs;
        box.value()->GetPicList()->GetPicLabels(thumbs);
        for (int place = 0; place < thumbs.size(); ++place) {
            // Positions count from 1 through all pages of the group. A group without a selection
            // gets no entry, on which OnMoveToNext relies.
            if (thumbs[place]->IsSelected())
                positions[box.key()].append(place + 1);
        }
    }
    return true;
}

// The pointers still belong to the lists and end with the deletion of their pictures.
bool CPictureGroup::GetSelectedPics(QList<CPicThumb*>& labels) const
{
    labels.clear();
    for (const CPictureGroupBox* box : m_groups) {
        QList<CPicThumb*> thumbs;
        box->GetPicList()->GetPicLabels(thumbs);
        std::copy_if(
            thumbs.begin(), thumbs.end(), std::back_inserter(labels), [](auto* thumb) { return thumb->IsSelected(); });
    }
    return true;
}

void CPictureGroup::ClearSelection()
{
    for (const CPictureGroupBox* box : std::as_const(m_groups))
        box->GetPicList()->SetNoSelectedPic();
}

void CPictureGroup::OnMoveToNext()
{
    QMap<unsigned int, QList<int>> selected;
    GetSelectedPics(selected);
    if (selected.isEmpty())
        return;
    // Goes on from the last selected picture of the last group that has one: with position 2 in
    // group 1 and positions 1 and 4 in group 3, position 5 of group 3 is next.
    CPicLabelList* list = GetPicListbyLsh(selected.lastKey());
    const unsigned int next = list->GetNextPicLsh(list->GetSelectedPics(nullptr).last());
    if (next == CPicLabelList::NoPicture)
        return; // the last channel of its device
    // Only now, when the next picture is known: at the end of a list the old selection stays.
    ClearSelection();
    list->SetPicSelected(next);
}

} // namespace SentrelGUIToolkit
