#pragma once

// Registers an observer for as long as it lives; its end waits for a notification that is running.
// It is the last member of a final class, so that no notice meets an object that is half built or half gone.
template <class Subject, class Observer> class CObservation {
public:
    CObservation(Subject& subject, Observer& observer)
        : m_subject(subject)
        , m_observer(observer)
    {
        m_subject.AddObserver(&m_observer);
    }
    ~CObservation() { m_subject.RemoveObserver(&m_observer); }
    CObservation(const CObservation&) = delete;
    CObservation& operator=(const CObservation&) = delete;

private:
    Subject& m_subject;
    Observer& m_observer;
};
