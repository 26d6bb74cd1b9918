#pragma once

namespace Rivet {

// The one T of the process. Made at the first call, deleted at exit, last made first.
template <class T> class CSingleton {
public:
    static T* Instance()
    {
        static T instance;
        return &instance;
    }
};

// The shorter way to it.
template <class T> T& The()
{
    return *CSingleton<T>::Instance();
}

} // namespace Rivet
