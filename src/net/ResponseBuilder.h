#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::net {

/// Edits a reply in place, in chained calls. A builder is a handle on one map or list of the reply; using a list's
/// operation on a map, or the reverse, throws std::logic_error.
///
///     ResponseBuilder(reply).dictionary("builder").array("tasks").pushValue(task);
class ResponseBuilder {
public:
    /// Over a new map where none is given.
    explicit ResponseBuilder(Value root = {});

    // For maps. A field that is missing is created.

    ResponseBuilder dictionary(std::string_view name);
    ResponseBuilder object(std::string_view name) { return dictionary(name); }
    ResponseBuilder array(std::string_view name);
    ResponseBuilder& setValue(std::string_view name, Value value);
    const Value& getValue(std::string_view name) const { return _edited[name]; }
    ResponseBuilder& remove(std::string_view name);

    // For lists. Writing beyond the end pads the list with nulls.

    ResponseBuilder dictionaryAt(size_t index);
    ResponseBuilder arrayAt(size_t index);
    ResponseBuilder& pushValue(Value value);
    ResponseBuilder& pushValues(const ValueList& values);
    ResponseBuilder& setValueAt(size_t index, Value value);
    const Value& getValueAt(size_t index) const;

    /// The builder that made this one; the root's parent is the root.
    ResponseBuilder parent() const { return _parent ? *_parent : *this; }
    const Value& getRootDictionary() const { return _parent ? _parent->getRootDictionary() : _edited; }
    /// The edited map or list.
    const Value& getRealObject() const { return _edited; }
    std::string toString() const { return _edited.toText(); }

private:
    ResponseBuilder child(Value edited) const;
    void requireList(std::string_view operation) const;
    void requireMap(std::string_view insteadUse) const;

    Value _edited;
    std::shared_ptr<const ResponseBuilder> _parent;
};

}  // namespace game::net
