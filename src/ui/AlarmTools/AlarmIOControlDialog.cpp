/*
 * Lists the alarm outputs of the encoding devices and switches them. The devices are asked on
 * another thread, and each answer comes back through a future of its own. The constructor waits
 * briefly for them; what is late is fetched by a timer on the GUI thread, which alone touches the
 * models. The view shows m_outputs through the filter m_shown, so a row of the view must be mapped
 * back before m_outputs is changed.
 */
#include "ui/AlarmTools/AlarmIOControlDialog.h"

#include "api/ItemRole.h"
#include "platform/common/SideBySide.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/toolkit/ComboBoxModel.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/AlarmTools/AlarmOutControllor.h"
#include "ui/AlarmTools/AlarmOutControlState.h"
#include "ui/AlarmTools/DeviceRows.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui_AlarmIOControlDialog.h"

#include <QShortcut>
#include <QToolButton>

using Modexa::Controller;
using Sentrel::AlarmOutConfigParam;
using sentrel::IAbstractDevice;
using SentrelGUIToolkit::CWaitWatcher;

namespace {

constexpr int ColumnWidths[] = {60, 86, 116, 110};
constexpr std::chrono::seconds OpeningPatience(3);
constexpr std::chrono::milliseconds AnswerInterval(250);

// Analog outputs count from nIndex: 0 gives "A->1". For the others only the device is raised by
// one: nIPDevice 0 with nOutputNo 3 gives "D1->3".
QString MakeLabel(const AlarmOutConfigParam& output)
{
    return output.nKind == AlarmOutConfigParam::Analog
        ? QString("A->%1").arg(output.nIndex + 1)
        : QString("D%1->%2").arg(output.nIPDevice + 1).arg(output.nOutputNo);
}

// A wait of zero seconds only asks for the status, so the GUI thread is not held up.
template <class Answer> bool IsReady(const std::future<Answer>& answer)
{
    return answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// A device that does not answer everything is left out.
std::vector<AlarmOutRowStruct> ReadOutputs(const IAbstractDevice& device)
{
    Sentrel::CAlarmOutControlState state;
    std::vector<AlarmOutConfigParam> outputs;
    if (!state.SetDevice(device) || !Sentrel::CAlarmOutControllor::GetDeviceAlarmOut(device, outputs))
        return {};
    std::vector<AlarmOutRowStruct> rows;
    for (const AlarmOutConfigParam& output : outputs) {
        // State 0 means off; any other value is shown as on.
        rows.push_back({MakeLabel(output), QString::fromStdString(device.GetName()),
            QString::fromStdString(device.GetLoginParam().LoginAddress), output.nIndex, device.GetID(),
            state.GetOutputState(output.nIndex) == 0});
    }
    return rows;
}

bool SwitchOutput(const IAbstractDevice& device, int output, bool on)
{
    Sentrel::CAlarmOutControlState state;
    return state.SetDevice(device) && (on ? state.SetOutputOn(output) : state.SetOutputOff(output));
}

} // namespace

CAlarmIOControlDialog::CAlarmIOControlDialog(QWidget* parent)
    : CBaseDialog(parent, true)
{
    Ui::AlarmIOControlDialog ui;
    ui.setupUi(GetSetUpUiWidget());
    setFixedSize(487, 347);
    SetTitle(tr("I/O Control"));
    GetCloseBtn()->show();
    SetConfirmBtnText(tr("Close"));
    SetCancelBtnVisible(false);

    m_deviceBox = ui.pComboDevice;
    m_shown.setSourceModel(&m_outputs);
    // The filter looks at Operation because AddRow() puts the device's ID only there.
    m_shown.setFilterKeyColumn(CAlarmControlModel::Operation);
    m_shown.setFilterRole(ItemRole::DeviceId);
    ui.m_pTreeView->setModel(&m_shown);
    for (int column = 0; column < std::ssize(ColumnWidths); ++column)
        ui.m_pTreeView->setColumnWidth(column, ColumnWidths[column]);
    ui.m_pTreeView->resizeColumnToContents(CAlarmControlModel::Operation);

    if (Controller().IsSupportEncodeDevice())
        InitDeviceList();
    // Answers are left here only if a device needed longer than OpeningPatience.
    if (!m_answers.empty())
        FollowSlowDevices(*ui.m_pTreeView);
    connect(ui.m_pTreeView, &SentrelGUIToolkit::CTreeView::SignalClicked, this, &CAlarmIOControlDialog::OnClickAction);
    const auto switchSelected = [this, view = ui.m_pTreeView] {
        const QModelIndexList selected = view->selectionModel()->selectedRows(CAlarmControlModel::Operation);
        if (!selected.isEmpty())
            OnClickAction(selected.first());
        else // the operator first sees which one is meant
            view->setCurrentIndex(view->currentIndex());
    };
    auto* space = new QShortcut(Qt::Key_Space, ui.m_pTreeView, this, switchSelected, Qt::WidgetShortcut);
    space->setAutoRepeat(false); // a key that is held must not rattle a relay
    // Connected last, so that filling the box above does not call OnFilterChanged(). Until the
    // operator chooses, the empty filter shows all rows.
    connect(m_deviceBox, &QComboBox::currentIndexChanged, this, &CAlarmIOControlDialog::OnFilterChanged);
}

void CAlarmIOControlDialog::InitDeviceList()
{
    auto* choices = new SentrelGUIToolkit::CComboBoxModel(this);
    choices->AddComboBoxModel(CDeviceManager::Instance()->GetEncoderMgrModel());
    m_deviceBox->setModel(choices);

    AskDevices();
    const auto wait = [this] {
        // One end for all of them: ten silent devices take 3 s together, not 30.
        const auto end = std::chrono::steady_clock::now() + OpeningPatience;
        for (const std::future<Outputs>& answer : m_answers)
            answer.wait_until(end);
    };
    // The dialog is still being constructed and not on the screen, so the wait belongs to its
    // parent.
    CWaitWatcher::RunAndWait(wait, parentWidget(), tr("Reading the alarm outputs..."));
    TakeAnswers();
}

void CAlarmIOControlDialog::AskDevices()
{
    struct Question {
        const IAbstractDevice* Device;
        std::promise<Outputs> Answer;
    };
    std::vector<IAbstractDevice*> devices;
    CDeviceManager::Instance()->GetEncodeDevices(devices);
    // Shared with the thread, so the promises live on when the dialog and its futures are gone.
    const auto questions = std::make_shared<std::vector<Question>>();
    for (const IAbstractDevice* device : devices) {
        Question& question = questions->emplace_back(device);
        // The vector may move its questions when it grows. The future stays good, since it is tied
        // to the promise's shared state and not to its place.
        m_answers.push_back(question.Answer.get_future());
    }
    const auto ask = [questions] {
        sentrel::ForEachDevice(*questions, &Question::Device,
            [](Question& question) { question.Answer.set_value(ReadOutputs(*question.Device)); });
    };
    // They may outlive the dialog. The client's end waits for them, but closes the device SDK first, which ends them.
    static std::vector<std::future<void>> running;
    // The future of std::async waits in its destructor until the thread ends. So only finished
    // ones are dropped, and the new one is kept: as a temporary it would block the GUI here.
    std::erase_if(running, IsReady<void>);
    running.push_back(std::async(std::launch::async, ask));
}

// At the end of the list: what the operator has chosen, or is just switching, stays in its place.
void CAlarmIOControlDialog::TakeAnswers()
{
    // get() can be called only once and leaves the future without a state, so an answer that was
    // taken must leave the list in the same pass.
    std::erase_if(m_answers, [this](std::future<Outputs>& answer) {
        if (!IsReady(answer))
            return false;
        for (const AlarmOutRowStruct& row : answer.get())
            m_outputs.AddRow(row);
        return true;
    });
    NumberRows();
}

void CAlarmIOControlDialog::FollowSlowDevices(SentrelGUIToolkit::CTreeView& view)
{
    const QString reading = tr("Reading the alarm outputs...");
    SetTitle(tr("I/O Control") + " - " + reading);
    // The view's own text is kept, to be put back when the last answer is in. Until then an empty
    // list doesn't mean that there are no outputs.
    const QString noOutputs = view.property("emptyText").toString();
    view.SetEmptyText(reading);
    m_answerTimer.callOnTimeout(this, [this, &view, noOutputs] {
        TakeAnswers();
        if (!m_answers.empty())
            return;
        m_answerTimer.stop();
        SetTitle(tr("I/O Control"));
        view.SetEmptyText(noOutputs);
    });
    m_answerTimer.start(AnswerInterval);
}

// Counts what the filter lets through: if the first device has rows 1 to 4 and the second 5 and 6,
// choosing the second makes them 1 and 2. The numbers are written into m_outputs, so this must run
// after each change of the rows or the filter.
void CAlarmIOControlDialog::NumberRows()
{
    for (int row = 0; row < m_shown.rowCount(); ++row)
        m_shown.setData(m_shown.index(row, CAlarmControlModel::Number), QString::number(row + 1));
}

void CAlarmIOControlDialog::OnFilterChanged()
{
    const QString deviceID = m_deviceBox->currentData(ItemRole::DeviceId).toString(); // "All" has none
    // Anchored, or device 1 would also bring the rows of device 12. An empty pattern matches every
    // row.
    m_shown.setFilterRegularExpression(deviceID.isEmpty() ? deviceID : QRegularExpression::anchoredPattern(deviceID));
    NumberRows();
}

void CAlarmIOControlDialog::OnClickAction(const QModelIndex& index)
{
    const IAbstractDevice* device =
        Controller().GetIDeviceByID(index.data(ItemRole::DeviceId).toInt(), sentrel::Device::EncodingDevice);
    if (!device
        || !DeviceRows::CheckRight(
            sentrel::Permission::DeviceParameterConfiguration, *device, this, Modexa::ShowNotice))
        return;
    // Taken before the wait. Late answers are only added at the end of m_outputs, so the row still
    // fits afterwards.
    const int row = m_shown.mapToSource(index).row();
    const int output = index.data(ItemRole::AlarmOutputNo).toInt();
    // The opposite of the present state: an output that is off is to be switched on.
    const bool on = index.data(CAlarmControlModel::IsOffRole).toBool();
    if (CWaitWatcher::RunAndWait(
            [=] { return SwitchOutput(*device, output, on); }, this, tr("Switching the output...")))
        m_outputs.SetOff(row, !on);
    else
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(Controller().GetErrorInfo(), this);
}
