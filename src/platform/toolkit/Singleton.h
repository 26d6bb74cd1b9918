#pragma once

#include <QCoreApplication>
#include <QObject>
#include <QThread>

#include <atomic>
#include <mutex>
#include <type_traits>
#include <utility>

namespace SentrelGUIToolkit {

// One object of T, made by the first who asks, on any thread. It goes with the application object,
// last made first, while Qt still stands: most of these objects are item models.
template <class T> class CUiSingleton {
public:
    static T* Instance()
    {
        T* object = s_object.load(std::memory_order_acquire);
        return object ? object : Create();
    }

private:
    static T* Create()
    {
        const std::lock_guard lock(s_mutex);
        T* object = s_object.load(std::memory_order_relaxed);
        if (object)
            return object;
        object = new T;
        if constexpr (std::is_base_of_v<QObject, T>) {
            if (QCoreApplication::instance())
                object->moveToThread(QCoreApplication::instance()->thread());
        }
        s_object.store(object, std::memory_order_release);
        qAddPostRoutine([] { delete s_object.exchange(nullptr); });
        return object;
    }

    inline static std::atomic<T*> s_object = nullptr;
    inline static std::mutex s_mutex;
};

// The one object of T that its owner makes and ends; null before and after its life.
template <class T> class CObjectSingleton {
public:
    static T* Instance() { return s_object.load(std::memory_order_acquire); }

    template <class... Args> static T* Create(Args&&... args)
    {
        Destroy();
        s_object.store(new T(std::forward<Args>(args)...), std::memory_order_release);
        return Instance();
    }

    static void Destroy() { delete s_object.exchange(nullptr); }

private:
    inline static std::atomic<T*> s_object = nullptr;
};

} // namespace SentrelGUIToolkit
