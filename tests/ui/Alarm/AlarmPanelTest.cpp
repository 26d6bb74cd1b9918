/*
 * Operates the alarm panel as a user would and checks its rows, title, blinking, sounds, mails and
 * previews as well as the alarm log. Before each test, init starts the client with a site, finds
 * the panel and opens its list. Alarms are requested from the simulated site and reach the model
 * through the event loop, so the tests wait for rows before they look. Commands count cameras from
 * 1 and m_cameras from 0: "motion 2" belongs to m_cameras[1]. A new row stands on top, and an
 * alarm's stop is a second row that carries the number of its start.
 */
#include "Alarms.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/EmailManager.h"
#include "platform/toolkit/NoticeStack.h"
#include "ui/AlarmPanel/EventModel.h"
#include "ui/AlarmPanel/ListPlace.h"
#include "ui/Base/BaseDragFrame.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/UserManage/LockDlg.h"

#include <QAbstractItemModelTester>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QScrollBar>
#include <QSignalSpy>
#include <QTcpServer>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;
using Sentrel::CAlarmEvent;

static const QList<CEmailEx>& Mails()
{
    return SentrelGUIToolkit::CUiSingleton<CEmailManager>::Instance()->GetEmails();
}

// It takes the connection and never says a word.
static void UseSilentMailServer(QTcpServer& server)
{
    // Keeps a proxy set in the environment out of the connection to this machine.
    qputenv("NO_PROXY", "*");
    // Without a port the system picks a free one, so the server must listen before its port goes
    // into the settings.
    server.listen(QHostAddress::LocalHost);
    CEmailConfig& config = *The<CSystemManager>().GetEmailConfig();
    config.SetSMTPAddr("127.0.0.1");
    config.SetSMTPPort(server.serverPort());
    config.SetEmailFrom("client@site.test");
    config.SetEmailTo("guard@site.test");
}

class AlarmPanelTest : public QObject {
    Q_OBJECT

private slots:
    void init();

    void StartAndStopStandInTheList();
    void CamerasAreCalledAndSortedAsTheSiteDoes();
    void FilterHidesRowsAndTheirBlinking();
    void NotesReachPartnerAndLog();
    void LinkageAsksForSoundMailAndPreview();
    void SpeakerThatIsLostAgainIsToldAgain();
    void WhatIsTickedForAnExceptionHappens();
    void EventWithoutAChoiceShowsItsOwnCamera();
    void AlarmShowsItsCameraWhereTheOperatorMayWatchIt();
    void AlarmInputShowsACameraThatCanBeSeen();
    void EveryColumnHasRoomInTheSmallestWindow();
    void MailNeedsRightAndSettings();
    void ClearingEndsTheActiveAlarms();
    void EventListKeepsTheNewest();
    void RowsStayUnderTheMouse();
    void NewestAreSeenOnceNobodyReads();
    void KeysChooseARowItsNoteAndItsPicture();
    void PanelDocksHidesAndGoesIntoATab();
    void AlarmsGoOnWhateverChanges();
    void StormIsLoggedWhole();

private:
    // Returns when its row has come.
    bool Raise(const QString& alarm)
    {
        // Watches the model and not the view, so an alarm that the filter hides counts as well.
        // One row ends the wait: alarms for several cameras are therefore sent with Site and their
        // rows counted.
        QSignalSpy inserted(&Model(), &CAlarmModel::rowsInserted);
        Site("alarm " + alarm);
        return inserted.wait(Patience);
    }
    // Returns when the stop rows have come.
    bool EndAlarms()
    {
        // Clearing the center only starts it: the stop rows follow through the event loop, and the
        // wait lasts until no group of alarm types is active.
        Center().ClearAlarms();
        return QTest::qWaitFor([&] {
            return std::ranges::none_of(
                GetAlarmTypes(), [&](auto type) { return Model().HasActiveAlarms(type.Group); });
        });
    }
    void WriteNote(int row, const QString& note)
    {
        // The row is counted as the view shows it, sorted and filtered. The closing wait matters
        // because an editor outlives its last key for a moment, and the next search would find the
        // old one.
        View().edit(View().model()->index(row, CAlarmModel::Notation));
        auto* editor = View().findChild<QLineEdit*>();
        editor->setText(note);
        QTest::keyClick(editor, Qt::Key_Return);
        QTRY_VERIFY(!View().findChild<QLineEdit*>());
    }
    CAlarmModel& Model() { return *m_panel->GetAlarmModel(); }
    QTreeView& View() { return Find<QTreeView>(*m_panel, "m_pAlarmView"); }
    // Reads the model behind the view, thus the rows in the order and selection that the operator
    // sees.
    QStringList Shown(int column) { return TextsOf(*View().model(), column); }
    QString Title() { return Find<QLabel>(*m_panel, "m_pInformationLabel").text(); }

    CAlarmEvent* m_panel = nullptr;
    // Counted references, which keep a camera usable after it was removed from its group. The
    // storm leaves the list empty, as it imports the large site instead.
    std::vector<Rivet::CScopedRefptr<CCamera>> m_cameras;
};

void AlarmPanelTest::init()
{
    const bool isStorm = QTest::currentTestFunction() == QByteArray("StormIsLoggedWhole");
    // Gives camera 8 a help button, which one of the tests presses.
    const QByteArray smallSite = SmallSite().replace("<camera name=\"8\"/>", "<camera name=\"8\" aux=\"help\"/>");
    StartClient({.Site = isStorm ? LargeSite() : smallSite});
    if (isStorm)
        ImportLargeSite();
    else
        m_cameras = ImportDevice().GetCameras();
    m_panel = &FindPanel();
    QVERIFY(!m_panel->IsContentShown());
    Click(*m_panel, "m_pBtnShowHideContent");
    // Checks the model's consistency with every change. The storm does without it, since the
    // checks would be repeated for each of its thousands of rows.
    if (!isStorm)
        new QAbstractItemModelTester(&Model(), this);
}

