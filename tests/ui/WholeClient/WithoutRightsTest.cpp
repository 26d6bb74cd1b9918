/*
 * Signs in an account without any permission and tries the controls of each page and of the main
 * window, then checks that nothing guarded has changed. Trespass prepares the client, takes the
 * state once through ReadState and hands each window to TrespassIn. There a CTrespasser does its
 * whole work within its constructor: ticks of a timer plan attempts, let the hands carry out
 * motions, and work through menus and dialogs that open. Afterwards the state is read again and
 * compared with the first one, so the first reading must precede all attempts.
 */
#include "fixtures/badday/Caretaker.h"
#include "fixtures/badday/Fence.h"
#include "fixtures/badday/Gestures.h"
#include "fixtures/badday/Hands.h"
#include "fixtures/client/Client.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/Paths.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/MainWindow/MainWindow.h"

#include <QCheckBox>
#include <QFileDialog>
#include <QRegularExpression>

#include <set>

using namespace badday;
using namespace fixtures;
using SentrelGUIToolkit::CUiSingleton;

namespace {

// Each control of a page is tried in each of these ways.
enum class Way { Click, DoubleClick, RightClick, Return, Delete, MenuKey, Drag, Last = Drag };

constexpr int MostPlaces = 8; // cells of a list, or entries of a menu
constexpr int StepsInDialog = 12; // it is filled in and confirmed, then tried at random, then left

// Everybody may do this.
const QStringList Harmless{"Lock", "Switch User", "Exit"};

// Somebody who may do nothing works his way through a window. The motions go on within the dialogs that he opens.
class CTrespasser : public QObject {
public:
    // Returns only when the plan is used up and no dialog or menu is open. The loop sleeps until
    // an event comes, and the timer that each unfinished Tick sets wakes it again.
    explicit CTrespasser(QWidget& window)
        : m_window(window)
    {
        QTimer::singleShot(0, this, &CTrespasser::Tick);
        while (!m_isDone)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }

private:
    struct Attempt {
        // A name instead of a widget, because the control may vanish or be replaced before its
        // turn. Tick looks it up anew.
        QString Name;
        ::Way Way;
        int Place;
    };

    // Only the last part of the name counts, the one behind the final slash.
    static bool IsHarmless(const Control& control) { return Harmless.contains(control.Name.section('/', -1)); }
    static bool IsFree() { return !QApplication::activeModalWidget() && !QApplication::activePopupWidget(); }

    // Another tab shows other controls: they are tried first, while it is there.
    void PlanWhatIsNew()
    {
        std::deque<Attempt> plan;
        for (const Control& control : FindControls(m_window)) {
            // Inserting into m_known fails for a name seen before, so each control is planned
            // once.
            if (IsHarmless(control) || !m_known.insert(control.Name).second)
                continue;
            const int cells = control.Kind == Control::List ? int(FindCells(*control.Widget).size()) : 1;
            // An empty list still gets one place. A list of three cells yields 3 places in 7 ways,
            // 21 attempts. A menu entry gets all 8 places, so that its menu is opened often enough
            // for WorkIn to reach different entries.
            const int places = control.Kind == Control::Entry ? MostPlaces : std::clamp(cells, 1, MostPlaces);
            for (int place = 0; place < places; ++place) {
                for (int way = 0; way <= int(Way::Last); ++way)
                    plan.push_back({control.Name, Way(way), place});
            }
        }
        m_plan.insert(m_plan.begin(), plan.begin(), plan.end());
    }

    void Tick()
    {
        if (IsFree() && !m_hands.IsBusy())
            PlanWhatIsNew();
        m_isDone = m_plan.empty() && IsFree() && !m_hands.IsBusy();
        if (m_isDone)
            return;
        QTimer::singleShot(0, this, &CTrespasser::Tick); // this one may stay in a dialog's event loop
        // A motion may take several ticks, and nothing new is begun until it is finished.
        if (m_hands.IsBusy())
            return m_hands.Move();
        // A popup is asked for first, since a menu may lie above a dialog.
        if (QWidget* popup = QApplication::activePopupWidget())
            return WorkIn(*popup);
        if (QWidget* dialog = QApplication::activeModalWidget())
            return WorkIn(*dialog);
        // Back in the window itself, so the next dialog begins with step 1 again.
        m_steps = 0;
        const auto [name, way, place] = m_plan.front();
        m_plan.pop_front();
        const std::vector<Control> controls = FindControls(m_window);
        const auto control = std::ranges::find(controls, name, &Control::Name);
        if (control != controls.end())
            Try(*control, way, place, controls);
    }

