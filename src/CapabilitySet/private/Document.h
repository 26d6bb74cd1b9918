#pragma once

#include "CapabilitySet/Elements.h"

#include <libxml/tree.h>

#include <memory>
#include <string>

namespace CapabilitySet {

// A document from a device, whatever it holds: it is refused, with a line in the log, when it is not well formed, has
// another root element, or brings a document type. That alone could name files, addresses and entities, and no device
// needs it.
class CDocument {
public:
    CDocument(const std::string& text, const char* rootName);

    bool IsUsable() const { return m_root != nullptr; }
    Node GetFirst() const { return m_root ? m_root->children : nullptr; }

private:
    std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)> m_document{nullptr, xmlFreeDoc};
    const xmlNode* m_root = nullptr;
};

} // namespace CapabilitySet