void AlarmPanelTest::StartAndStopStandInTheList()
{
    QVERIFY(!m_panel->IsBlinking());
    QVERIFY(Raise("Gate motion 2") && Raise("Gate input 0 1 3") && Raise("Gate disk-full"));
    QVERIFY(m_panel->IsBlinking());
    QCOMPARE(Title(), "HDD Full Alarm Start");
    QCOMPARE(Shown(CAlarmModel::Detail), QStringList({"HDD1", "Gate_Bell 1 3", "Gate_2"}));
    QCOMPARE(Shown(CAlarmModel::Source), QStringList(3, "Encode Device:Gate"));

    QVERIFY(EndAlarms());
    QVERIFY(!m_panel->IsBlinking());
    QVERIFY(Raise("Gate loss"));
    // The loss is number 4. Below it stand the stops of 3, 2 and 1, and then their starts.
    QCOMPARE(Shown(CAlarmModel::Number).join(' '), "4 3 2 1 3 2 1");
    QCOMPARE(
        Shown(CAlarmModel::Content).mid(3, 2), QStringList({"Motion Detection Alarm Stop", "HDD Full Alarm Start"}));

    ClickCell(View(), 1, CAlarmModel::Detail);
    ClickCell(View(), 2, CAlarmModel::Detail);
    QCOMPARE(Model().index(0, CAlarmModel::Time).data(Qt::ForegroundRole), QColor(Qt::red));
    QCOMPARE(Model().index(1, CAlarmModel::Time).data(Qt::ForegroundRole), QColor(Qt::black));
    Screenshot(MainWindow(), "alarm-panel");

    Site("alarm Gate tamper 1 2 3 4 5 6");
    // Seven rows so far and one for each of the six cameras.
    QTRY_COMPARE(Model().rowCount(), 13);
    View().sortByColumn(CAlarmModel::Number, Qt::AscendingOrder);
    QCOMPARE(Shown(CAlarmModel::Number).join(' '), "1 1 2 2 3 3 4 5 6 7 8 9 10");
    QVERIFY(Raise("Gate face"));
    // The list is sorted by number, and yet 11 stands first: sorting orders the rows of the
    // moment, and a new one goes on top regardless.
    QCOMPARE(Shown(CAlarmModel::Number).first(), "11");

    Site("offline Gate"); // nobody knows whether the camera is still covered
    // The ID turns to -1 once the client has noticed that the device is gone. Ended earlier, the
    // alarms would be reported as ordinary stops.
    QTRY_COMPARE(Encoders().GetDevices(Device::EncodingDevice).front()->GetUserID(), -1);
    QVERIFY(EndAlarms());
    QVERIFY(Shown(CAlarmModel::Content).contains("Video tampering Alarm Offline"));
    QVERIFY(!Shown(CAlarmModel::Content).contains("Video tampering Alarm Stop"));
}

void AlarmPanelTest::CamerasAreCalledAndSortedAsTheSiteDoes()
{
    for (const auto& [camera, name] : {std::pair(m_cameras[0], "Dock 10"), {m_cameras[1], "Dock 2"}})
        QVERIFY(camera->Modify(name, camera->GetStreamType(), camera->GetProtocolType(), camera->GetSMSID()));
    QVERIFY(Groups().RemoveCamera(m_cameras[2]->GetID())); // then only its recorder has a name for it
    for (const char* alarm : {"Gate motion 1", "Gate motion 2", "Gate motion 3"})
        QVERIFY(Raise(alarm));
    QCOMPARE(Shown(CAlarmModel::Detail), QStringList({"3", "Dock 2", "Dock 10"}));
    View().sortByColumn(CAlarmModel::Detail, Qt::DescendingOrder);
    // Numbers within names count as numbers. As plain text, "Dock 2" would come before "Dock 10"
    // in descending order.
    QCOMPARE(Shown(CAlarmModel::Detail), QStringList({"Dock 10", "Dock 2", "3"}));
}

void AlarmPanelTest::FilterHidesRowsAndTheirBlinking()
{
    QVERIFY(Raise("Gate defocus") && Raise("Gate input") && Raise("Gate access") && Raise("Gate motion"));
    // Listed from the newest alarm to the oldest, so each click takes away the uppermost row and
    // uncovers the next.
    const std::pair<const char*, QString> boxes[] = {{"pMotionChBox", "Motion Detection Alarm Start"},
        {"pDeviceChBox", "Illegal Access Alarm Start"}, {"pInputChBox", "Sensor Alarm Start"},
        {"pVideoChBox", "Defocus Alarm Start"}};
    for (const auto& [box, row] : boxes) {
        // Blinking goes on while at least one active alarm is still shown.
        QVERIFY(m_panel->IsBlinking());
        QCOMPARE(Shown(CAlarmModel::Content).first(), row);
        Click(*m_panel, box);
    }
    QVERIFY(Shown(CAlarmModel::Content).isEmpty());
    QVERIFY(Raise("Gate loss"));
    QVERIFY(!m_panel->IsBlinking());
    // A hidden alarm does not reach the title, which keeps the last one that was shown.
    QCOMPARE(Title(), "Motion Detection Alarm Start");

    // Stops that came unseen count all the same.
    QVERIFY(EndAlarms());
    Click(*m_panel, "pVideoChBox");
    // Defocus was number 1 and loss number 5, each with its start and its stop.
    QCOMPARE(Shown(CAlarmModel::Number).join(' '), "5 5 1 1");
    QVERIFY(!m_panel->IsBlinking());
}

