/*
 * Measures a thousand writes of one 1020-byte input record to a simulated device.
 */
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

class DeviceRecordsBench : public QObject {
    Q_OBJECT

private slots:
    void WritesAThousandRecords()
    {
        QVERIFY(OpenSite("<site user='admin' password='secret'><device name='Recorder' address='10.0.0.1'>"
                         "<input name='Bell'/></device></site>"));
        const int user = LogIn("10.0.0.1");
        QByteArray record(1020, 0);
        // A record that was never read can't be written, so this comes first.
        QVERIFY(TALV_GetDVRConfig(user, 1024, 0, record.data(), 1020, nullptr));
        QBENCHMARK
        {
            for (int i = 0; i < 1000; ++i) {
                // Makes each write differ from the one before; the value wraps after 256.
                record[200] = char(i);
                QVERIFY(TALV_SetDVRConfig(user, 1025, 0, record.constData(), 1020));
            }
        }
        TALV_Cleanup();
    }
};

SENTREL_TEST_MAIN(DeviceRecordsBench)
#include "DeviceRecordsBench.moc"
