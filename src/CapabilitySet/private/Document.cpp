#include "CapabilitySet/private/Document.h"

#include "CapabilitySet/private/ElementReader.h"

#include <libxml/parser.h>

#include <limits>

namespace CapabilitySet {

namespace {

// No network, no file, no entities put in, and the parser's own limits of depth and length stay on.
constexpr int ParserOptions = XML_PARSE_NONET | XML_PARSE_NOERROR | XML_PARSE_NOWARNING;

void RefuseDocumentType(void* context, const xmlChar*, const xmlChar*, const xmlChar*)
{
    static_cast<xmlParserCtxtPtr>(context)->wellFormed = 0;
    xmlStopParser(static_cast<xmlParserCtxtPtr>(context));
}

void LogParserError(const char* what, const xmlError* error)
{
    std::string message = error && error->message ? error->message : "document types are refused";
    while (!message.empty() && message.back() == '\n')
        message.pop_back();
    RIVET_LOG(Error, Logger, "%s, The error is at line[%d], the error message is [%s].", what, error ? error->line : 0,
        message.c_str());
}

} // namespace

CDocument::CDocument(const std::string& text, const char* rootName)
{
    if (text.empty())
        return;
    const std::unique_ptr<xmlParserCtxt, decltype(&xmlFreeParserCtxt)> context(xmlNewParserCtxt(), xmlFreeParserCtxt);
    if (!context || text.size() > std::numeric_limits<int>::max())
        return;
    context->sax->internalSubset = RefuseDocumentType;
    m_document.reset(
        xmlCtxtReadMemory(context.get(), text.data(), static_cast<int>(text.size()), nullptr, nullptr, ParserOptions));
    if (!m_document) {
        LogParserError("Cann't parse the XML", xmlCtxtGetLastError(context.get()));
        return;
    }
    const xmlNode* root = xmlDocGetRootElement(m_document.get());
    if (!root)
        LogParserError("Cann't get root element from the XML", xmlCtxtGetLastError(context.get()));
    else if (!FindElement(rootName, root))
        RIVET_LOG(Error, Logger, "The root element is mismatched with the XML.");
    else
        m_root = root;
}

} // namespace CapabilitySet
