/*
 * Fills three boxes with texts that each carry a code as item data, and at confirm sends the codes
 * of the current entries. The texts are for the eye alone and are not parsed.
 */
#include "SentrelPlayWindow/playback/dialogs/ConvertPlaybackCfgWidget.h"

#include "ui_ConvertPlaybackCfgWidget.h"

namespace SentrelPlayWindow {

CConvertPlaybackCfgWidget::CConvertPlaybackCfgWidget(QWidget* parent, int resolution, int bitRate, int frameRate)
    : CPlaybackOptionDialog(parent, tr("Convert Playback Config"), {340, 180})
    , m_ui(std::make_unique<Ui::CConvertPlaybackCfgWidgetUi>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    // Must follow setupUi, which creates the boxes.
    Offer(*m_ui->m_pComboResolution, {{tr("Auto"), 255}, {"CIF", 1}, {"QCIF", 2}, {"4CIF", 3}}, resolution);
    Offer(*m_ui->m_pComboVideoBitrate,
        {{"32", 2}, {"48", 3}, {"64", 4}, {"80", 5}, {"96", 6}, {"128", 7}, {"160", 8}, {"192", 9}, {"224", 10},
            {"256", 11}, {"320", 12}, {"384", 13}, {"448", 14}, {"512", 15}, {"640", 16}, {"768", 17}, {"896", 18},
            {"1024", 19}, {"1280", 20}, {"1536", 21}, {"1792", 22}, {"2048", 23}, {"3072", 24}, {"4096", 25},
            {"8192", 26}},
        bitRate);
    // Sorted by the rate shown, not by code: 15 has code 14 but 16 has 12. A code can't be worked
    // out from an entry's position.
    Offer(*m_ui->m_pComboFrameRate,
        {{tr("Full Frame"), 0}, {"1", 5}, {"2", 6}, {"4", 7}, {"6", 8}, {"8", 9}, {"10", 10}, {"12", 11}, {"15", 14},
            {"16", 12}, {"18", 15}, {"20", 13}, {"22", 16}},
        frameRate);
}

CConvertPlaybackCfgWidget::~CConvertPlaybackCfgWidget() = default;

void CConvertPlaybackCfgWidget::OnClickedConfirmBtn()
{
    emit SignalConvertPlaybackCfg(m_ui->m_pComboResolution->currentData().toInt(),
        m_ui->m_pComboVideoBitrate->currentData().toInt(), m_ui->m_pComboFrameRate->currentData().toInt());
}

} // namespace SentrelPlayWindow
