/*
 * Plays twenty random nights against CPictureStay and compares its answers with the rules as Judge
 * states them. Night keeps its own record of picture, clicks and waiting alarms, reports picture
 * events and clicks to m_stay, and asks at each step whether the picture may change. The first
 * disagreement ends the night, and the test prints its seed.
 */
#include "ui/AlarmPanel/PictureStay.h"
#include "fixtures/TestMain.h"

#include <random>

using namespace std::chrono_literals;
using Time = CPictureStay::Time;

// What a guard does, and what the cameras do, on one night.
class Night {
public:
    explicit Night(unsigned seed)
        : m_random(seed)
    {
    }

    // Empty when the picture was never taken away too soon, nor left too long.
    QString Play()
    {
        // Starting at 1h keeps 0 free to mean "none" in m_waits and puts a zero m_lastUse long in
        // the past.
        for (m_now = 1h; m_now < 11h && m_fault.isEmpty(); m_now += 250ms) {
            // Only the first waiting alarm sets the time, one step back; later ones leave it, so
            // the wait is counted from the oldest.
            HappensOnce(20s, [this] { m_waits = m_waits.count() == 0 ? m_now - 250ms : m_waits; });
            MoveOn();
            const bool mayChange = m_stay.MayChange(m_now, m_isInUse, m_waits.count() != 0);
            if (m_isInUse)
                m_lastUse = m_now;
            Judge(mayChange);
            if (mayChange)
                ShowNext();
        }
        return m_fault;
    }

private:
    enum class Picture { Asked, There, Missing };

    void HappensOnce(Time inAbout, const std::function<void()>& deed)
    {
        // One chance per step: 20s / 250ms is 80, so a draw from 0 to 80 hits once in 81 steps,
        // about every 20 s.
        if (std::uniform_int_distribution<long>(0, inAbout / 250ms)(m_random) == 0)
            deed();
    }
    void MoveOn()
    {
        // A picture can come and go missing within one step, and m_stay then hears of both in that
        // order.
        if (m_picture == Picture::Asked) {
            HappensOnce(4s, [this] { Come(); });
            HappensOnce(60s, [this] { Miss(); });
        } else {
            HappensOnce(5min, [this] { Miss(); });
        }
        if (m_picture == Picture::Missing)
            HappensOnce(1min, [this] { Come(); });
        HappensOnce(m_isInUse ? 8min : 2min, [this] {
            m_isInUse = !m_isInUse;
            Click();
        });
        HappensOnce(3min, [this] { Click(); });
    }
    void Come()
    {
        m_picture = Picture::There;
        m_since = m_now;
        m_stay.OnCome(m_now);
    }
    void Miss()
    {
        m_picture = Picture::Missing;
        m_stay.OnMissing();
    }
    void Click()
    {
        m_lastUse = m_lastClick = m_now;
        m_stay.OnClick(m_now);
    }
    void ShowNext()
    {
        m_waits = 0ms;
        m_isInUse = false;
        m_lastUse = 0ms;
        m_picture = Picture::Asked;
        m_since = m_now;
        m_stay.OnAsked(m_now);
    }

    // With an alarm waiting, a picture that came at 2h and was clicked a second later is seen
    // until 2h 3s and his until 2h 11s, when it must change. Even steady use no longer holds it 5
    // minutes after the last click or the start of the wait, whichever is later.
    void Judge(bool mayChange)
    {
        const bool isSeen = (m_picture == Picture::There && m_now < m_since + 3s)
            || (m_picture == Picture::Asked && m_now < m_since + 15s);
        const bool isForgotten = m_now >= std::max(m_lastClick, m_waits) + 5min;
        const bool isHis = m_now < m_lastUse + 10s && !isForgotten;
        const bool isWanted = m_waits.count() != 0 && !isSeen && !isHis;
        if (mayChange != isWanted)
            m_fault = QString("After %1 ms: %2").arg(m_now.count()).arg(mayChange ? "taken away" : "left");
    }

    std::mt19937 m_random;
    CPictureStay m_stay;
    Time m_now{};
    Picture m_picture = Picture::Missing;
    Time m_since{};
    Time m_waits{}; // since when an alarm does, 0 for none
    Time m_lastUse{};
    Time m_lastClick{};
    bool m_isInUse = false;
    QString m_fault;
};

class PictureStayTest : public QObject {
    Q_OBJECT

private slots:
    void GuardAndAlarmsBothGetTheirTurn();
};

void PictureStayTest::GuardAndAlarmsBothGetTheirTurn()
{
    for (unsigned seed = 0; seed < 20; ++seed) {
        const QString fault = Night(seed).Play();
        QVERIFY2(fault.isEmpty(), qPrintable(QString("Night %1. %2").arg(seed).arg(fault)));
    }
}

SENTREL_TEST_MAIN(PictureStayTest)
#include "PictureStayTest.moc"
