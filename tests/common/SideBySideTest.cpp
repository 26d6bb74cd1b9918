/*
 * Runs ForEachDevice on real threads and checks its promises to callers. Calls for different
 * devices overlap, calls for the same device keep their list order, and an exception from a call
 * comes out at the caller once the other devices have run too.
 */
#include "platform/common/SideBySide.h"
#include "fixtures/TestMain.h"

#include <latch>
#include <mutex>

using sentrel::ForEachDevice;

class SideBySideTest : public QObject {
    Q_OBJECT
private slots:
    void DevicesAnswerAtOnceAndEachInOrder()
    {
        struct Call {
            int Device;
            int Place = -1;
        };
        std::vector<Call> calls{{7}, {3}, {7}, {5}, {3}, {7}};
        std::latch allDevicesAsked(3); // a device that waited for another would never pass it
        std::mutex mutex;
        std::map<int, int> asked;
        ForEachDevice(calls, &Call::Device, [&](Call& call) {
            int place = 0;
            {
                const std::scoped_lock lock(mutex);
                place = asked[call.Device]++;
            }
            // A device's later calls must not arrive again, since the latch has room for three
            // arrivals.
            if (place == 0)
                allDevicesAsked.arrive_and_wait();
            call.Place = place;
        });
        std::vector<int> places;
        for (const Call& call : calls)
            places.push_back(call.Place);
        // Device 7 stands at indexes 0, 2 and 5 and gets places 0, 1, 2.
        QCOMPARE(places, (std::vector{0, 0, 1, 0, 1, 2}));
    }

    void FirstExceptionComesOut()
    {
        std::vector<int> devices{1, 2, 3};
        std::atomic<int> done = 0;
        const auto fail = [&] {
            ForEachDevice(devices, std::identity(), [&](int device) {
                ++done;
                if (device > 1)
                    throw device;
            });
        };
        try {
            fail();
            QFAIL("no exception");
        } catch (int device) {
            // Devices 2 and 3 both throw; the earlier in the list counts.
            QCOMPARE(device, 2);
        }
        QCOMPARE(done, 3);
    }
};

SENTREL_TEST_MAIN(SideBySideTest)
#include "SideBySideTest.moc"
