/*
 * Drives the client's player window as a user does, by clicks, drags, drops and keys, and judges
 * it by what it shows, logs and reports. Clips are made on the spot with brightness as a code for
 * time or place, so that a grabbed pixel tells which picture is shown or which part of it. The
 * tests of the player call Start first, which sets the window that the helpers share; the photo
 * strip is tested alone, without a client.
 */
#include "fixtures/AwayFolder.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/Slider.h"
#include "ui/LocalFiles/LocalFiles.h"
#include "ui/LocalPlayer/BasePlayWnd.h"
#include "ui/LocalPlayer/PhotoBrowser.h"
#include "ui/LocalPlayer/PlaySlider.h"
#include "ui/LocalPlayer/PlayWndFrame.h"

#include <QLabel>
#include <QPushButton>
#include <QToolButton>

using namespace fixtures;

class LocalPlayerTest : public QObject {
    Q_OBJECT

    CBasePlayWnd* m_player = nullptr;

    void Start()
    {
        // The device comes before the player, since the tests take their cameras from it. The log
        // is emptied last, so that a test finds only the rows that it causes itself.
        StartClient();
        ImportDevice();
        m_player = &OpenFromMenu<CBasePlayWnd>("Player");
        TakeOperationLog();
    }

    // Five minutes without sound: black on the left, white on the right.
    static std::string MakeLongClip(const QString& name)
    {
        // Of 32 columns, 0 to 15 get the luma 16 and 16 to 31 get 16 + 219 = 235, the ends of the
        // video range. The backslash keeps the comma from ending the filter.
        return MakeClip(name, "-f lavfi -i color=s=32x32:r=1:d=300,geq=16+219*gte(X\\,16):128:128").toStdString();
    }

    bool Shows(const char* name) const { return Find(*m_player, name).isVisible(); }
    QString Text(const char* label) const { return Find<QLabel>(*m_player, label).text(); }
    CPlayWndFrame& Video() const { return Find<CPlayWndFrame>(*m_player, "m_pFramePlayWnd"); }
    // Reads one pixel of the row 100 as the widget paints it, so scaling and zoom count too. In a
    // grey picture the green channel stands for all three.
    int Grey(int x) const { return qGreen(Video().grab().toImage().pixel(x, 100)); }

    void Drag(const QPoint& from, const QPoint& to) const
    {
        // No move is sent between press and release: the zoom rectangle has to come from these two
        // points alone.
        QTest::mousePress(&Video(), Qt::LeftButton, {}, from);
        QTest::mouseRelease(&Video(), Qt::LeftButton, {}, to);
    }

    bool Drop(const QStringList& paths) const
    {
        QMimeData data;
        data.setUrls(QUrl::fromStringList(paths).toList());
        // With Shift held, Qt proposes a move. The drop counts as taken only if the player turns
        // that into a copy, because after a move the source may delete the file.
        QDragEnterEvent enter({50, 100}, Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, Qt::ShiftModifier);
        QDropEvent drop({50, 100}, Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, Qt::ShiftModifier);
        QApplication::sendEvent(m_player, &enter);
        return enter.isAccepted() && QApplication::sendEvent(m_player, &drop) && drop.dropAction() == Qt::CopyAction;
    }

