/*
 * Measures how long the import dialog takes to open over many channels and to fill a group from
 * them. It first starts a client with 32 devices of 32 cameras and writes a picture for each
 * channel. A plain icon list of the same pictures is timed as well, so that the opening time can
 * be judged against the speed of the machine. The times are printed, not checked; the one
 * comparison is that the group ends up exactly full.
 */
#include "fixtures/client/Client.h"
#include "platform/toolkit/Paths.h"
#include "ui/Groups/ImportResourceDialog.h"

#include <QElapsedTimer>
#include <QListWidget>

using namespace fixtures;

// The dialog over 1024 channels whose snapshots lie there from an earlier run.
class ImportDialogBench : public QObject {
    Q_OBJECT

    static constexpr int Devices = 32;
    static constexpr int Channels = 32;

    static QStringList AddDevicesWithSnapshots()
    {
        QImage picture(352, 288, QImage::Format_RGB32);
        picture.fill(Qt::gray);
        QStringList paths;
        for (int device = 1; device <= Devices; ++device) {
            for (const sentrel::IAbstractChannel* channel : AddDevice(std::to_string(device)).GetChannels()) {
                // The file name carries the channel's ID, and the pictures have to be in place
                // before the dialog is built.
                paths << SentrelGUIToolkit::GetTargetPathFile(
                    QString("ChannelCapture/Fennick_%1_20260101000000000.jpg").arg(int(channel->GetChannelID())));
                picture.save(paths.last());
            }
        }
        Settle();
        return paths;
    }

    static qint64 Time(const std::function<void()>& work)
    {
        QElapsedTimer timer;
        timer.start();
        work();
        return timer.elapsed();
    }

private slots:
    void opensAndImports()
    {
        QByteArray site = "<site user='admin' password='secret'>";
        for (int device = 1; device <= Devices; ++device) {
            site += QString("<device name='%1' address='10.0.1.%1'>").arg(device).toUtf8()
                + QByteArray("<camera name='c'/>").repeated(Channels) + "</device>";
        }
        StartClient({.Site = site + "</site>", .Pages = false});
        const QStringList paths = AddDevicesWithSnapshots();
        const sentrel::CGroup& group = AddGroup("Yard");

        QListWidget plain;
        plain.setViewMode(QListView::IconMode);
        plain.resize(1000, 720);
        const qint64 yardstick = Time([&] {
            for (const QString& path : paths)
                new QListWidgetItem(QIcon(path), {}, &plain);
            // Grabbing makes the list lay out and paint its icons, so the yardstick covers drawing
            // as well as loading. The dialog is grabbed below for the same reason.
            plain.grab();
        });
        std::optional<CImportResourceDialog> dialog;
        const qint64 opening = Time([&] { dialog.emplace(nullptr, 0).grab(); });
        Show(*dialog);
        const qint64 importing = Time([&] { Click(*dialog, "m_pBtnImportAll"); });
        // All 1024 channels are offered, and the group must stop at its limit.
        QCOMPARE(group.GetCameraCount(), sentrel::Limits::ElementsInGroup);
        qInfo("opening %lld ms (a plain list of the pictures: %lld ms); filling a group %lld ms", opening, yardstick,
            importing);
        Screenshot(*dialog, "ImportAtTheLimit");
    }
};

SENTREL_CLIENT_TEST_MAIN(ImportDialogBench)
#include "ImportDialogBench.moc"