void AlarmPanelTest::NotesReachPartnerAndLog()
{
    // Quotes, a semicolon, Chinese characters and a %1 are what gets damaged when a text is pasted
    // into a statement or sent through QString::arg.
    const QString note = "Ann's \"van\"; 已处理 %1";
    QVERIFY(Raise("Gate motion 2") && Raise("Gate disk-full") && Raise("Gate input"));
    // Row 2 is the motion, the oldest of three. Its note is written before there is a stop, so the
    // stop must take it over when it comes.
    WriteNote(2, note);
    // The input disappears while its alarm is active. Its note must still reach the log.
    QVERIFY(Groups().RemoveAlarmInput(Groups().GetGroups().front()->GetAlarmInputs().front()->GetID()));
    QVERIFY(EndAlarms());
    WriteNote(0, "Postman");
    // Row 4 is the start of the disk alarm, so here the note travels from start to stop, and above
    // it from stop to start. Of the 70 characters 64 are kept.
    WriteNote(4, QString(70, 'x'));
    const QString cut(64, 'x');
    QCOMPARE(Shown(CAlarmModel::Notation), QStringList({"Postman", cut, note, "Postman", cut, note}));

    QStringList comments;
    for (const AlarmLogStruct& row : TakeAlarmLog())
        comments << QString::fromStdString(row.Comment);
    // The log has one row for each alarm, oldest first, and not one each for start and stop.
    QCOMPARE(comments, QStringList({note, cut, "Postman"}));
}

void AlarmPanelTest::LinkageAsksForSoundMailAndPreview()
{
    const ID linked = m_cameras[5]->GetID();
    // Of the switches the first is sound, the second mail and the fourth preview. The last
    // argument is the camera to show, with -1 for no choice.
    const ClientLinkageParam all(true, true, true, true, true, linked);
    for (const int camera : {0, 1})
        QVERIFY(m_cameras[camera]->SetEventParam(ClientEvent::Motion, &all));
    const ClientLinkageParam noCamera(true, false, false, true, false, -1);
    QVERIFY(Encoders().GetDevices(Device::EncodingDevice).front()->SetEventLinkage(20, &noCamera));
    // The file does not exist, but its name in the program log tells which sound was asked for.
    The<CSystemManager>().GetSystemConfig()->SetDeviceAbnormalSoundFile("/nowhere/missing.wav");
    Controller().SetEnableDeviceMgr(Device::DecodingDevice, true);
    const QSignalSpy previews(m_panel, &CAlarmEvent::SignalShowAlarmPreview);
    QList<int> wall;
    connect(&Controller(), &CPublicClientController::SignalShowAlarmVideoOnTvWall, this,
        [&](ID camera, Alarm::AlarmType type) { wall << camera << type; });

    QVERIFY(Raise("Gate motion 1")); // both switches are off at first
    QVERIFY(previews.isEmpty() && ProgramLog("[Sound]").isEmpty());
    // The mail goes out although sound and automatic preview are switched off: the two buttons do
    // not govern it.
    QCOMPARE(Mails().size(), 1);
    QCOMPARE(Mails()[0].Subject, "Motion Detection Alarm Start");
    QCOMPARE(Mails()[0].Body,
        "Alarm Time: " + Shown(CAlarmModel::Time)[0] + "\nAlarm Source: Encode Device:Gate\nAlarm Detail: Gate_1");

    Click(*m_panel, "m_pVoiceBtn");
    Click(*m_panel, "m_pAlarmAutoPreviewBtn");
    QVERIFY(Raise("Gate loss 1") && Raise("Gate disk-full") && Raise("Gate motion 2"));
    // Of the three new alarms only motion 2, number 4, brings a preview. The disk alarm asks for
    // one too, but there is no camera to show.
    QCOMPARE(QList(previews), QList<QVariantList>({{4u}}));
    const QStringList sounds = ProgramLog("[Sound]");
    const QString motion = SentrelGUIToolkit::GetTargetPathFile("motion.wav");
    // Disk and motion made a sound; the loss has nothing ticked.
    QCOMPARE(sounds.size(), 2);
    QVERIFY(sounds[0].contains("missing.wav") && sounds[1].contains(motion) && QFile::exists(motion));
    QTRY_COMPARE(ProgramLog("[Speaker]").size(), 2);
    QCOMPARE(TakeNotices().filter("no speaker").size(), 1); // told once
    // Rows 3 and 0 are the motions on cameras 1 and 2, first and last of the four alarms.
    QCOMPARE(Model().GetPreviewAlarmIndexes(),
        QModelIndexList({Model().index(3, CAlarmModel::Preview), Model().index(0, CAlarmModel::Preview)}));
    Screenshot(MainWindow(), "alarm-panel-linkage");

    for (const int row : {1, 3}) { // only the second has these buttons
        ClickCell(View(), row, CAlarmModel::Preview);
        ClickCell(View(), row, CAlarmModel::TvWall);
    }
    // A single pair of camera and type: the click on the disk alarm in row 1 did nothing.
    QCOMPARE(wall, QList<int>({linked, Alarm::MotionDetection}));
    QVERIFY(EndAlarms());
    // The preview of number 1 comes from the click. Ending the alarms added neither previews nor
    // mails.
    QCOMPARE(QList(previews), QList<QVariantList>({{4u}, {1u}}));
    QCOMPARE(Mails().size(), 2);
}