    static QStringList TakeLog()
    {
        Settle();
        QStringList rows;
        // A row becomes its type and whose camera it names. Whatever is not the first camera reads
        // "other", a missing camera included.
        for (const sentrel::OperationLogStruct& row : TakeOperationLog())
            rows << QString("%1 %2").arg(row.LogType).arg(CameraIDs().front() == row.ElementID ? "first" : "other");
        return rows;
    }

private slots:
    void playsAForeignClipAtEverySpeedAndPictureByPicture()
    {
        Start();
        // Twenty seconds; picture n has the brightness 16 + 2 n.
        ChooseFile(MakeClip("foreign.mp4",
            "-f lavfi -i color=s=16x16:r=5:d=20,geq=16+2*N:128:128,scale=1920:1080:flags=neighbor "
            "-f lavfi -i sine=d=20 -ac 2"));
        // Undoes the stretch from video range to full range. Picture 50 has the luma 116 and is
        // painted as about 100 * 255 / 219 = 116; back through the formula this gives 49.8,
        // rounded to 50.
        const auto picture = [this] { return qRound(Grey(9) * 219.0 / 255 / 2); };
        Click(*m_player, "m_pBtnPath");
        QTRY_VERIFY(Shows("m_pBtnPause"));
        QVERIFY(Text("m_pLabelState").endsWith("/00:00:20"));
        Click(*m_player, "m_pBtnVolumnCtrl");
        QCOMPARE(Find(*m_player, "m_pBtnVolumnCtrl").toolTip(), CBasePlayWnd::tr("Close Sound"));

        auto& position = Find<SentrelGUIToolkit::CSlider>(*m_player, "m_pSlider");
        auto& speed = Find<CPlaySlider>(*m_player, "pSlider");
        // The ranks are out of order, so that the speed jumps both up and down between neighbours.
        const std::pair<int, QString> speeds[] = {
            {5, "4x"}, {0, "1/8x"}, {6, "8x"}, {1, "1/4x"}, {3, "1x"}, {2, "1/2x"}, {4, "2x"}};
        for (const auto& [rank, text] : speeds) {
            speed.setValue(rank);
            // Each speed starts from the beginning again, or the twenty seconds could run out on
            // the way: at 8x they last only 2.5. At 1/8x a picture stays for 1.6 seconds, still
            // within the time that QTRY_VERIFY waits.
            emit position.SignalValueChangedReleased(0);
            QTRY_COMPARE(Text("m_pLabelSpeed"), text);
            QCOMPARE(Find<QToolButton>(*m_player, "m_pBtnSpeed").text(), text);
            const int before = picture();
            QTRY_VERIFY(picture() != before);
        }

        Click(*m_player, "m_pBtnFrame");
        QTRY_VERIFY(Shows("m_pBtnNormal"));
        QVERIFY(speed.value() == CPlaySlider::NormalRank && !Find(*m_player, "m_pBtnSpeed").isEnabled());
        // The slider counts in hundredths of the clip: 50 of 100 is second 10 of 20, and at five
        // pictures a second that is picture 50.
        emit position.SignalValueChangedReleased(50);
        QTRY_COMPARE(picture(), 50);
        QCOMPARE(Text("m_pLabelState"), "00:00:10/00:00:20");
        // With B-frames the pictures are stored in another order than they are shown, so single
        // steps must follow the order of display.
        for (const int next : {51, 52, 53}) {
            Click(*m_player, "m_pBtnFrame");
            QTRY_COMPARE(picture(), next);
        }
        Screenshot(*m_player, "Player");

        Click(*m_player, "m_pBtnNormal");
        QTRY_VERIFY(Shows("m_pBtnPause"));
        Click(*m_player, "m_pBtnPause");
        QTRY_VERIFY(Shows("m_pBtnNormal"));
        QVERIFY(!Find(*m_player, "m_pBtnFrame").isEnabled());
        // 97 hundredths are 19.4 seconds, which leaves little to wait for until the end.
        emit position.SignalValueChangedReleased(97);
        Click(*m_player, "m_pBtnNormal");
        QTRY_VERIFY(Shows("m_pBtnPlay")); // it has run to its end
        QCOMPARE(Text("m_pLabelState"), "00:00:00/00:00:00");
        QVERIFY(position.value() == 0 && !position.isEnabled());
        QCOMPARE(Find(*m_player, "m_pBtnVolumnCtrl").toolTip(), CBasePlayWnd::tr("Open Sound"));
        // The player still knows its clip after the end and plays it again. A clip that the user
        // chose himself leaves no row in the log, as the last line checks.
        Click(*m_player, "m_pBtnPlay");
        QTRY_VERIFY(Shows("m_pBtnPause"));
        QCOMPARE(TakeLog(), QStringList());
    }

