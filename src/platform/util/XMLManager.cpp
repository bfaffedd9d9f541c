/*
 * Parses XML with pugixml and builds the tree from the top down. For each child element,
 * addElements makes a record of its text and attributes, appends it to the list under its name in
 * the parent, and then descends to fill that same record. This relies on copies of a Value sharing
 * their map or list, as entries added after the append must show up in the tree.
 */
#include "platform/util/XMLManager.h"

#include <fmt/format.h>

#include <pugixml.hpp>
#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/util/StringUtils.h"

namespace game {

namespace {

/// The element's name without its namespace prefix.
std::string_view localName(const pugi::xml_node& element) {
    const std::string_view name = element.name();
    // Without a colon, find returns npos, and adding 1 wraps it to 0, which keeps the whole name.
    return name.substr(name.find(':') + 1);
}

Value ownValues(const pugi::xml_node& element) {
    Value record = Value::map();
    const pugi::xml_node first = element.first_child();
    // Looks at the first child alone, so text that follows a child element or a comment is not
    // taken.
    if (first.type() == pugi::node_pcdata && *first.value()) {
        record.set("nodeValue", XMLManager::clean(first.value()));
    }
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        record.set(attribute.name(), XMLManager::clean(attribute.value()));
    }
    return record;
}

void append(Value& container, std::string_view name, const Value& record) {
    Value sameName = container.edit(name);
    if (sameName.isNull()) {
        sameName = Value::list();
        container.set(name, sameName);
    } else if (!sameName.isList()) {
        throw std::invalid_argument(fmt::format("\"{}\" is both an element and a value", name));
    }
    sameName.append(record);
}

void addElements(const pugi::xml_node& parent, Value& container, size_t depth = 0) {
    // Each level of elements is one more recursion, so the limit also bounds the use of the stack.
    if (depth > deepestJson) {
        throw std::invalid_argument("elements lie too deep in each other");
    }
    for (const pugi::xml_node& child : parent.children()) {
        if (child.type() == pugi::node_element) {
            Value record = ownValues(child);
            append(container, localName(child), record);
            addElements(child, record, depth + 1);
        }
    }
}

}  // namespace

Value XMLManager::XMLStringToObject(std::string_view xml, bool keepRootNode) {
    // Comments stay in the tree because they affect which child is first: in <a><!-- x -->ice</a>
    // the comment is, so "ice" becomes no "nodeValue".
    constexpr unsigned ALL_NODES = pugi::parse_ws_pcdata | pugi::parse_comments | pugi::parse_pi;
    pugi::xml_document document;
    const pugi::xml_parse_result result =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | ALL_NODES, pugi::encoding_utf8);
    if (!result) {
        throw std::invalid_argument(fmt::format("{} at character {}", result.description(), result.offset));
    }
    return XMLToObject(document, keepRootNode);
}

Value XMLManager::XMLToObject(const pugi::xml_document& xml, bool keepRootNode) {
    Value result = Value::map();
    const pugi::xml_node top = xml;
    // Starting at the document makes the root an ordinary child; starting at the root adds its
    // children, and its own attributes and text are lost.
    addElements(keepRootNode ? top : xml.document_element(), result);
    return result;
}

Value XMLManager::clean(std::string_view text, bool parseLineBreaks) {
    if (text == "true" || text == "false") {
        return text == "true";
    }
    // Has no 0, so "007" and "0.5" stay texts, while "-0.5" begins with a minus and can become a
    // number.
    const std::string_view startOfNumber = "-123456789";
    if (!text.empty() && startOfNumber.find(text.front()) != std::string_view::npos) {
        // Keeps "1e5" and "3-4" as texts. "1.2.3" passes this test, and parseNumber decides.
        const bool looksLikeNumber = text.find_first_not_of("0123456789.", 1) == std::string_view::npos;
        const std::optional<double> number = looksLikeNumber ? parseNumber(text) : std::nullopt;
        return number ? Value(*number) : Value(text);
    }
    return parseLineBreaks ? StringUtils::replaceAll(std::string(text), "\\n", "\n") : std::string(text);
}

}  // namespace game
