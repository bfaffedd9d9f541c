// Shaders by name, compiled when they are first drawn with.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game::engine {

/// A linked shader program.
struct Program {
    struct Uniform {
        std::string name;
        int location;
        uint32_t type;
        int unit;  ///< texture unit; -1 for numeric uniforms
    };

    uint32_t handle = 0;
    std::vector<Uniform> uniforms;
};

/// The source of "Scenery/Sprite" is Scenery/Sprite.frag in the store's folder. In front of it come the keywords, each
/// defined, and Common.glsl. Common.vert goes with all that have no .vert of their own.
///
/// A shader that is missing or doesn't compile is reported once; a plain picture stands in for it.
class ShaderStore {
public:
    using Keywords = std::set<std::string, std::less<>>;

    explicit ShaderStore(std::filesystem::path folder) : _folder(std::move(folder)) {}
    ~ShaderStore();
    ShaderStore(const ShaderStore&) = delete;
    ShaderStore& operator=(const ShaderStore&) = delete;

    const Program& find(std::string_view name, const Keywords& keywords);

private:
    Program build(const std::string& name, const Keywords& keywords) const;

    std::filesystem::path _folder;
    std::map<std::string, std::map<Keywords, Program>, std::less<>> _programs;
};

}  // namespace game::engine