void AlarmPanelTest::SpeakerThatIsLostAgainIsToldAgain()
{
    const ClientLinkageParam sound(true, false, false, false, false, -1);
    QVERIFY(m_cameras[0]->SetEventParam(ClientEvent::Motion, &sound));
    Click(*m_panel, "m_pVoiceBtn");
    const auto ring = [this](bool isHeard) {
        if (isHeard)
            qputenv("LD_TRACE_LOADED_OBJECTS", "1"); // the program "speaker" ends at once, and well
        const auto before = ProgramLog("[Sound]").size();
        // The whole expression is repeated until a new sound is in the log, so the alarm is raised
        // again if its sound was not played.
        QTRY_VERIFY(Raise("Gate motion 1") && EndAlarms() && ProgramLog("[Sound]").size() > before);
        // A child process gets its environment when it starts, so the variable can go once the
        // sound has been logged.
        qunsetenv("LD_TRACE_LOADED_OBJECTS");
        QTest::qWait(1000); // until the speaker has answered
    };
    ring(false);
    ring(false);
    // Two failures in a row give one notice. The success that follows ends the silence, and the
    // next failure is told again.
    QCOMPARE(TakeNotices().filter("no speaker").size(), 1);
    ring(true);
    QCOMPARE(TakeNotice(), "");
    ring(false);
    QCOMPARE(TakeNotices().filter("no speaker").size(), 1);
}

// All these alarms name a camera, but the client actions of all except the last are ticked for the device.
void AlarmPanelTest::WhatIsTickedForAnExceptionHappens()
{
    const ClientLinkageParam mail(false, true, false, false, false, -1);
    for (const int event : {26, 27, 29})
        QVERIFY(Encoders().GetDevices(Device::EncodingDevice).front()->SetEventLinkage(event, &mail));
    QVERIFY(m_cameras[0]->SetEventParam(ClientEvent::VcaException, &mail));
    for (const char* alarm : {"signal", "record", "resolution", "vca"}) {
        // Counted anew for each alarm, so that each has to add exactly one mail.
        const auto before = Mails().size();
        QVERIFY(Raise(QString("Gate %1 1").arg(alarm)));
        QVERIFY2(Mails().size() == before + 1, alarm);
    }
}

void AlarmPanelTest::EventWithoutAChoiceShowsItsOwnCamera()
{
    // Asks for a preview but names no camera, so the alarm itself has to supply one.
    const ClientLinkageParam preview(false, false, false, true, false, -1);
    for (const int event : {ClientEvent::Motion, ClientEvent::VideoException, ClientEvent::Tamper})
        QVERIFY(m_cameras[1]->SetEventParam(event, &preview));
    for (const auto& input : Groups().GetGroups().front()->GetAlarmInputs())
        QVERIFY(input->SetEventParam(ClientEvent::AlarmInputEvent, &preview));
    // Of the two cameras that the bell makes record, the first is now in no group, which leaves
    // the second to be shown.
    QVERIFY(Groups().RemoveCamera(m_cameras[0]->GetID()));
    Site("records Gate 1024 0 364 0101"); // the bell makes 1 and 2 record
    // Each alarm with the index of the camera it must show. Nothing was set for the help button
    // here, and still it shows the camera it belongs to.
    const std::pair<const char*, int> shown[] = {
        {"motion 2", 1}, {"loss 2", 1}, {"tamper 2", 1}, {"input 0", 1}, {"help 8", 7}};
    for (const auto& [alarm, camera] : shown) {
        QVERIFY(Raise(QString("Gate ") + alarm));
        const QModelIndex row = Model().index(0, CAlarmModel::Preview);
        QVERIFY2(row.data(CAlarmModel::CanPreviewRole).toBool(), alarm);
        QCOMPARE(row.data(CAlarmModel::LinkedCameraRole).toUInt(), m_cameras[camera]->GetID().AsUnsigned());
    }
    QVERIFY(Raise("Gate motion 3")); // asks for none
    QVERIFY(!Model().index(0, CAlarmModel::Preview).data(CAlarmModel::CanPreviewRole).toBool());
}

void AlarmPanelTest::AlarmShowsItsCameraWhereTheOperatorMayWatchIt()
{
    const auto channel = Encoders().GetDevices(Device::EncodingDevice).front()->GetChannels()[0];
    const auto upper = m_cameras[0];
    // The same channel is now in two groups, as two cameras with rights of their own.
    const auto lower = AddGroup("Yard", {channel}).GetCameras()[0];
    const auto input = Groups().FindGroup(upper->GetGroupID())->GetAlarmInputs()[0];
    const ClientLinkageParam own(false, false, false, true, false, -1);
    const ClientLinkageParam linked(false, false, false, true, false, upper->GetID());
    QVERIFY(upper->SetEventParam(ClientEvent::Motion, &own));
    QVERIFY(upper->SetEventParam(ClientEvent::Tamper, &linked));
    QVERIFY(input->SetEventParam(ClientEvent::AlarmInputEvent, &linked));
    // Raises an alarm with no chosen camera and two with the upper one chosen. All three must show
    // the same camera, and ending them makes them news for the next call.
    const auto raiseAll = [&](ID shown) {
        for (const char* alarm : {"Gate motion 1", "Gate tamper 1", "Gate input 0"}) {
            QVERIFY(Raise(alarm));
            QCOMPARE(Model().index(0, 0).siblingAtColumn(CAlarmModel::Preview).data(CAlarmModel::LinkedCameraRole),
                QVariant(shown.AsUnsigned()));
        }
        QVERIFY(EndAlarms());
    };
    raiseAll(upper->GetID());

    // Otto may watch the channel only through the lower camera, so that one replaces the upper,
    // even where the upper was chosen.
    AddAccount(
        "Otto", UserRole::Operator, std::vector<UserPermissionStruct>{{Permission::Preview, lower->GetID(), -1, ""}});
    SignIn("Otto");
    raiseAll(lower->GetID());
    // The log keeps naming the camera or input that the alarm came from, whichever picture was
    // offered.
    for (const AlarmLogStruct& row : TakeAlarmLog())
        QCOMPARE(row.ElementID, row.ElementType == LogElement::Camera ? upper->GetID() : input->GetID());

    SignIn("root");
    QVERIFY(Groups().RemoveCamera(upper->GetID()));
    // With the upper camera gone, its twin steps in for the super user as well.
    raiseAll(lower->GetID());
}