    void logsEveryClipUnderItsOwnCamera()
    {
        Start();
        const std::string clip = MakeLongClip("a.mp4");
        m_player->PlayClip(CameraIDs()[0], clip);
        m_player->PlayClip(CameraIDs()[1], clip);
        // The second clip ends the first one, whose closing row must still name the first camera,
        // and come before the opening row of the second.
        QCOMPARE(TakeLog(), QStringList({"802 first", "803 first", "802 other"}));

        const QString url = "file://" + QString::fromStdString(clip);
        // Two files at once, another suffix and an address that is no local file are all refused.
        QVERIFY(!Drop({url, url}) && !Drop({url + ".txt"}) && !Drop({"http://127.0.0.1/a.mp4"}));
        QVERIFY(Drop({url}));
        // The dropped clip ends the one of the second camera but belongs to no camera itself,
        // hence a closing row and no opening one.
        QCOMPARE(TakeLog(), QStringList{"803 other"});

        // Leading slashes lengthen a path without changing the file it names. With a clip path of
        // 40 characters, 215 slashes make 255, which still plays; one more makes 256 and is
        // refused. The clip's own path must not be longer than 255.
        const std::string longest = std::string(255 - clip.size(), '/') + clip;
        m_player->PlayClip(CameraIDs()[0], longest);
        m_player->PlayClip(CameraIDs()[1], '/' + longest);
        QCOMPARE(TakeNotice(), "Start playback failed!");
        QCOMPARE(m_player->OnStartPlay(), -1);
        QCOMPARE(TakeLog(), QStringList({"802 first", "803 first"}));

        m_player->PlayClip(CameraIDs()[0], clip);
        m_player->On4CifBtnClicked();
        QCOMPARE(m_player->size(), QSize(712, 696));
        // Escape does three things here: it ends the clip with its row in the log, restores the
        // small window and leaves nothing that OnStartPlay could start again.
        QTest::keyClick(m_player, Qt::Key_Escape);
        QCOMPARE(TakeLog(), QStringList({"802 first", "803 first"}));
        QVERIFY(m_player->size() == QSize(360, 408) && m_player->OnStartPlay() == -1);

        m_player->PlayClip(CameraIDs()[1], clip);
        QCOMPARE(TakeLog(), QStringList{"802 other"});
        delete m_player; // as at the end of the client
        QCOMPARE(TakeLog(), QStringList{"803 other"});
    }

    void theClientLoadsNoDecoderBeforeItsFirstClip()
    {
        Start();
        const auto isLoaded = [](const char* library) { return ReadFile("/proc/self/maps").contains(library); };
        // ReadFile gives nothing if the list of mapped files cannot be read, and then this check
        // would pass for no reason. The check after PlayClip finds libavcodec in the same list and
        // so proves that it can be read.
        QVERIFY(!isLoaded("libavcodec") && !isLoaded("libQt6Multimedia"));
        m_player->PlayClip({}, MakeLongClip("a.mp4"));
        QVERIFY(isLoaded("libavcodec") && !isLoaded("libQt6Multimedia"));
    }

    void tellsOfWhatIsNoClip()
    {
        Start();
        const QByteArray whole = ReadFile(QString::fromStdString(MakeLongClip("a.mp4")));
        // By default ffmpeg writes the index of an mp4 at its end, so the first half lacks it. The
        // last file is a playlist that names a good clip beside it and must be refused although
        // that clip would play.
        const QStringList files = {InHome("missing.mp4"), WriteFile("empty.mp4", {}),
            WriteFile("cut.mp4", whole.left(whole.size() / 2)), WriteFile("random.mp4", qCompress(whole)),
            WriteFile("list.mp4", "ffconcat version 1.0\nfile a.mp4\n")};
        for (const QString& file : files) {
            m_player->PlayClip(CameraIDs()[0], file.toStdString());
            QCOMPARE(TakeNotice(), "Start playback failed!");
        }
        QCOMPARE(TakeLog(), QStringList());
        QVERIFY(Shows("m_pBtnPlay"));

        const std::string clip = MakeClip("b.mp4", "-f lavfi -i testsrc=d=9").toStdString();
        m_player->PlayClip({}, clip);
        // The clip is taken away after it has started, so the failure comes while reading and not
        // on opening, and has a sentence of its own.
        const CAwayFolder away(clip, CAwayFolder::Fails);
        QTRY_COMPARE(Notices(), QStringList{"The file cannot be read."});
        QTRY_VERIFY(Shows("m_pBtnPlay"));
    }

