/*
 * Holds a shader's name with its properties, texture and keywords, and has the draw list rebuilt
 * when a change of shader alters how tints reach the vertices.
 */
#include "platform/engine/Material.h"

#include "platform/engine/DrawList.h"

namespace game::engine {

void MaterialProperties::set(std::string_view name, Value value) {
    // Keeping the names sorted makes equality independent of the order of setting: "a" then "b"
    // equals "b" then "a".
    const auto at =
        std::ranges::lower_bound(_values, name, {}, [](const auto& entry) { return std::string_view(entry.first); });
    if (at != _values.end() && at->first == name) {
        at->second = std::move(value);
    } else {
        _values.emplace(at, name, std::move(value));
    }
}

const MaterialProperties::Value* MaterialProperties::find(std::string_view name) const {
    const auto at = std::ranges::find(_values, name, [](const auto& entry) { return std::string_view(entry.first); });
    return at == _values.end() ? nullptr : &at->second;
}

// The type must match: a property stored as the float 1 yields the fallback, as does a missing
// one.
int MaterialProperties::integer(std::string_view name, int fallback) const {
    const Value* value = find(name);
    const int* number = value ? std::get_if<int>(value) : nullptr;
    return number ? *number : fallback;
}

// The constructor derives the shader flags from the name, so they aren't copied here. Later
// property changes to either material leave the other alone.
Ref<Material> Material::copy() const {
    Ref<Material> twin = make<Material>(_shader);
    twin->_properties = _properties;
    twin->_mainTexture = _mainTexture;
    twin->_mainTextureScale = _mainTextureScale;
    twin->_keywords = _keywords;
    return twin;
}

void Material::setShader(std::string_view name) {
    _shader = name;
    _writesStencil = name == "Scenery/Mask";
    const bool tintsVertices = name != "Scenery/DynamicFontOutline";
    // Tints are baked into vertices except for the outline shader, so switching to or from it
    // needs a rebuild; other shader changes don't.
    if (tintsVertices != _tintsVertices) {
        _tintsVertices = tintsVertices;
        DrawList::current().rebuild();
    }
}

void Material::set(std::string_view property, MaterialProperties::Value value) {
    _properties.set(property, std::move(value));
}

void Material::setMainTexture(Ref<Texture> texture) {
    _mainTexture = std::move(texture);
}

void Material::setMainTextureScale(Vec2 scale) {
    _mainTextureScale = scale;
}

void Material::setKeyword(std::string_view keyword, bool enabled) {
    if (enabled) {
        _keywords.emplace(keyword);
    } else if (const auto at = _keywords.find(keyword); at != _keywords.end()) {
        _keywords.erase(at);
    }
}

}  // namespace game::engine
