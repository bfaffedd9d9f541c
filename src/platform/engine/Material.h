// A shader, by name, and its properties.
#pragma once

#include <array>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/base/Object.h"
#include "platform/engine/Texture.h"

namespace game::engine {

using Matrix4 = std::array<float, 16>;  ///< column by column

/// A small map of values by property name. Compared by content.
class MaterialProperties {
public:
    using Value = std::variant<int, float, Vec4, Matrix4, Ref<Texture>>;

    void set(std::string_view name, Value value);
    const Value* find(std::string_view name) const;
    int integer(std::string_view name, int fallback) const;
    bool empty() const { return _values.empty(); }
    auto begin() const { return _values.begin(); }
    auto end() const { return _values.end(); }

    friend bool operator==(const MaterialProperties&, const MaterialProperties&) = default;

private:
    std::vector<std::pair<std::string, Value>> _values;  // sorted by name
};

/// Four properties steer the drawing itself, all integers: "SrcMode" and "DstMode" are the blend factors (one and one
/// minus source alpha when absent), "_StencilComp" 3 draws only where the stencil equals "_MaskId", and the mask shader
/// writes "_MaskId" where its picture isn't clear. The others are uniforms of the shader. "PixelSnap" 1 puts the
/// vertices on whole pixels.
class Material : public Object {
public:
    explicit Material(std::string_view shaderName) { setShader(shaderName); }

    /// A new material with everything that this one has now.
    Ref<Material> copy() const;

    const std::string& shader() const { return _shader; }
    void setShader(std::string_view name);

    void set(std::string_view property, MaterialProperties::Value value);
    const MaterialProperties& properties() const { return _properties; }
    int intProperty(std::string_view name, int fallback) const { return _properties.integer(name, fallback); }

    /// Null is drawn as white.
    const Ref<Texture>& mainTexture() const { return _mainTexture; }
    void setMainTexture(Ref<Texture> texture);
    Vec2 mainTextureScale() const { return _mainTextureScale; }
    void setMainTextureScale(Vec2 scale);

    /// Variants of a shader are chosen by keywords, such as "GRAYSCALE".
    void setKeyword(std::string_view keyword, bool enabled);
    const std::set<std::string, std::less<>>& keywords() const { return _keywords; }

    /// The mask shader draws into the stencil and leaves the picture alone.
    bool writesStencil() const { return _writesStencil; }
    /// The outline shader reads a glyph's place in its texture from the vertex colours. There a renderer's tint goes
    /// along as the property "_Color", and splits draw calls.
    bool tintsVertices() const { return _tintsVertices; }

private:
    std::string _shader;
    bool _writesStencil = false;
    bool _tintsVertices = true;
    MaterialProperties _properties;
    Ref<Texture> _mainTexture;
    Vec2 _mainTextureScale{1, 1};
    std::set<std::string, std::less<>> _keywords;
};

}  // namespace game::engine