void AlarmPanelTest::AlarmInputShowsACameraThatCanBeSeen()
{
    const ClientLinkageParam preview(false, false, false, true, false, -1);
    for (const auto& input : Groups().GetGroups().front()->GetAlarmInputs())
        QVERIFY(input->SetEventParam(ClientEvent::AlarmInputEvent, &preview));
    Site("records Gate 1024 0 364 01010101"); // the bell makes 1 to 4 record
    const auto isShown = [this](int camera) {
        return Model().index(0, CAlarmModel::Preview).data(CAlarmModel::LinkedCameraRole).toUInt()
            == m_cameras[camera]->GetID().AsUnsigned();
    };
    Site("offline Gate 1");
    Site("offline Gate 3");
    QTRY_VERIFY(!m_cameras[0]->IsChannelOnline() && !m_cameras[2]->IsChannelOnline());
    QVERIFY(Raise("Gate input 0"));
    // Cameras 1 and 3 are away, so the first of the four that can be seen is number 2.
    QVERIFY(isShown(1));

    AddAccount("Otto", UserRole::Operator,
        std::vector<UserPermissionStruct>{
            {Permission::Preview, m_cameras[2]->GetID()}, {Permission::Preview, m_cameras[3]->GetID()}});
    SignIn("Otto");
    // No new alarm was raised: the same row now answers for the new user. He may watch 3 and 4,
    // and 3 is away.
    QVERIFY(isShown(3));
}

void AlarmPanelTest::EveryColumnHasRoomInTheSmallestWindow()
{
    MainWindow().resize(1024, 768);
    // Brings up the column for the video wall, so that the window has to hold the largest number
    // of columns.
    Controller().SetEnableDeviceMgr(Device::DecodingDevice, true);
    QTRY_VERIFY(!View().isColumnHidden(CAlarmModel::TvWall));
    for (int column = 0; column < CAlarmModel::ColumnCount; ++column) {
        const QString title = Model().headerData(column, Qt::Horizontal).toString();
        QVERIFY2(View().columnWidth(column) > View().fontMetrics().horizontalAdvance(title), qPrintable(title));
    }
    QVERIFY(Raise("Gate motion 1"));
    for (const int column : {CAlarmModel::Source, CAlarmModel::Content}) {
        const QModelIndex cell = View().model()->index(0, column);
        // The size hint is the width that the cell needs to show its text uncut.
        QVERIFY2(
            View().columnWidth(column) >= View().sizeHintForIndex(cell).width(), qPrintable(cell.data().toString()));
    }
    // The columns may not get their room by growing beyond the window.
    QCOMPARE(View().horizontalScrollBar()->maximum(), 0);

    Controller().SetEnableDeviceMgr(Device::DecodingDevice, false);
    QTRY_VERIFY(View().isColumnHidden(CAlarmModel::TvWall));
    const auto& camera = m_cameras[0];
    QVERIFY(camera->Modify(
        "Gatehouse_Bicycle Shed", camera->GetStreamType(), camera->GetProtocolType(), camera->GetSMSID()));
    QVERIFY(Raise("Gate defocus 1"));
    const QModelIndex detail = View().model()->index(0, CAlarmModel::Detail);
    QCOMPARE(detail.data(), "Gatehouse_Bicycle Shed");
    // Without the video wall there is more room, and a longer camera name must fit into it.
    QVERIFY(View().columnWidth(CAlarmModel::Detail) >= View().sizeHintForIndex(detail).width());
}

void AlarmPanelTest::MailNeedsRightAndSettings()
{
    QVERIFY(Raise("Gate motion 1"));
    // Arranged before the click, because the click does not return until the question has been
    // answered.
    AnswerNo("Do you want to configure email?");
    ClickCell(View(), 0, CAlarmModel::SendEmail);
    QVERIFY(Mails().isEmpty());

    // The mail is about the clicked alarm, also when another comes during the question.
    disconnect(&Controller(), &CPublicClientController::SignalShowEmailConfig, nullptr, nullptr);
    // With the real receivers disconnected just before, the signal is only counted and no settings
    // dialog opens to block the test.
    const QSignalSpy settings(&Controller(), &CPublicClientController::SignalShowEmailConfig);
    InDialog([&](QWidget& question) {
        // The new row pushes the clicked one from row 0 to row 1 while the question is open. A
        // mail built from the row number would now be about the loss.
        Raise("Gate loss");
        Confirm(question);
    });
    ClickCell(View(), 0, CAlarmModel::SendEmail);
    QCOMPARE(settings.size(), 1);
    QCOMPARE(Mails().size(), 1);
    QCOMPARE(Mails()[0].Subject, "Motion Detection Alarm Start");
    QTRY_VERIFY(!Notices().isEmpty()); // it could not be sent
    TakeNotices();

    const ClientLinkageParam mail(false, true, false, false, false, -1);
    m_cameras[1]->SetEventParam(ClientEvent::Motion, &mail);
    AddAccount("olga", UserRole::Operator, std::vector<UserPermissionStruct>());
    SignIn("olga");
    QVERIFY(Raise("Gate motion 2"));
    // No mail settings exist yet, so there is nothing to tell the operator about his missing
    // right.
    QVERIFY(TakeNotices().isEmpty());
    QTcpServer mailServer;
    UseSilentMailServer(mailServer);
    // Once mail is set up, the first alarm tells him and the second stays silent.
    for (const int told : {1, 0}) {
        QVERIFY(EndAlarms() && Raise("Gate motion 2"));
        QCOMPARE(TakeNotices().filter("No alarm sends an e-mail while olga is signed in").size(), told);
    }
    ClickCell(View(), 0, CAlarmModel::SendEmail);
    // A click by hand is answered with a notice even after that. No mail was added for her, so the
    // one from before remains the only one.
    QCOMPARE(TakeNotices().size(), 1);
    QCOMPARE(Mails().size(), 1);
}

