/*
 * Plays sound to a local server that takes calls but lets the sound get stuck, and checks that the
 * caller is not blocked and that a lost or stuck connection is replaced. The tests see the player
 * through m_server alone: a pending connection means that it has called, an unconnected socket
 * that it has hung up.
 */
#include "fixtures/SilentSpeaker.h"
#include "fixtures/TestMain.h"
#include "platform/media/SoundFile.h"
#include "platform/media/SoundStream.h"

#include <QLocalSocket>

using namespace media;

class SoundTest : public QObject {
    Q_OBJECT

private slots:
    void PlayerIsNotHeldUp()
    {
        std::optional<CSoundStream> stream(std::in_place);
        QTRY_VERIFY_WITH_TIMEOUT(m_server.hasPendingConnections(), Patience);
        const QLocalSocket& caller = *m_server.nextPendingConnection();
        // If Play() waited for room, this loop would hang: it hands over 1.6 MB.
        for (int piece = 0; piece < 100; ++piece) { // many times what a pipe holds
            stream->Play(std::vector<std::int16_t>(8000), 1);
            QCoreApplication::processEvents();
        }
        QCOMPARE(caller.state(), QLocalSocket::ConnectedState);
        stream.reset();
        QTRY_COMPARE(caller.state(), QLocalSocket::UnconnectedState);
    }

    void PlayerCallsAgainWhenTheServerHasHungUp()
    {
        CSoundStream stream;
        // The macro evaluates this again at each try, so a call prompted by a later Play() counts
        // as well.
        const auto playsUntilItCalls = [&] {
            stream.Play(std::vector<std::int16_t>(1), 1);
            return m_server.hasPendingConnections();
        };
        QTRY_VERIFY_WITH_TIMEOUT(playsUntilItCalls(), Patience);
        m_server.nextPendingConnection()->abort();
        QTRY_VERIFY_WITH_TIMEOUT(playsUntilItCalls(), Patience);
        // Taken out of the queue, or the next case would mistake it for its own.
        m_server.nextPendingConnection();
    }

    void StuckSoundIsGivenUpAndTheNextAlarmCallsAgain()
    {
        const auto alarmsAreHeardOf = [this] {
            PlaySoundFile(QDir::homePath() + "/bell.wav");
            return m_server.hasPendingConnections();
        };
        QTRY_VERIFY_WITH_TIMEOUT(alarmsAreHeardOf(), Patience);
        const QLocalSocket& first = *m_server.nextPendingConnection();
        QTRY_VERIFY_WITH_TIMEOUT(alarmsAreHeardOf(), Patience);
        QCOMPARE(first.state(), QLocalSocket::UnconnectedState); // they don't pile up
        m_server.nextPendingConnection();
    }

private:
    static constexpr int Patience = 20'000; // less than the sound library's own
    fixtures::CSilentSpeaker m_server;
};

SENTREL_TEST_MAIN(SoundTest)
#include "SoundTest.moc"
