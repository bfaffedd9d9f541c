/*
 * Builds OpenGL ES programs from source files on demand and keeps them until the store goes.
 * find() looks up a name and then its keyword set, and calls build() only on a miss. build() puts
 * the sources together and link() compiles them, throwing the driver's message on failure. build()
 * catches that and links the plain sources instead. All of this needs a current GL context.
 */
#include "platform/engine/ShaderStore.h"

#include <GLES3/gl3.h>

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "platform/base/Log.h"

namespace game::engine {

namespace {

constexpr std::string_view VERSION = "#version 300 es\n";

constexpr std::string_view PLAIN_VERTEX = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 color;
uniform vec4 _View;
uniform vec4 _MainTexPlace;
out vec2 uv;
out vec4 tint;
void main() {
    uv = place * _MainTexPlace.xy + _MainTexPlace.zw;
    tint = color;
    gl_Position = vec4(position * _View.xy + _View.zw, 0.0, 1.0);
}
)";

// The tint's color is multiplied by its alpha first: (1, 0.5, 0, 0.5) becomes (0.5, 0.25, 0, 0.5).
constexpr std::string_view PLAIN_FRAGMENT = R"(
precision mediump float;
uniform sampler2D _MainTex;
in highp vec2 uv;
in vec4 tint;
out vec4 result;
void main() {
    result = texture(_MainTex, uv) * vec4(tint.rgb * tint.a, tint.a);
}
)";

std::string read(const std::filesystem::path& file) {
    const std::ifstream stream(file, std::ios::binary);
    if (!stream) {
        throw std::runtime_error(fmt::format("{} can't be read", file.string()));
    }
    std::ostringstream text;
    text << stream.rdbuf();
    return std::move(text).str();
}

/// Deletes a driver's object unless it is let go.
struct Shader {
    explicit Shader(GLenum kind) : handle(glCreateShader(kind)) {}
    // While a shader is attached to a program, this only marks it for deletion, so link() may
    // return a program whose Shader objects are gone.
    ~Shader() { glDeleteShader(handle); }
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    void compile(const std::string& source) const {
        const char* text = source.c_str();
        glShaderSource(handle, 1, &text, nullptr);
        glCompileShader(handle);
        GLint compiled = 0;
        glGetShaderiv(handle, GL_COMPILE_STATUS, &compiled);
        if (!compiled) {
            // Zeroed, so that the message is a valid, empty string even if the driver writes
            // nothing.
            std::array<char, 1024> reason{};
            glGetShaderInfoLog(handle, reason.size(), nullptr, reason.data());
            throw std::runtime_error(reason.data());
        }
    }

    GLuint handle;
};

/// Pictures get a unit each, in the order in which they are found.
std::vector<Program::Uniform> uniformsOf(GLuint program) {
    std::vector<Program::Uniform> uniforms;
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    int units = 0;
    for (GLint i = 0; i < count; ++i) {
        std::array<char, 128> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, static_cast<GLuint>(i), name.size(), nullptr, &size, &type, name.data());
        // Only samplers advance the counter: a vec4 between two samplers gives the units 0, -1, 1.
        const int unit = type == GL_SAMPLER_2D ? units++ : -1;
        uniforms.push_back({name.data(), glGetUniformLocation(program, name.data()), type, unit});
    }
    return uniforms;
}

Program link(const std::string& vertexSource, const std::string& fragmentSource) {
    const Shader vertex(GL_VERTEX_SHADER);
    const Shader fragment(GL_FRAGMENT_SHADER);
    // Compiling comes before glCreateProgram(), so an exception here leaves no program behind.
    vertex.compile(vertexSource);
    fragment.compile(fragmentSource);
    const GLuint handle = glCreateProgram();
    glAttachShader(handle, vertex.handle);
    glAttachShader(handle, fragment.handle);
    glLinkProgram(handle);
    GLint linked = 0;
    glGetProgramiv(handle, GL_LINK_STATUS, &linked);
    if (!linked) {
        std::array<char, 1024> reason{};
        glGetProgramInfoLog(handle, reason.size(), nullptr, reason.data());
        // No Program owns the handle yet, so it must be deleted before the throw.
        glDeleteProgram(handle);
        throw std::runtime_error(reason.data());
    }
    return {handle, uniformsOf(handle)};
}

}  // namespace

ShaderStore::~ShaderStore() {
    // The programs are plain handles without a destructor, so each variant is deleted here.
    for (const auto& [name, variants] : _programs) {
        for (const auto& [keywords, program] : variants) {
            glDeleteProgram(program.handle);
        }
    }
}

const Program& ShaderStore::find(std::string_view name, const Keywords& keywords) {
    auto variants = _programs.find(name);
    if (variants == _programs.end()) {
        variants = _programs.emplace(name, std::map<Keywords, Program>()).first;
    }
    auto program = variants->second.find(keywords);
    if (program == variants->second.end()) {
        program = variants->second.emplace(keywords, build(variants->first, keywords)).first;
    }
    return program->second;
}

Program ShaderStore::build(const std::string& name, const Keywords& keywords) const {
    // GLSL wants the version line before everything else, so the keywords follow it.
    std::string start(VERSION);
    for (const std::string& keyword : keywords) {
        start += fmt::format("#define {}\n", keyword);
    }
    try {
        const std::filesystem::path own = _folder / (name + ".vert");
        const std::string vertex = read(std::filesystem::exists(own) ? own : _folder / "Common.vert");
        // The #line directive restarts the count, so that the driver's messages give line numbers
        // within the .frag file. Common.glsl must end with a line break, because a directive needs
        // a line of its own.
        const std::string fragment = read(_folder / "Common.glsl") + "#line 1\n" + read(_folder / (name + ".frag"));
        return link(start + vertex, start + fragment);
    } catch (const std::exception& error) {
        log::error("the shader \"{}\" can't be used, a plain one stands in for it: {}", name, error.what());
        return link(std::string(VERSION).append(PLAIN_VERTEX), std::string(VERSION).append(PLAIN_FRAGMENT));
    }
}

}  // namespace game::engine
