#pragma once

#include <string>
#include <vector>

struct _xmlNode;

namespace CapabilitySet {

// All records of this module are plain values that begin with a flag "valid": the device has described something of
// them. Fields are named after the elements of the document. "Parse" of a part takes the first child of the part's
// element.
using Node = const _xmlNode*;

// What a device offers for one setting, in its order.
template <class T> struct OptElement {
    bool supported = false; // there is at least one option
    std::vector<T> options;
};

struct RangeElement {
    bool valid = false; // both bounds are known
    unsigned min = 0;
    unsigned max = 0;
    bool hasDefault = false;
    unsigned defaultValue = 0;
};

// A range from the attributes "min" and "max"; has no default.
using MinMaxElement = RangeElement;

struct RangeListElement {
    bool valid = false; // there is at least one value
    std::vector<int> values;
    bool hasDefault = false;
    unsigned defaultValue = 0;
};

// A setting that devices describe in either way.
struct RangeOrListElement {
    bool valid = false;
    RangeElement range;
    RangeListElement list;
};

} // namespace CapabilitySet
