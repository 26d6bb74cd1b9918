/*
 * Shows a tile's states as a row of labels with fixed widths, where a label's own hidden flag is
 * the state. SetState finds the label for a code, and the changes end in UpdatePosition, which
 * adds up the labels that show, puts the bar against the parent's right edge and hides it when
 * nothing is left. Alarms share one label, so their single states are kept in a bit set.
 */
#include "SentrelPlayWindow/tile/StreamPlayStateBar.h"

#include <QBoxLayout>
#include <QLabel>

static constexpr int BarHeight = 18;
static constexpr int IconSize = 16;
static constexpr int SpeedWidth = 22;

static void SetPicture(QLabel& label, const QString& picture)
{
    label.setStyleSheet(QString("QLabel { image: url(:/Sentrel/%1); }").arg(picture));
}

CStreamPlayStateBar::CStreamPlayStateBar(int margin, QWidget* parent, int topOffset)
    : QFrame(parent)
    , m_margin(margin)
    , m_topOffset(topOffset)
{
    setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Minimum);
    setFixedHeight(BarHeight);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->setSpacing(0);
    // UpdatePosition sets the size itself, so the layout must not impose one.
    row->setSizeConstraint(QLayout::SetNoConstraint);
    m_alarm = AddLabel("m_pLabAlarmState", "MainView/Images/MainView/AlarmState.png");
    m_record = AddLabel("m_pLabRecordState", "MainView/Images/MainView/ManualRecord.png");
    m_talk = AddLabel("m_pLabTalkState", "Toolbar/Images/Public/Control/Toolbar/Speech.png");
    m_sound = AddLabel("m_pLabVoiceState", "Volume/Images/Public/Control/Volume/OpenSound.png");
    m_playback = AddLabel("m_pLabPlaybackState", "Toolbar/Images/Public/Control/Toolbar/SwitchCamera.png");
    m_speed = AddLabel("m_pLabPlaybackSpeed", {});
    // A text of the longest form, 1/8x, is set here just to measure the width that the label then
    // keeps.
    m_speed->setText(GetSpeedText(-3));
    m_speed->setAlignment(Qt::AlignCenter);
    m_speed->setFixedWidth(std::max(SpeedWidth, m_speed->sizeHint().width() + 2));
    Reset();
}

// The order of the calls is the order from left to right. The label must be a child of the bar,
// since Reset and UpdatePosition find it that way.
QLabel* CStreamPlayStateBar::AddLabel(const char* name, const QString& picture)
{
    auto* label = new QLabel(this);
    label->setObjectName(name);
    label->setFixedSize(IconSize, IconSize);
    if (!picture.isEmpty())
        SetPicture(*label, picture);
    layout()->addWidget(label);
    return label;
}

void CStreamPlayStateBar::SetState(int code, bool on)
{
    if (code >= 0 && code < AlarmCodes) {
        SetAlarmState(code, on);
    } else if (code == InstantPlayback) {
        m_playback->setVisible(on);
        if (!on)
            m_speed->hide();
    } else if (code == Sound || code == Talk) {
        (code == Sound ? m_sound : m_talk)->setVisible(on);
    } else if (code >= ScheduleRecord && code <= AlarmOrMotionRecord) {
        // One label serves the five kinds: turning one on replaces the picture, and turning one
        // off hides the label whichever kind it showed.
        if (on)
            SetRecordKind(code);
        m_record->setVisible(on);
    }
    UpdatePosition();
}