void AlarmPanelTest::ClearingEndsTheActiveAlarms()
{
    const QSignalSpy closed(m_panel, &CAlarmEvent::SignalCloseAlarmPreview);
    Click(*m_panel, "m_pClearAlarmBtn"); // an empty list asks nothing
    QVERIFY(Raise("Gate loss") && EndAlarms() && Raise("Gate motion"));
    AnswerNo("clear alarm information");
    Click(*m_panel, "m_pClearAlarmBtn");
    // Start and stop of the loss and the start of the motion: a no leaves everything as it was.
    QVERIFY(Model().rowCount() == 3 && closed.isEmpty());

    AnswerYes("clear alarm information");
    Click(*m_panel, "m_pClearAlarmBtn");
    QVERIFY(!m_panel->IsBlinking() && closed.size() == 1);
    // The list is emptied first and the active alarm ended afterwards, so its stop is the one row
    // left.
    QTRY_COMPARE(Shown(CAlarmModel::Content), QStringList("Motion Detection Alarm Stop"));
    QVERIFY(Raise("Gate motion")); // it is news again
    // Numbering begins again with an empty list: the stop is number 1, although its start had been
    // 2.
    QCOMPARE(Shown(CAlarmModel::Number).join(' '), "2 1");
}

void AlarmPanelTest::EventListKeepsTheNewest()
{
    QVERIFY(Raise("Gate motion"));
    for (int number = 1; number <= 1000; ++number)
        Modexa::Notices().ShowEventInformation(QString("Event %1").arg(number));
    Click(*m_panel, "m_pBtnEventsUnSel");
    Modexa::Notices().ShowEventInformation(" <b>Gate</b>\n  is away");
    // One more than the list holds has been told, so "Event 1" has dropped out at the far end.
    QCOMPARE(View().model()->rowCount(), 1000);
    // Markup is shown as plain text, and line breaks and runs of blanks become single blanks.
    QCOMPARE(Shown(CEventModel::Description).mid(0, 2), QStringList({"<b>Gate</b> is away", "Event 1000"}));
    QCOMPARE(Shown(CEventModel::Description).last(), "Event 2");
    QCOMPARE(Title(), "<b>Gate</b> is away");
    Screenshot(MainWindow(), "alarm-panel-events");

    const QString failure = "Gate cannot\nbe reached.";
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(failure, nullptr);
    QCOMPARE(Title(), failure.simplified());
    // The notice is withdrawn by its original text with the line break, though the title shows it
    // simplified.
    SentrelGUIToolkit::CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->Withdraw(failure);
    QCOMPARE(Title(), "");
    Modexa::Notices().ShowEventInformation("Gate is back");

    AnswerYes("clear event information");
    Click(*m_panel, "m_pClearAlarmBtn");
    QVERIFY(View().model()->rowCount() == 0 && Title().isEmpty());
    Click(*m_panel, "m_pBtnAlarmUnSel");
    // Clearing the events has left the alarm list and its active alarm alone.
    QVERIFY(View().model()->rowCount() == 1 && m_panel->IsBlinking());
    QVERIFY(View().isColumnHidden(CAlarmModel::TvWall));
}

void AlarmPanelTest::RowsStayUnderTheMouse()
{
    const auto staysUnder = [&](int uppermost, const std::function<void()>& tellNews) {
        constexpr QPoint Mouse(5, 50);
        View().verticalScrollBar()->setValue(uppermost);
        // A persistent index moves along with its row when others are inserted, and becomes
        // invalid when the row is removed. Comparing it with what lies under the same point
        // afterwards shows whether the list jumped.
        const QPersistentModelIndex row = View().indexAt(Mouse);
        tellNews();
        return row.isValid() && View().indexAt(Mouse) == row;
    };
    Site("alarm Gate tamper 1 2 3 4 5 6");
    Site("alarm Gate loss 1 2 3 4 5 6");
    QTRY_VERIFY(Model().rowCount() >= 12);
    QVERIFY(staysUnder(1, [&] { QVERIFY(Raise("Gate motion 1") && Raise("Gate motion 2")); }));
    // At the very top it is the other way round: the view stays there, and the row moves down.
    QVERIFY(!staysUnder(0, [&] { QVERIFY(Raise("Gate motion 3")); }));
    QCOMPARE(View().verticalScrollBar()->value(), 0); // the newest is seen
    QVERIFY(EndAlarms()); // each stop stands above all starts, until the list is sorted again
    // There are 30 rows by now. The filter takes away the three motions with their stops, and the
    // row under the mouse has to stay where it is.
    QVERIFY(staysUnder(20, [&] { Click(*m_panel, "pMotionChBox"); }));
    Click(*m_panel, "pMotionChBox");
    View().sortByColumn(CAlarmModel::Content, Qt::AscendingOrder);
    QVERIFY(staysUnder(5, [&] { QVERIFY(Raise("Gate motion 4")); }));

    const auto tellEvents = [](int count) {
        for (int number = 1; number <= count; ++number)
            Modexa::Notices().ShowEventInformation(QString("Event %1").arg(number));
    };
    // Fills the list to its limit, so that each further event also removes a row at the end.
    tellEvents(CEventModel::MaxRows);
    Click(*m_panel, "m_pBtnEventsUnSel");
    QVERIFY(staysUnder(300, [&] { tellEvents(40); }));
    // The same must hold when the events arrive while the list is folded away.
    QVERIFY(staysUnder(300, [&] {
        Click(*m_panel, "m_pBtnShowHideContent");
        tellEvents(40);
        Click(*m_panel, "m_pBtnShowHideContent");
    }));
}

