/*
 * Makes CScopedRefptr another name for std::shared_ptr, so both are one type.
 */
#pragma once

#include <memory>

namespace Rivet {

template <class T> using CScopedRefptr = std::shared_ptr<T>;

}
