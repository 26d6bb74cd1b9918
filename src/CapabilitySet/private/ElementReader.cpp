#include "CapabilitySet/private/ElementReader.h"

#include <libxml/tree.h>

#include <optional>

namespace CapabilitySet {

namespace {

std::string TakeText(xmlChar* text)
{
    std::string copy = text ? reinterpret_cast<const char*>(text) : "";
    xmlFree(text);
    return copy;
}

std::string GetContent(Node element)
{
    return TakeText(xmlNodeGetContent(element));
}

template <class T> T NodeContentAs(Node element)
{
    return FromString<T>(GetContent(element));
}

std::optional<std::string> GetAttribute(Node element, const char* name)
{
    const auto* attribute = reinterpret_cast<const xmlChar*>(name);
    if (!xmlHasProp(element, attribute))
        return std::nullopt;
    return TakeText(xmlGetProp(element, attribute));
}

template <class T>
bool ReadOptions(Node element, OptElement<T>& options, void (*split)(const std::string&, std::vector<T>&))
{
    if (const auto text = GetAttribute(element, "opt")) {
        split(*text, options.options);
        options.supported |= !options.options.empty();
    }
    return options.supported;
}

bool ReadBound(const std::optional<std::string>& text, unsigned& bound)
{
    if (!text || text->empty())
        return false;
    bound = FromString<unsigned>(*text);
    return true;
}

// The bound's element, found from the cursor on, which then moves on behind it.
bool ReadBound(const char* name, Node& cursor, unsigned& bound)
{
    if (!FindElement(name, cursor))
        return false;
    const bool read = ReadBound(GetContent(cursor), bound);
    cursor = cursor->next;
    return read;
}

// A range told by the elements "Min", "Max" and "Default".
void ParseRangeElement(RangeElement& range, Node cursor)
{
    const bool hasMin = ReadBound("Min", cursor, range.min);
    const bool hasMax = ReadBound("Max", cursor, range.max);
    if (!hasMin || !hasMax)
        return;
    range.hasDefault |= ReadBound("Default", cursor, range.defaultValue);
    range.valid = true;
}

// The values of a "Range" element. A default counts only when it is the very first node.
void ParseRangeListElement(RangeListElement& list, Node first)
{
    Node range = first;
    if (FindElement("Range", range))
        SplitInts(GetContent(range), list.values);
    if (list.values.empty())
        return;
    Node start = first;
    if (FindElement("Default", start) && start == first)
        list.hasDefault |= ReadBound(GetContent(first), list.defaultValue);
    list.valid = true;
}

} // namespace

bool FindElement(const char* name, Node& cursor)
{
    for (Node node = cursor; node; node = node->next) {
        if (node->type == XML_ELEMENT_NODE && xmlStrcmp(node->name, reinterpret_cast<const xmlChar*>(name)) == 0) {
            cursor = node;
            return true;
        }
    }
    return false;
}

bool ReadElement(Node element, unsigned& number)
{
    number = NodeContentAs<unsigned>(element);
    return true;
}

bool ReadElement(Node element, int& number)
{
    number = NodeContentAs<int>(element);
    return true;
}

bool ReadElement(Node element, bool& flag)
{
    flag = NodeContentAs<bool>(element);
    return true;
}

bool ReadElement(Node element, std::string& text)
{
    text = GetContent(element);
    return true;
}

bool ReadElement(Node element, std::vector<int>& numbers)
{
    SplitInts(GetContent(element), numbers);
    return !numbers.empty();
}

bool ReadElement(Node element, OptElement<std::string>& words)
{
    return ReadOptions(element, words, SplitStrings);
}

bool ReadElement(Node element, OptElement<int>& numbers)
{
    return ReadOptions(element, numbers, SplitInts);
}

bool ReadElement(Node element, MinMaxElement& range)
{
    const bool hasMin = ReadBound(GetAttribute(element, "min"), range.min);
    const bool hasMax = ReadBound(GetAttribute(element, "max"), range.max);
    range.valid |= hasMin && hasMax;
    return range.valid;
}

bool ReadElement(Node element, RangeListElement& list)
{
    ParseRangeListElement(list, element->children);
    return list.valid;
}

bool ReadElement(Node element, RangeOrListElement& either)
{
    Node first = element->children;
    ParseRangeElement(either.range, first);
    if (either.range.valid)
        first = first->next;
    ParseRangeListElement(either.list, first);
    either.valid |= either.range.valid || either.list.valid;
    return either.valid;
}

bool ReadElement(Node element, const Given& field)
{
    ReadElement(element, field.number);
    return field.number != static_cast<unsigned>(-1);
}

bool ReadElement(Node element, const TextFlag& field)
{
    field.flag = GetContent(element) == field.text;
    return true;
}

bool ReadElement(Node element, const FirstWord& field)
{
    OptElement<std::string> words;
    ReadElement(element, words);
    field.flag = words.supported && words.options.front() == "true";
    return words.supported;
}

Node CElementReader::Take(const char* name)
{
    if (!FindElement(name, m_cursor))
        return nullptr;
    const Node element = m_cursor;
    m_cursor = element->next;
    return element;
}

Node CElementReader::GetFirstChild(Node element)
{
    return element->children;
}

std::string CElementReader::TakeName(std::string_view& names)
{
    std::string name(names.substr(0, names.find(',')));
    names.remove_prefix(std::min(names.size(), name.size() + 2)); // the name, a comma and a blank
    return name;
}

} // namespace CapabilitySet