    void takesSnapshotsBesideTheClip()
    {
        Start();
        // The dot in the folder's name must not be taken for the start of the suffix when the
        // snapshot's name is made from the clip's.
        m_player->PlayClip(CameraIDs()[0], MakeLongClip("clips.old/a.mp4"));
        QTRY_VERIFY(Shows("m_pBtnPause"));
        Click(*m_player, "m_pBtnVolumnCtrl");
        QCOMPARE(TakeNotice(), "The video file does not support voice.");

        The<sentrel::CSystemManager>().GetSystemConfig()->SetSnapshotPicType(1);
        Click(*m_player, "m_pBtnSnapshot");
        const QFileInfo shot = QDir(InHome("clips.old/")).entryInfoList({"*.bmp"}).value(0);
        QVERIFY(shot.fileName().contains(QRegularExpression(R"(^a_\d{14}_\d+\.bmp$)")));
        QCOMPARE(QImage(shot.filePath(), "BMP").size(), QSize(32, 32));
        QCOMPARE(TakeLog(), QStringList({"802 first", "806 first"}));
        QCOMPARE(TakeNotices().size(), 1);

        // A plain file now stands where the folder was, so the folder cannot be made again and the
        // snapshot fails. The clip plays on, since Linux keeps an open file readable after its
        // removal.
        QVERIFY(QDir(shot.path()).removeRecursively() && !WriteFile("clips.old", "no folder").isEmpty());
        Click(*m_player, "m_pBtnSnapshot");
        QVERIFY(TakeNotice().contains("Snapshot failed!"));
        Modexa::StatusMonitor().SetMinimumSpace(std::numeric_limits<qint64>::max(), 0);
        Click(*m_player, "m_pBtnSnapshot");
        QCOMPARE(TakeNotice(), "Space is not enough.");
        QCOMPARE(TakeLog(), QStringList());
    }

    void zoomsIntoWhatIsShown()
    {
        Start();
        m_player->PlayClip({}, MakeLongClip("a.mp4"));
        QTRY_VERIFY(Shows("m_pBtnPause") && Grey(300) > 200);
        Drag({250, 10}, {340, 200}); // zoom is off
        QVERIFY(Grey(9) < 50);

        Click(*m_player, "m_pBtnZoom");
        Drag({200, 0}, {300, 144});
        QVERIFY(Grey(9) > 200);
        // A drag in a zoomed view is turned into places of the whole picture. The view is 358 by
        // 288 and shows the part from 200 to 300 and 0 to 144: half across is 200 + 50, half down
        // is 72. The height of 0.5 is raised to the least of 4.
        QCOMPARE(Video().ZoomRectFromDrag({179, 144, 179, 1}), QRect(250, 72, 50, 4));
        // A drag to the left shows the whole picture again. The part in view was all white, so
        // black at the left edge cannot come from a further zoom.
        Drag({300, 10}, {200, 200});
        QVERIFY(Grey(9) < 50);
        // The least size of 4 would reach over the edge here, so the rectangle is moved back to
        // end at 358 and 288.
        QCOMPARE(Video().ZoomRectFromDrag({356, 286, 1, 1}), QRect(354, 284, 4, 4));

        Drag({200, 0}, {900, 900});
        QVERIFY(Grey(9) > 200);
        Click(*m_player, "m_pMaxBtn");
        QTRY_VERIFY(m_player->isFullScreen() && Video().width() > 1000 && Grey(9) < 50);
        Click(*m_player, "m_pNormalBtn");
        QTRY_COMPARE(m_player->size(), QSize(360, 408));
    }

    void scrollsThePhotoStrip()
    {
        CPhotoBrowser strip(nullptr);
        for (int number = 0; number < 5; ++number) {
            QPixmap picture(8, 8);
            picture.fill(QColor(0, 0, 50 * number));
            strip.AddPicture(picture);
        }
        strip.resize(700, 121);
        strip.SetLabelText("Gate");
        Show(strip);
        const auto at = [&](int x) { return Screenshot(strip, "PhotoStrip").pixelColor(x, 60); };
        // Pictures start at 27, 270 and 513, a step of 243, so this press picks the third. The
        // label shows only while the button is held.
        QTest::mousePress(&strip, Qt::LeftButton, {}, {600, 60});
        QVERIFY(Find<QLabel>(strip, nullptr).isVisible());
        QTest::mouseRelease(&strip, Qt::LeftButton, {}, {600, 60});
        QVERIFY(!Find<QLabel>(strip, nullptr).isVisible());
        Click(strip, "PhotoRightBtn");
        QCOMPARE(at(40).blue(), 50);
        QCOMPARE(at(27 + 243), QColor(Qt::yellow)); // the frame has moved with its picture
        Click(strip, "PhotoRightBtn");
        Click(strip, "PhotoRightBtn");
        QVERIFY(at(660).blue() == 200 && !Find(strip, "PhotoRightBtn").isEnabled());
        // Five steps of 243 are 1215 and fit into 1300, so the strip must return to its first
        // picture with nothing left to scroll.
        strip.resize(1300, 121);
        QTRY_VERIFY(at(40).blue() == 0 && !Find(strip, "PhotoLeftBtn").isEnabled());
    }
};

SENTREL_CLIENT_TEST_MAIN(LocalPlayerTest)
#include "LocalPlayerTest.moc"
