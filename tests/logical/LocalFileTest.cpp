/*
 * Checks how clips and snapshots are stored, found, changed and deleted in the local database, by
 * id, by path, and by time for a camera or a group. Each test starts with both file tables empty,
 * and adds its clips through AddClip, which returns the new id or -1. Groups come from the group
 * manager, since a query for a group needs to know which cameras it holds.
 */
#include "logical/Local/LocalFile.h"
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/GroupManager.h"
#include "platform/common/LocalDBConn.h"

#include <set>
#include <thread>

using namespace sentrel;

class LocalFileTest : public QObject {
    Q_OBJECT

    static constexpr std::int64_t s_noon = 1700000000;
    CLocalFile m_files;

    // The clip occurs and begins at the given time and lasts 60 seconds. The picture's path is
    // made from the clip's, so different clips need only different paths.
    int AddClip(int camera, const std::string& path, std::int64_t time = s_noon)
    {
        return m_files.AddVideoFile(camera, "clip", path, path + ".jpg", time, time, time + 60, 1);
    }

private slots:
    void initTestCase() { QVERIFY(fixtures::CopyDatabases({"Entity", "Local"})); }

    void init()
    {
        for (const char* table : {"VideoFile", "PictureFile"})
            QVERIFY(Rivet::CSingleton<CLocalDBConn>::Instance()->Execute(std::string("DELETE FROM ") + table));
    }

    void ClipsAreFoundByIdAndByPath()
    {
        // The quote would break a statement put together from text, and the length of over 300
        // characters shows that paths are not cut.
        const std::string folder = "/home/o'neil/" + std::string(300, 'x') + '/';
        const int id = AddClip(1, folder + "a");
        const int other = AddClip(1, folder + "b");
        QVERIFY(id > 0 && other != id);
        m_files.UpdateVideoFile(std::string(70, 'n'), folder + "c", "p", s_noon + 1, s_noon + 2, s_noon + 3, 7, id);

        VideoFileStruct clip;
        QVERIFY(!m_files.GetVideoFileByPath(clip, folder + "a"));
        // A search that finds nothing leaves the ID at -1, so a caller can tell from the struct as
        // well.
        QCOMPARE(clip.ID, -1);
        QVERIFY(m_files.GetVideoFileByPath(clip, folder + "c"));
        QCOMPARE(clip.ID, id);
        // The name of 70 characters given to UpdateVideoFile is kept only up to 64, unlike that of
        // a snapshot, which the next test finds at full length.
        QCOMPARE(clip.FileName, std::string(64, 'n'));
        QCOMPARE(clip.PicturePath, "p");
        QCOMPARE((std::vector{clip.OccurTime, clip.BeginTime, clip.EndTime}),
            (std::vector{s_noon + 1, s_noon + 2, s_noon + 3}));
        QCOMPARE(clip.FileSize, 7);
        QVERIFY(m_files.GetVideoFile(clip, other));
        QCOMPARE(clip.FilePath, folder + "b");

        m_files.DeleteVideoFileByPath(folder + "b");
        m_files.DeleteVideoFile(id);
        QVERIFY(!m_files.GetVideoFile(clip, other));
        QVERIFY(!m_files.GetVideoFile(clip, id));
        QVERIFY(AddClip(1, "next") > other); // log rows may still name the deleted ones
    }

    void SnapshotsAreFoundByIdAndByPath()
    {
        const int id = m_files.AddPictureFile(3, std::string(70, 'n'), "/it's", s_noon, 9);
        PictureFileStruct picture;
        QVERIFY(m_files.GetPictureFileByPath(picture, "/it's"));
        QCOMPARE(picture.ID, id);
        QCOMPARE(picture.CameraID, 3);
        QCOMPARE(picture.FileName.size(), 70U);
        QCOMPARE(picture.OccurTime, s_noon);
        QCOMPARE(picture.FileSize, 9);
        m_files.DeletePictureFile(id);
        QVERIFY(!m_files.GetPictureFile(picture, id));
    }

    void AFileThatWasNotWrittenHasNoId()
    {
        // Gives the connection a last inserted id first. If AddVideoFile returned that one after a
        // refused insert, the check for -1 would notice.
        QVERIFY(AddClip(1, "/a") > 0);
        auto* const database = Rivet::CSingleton<CLocalDBConn>::Instance();
        QVERIFY(database->Execute(
            "CREATE TRIGGER Refusal BEFORE INSERT ON VideoFile BEGIN SELECT RAISE(ABORT, 'refused by the test'); END"));
        QCOMPARE(AddClip(1, "/b"), -1);
        QVERIFY(database->Execute("DROP TRIGGER Refusal"));
    }

    void FilesOfACameraOrGroupAreFoundByTime()
    {
        QVERIFY(Rivet::CSingleton<CGroupManager>::Instance()->AddGroup("empty"));
        const int group = Rivet::CSingleton<CGroupManager>::Instance()->GetGroups().front()->GetID();
        for (int second = 0; second < 4; ++second) {
            // Seconds 0 to 2 go to camera 1 and second 3 to camera 2, while all four snapshots
            // belong to camera 1.
            AddClip(second == 3 ? 2 : 1, "/" + std::to_string(second), s_noon + second);
            m_files.AddPictureFile(1, "p", "/" + std::to_string(second), s_noon + second, 1);
        }
        // Starts with nine entries to show that a query replaces what is in the vector. Of camera
        // 1 the seconds 1 and 2 lie in the range; second 3 belongs to camera 2.
        std::vector<VideoFileStruct> clips(9);
        QVERIFY(m_files.QueryVideoFiles(clips, 1, s_noon + 1, s_noon + 3));
        QCOMPARE(clips.size(), 2U);
        QVERIFY(m_files.QueryGroupVideoFiles(clips, group, s_noon, s_noon + 9));
        QCOMPARE(clips.size(), 2U); // no camera, nothing done
        // A group that doesn't exist is an error, while an existing one without cameras, or a
        // camera without clips, is a success.
        QVERIFY(!m_files.QueryGroupVideoFiles(clips, group + 1, s_noon, s_noon + 9));
        QVERIFY(m_files.QueryVideoFiles(clips, 7, s_noon, s_noon + 9));
        QVERIFY(clips.empty());

        std::vector<PictureFileStruct> pictures;
        QVERIFY(m_files.QueryPictureFiles(pictures, 1, s_noon, s_noon + 2));
        // Both ends of the range count: seconds 0, 1 and 2 are found.
        QCOMPARE(pictures.size(), 3U);
        QVERIFY(!m_files.QueryGroupPictureFiles(pictures, group + 1, s_noon, s_noon + 2));
    }

    void EachThreadGetsTheIdsOfItsOwnClips()
    {
        // Each thread appends only to its own vector, so these need no lock. The threads are
        // joined at the end of the inner block, before the ids are read.
        std::vector<int> ids[2];
        {
            std::vector<std::jthread> threads;
            for (int camera : {0, 1})
                threads.emplace_back([&, camera] {
                    for (int i = 0; i < 50; ++i)
                        ids[camera].push_back(AddClip(camera, "/" + std::to_string(camera)));
                });
        }
        for (int camera : {0, 1}) {
            for (const int id : ids[camera]) {
                VideoFileStruct clip;
                QVERIFY(m_files.GetVideoFile(clip, id));
                // An id taken from the other thread's insert would lead to a clip with the wrong
                // camera.
                QCOMPARE(clip.CameraID, camera);
            }
        }
    }
};

SENTREL_TEST_MAIN(LocalFileTest)
#include "LocalFileTest.moc"
