/*
 * Checks who hears a text from CObserverList when observers, or the list itself, come and go
 * around the call. Post() only queues the call for the notify loop, so the tests hold that loop
 * with a promise to fix the order of events, and use Stop() or a last task to know that it is
 * done. The loop is started anew for each test.
 */
#include "platform/common/ObserverList.h"
#include "api/AbstractEntity.h"
#include "fixtures/TestMain.h"

#include <future>

class ITextObserver : public sentrel::IBaseObserver {
public:
    virtual void OnText(const std::string& text) = 0;
};

class Listener : public ITextObserver {
public:
    std::function<void()> action;
    std::vector<std::string> heard;

    void OnText(const std::string& text) override
    {
        // Stored before the action runs, so a listener that removes itself has still heard the
        // text.
        heard.push_back(text);
        if (action)
            action();
    }
};

using Texts = std::vector<std::string>;
using TextList = sentrel::CObserverList<ITextObserver>;

class ObserverListTest : public QObject {
    Q_OBJECT

    Rivet::CMessageLoopForNotify& m_loop = *Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance();

private slots:
    void init() { QVERIFY(m_loop.Start()); }
    void cleanup() { m_loop.Stop(); }

    void ObserversHearWhatComesAfterTheyRegistered()
    {
        std::promise<void> go;
        // Holds the loop until both texts are queued and both listeners are registered.
        m_loop.PostTask([&] { go.get_future().wait(); });

        TextList list;
        Listener early, late;
        QVERIFY(!list.AddObserver(nullptr));
        QVERIFY(!list.RemoveObserver(nullptr));
        QVERIFY(list.AddObserver(&early));
        list.Post(&ITextObserver::OnText, "first");
        QVERIFY(list.AddObserver(&late));
        list.Post(&ITextObserver::OnText, "second");
        QVERIFY(early.heard.empty());

        go.set_value();
        // Stop() returns after the queued calls have run, so the lists can be read without a lock.
        m_loop.Stop();
        QCOMPARE(early.heard, (Texts{"first", "second"}));
        QCOMPARE(late.heard, Texts{"second"});
    }

    void ObserversMayComeAndGoInsideACall()
    {
        TextList list;
        Listener first, second, third, added;
        // Runs in the midst of the first call: the second listener is removed before its turn and
        // hears nothing, the third is still reached, and the added one starts with "two".
        first.action = [&] {
            list.RemoveObserver(&first);
            list.RemoveObserver(&second);
            list.AddObserver(&added);
        };
        for (Listener* listener : {&first, &second, &third})
            list.AddObserver(listener);
        list.Post(&ITextObserver::OnText, "one");
        m_loop.PostTask([&] { list.Post(&ITextObserver::OnText, "two"); });
        // Posts of the loop's own tasks are taken only while it is open.
        std::promise<void> done;
        // The inner task is queued after "two" has been posted, so it runs behind it.
        m_loop.PostTask([&] { m_loop.PostTask([&] { done.set_value(); }); });
        done.get_future().wait();

        QCOMPARE(first.heard, Texts{"one"});
        QCOMPARE(second.heard, Texts{});
        QCOMPARE(third.heard, (Texts{"one", "two"}));
        QCOMPARE(added.heard, Texts{"two"});
    }

    void RemovalFromAnotherThreadWaitsForTheRunningCall()
    {
        TextList list;
        std::promise<void> called, go;
        std::atomic<bool> left = false;
        auto listener = std::make_unique<Listener>();
        listener->action = [&] {
            called.set_value();
            go.get_future().wait();
            left = true;
        };
        list.AddObserver(listener.get());
        list.Post(&ITextObserver::OnText, "one");
        called.get_future().wait();

        auto removal = std::async(std::launch::async, [&] {
            list.RemoveObserver(listener.get());
            // True only if RemoveObserver() waited for the running action; otherwise the listener
            // would be destroyed while still in use.
            const bool hadLeft = left;
            listener.reset();
            return hadLeft;
        });
        go.set_value();
        QVERIFY(removal.get());
        list.Post(&ITextObserver::OnText, "nobody is there");
    }

    void NobodyIsCalledForAListThatIsGone()
    {
        std::promise<void> go;
        m_loop.PostTask([&] { go.get_future().wait(); });
        Listener listener;
        auto list = std::make_unique<TextList>();
        list->AddObserver(&listener);
        list->Post(&ITextObserver::OnText, "too late");
        // The text is still queued when its list goes; the loop then runs and must call nobody.
        list.reset();
        go.set_value();
        m_loop.Stop();
        QVERIFY(listener.heard.empty());
    }
};

SENTREL_TEST_MAIN(ObserverListTest)
#include "ObserverListTest.moc"
