/*
 * Keeps one current index shared by the combo, the video's area controller and the fields that
 * listen to the editor. A choice in the combo goes through FollowCombo, which moves the controller
 * and emits SignalCurrentChanged. A pick in the video sets the combo, so it takes the same path.
 */
#include "ui/EventRules/RuleEditor.h"

#include "ui/EventAreas/EventPlayWindow.h"

#include <QComboBox>

CRuleEditor::CRuleEditor(AreaMode mode, const Widgets& widgets, QObject* parent)
    : QObject(parent)
    , m_video(widgets.video)
    , m_ids(widgets.ids)
{
    m_video->SetAreaMode(mode);
    connect(m_ids, &QComboBox::currentIndexChanged, this, &CRuleEditor::FollowCombo);
    connect(m_video, &CEventPlayWindow::SignalSelectID, this, &CRuleEditor::OnSelectAreaID);

    m_video->AddTool(widgets.draw, [this] { GetAreas().SetDrawState(AreaDrawState::Draw); });
    m_video->AddTool(widgets.select, [this] { GetAreas().SetDrawState(AreaDrawState::Select); });
    m_video->AddTool(widgets.deleteOne, [this] { GetAreas().ClearCurrentArea(); });
    m_video->AddTool(widgets.deleteAll, [this] { GetAreas().ClearAllAreas(); });
}

CEventAreaController& CRuleEditor::GetAreas() const
{
    return m_video->GetAreaController();
}

void CRuleEditor::Show(unsigned count)
{
    GetAreas().SetDrawState(AreaDrawState::Finished);
    m_ids->clear();
    for (unsigned id = 1; id <= std::min<unsigned>(count, EventAreaCount); ++id)
        m_ids->addItem(QString::number(id));
    // A combo that is empty before and after signals no change of its own, so listeners are told
    // here.
    FollowCombo();
}

void CRuleEditor::Clear()
{
    m_ids->clear();
    // Emptying the combo may first make listeners show index 0, so this signal comes last.
    emit SignalCleared();
}

int CRuleEditor::GetCurrent() const
{
    return std::max(m_ids->currentIndex(), 0);
}

void CRuleEditor::FollowCombo()
{
    GetAreas().SetCurrentIndex(GetCurrent());
    emit SignalCurrentChanged();
}

// A record may hold a shape beyond those that its device offers. That one cannot be picked.
void CRuleEditor::OnSelectAreaID(int index)
{
    if (index >= 0 && index < m_ids->count())
        m_ids->setCurrentIndex(index);
    // After a refused index this puts the controller back on the combo's one.
    GetAreas().SetCurrentIndex(GetCurrent());
}