void CStreamPlayStateBar::SetAlarmState(int code, bool on)
{
    // In the order of the tip.
    static constexpr std::pair<std::size_t, const char*> Texts[AlarmCodes] = {
        {0, QT_TR_NOOP("Motion Alarm")},
        {1, QT_TR_NOOP("Pir Alarm")},
        {2, QT_TR_NOOP("Signal Loss Alarm")},
        {3, QT_TR_NOOP("Mask Alarm")},
        {4, QT_TR_NOOP("Semaphore Alarm")},
        {5, QT_TR_NOOP("Wireless Alarm")},
        {6, QT_TR_NOOP("Help Alarm")},
        {12, QT_TR_NOOP("VCA traverse plane Alarm")},
        {14, QT_TR_NOOP("VCA Enter Area")},
        {15, QT_TR_NOOP("VCA Exit Area")},
        {13, QT_TR_NOOP("VCA intrusion Alarm")},
        {10, QT_TR_NOOP("Defocus Alarm")},
        {11, QT_TR_NOOP("Face Detection Alarm")},
        {16, QT_TR_NOOP("Scene Change Alarm")},
        {7, QT_TR_NOOP("Audio Exception Alarm")},
        {8, QT_TR_NOOP("Audio Mutation Alarm")},
        {9, QT_TR_NOOP("Video Quality Diagnostics Alarm")},
    };
    // The code is the bit's place; SetState has checked its range. With codes 13 and 14 on, the
    // tip names 14 first, as Texts does, and the icon stays until the last bit is cleared.
    m_alarms[std::size_t(code)] = on;
    QStringList lines;
    for (const auto& [alarm, text] : Texts) {
        if (m_alarms[alarm])
            lines << tr(text);
    }
    m_alarm->setToolTip(lines.join(u'\n'));
    m_alarm->setVisible(m_alarms.any());
}

void CStreamPlayStateBar::SetRecordKind(int code)
{
    static constexpr std::pair<const char*, const char*> Kinds[] = {
        {"ScheduleRecord.png", QT_TR_NOOP("Schedule Record")},
        {"MotionRecord.png", QT_TR_NOOP("Motion Record")},
        {"AlarmRecord.png", QT_TR_NOOP("Alarm Record")},
        {"ManualRecord.png", QT_TR_NOOP("Manual Record")},
        {"AlarmOrMotionRecord.png", QT_TR_NOOP("Alarm | Motion Record")},
    };
    // ManualRecord is 23, so it takes entry 3; the table must keep the order of the enum.
    const auto& [picture, text] = Kinds[code - ScheduleRecord];
    SetPicture(*m_record, QString("MainView/Images/MainView/") + picture);
    m_record->setToolTip(tr(text));
}

void CStreamPlayStateBar::SetPlaybackSpeed(int step)
{
    const QString text = GetSpeedText(step);
    if (!text.isEmpty())
        m_speed->setText(text);
    // A step out of range hides the label but leaves its old text.
    m_speed->setVisible(!text.isEmpty() && !m_playback->isHidden());
    UpdatePosition();
}

QString CStreamPlayStateBar::GetSpeedText(int step)
{
    constexpr int LastStep = 3;
    if (step < -LastStep || step > LastStep)
        return {};
    // Step -2 gives 1/4x, 0 gives 1x and 3 gives 8x.
    return QString(step < 0 ? "1/%1x" : "%1x").arg(1 << std::abs(step));
}

void CStreamPlayStateBar::SetRightOffset(int pixels)
{
    m_rightOffset = std::max(pixels, 0);
    UpdatePosition();
}

void CStreamPlayStateBar::Reset()
{
    for (QLabel* label : findChildren<QLabel*>())
        label->hide();
    m_alarms.reset();
    m_alarm->setToolTip({});
    UpdatePosition();
}

void CStreamPlayStateBar::UpdatePosition()
{
    int width = 0;
    // While the bar is hidden, isVisible would be false for its labels too, and the bar could not
    // come back. isHidden tells a label's own state.
    for (const QLabel* label : findChildren<QLabel*>())
        width += label->isHidden() ? 0 : label->maximumWidth();
    // In a parent 400 wide, with margin 1, right offset 16, two icons and a speed 22 wide, the
    // width is 54 and the bar starts at 400 - 1 - 54 - 16 = 329.
    setGeometry(parentWidget()->width() - m_margin - width - m_rightOffset, m_margin + m_topOffset, width, BarHeight);
    setVisible(width > 0);
}
