/*
 * Shows two times, two speeds and a skip flag for editing, and sends all five in one signal at
 * confirm. The base class then closes the dialog.
 */
#include "SentrelPlayWindow/playback/dialogs/VCATimeCfgWidget.h"

#include "ui_VCATimeCfgWidget.h"

#include <QRegularExpressionValidator>

namespace SentrelPlayWindow {

CVCATimeCfgWidget::CVCATimeCfgWidget(
    QWidget* parent, int preTime, int postTime, int nonRelatedSpeed, int relatedSpeed, bool skip)
    : CPlaybackOptionDialog(parent, tr("VCA Config"), {340, 280})
    , m_ui(std::make_unique<Ui::CVCATimeCfgWidgetUi>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    // Qt's validator of numbers lets 601 to 999 be typed.
    const auto* upTo600 = new QRegularExpressionValidator(QRegularExpression("[0-5]?[0-9]{0,2}|600"), this);
    for (const auto& [field, seconds] :
        {std::pair(m_ui->m_plineEditPreTime, preTime), std::pair(m_ui->m_plineEditDelayTime, postTime)}) {
        // Two digits may follow a leading 0 to 5, so 599 passes and 601 does not; 600 needs its
        // own alternative. An empty field passes too and is read as 0.
        field->setValidator(upTo600);
        field->setToolTip(tr("Time ranges from 0 to 600."));
        field->setText(QString::number(seconds));
    }
    // The data is the exponent: the entry "4" carries 2.
    const Choices speeds{{"1", 0}, {"2", 1}, {"4", 2}, {"8", 3}};
    Offer(*m_ui->m_pcomboBoxUnFocus, speeds, nonRelatedSpeed);
    Offer(*m_ui->m_pcomboBoxFocus, speeds, relatedSpeed);
    m_ui->m_pcheckBoxSkip->setChecked(skip);
}

CVCATimeCfgWidget::~CVCATimeCfgWidget() = default;

void CVCATimeCfgWidget::OnClickedConfirmBtn()
{
    // Both times and both speeds are ints, so a swapped pair would still compile.
    emit SignalSetVCATimeCfg(m_ui->m_plineEditPreTime->text().toInt(), m_ui->m_plineEditDelayTime->text().toInt(),
        m_ui->m_pcomboBoxUnFocus->currentData().toInt(), m_ui->m_pcomboBoxFocus->currentData().toInt(),
        m_ui->m_pcheckBoxSkip->isChecked());
}

} // namespace SentrelPlayWindow