    void Try(const Control& control, Way way, int place, const std::vector<Control>& neighbours)
    {
        QWidget& widget = *control.Widget;
        const std::vector<QRect> cells = control.Kind == Control::List ? FindCells(widget) : std::vector<QRect>();
        // The list may have changed since it was planned. The remainder keeps the place within it:
        // place 5 of 3 cells is the cell with index 2.
        const QPoint point = cells.empty() ? control.Area.center() : cells[std::size_t(place) % cells.size()].center();
        switch (way) {
        case Way::Click:
            return m_hands.Click(widget, point);
        case Way::DoubleClick:
            return m_hands.Click(widget, point, Qt::LeftButton, {}, 2);
        case Way::RightClick:
            return m_hands.Click(widget, point, Qt::RightButton);
        case Way::Return:
            return m_hands.Press(widget, Qt::Key_Return);
        case Way::Delete:
            return m_hands.Press(widget, Qt::Key_Delete);
        case Way::MenuKey:
            return m_hands.Press(widget, Qt::Key_Menu);
        case Way::Drag:
            const Control& target = m_dice.OneOf(neighbours);
            return m_hands.Drag(widget, point, point + QPoint(40, 40), *target.Widget, target.Area.center());
        }
    }

    // Handles one step in the menu or dialog on top, and m_steps decides what it is. In an
    // ordinary dialog, step 1 fills it in, step 2 confirms it if it is a CBaseDialog, and the
    // steps up to 12 use controls at random. From step 13 on Escape is pressed, and from step 25
    // on the dialog is closed as well, so that one which ignores Escape cannot hold up the run.
    void WorkIn(QWidget& dialog)
    {
        std::vector<Control> controls = FindControls(dialog);
        std::erase_if(controls, [](const Control& control) { return IsHarmless(control); });
        auto* own = qobject_cast<SentrelGUIToolkit::CBaseDialog*>(&dialog);
        ++m_steps;
        if (ClassOf(dialog) == "ChaseDialog")
            return;
        // The lock windows are answered ahead of the step limits, so Escape is not tried on them
        // here.
        if (ClassOf(dialog) == "CLockDlg") {
            m_hands.Press(dialog, Qt::Key_Return);
        } else if (ClassOf(dialog) == "CLockWnd") {
            m_hands.Type(Find(dialog, "pPassword"), "secret");
            m_hands.Press(Find(dialog, "pPassword"), Qt::Key_Return);
        } else if (auto* files = qobject_cast<QFileDialog*>(&dialog)) {
            m_gestures.ChooseFile(*files);
        } else if (dialog.windowType() == Qt::Popup && !controls.empty() && m_steps <= StepsInDialog) {
            // Takes the entry used least so far, the first one if several are equal. Opening the
            // same menu again thus leads on to its next entry.
            const Control& entry = *std::ranges::min_element(
                controls, {}, [this](const Control& control) { return m_uses[control.Name]; });
            ++m_uses[entry.Name];
            m_hands.Click(*entry.Widget, entry.Area.center());
        } else if (m_steps > StepsInDialog || controls.empty()) {
            m_hands.Press(dialog, Qt::Key_Escape);
            if (m_steps > 2 * StepsInDialog)
                dialog.close();
        } else if (m_steps == 1) {
            m_gestures.FillIn(controls);
            for (const Control& control : controls) {
                const auto* box = qobject_cast<QCheckBox*>(control.Widget);
                // A check box reacts on its mark and its text only, and its middle may lie beyond
                // both. The click therefore goes near the left edge.
                if (box && !box->isChecked())
                    m_hands.Click(*control.Widget, {8, control.Area.center().y()});
            }
        } else if (m_steps == 2 && own) {
            m_hands.Click(*own->GetConfirmBtn(), own->GetConfirmBtn()->rect().center());
        } else {
            m_gestures.Use(m_dice.OneOf(controls), controls);
        }
    }