void AlarmPanelTest::NewestAreSeenOnceNobodyReads()
{
    Site("alarm Gate tamper 1 2 3 4 5 6");
    Site("alarm Gate loss 1 2 3 4 5 6");
    QTRY_VERIFY(Model().rowCount() >= 12);
    QScrollBar& bar = *View().verticalScrollBar();
    // Runs while somebody seems to be reading. The test does not sit it out: it stops the timer to
    // see whether the next input starts it again, and starts it with 0 to let it expire.
    QTimer& pause = *View().findChild<Sentrel::CListPlace*>()->findChild<QTimer*>();
    bar.setValue(5);
    QTest::mouseMove(View().viewport(), {5, 50});
    QVERIFY(pause.remainingTime() > 50000);
    ClickCell(View(), 6, CAlarmModel::Notation);
    pause.stop();
    QTest::keyClick(&View(), Qt::Key_F2);
    QVERIFY(pause.isActive());
    pause.stop();
    QTest::keyClick(View().findChild<QLineEdit*>(), Qt::Key_A);
    QVERIFY(pause.isActive());
    QVERIFY(Raise("Gate motion 1"));
    // One row has come in on top, so the view has moved on by one to keep its place.
    QCOMPARE(bar.value(), 6);
    pause.start(0);
    QTRY_COMPARE(bar.value(), 0);
    auto* note = View().findChild<QLineEdit*>(); // he has only been on the phone
    QTest::keyClick(note, Qt::Key_B);
    // The editor has stayed open out of sight at the old row. Typing on must bring it back into
    // view.
    QVERIFY(View().viewport()->rect().contains(note->geometry()));
    QTest::keyClick(note, Qt::Key_Return);
    // Row 6 was clicked, and one new row came above it. The "a" from before the pause is still in
    // the note.
    QTRY_COMPARE(Shown(CAlarmModel::Notation)[7], "ab");
    pause.start(0);
    QTRY_VERIFY(!View().selectionModel()->hasSelection());
    QTest::keyClick(&View(), Qt::Key_F2); // which alarm he means, nobody knows any more
    QVERIFY(!View().findChild<QLineEdit*>());

    bar.setValue(5);
    AddAccount("Otto", UserRole::Operator);
    SignIn("Otto");
    // A new user starts at the newest row, and so does a return from the event list.
    QCOMPARE(bar.value(), 0);
    bar.setValue(5);
    Click(*m_panel, "m_pBtnEventsUnSel");
    Click(*m_panel, "m_pBtnAlarmUnSel");
    QCOMPARE(bar.value(), 0);
}

void AlarmPanelTest::KeysChooseARowItsNoteAndItsPicture()
{
    const ClientLinkageParam preview(false, false, false, true, false, -1);
    QVERIFY(m_cameras[0]->SetEventParam(ClientEvent::Motion, &preview));
    QVERIFY(Raise("Gate motion 1"));
    Site("alarm Gate tamper 1 2 3 4 5 6");
    Site("alarm Gate loss 1 2 3 4 5 6");
    // One motion and twice six others. The motion came first and is therefore the last row, number
    // 12 counted from 0.
    QTRY_COMPARE(Model().rowCount(), 13);
    const QSignalSpy previews(m_panel, &CAlarmEvent::SignalShowAlarmPreview);
    View().setFocus();
    QTest::keyClick(&View(), Qt::Key_Return); // the newest has none
    // The first key chooses the newest row, so twelve steps down reach the motion.
    QCOMPARE(View().selectionModel()->selectedRows().value(0).row(), 0);
    for (int row = 1; row < 13; ++row)
        QTest::keyClick(&View(), Qt::Key_Down);
    QVERIFY(View().viewport()->rect().contains(View().visualRect(View().currentIndex())));

    QTest::keyClick(&View(), Qt::Key_F2);
    auto* editor = View().findChild<QLineEdit*>();
    QVERIFY(editor && editor->hasFocus());
    QTest::keyClicks(editor, "Postman");
    QTest::keyClick(editor, Qt::Key_Return);
    QTRY_VERIFY(!View().findChild<QLineEdit*>());
    QCOMPARE(Shown(CAlarmModel::Notation).last(), "Postman");
    // The Return that ended the note belonged to the editor and must not have opened the preview
    // as well.
    QVERIFY(previews.isEmpty());
    QTest::keyClick(&View(), Qt::Key_Return);
    QCOMPARE(QList(previews), QList<QVariantList>({{1u}}));
}

void AlarmPanelTest::PanelDocksHidesAndGoesIntoATab()
{
    // Docked means a strip across the full width at the bottom. In a window with 900 inside, a
    // panel of 215 begins at 685. It is 215 high when open and 35 when folded.
    const auto isDocked = [&](int height) {
        const QRect window = MainWindow().contentsRect();
        return m_panel->isVisible() && m_panel->parent() == &MainWindow()
            && m_panel->geometry() == window.adjusted(0, window.height() - height, 0, 0);
    };
    QVERIFY(isDocked(215));
    MainWindow().resize(1200, 900);
    QTRY_VERIFY(isDocked(215));
    Click(*m_panel, "m_pBtnShowHideContent");
    QVERIFY(isDocked(35));
    Screenshot(MainWindow(), "alarm-panel-collapsed");

    // Who opens the list can reach all of it.
    MainWindow().move(MainWindow().screen()->availableGeometry().bottomRight() - MainWindow().rect().bottomRight());
    // With the window in the corner of the screen, the notice and the opened panel would compete
    // for the same place.
    Modexa::Notices().ShowFailure("Gate is away", nullptr);
    Click(*m_panel, "m_pBtnShowHideContent");
    const QRect panel(m_panel->mapToGlobal(QPoint()), m_panel->size());
    // Notices are windows of the tool tip type. Not one that is visible may cover the panel.
    for (const QWidget* window : QApplication::topLevelWidgets())
        QVERIFY(!window->isVisible() || window->windowType() != Qt::ToolTip || !window->geometry().intersects(panel));
    QCOMPARE(TakeNotice(), "Gate is away");
    Click(*m_panel, "m_pBtnShowHideContent");

    QEnterEvent enter({}, {}, {});
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(m_panel, &enter);
    // As long as the panel is locked, the mouse does not open it.
    QVERIFY(isDocked(35));
    Click(*m_panel, "m_pLockBtn");
    QCoreApplication::sendEvent(m_panel, &enter);
    QCoreApplication::sendEvent(m_panel, &leave);
    // Still open just after the mouse has left: the panel folds with a delay, and the next line
    // waits for that.
    QVERIFY(isDocked(215));
    QTRY_VERIFY(isDocked(35));

    Click(*m_panel, "m_pBtnMaxsize");
    QTRY_VERIFY(m_panel->height() > 700 && View().isVisible());
    QVERIFY(Raise("Gate motion"));
    Screenshot(MainWindow(), "alarm-panel-tab");
    auto* windows = Sentrel::CMainWindowManager::Instance();
    windows->ShowPageInNewWindow(CAlarmEvent::FrameID, {}, true);
    QVERIFY(m_panel->window() != &MainWindow());
    QVERIFY(m_panel->window()->close());
    // Closing the separate window does not close the panel. It goes back to its folded place in
    // the main window.
    QTRY_VERIFY(isDocked(35));
    QCoreApplication::sendEvent(m_panel, &enter); // locked again
    QVERIFY(isDocked(35));
}

