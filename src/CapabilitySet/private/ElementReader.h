#pragma once

#include "CapabilitySet/Elements.h"
#include "CapabilitySet/private/Words.h"

#include <string_view>

// The fields that CElementReader::Read takes from elements of the same names.
#define FIELDS(...) #__VA_ARGS__, __VA_ARGS__

namespace CapabilitySet {

// The first element of this name from the cursor on, which then stands there. False leaves the cursor alone.
bool FindElement(const char* name, Node& cursor);

// What each kind of field takes from its element. True when the element yields something, which makes the record valid.
bool ReadElement(Node element, unsigned& number);
bool ReadElement(Node element, int& number);
bool ReadElement(Node element, bool& flag);
bool ReadElement(Node element, std::string& text);
bool ReadElement(Node element, std::vector<int>& numbers);
bool ReadElement(Node element, OptElement<std::string>& words);
bool ReadElement(Node element, OptElement<int>& numbers);
bool ReadElement(Node element, MinMaxElement& range);
bool ReadElement(Node element, RangeListElement& list);
bool ReadElement(Node element, RangeOrListElement& either);

template <class Code> bool ReadElement(Node element, std::vector<Code>& codes)
{
    OptElement<std::string> words;
    ReadElement(element, words);
    AppendCodes(codes, words.options);
    return words.supported;
}

template <class Record>
    requires requires(Record record) { record.Parse(Node()); }
bool ReadElement(Node element, Record& record);

// A number where -1 says the same as no element.
struct Given {
    unsigned& number;
};
bool ReadElement(Node element, const Given& field);

// A flag that is set by this very text.
struct TextFlag {
    bool& flag;
    std::string_view text = "true";
};
bool ReadElement(Node element, const TextFlag& field);

// A flag that is set when "true" is the first option.
struct FirstWord {
    bool& flag;
};
bool ReadElement(Node element, const FirstWord& field);

// Reads the children of one element into a record. Their order is binding: each search goes on behind the element found
// last, so what comes too early is never seen, and what is missing costs nothing else.
class CElementReader {
public:
    // "valid" is the record's own flag; it is only ever set.
    CElementReader(Node first, bool& valid)
        : m_cursor(first)
        , m_valid(valid)
    {
    }

    // Read(FIELDS(min, max)), or Read("enabled", TextFlag{enabled}).
    template <class... Fields> void Read(std::string_view names, Fields&&... fields)
    {
        (ReadOne(TakeName(names), fields), ...);
    }

    // All elements of this name that are still to come. Those without content are skipped.
    template <class Entry> void ReadAll(const char* name, std::vector<Entry>& entries)
    {
        while (const Node element = Take(name)) {
            if (const Node first = GetFirstChild(element))
                entries.emplace_back().Parse(first);
        }
        m_valid |= !entries.empty();
    }

    // The next element of this name, null when there is none.
    Node Take(const char* name);
    // Where the next search begins.
    Node GetCursor() const { return m_cursor; }

    void SetValid(bool yields) { m_valid |= yields; }
    static Node GetFirstChild(Node element);

private:
    static std::string TakeName(std::string_view& names);

    template <class Field> void ReadOne(const std::string& name, Field& field)
    {
        if (const Node element = Take(name.c_str()))
            m_valid |= ReadElement(element, field);
    }

    Node m_cursor;
    bool& m_valid;
};

template <class Record>
    requires requires(Record record) { record.Parse(Node()); }
bool ReadElement(Node element, Record& record)
{
    record.Parse(CElementReader::GetFirstChild(element));
    return record.valid;
}

} // namespace CapabilitySet