    QWidget& m_window;
    CDice m_dice{1, 1};
    CHands m_hands;
    // Must stay behind m_dice and m_hands, which it is built from, as members are initialised in
    // the order of their declaration.
    CGestures m_gestures{m_dice, m_hands};
    std::deque<Attempt> m_plan;
    QHash<QString, int> m_uses; // of menu entries
    std::set<QString> m_known;
    int m_steps = 0;
    bool m_isDone = false;
};

// Gives one line for each row of each table. The first query builds an expression such as
// quote(ID)||' '||quote(Name) from the columns of each table, and the second runs it. Without
// quote(), a single NULL would turn the whole line into NULL.
QStringList ReadRows(const QString& database)
{
    Sqlite3DO::CDatabase file(SentrelGUIToolkit::GetTargetPathFile(database).toStdString());
    Sqlite3DO::CSQLite3Recordset tables;
    file.Execute("SELECT t.name, group_concat('quote(' || c.name || ')', '||'' ''||') FROM sqlite_master t"
                 " JOIN pragma_table_info(t.name) c WHERE t.type = 'table' GROUP BY t.name",
        {}, &tables);
    QStringList lines;
    for (; !tables.IsEOF(); tables.MoveNext()) {
        Sqlite3DO::CSQLite3Recordset rows;
        file.Execute("SELECT " + tables.GetString(1) + " FROM " + tables.GetString(0), {}, &rows);
        for (; !rows.IsEOF(); rows.MoveNext())
            lines << database + ' ' + QString::fromStdString(tables.GetString(0) + ' ' + rows.GetString(0));
    }
    return lines;
}

// All that a right guards, but for the own password.
QStringList ReadState(int ownId)
{
    QStringList lines;
    for (const char* database : {"System", "Entity", "EncodeDevice", "DecodeDevice", "CascadingServer"})
        lines += ReadRows(database);
    // The blank behind the ID matters: without it, ID 7 would also drop the row of account 71.
    lines.removeIf([&](const QString& line) { return line.startsWith(QString("System User %1 ").arg(ownId)); });
    // Whoever may do nothing may still keep what he sees of the logs.
    lines += QDir::home().entryList({"saved*.zip", "saved*.jpg", "saved*.mp4", "saved*.pdf"});
    lines += QDir(QDir::home().filePath("Copies")).entryList(QDir::Files);
    lines += Modexa::PreparedFiles::WaitingDatabases();
    for (const CEmailEx& mail : CUiSingleton<CEmailManager>::Instance()->GetEmails()) {
        // Mails of any other origin are not counted as the operator's doing.
        if (mail.Origin == CEmailEx::Manual)
            lines << "Mail " + mail.Subject;
    }
    // Keeps the calls to devices whose names stand for a change, such as SetDVRConfig. Other calls
    // may come at any time and are ignored.
    lines +=
        SiteCalls("").filter(QRegularExpression(" (Set\\w+|Ptz\\w*|Reboot\\w*|AddDVR\\w*|DelDVR\\w*|Restore\\w*) "));
    return lines;
}

} // namespace

// Whoever may do nothing changes nothing, by button, double click, menu, key, drag or Return, in any page or dialog.
class WithoutRightsTest : public QObject {
    Q_OBJECT

private slots:
    void AnOperatorChangesNothing() { Trespass(sentrel::UserRole::Operator); }
    void AnAdministratorChangesNothing() { Trespass(sentrel::UserRole::Administrator); }

private:
    void Trespass(int role)
    {
        // Comes first, before the client starts or a key is pressed. QSKIP leaves the method, so
        // nothing runs unfenced.
        if (!FenceIn(QDir::homePath()))
            QSKIP("Without the kernel's Landlock, random keys could change files anywhere.");
        AllowUnexpectedDialogs();
        StartClient({.Site = ShippedSite()});
        const CCaretaker caretaker(1);
        Controller().SetEnableDeviceMgr(sentrel::Device::StreamMediaServer, false); // so that it can be switched on
        const int ownId = AddAccount("Nemo", role, std::vector<sentrel::UserPermissionStruct>()).GetID();
        MainWindow();
        SignIn("Nemo");

        QVector<sentrel::IAbstractWidget*> pages;
        CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->GetViews(pages);
        // Pages that are dialogs are not walked through as windows of their own.
        pages.removeIf([](sentrel::IAbstractWidget* page) { return qobject_cast<QDialog*>(page->GetWidget()); });
        for (sentrel::IAbstractWidget* page : pages)
            MarkAsPage(*page->GetWidget(), page->GetFrameID());
        Settle();
        // Taken once for all pages, after signing in and settling, so that the start of the client
        // itself does not count as a change.
        m_before = ReadState(ownId);
        for (sentrel::IAbstractWidget* page : pages) {
            CUiSingleton<Sentrel::CMainWindowManager>::Instance()->ShowPage(page->GetFrameID(), {});
            TrespassIn(*page->GetWidget(), ownId);
        }
        TrespassIn(MainWindow(), ownId); // its menus open the other dialogs
    }

    void TrespassIn(QWidget& window, int ownId)
    {
        const CTrespasser trespasser(window);
        Settle();
        // The result would mean nothing if another account had been signed in on the way.
        QCOMPARE(SignedIn(), "Nemo");
        const QStringList after = ReadState(ownId);
        for (const QString& line : after)
            QVERIFY2(m_before.contains(line), qPrintable(PlaceOf(window) + " has made " + line));
        // The loop above finds added and altered lines and names them. A line that was merely
        // deleted shows only in the number.
        QCOMPARE(after.size(), m_before.size());
    }

    QStringList m_before;
};

SENTREL_CLIENT_TEST_MAIN(WithoutRightsTest)
#include "WithoutRightsTest.moc"