void AlarmPanelTest::AlarmsGoOnWhateverChanges()
{
    const ID wall = AddDevice("Wall").GetID();
    QVERIFY(Raise("Gate motion 1") && Raise("Wall access"));
    // Takes away the camera and the device while their alarms are active. The alarms must end
    // properly all the same.
    QVERIFY(Groups().RemoveCamera(m_cameras[0]->GetID()) && Decoders().DeleteDevice(wall));
    AddAccount("olga", UserRole::Operator);
    SignIn("olga");
    // Set up before exec, which blocks. The alarms then come and go behind the lock, until accept
    // lets exec return.
    InDialog<CLockDlg>([&](CLockDlg& lock) {
        QVERIFY(Raise("Gate motion 2") && EndAlarms());
        lock.accept();
    });
    CLockDlg(&MainWindow()).exec();

    QCOMPARE(Shown(CAlarmModel::Number).join(' '), "3 2 1 3 2 1");
    QVERIFY(!m_panel->IsBlinking());
    const std::vector<AlarmLogStruct> rows = TakeAlarmLog();
    // One row for each alarm in the order of their starts, also for what no longer exists. The
    // last bears the name of the user who was signed in by then.
    QCOMPARE(TypesOf(rows), QList<int>({Alarm::MotionDetection, Alarm::IllegalAccess, Alarm::MotionDetection}));
    QCOMPARE(rows.back().UserName, "olga");
}

void AlarmPanelTest::StormIsLoggedWhole()
{
    QTcpServer mailServer;
    UseSilentMailServer(mailServer);
    Click(*m_panel, "m_pVoiceBtn");

    // The window gets its turn in between, however many alarms wait for it.
    int starts = 0, inOneTurn = 0, mostInOneTurn = 0;
    unsigned newest = 0;
    connect(&Model(), &CAlarmModel::rowsInserted, this, [&] {
        const QModelIndex row = Model().index(0, CAlarmModel::Preview);
        // Stops add rows through the same signal, so the role tells them apart and only starts are
        // counted.
        starts += row.data(CAlarmModel::IsStartRole).toBool();
        newest = row.data(CAlarmModel::AlarmIdRole).toUInt();
        mostInOneTurn = std::max(mostInOneTurn, ++inOneTurn);
    });
    QTimer turn;
    // A timer of 0 fires whenever the event loop comes round. The counter therefore holds the rows
    // inserted without a turn in between.
    turn.callOnTimeout([&] { inOneTurn = 0; });
    turn.start(0);
    QCOMPARE(Site("burst * 10000"), "10000 alarms, 10000 different\n");
    std::vector<AlarmLogStruct> rows; // the log needs no help of the window, and loses none while it is read
    // Sleeps without running the event loop, so the window can do nothing here. Rows that arrive
    // all the same were written without it.
    for (const QDeadlineTimer limit(Patience); rows.size() < 10000 && !limit.hasExpired(); QThread::msleep(20))
        std::ranges::move(TakeAlarmLog(), std::back_inserter(rows));
    std::set<std::pair<int, int>> logged;
    for (const AlarmLogStruct& row : rows)
        logged.emplace(row.ElementID, row.LogType);
    QCOMPARE(rows.size(), 10000u);
    // Pairs of camera and type in a set: with 10,000 of them, no alarm was logged twice in place
    // of another.
    QCOMPARE(logged.size(), 10000u);

    QTRY_COMPARE_WITH_TIMEOUT(starts, 10000, Patience);
    QVERIFY(mostInOneTurn < 5000);
    // All 10,000 starts went through the model, but the list keeps 1000 of them, the newest on
    // top.
    QCOMPARE(View().model()->rowCount(), 1000);
    QCOMPARE(View().model()->index(0, CAlarmModel::Preview).data(CAlarmModel::AlarmIdRole), newest);
    QVERIFY(ProgramLog("[Sound]").size() >= 1 && ProgramLog("[Sound]").size() < 64); // of 640
    QVERIFY(Mails().first().Progress == CEmailEx::Sending || !Mails().first().Complaints.isEmpty()); // or given up
    Screenshot(MainWindow(), "alarm-panel-storm");

    Center().ClearAlarms();
    QTRY_VERIFY_WITH_TIMEOUT(!m_panel->IsBlinking(), Patience);
    // The lambda counts into locals of this test, and its receiver, the test object, outlives
    // them. The connection has to go before they do.
    Model().disconnect(this);
}

SENTREL_CLIENT_TEST_MAIN(AlarmPanelTest)
#include "AlarmPanelTest.moc"
