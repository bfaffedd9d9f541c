/*
 * Walks down a reply and edits it on the way. Each step into a field or item first makes sure that
 * a map or list is stored there, then returns a new builder for it that remembers the one it came
 * from. Setters return the same builder, so further calls in the chain stay on the same level.
 */
#include "net/ResponseBuilder.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::net {

namespace {

// Null gives a new map, but any other value that is not a map throws, so existing data is not
// overwritten by a wrong path.
Value mapToEdit(Value stored) {
    if (!stored.isNull() && !stored.isMap()) {
        throw std::logic_error("ResponseBuilder: the stored value is not a map");
    }
    return stored.isMap() ? stored : Value::map();
}

// Unlike mapToEdit, this does not throw: a stored value of another type is dropped for an empty
// list.
Value listToEdit(Value stored) {
    return stored.isList() ? stored : Value::list();
}

}  // namespace

ResponseBuilder::ResponseBuilder(Value root) : _edited(mapToEdit(root)) {}

ResponseBuilder ResponseBuilder::child(Value edited) const {
    ResponseBuilder builder = *this;
    builder._edited = std::move(edited);
    // The parent is a copy on the heap, so it outlives the temporary builders of a chained call.
    builder._parent = std::make_shared<ResponseBuilder>(*this);
    return builder;
}

void ResponseBuilder::requireList(std::string_view operation) const {
    if (!_edited.isList()) {
        throw std::logic_error(fmt::format("{}() can be used only in ResponseBuilderArray", operation));
    }
}

void ResponseBuilder::requireMap(std::string_view insteadUse) const {
    if (!_edited.isMap()) {
        throw std::logic_error(fmt::format("in ResponseBuilderArray use {}()", insteadUse));
    }
}

ResponseBuilder ResponseBuilder::dictionary(std::string_view name) {
    requireMap("dictionaryAt");
    // Written back because mapToEdit may have made a new map; the child is then taken from the
    // stored field, not from that temporary value.
    setValue(name, mapToEdit(_edited.edit(name)));
    return child(_edited.edit(name));
}

ResponseBuilder ResponseBuilder::array(std::string_view name) {
    requireMap("arrayAt");
    setValue(name, listToEdit(_edited.edit(name)));
    return child(_edited.edit(name));
}

ResponseBuilder& ResponseBuilder::setValue(std::string_view name, Value value) {
    requireMap("setValueAt");
    _edited.set(name, std::move(value));
    return *this;
}

ResponseBuilder& ResponseBuilder::remove(std::string_view name) {
    _edited.remove(name);
    return *this;
}

ResponseBuilder ResponseBuilder::dictionaryAt(size_t index) {
    requireList("dictionaryAt");
    setValueAt(index, mapToEdit(_edited.edit(index)));
    return child(_edited.edit(index));
}

ResponseBuilder ResponseBuilder::arrayAt(size_t index) {
    requireList("arrayAt");
    setValueAt(index, listToEdit(_edited.edit(index)));
    return child(_edited.edit(index));
}

ResponseBuilder& ResponseBuilder::pushValue(Value value) {
    requireList("pushValue");
    _edited.append(std::move(value));
    return *this;
}

ResponseBuilder& ResponseBuilder::pushValues(const ValueList& values) {
    requireList("pushValues");
    for (const Value& value : ValueList(values)) {  // a copy, because `values` may be the edited list itself
        _edited.append(value);
    }
    return *this;
}

ResponseBuilder& ResponseBuilder::setValueAt(size_t index, Value value) {
    requireList("setValueAt");
    ValueList& items = _edited.editItems();
    // Grows the list but never shortens it: writing index 4 of a list of 2 makes it 5 long, with
    // nulls at 2 and 3.
    items.resize(std::max(items.size(), index + 1));
    items[index] = std::move(value);
    return *this;
}

const Value& ResponseBuilder::getValueAt(size_t index) const {
    requireList("getValueAt");
    return _edited[index];
}

}  // namespace game::net
