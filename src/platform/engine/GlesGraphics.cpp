/*
 * Draws triangles to the screen or to a render texture, copies a texture through a shader, and
 * reads pixels back. Each of these jobs starts with aimAt, which binds the framebuffer and keeps
 * its size for the steps that follow. To draw, take then brings vertices and indices to the GPU,
 * use selects the shader and its uniforms, and drawTriangles draws what is bound. GL state stays
 * as the last step left it, so draw and blit set the colour mask, blending and stencil test
 * themselves.
 */
#include "platform/engine/GlesGraphics.h"

#include <GLES3/gl3.h>
#include <SDL_video.h>

#include "platform/engine/MeshRenderer.h"
#include "platform/engine/Screen.h"
#include "platform/engine/SystemMemory.h"

namespace game::engine {

namespace {

// Indexed by the blend factors' numbers in "SrcMode" and "DstMode".
constexpr GLenum BLEND_FACTORS[] = {GL_ZERO,
                                    GL_ONE,
                                    GL_DST_COLOR,
                                    GL_SRC_COLOR,
                                    GL_ONE_MINUS_DST_COLOR,
                                    GL_SRC_ALPHA,
                                    GL_ONE_MINUS_SRC_COLOR,
                                    GL_DST_ALPHA,
                                    GL_ONE_MINUS_DST_ALPHA,
                                    GL_SRC_ALPHA_SATURATE,
                                    GL_ONE_MINUS_SRC_ALPHA};

constexpr int STENCIL_EQUAL = 3;  // what "_StencilComp" calls it

// The table has the numbers 0 to 10; any other gives the fallback.
GLenum blendFactor(int number, GLenum fallback) {
    return number >= 0 && number < static_cast<int>(std::size(BLEND_FACTORS)) ? BLEND_FACTORS[number] : fallback;
}

// Widens a value to 16 floats, so that setUniform can read as many as the shader's type asks for.
// An int 3 becomes 3 and 15 zeros; a texture gives only zeros.
std::array<float, 16> numbers(const MaterialProperties::Value& value) {
    std::array<float, 16> result{};
    if (const int* number = std::get_if<int>(&value)) {
        result[0] = static_cast<float>(*number);
    } else if (const float* fraction = std::get_if<float>(&value)) {
        result[0] = *fraction;
    } else if (const Vec4* vector = std::get_if<Vec4>(&value)) {
        result = {vector->x, vector->y, vector->z, vector->w};
    } else if (const Matrix4* matrix = std::get_if<Matrix4>(&value)) {
        result = *matrix;
    }
    return result;
}

void setUniform(const Program::Uniform& uniform, const std::array<float, 16>& values) {
    switch (uniform.type) {
        case GL_FLOAT:
            glUniform1fv(uniform.location, 1, values.data());
            break;
        case GL_FLOAT_VEC2:
            glUniform2fv(uniform.location, 1, values.data());
            break;
        case GL_FLOAT_VEC4:
            glUniform4fv(uniform.location, 1, values.data());
            break;
        case GL_FLOAT_MAT4:
            glUniformMatrix4fv(uniform.location, 1, GL_FALSE, values.data());
            break;
    }
}

/// A texture's scale and offset for the shader. The offset keeps mirrored pictures within their edges.
Vec4 placeInTexture(Vec2 scale) {
    // A scale of -1 gets the offset 1, so coordinates from 0 to 1 run from 1 to 0 instead of down
    // to -1.
    return {scale.x, scale.y, scale.x < 0 ? -scale.x : 0, scale.y < 0 ? -scale.y : 0};
}

template <class T>
void fillBuffer(GLenum kind, const std::vector<T>& content) {
    glBufferData(kind, static_cast<GLsizeiptr>(content.size() * sizeof(T)), content.data(), GL_STREAM_DRAW);
}

const void* offsetOf(size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

// Needs the index buffer that take binds and the program that use selects. firstIndex counts
// indices, but GL wants bytes: index 6 starts at byte 24.
void drawTriangles(uint32_t firstIndex, uint32_t indexCount) {
    const SystemMemory uncounted;
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indexCount), GL_UNSIGNED_INT,
                   offsetOf(firstIndex * sizeof(uint32_t)));
}

/// Sets the material's blending and stencil test.
void setState(const Material& material, const MaterialProperties& own) {
    const auto property = [&](std::string_view name, int fallback) {
        return own.integer(name, material.intProperty(name, fallback));
    };
    glEnable(GL_BLEND);
    // The defaults, 1 and 10, mix colours that are already multiplied by alpha: source + target *
    // (1 - alpha).
    glBlendFunc(blendFactor(property("SrcMode", 1), GL_ONE),
                blendFactor(property("DstMode", 10), GL_ONE_MINUS_SRC_ALPHA));

    const bool writes = material.writesStencil();
    const bool compares = !writes && property("_StencilComp", 0) == STENCIL_EQUAL;
    const GLboolean colors = writes ? GL_FALSE : GL_TRUE;
    glColorMask(colors, colors, colors, colors);
    if (!writes && !compares) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    // A writer shows no colours, passes everywhere and puts its _MaskId into the stencil buffer. A
    // comparing material shows only where that number already is, and leaves it there.
    glStencilFunc(writes ? GL_ALWAYS : GL_EQUAL, property("_MaskId", 0), 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
}

/// OpenGL ES has no question for this, so only drivers with an extension of their own tell it.
int memoryMegabytes() {
    constexpr GLenum DEDICATED_KILOBYTES = 0x9047;
    GLint kilobytes = 0;
    if (SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info")) {
        glGetIntegerv(DEDICATED_KILOBYTES, &kilobytes);
    }
    return kilobytes / 1024;
}

}  // namespace

GlesGraphics::GlesGraphics(const Screen& screen, std::filesystem::path shaderFolder)
    : _screen(screen), _shaders(std::move(shaderFolder)) {
    // Bound here once for all drawing: it keeps the enabled attributes, and the attribute pointers
    // and index buffer that take sets.
    glGenVertexArrays(1, &_array);
    glBindVertexArray(_array);
    for (const GLuint attribute : {0, 1, 2}) {
        glEnableVertexAttribArray(attribute);
    }
    // The corners are bottom left, bottom right, top left and top right. Revision 1 differs from
    // the 0 of new buffers, so the first take uploads them.
    _whole.vertices = {{{0, 0}, {0, 0}, {}}, {{1, 0}, {1, 0}, {}}, {{0, 1}, {0, 1}, {}}, {{1, 1}, {1, 1}, {}}};
    _whole.indices = {2, 3, 1, 2, 1, 0};
    _whole.vertexRevision = _whole.indexRevision = 1;
}

GlesGraphics::~GlesGraphics() {
    // GL keeps a deleted program alive while it is current. The shaders are destroyed after this
    // body, so it lets go of the program first.
    glUseProgram(0);
    glDeleteVertexArrays(1, &_array);
}

GlesGraphics::Buffers::Buffers() {
    glGenBuffers(1, &vertices);
    glGenBuffers(1, &indices);
}

GlesGraphics::Buffers::~Buffers() {
    glDeleteBuffers(1, &vertices);
    glDeleteBuffers(1, &indices);
}

// Uploads only what has another revision than last time. The numbers alone decide, so different
// content needs a different one, also when two geometries take turns with the same buffers.
void GlesGraphics::Buffers::take(const Geometry& geometry) {
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    if (vertexRevision != geometry.vertexRevision) {
        fillBuffer(GL_ARRAY_BUFFER, geometry.vertices);
    }
    if (indexRevision != geometry.indexRevision) {
        fillBuffer(GL_ELEMENT_ARRAY_BUFFER, geometry.indices);
    }
    vertexRevision = geometry.vertexRevision;
    indexRevision = geometry.indexRevision;
    constexpr GLsizei STRIDE = sizeof(Vertex);
    // A pointer refers to the buffer that is bound at this moment, so all three are set again
    // whenever other buffers take over. Colours are normalized: 65535 reaches the shader as 1.
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, STRIDE, offsetOf(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, STRIDE, offsetOf(offsetof(Vertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_SHORT, GL_TRUE, STRIDE, offsetOf(offsetof(Vertex, color)));
}

/// False when the target is disposed.
bool GlesGraphics::aimAt(const RenderTexture* target) {
    // Set even if the target is disposed, because read sizes its blank picture by them.
    _width = target ? target->width() : _screen.width();
    _height = target ? target->height() : _screen.height();
    const uint32_t framebuffer = target ? _images.find(target).framebuffer : 0;
    // For a disposed target, find gives an image with framebuffer 0, which GL takes for the
    // screen. Without this check, the drawing would land there.
    if (target && !framebuffer) {
        return false;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, _width, _height);
    return true;
}

GraphicsDevice GlesGraphics::device() const {
    const auto text = [](GLenum name) {
        const GLubyte* value = glGetString(name);
        return std::string(value ? reinterpret_cast<const char*>(value) : "");
    };
    return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION), memoryMegabytes()};
}

void GlesGraphics::draw(const Geometry& geometry, const Camera& camera, const RenderTexture* target) {
    if (!aimAt(target)) {
        return;
    }
    const Vec4& clear = camera.clearColor;
    // The clear colour is multiplied by alpha like the rest: white at alpha 0.5 becomes 0.5 in all
    // four channels.
    glClearColor(clear.x * clear.w, clear.y * clear.w, clear.z * clear.w, clear.w);
    // glClear obeys the colour mask, which a stencil writer may have left switched off.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearStencil(camera.clearStencil);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);

    // Scales to GL's range of -1 to 1. With a half height of 5 and a target of 200 by 100 pixels,
    // y is 0.2 and x is 0.1, so the side edges are 10 units from the camera. The last two numbers
    // of the view bring the camera's position to 0.
    const float y = 1 / camera.halfHeight;
    const float x = y * static_cast<float>(_height) / static_cast<float>(_width);
    const Vec4 view{x, y, -camera.position.x * x, -camera.position.y * y};
    (target ? _sideBuffers : _screenBuffers).take(geometry);
    for (const DrawCall& call : geometry.calls) {
        setState(*call.material, *call.properties);
        use(call, call.material->mainTexture().get(), view);
        drawTriangles(call.firstIndex, call.indexCount);
    }
}

void GlesGraphics::blit(const Texture& source, const RenderTexture& target, const Material& material) {
    if (!aimAt(&target)) {
        return;
    }
    glDisable(GL_BLEND);
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    _wholeBuffers.take(_whole);
    const MaterialProperties none;
    // The tint is white, and the view maps the quad's 0 to 1 onto -1 to 1, which is the whole
    // target: 0 * 2 - 1 = -1 and 1 * 2 - 1 = 1.
    use({&material, &none, Vec4{1, 1, 1, 1}, 0, 0, 0, 0}, &source, {2, 2, -1, -1});
    drawTriangles(0, static_cast<uint32_t>(_whole.indices.size()));
}

/// Selects the draw call's shader and sets all uniforms that it asks for by name.
void GlesGraphics::use(const DrawCall& call, const Texture* mainTexture, const Vec4& view) {
    const Material& material = *call.material;
    const GlesImages::Image& mainImage = _images.find(mainTexture);
    // A copy, so that the extra keyword stays out of the material. STRAIGHT tells the shader that
    // the texture's colours aren't multiplied by alpha yet.
    ShaderStore::Keywords keywords = material.keywords();
    if (mainImage.isStraight) {
        keywords.insert("STRAIGHT");
    }
    const Program& program = _shaders.find(material.shader(), keywords);
    glUseProgram(program.handle);

    _given.set("_Color", call.tint);
    _given.set("_MainTexPlace", placeInTexture(material.mainTextureScale()));
    _given.set("_TargetSize", Vec4{static_cast<float>(_width), static_cast<float>(_height), 0, 0});
    _given.set("_View", view);
    for (const Program::Uniform& uniform : program.uniforms) {
        const MaterialProperties::Value* value = nullptr;
        // The first that knows the name wins: the draw call, then the material, then the values
        // given above.
        for (const MaterialProperties* properties : {call.properties, &material.properties(), &std::as_const(_given)}) {
            value = value ? value : properties->find(uniform.name);
        }
        if (uniform.unit < 0) {
            // A program keeps its uniforms between draws, so a missing value is set to zeros, or
            // an earlier draw's would stay.
            setUniform(uniform, value ? numbers(*value) : std::array<float, 16>{});
            continue;
        }
        const Ref<Texture>* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
        glUniform1i(uniform.location, uniform.unit);
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(uniform.unit));
        // The main texture comes from the caller, so that blit can put its source in place of the
        // material's. Any other sampler without a texture gets the white image.
        const bool isMain = uniform.name == "_MainTex";
        glBindTexture(GL_TEXTURE_2D, (isMain ? mainImage : _images.find(texture ? texture->get() : nullptr)).texture);
    }
    // Otherwise a later upload would bind its texture to whichever unit came last.
    glActiveTexture(GL_TEXTURE0);
}

Picture GlesGraphics::read(const RenderTexture* target) {
    const bool isThere = aimAt(target);
    Picture picture{_width, _height, std::vector<std::byte>(size_t{4} * _width * _height)};
    if (!isThere) {
        return picture;
    }
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    // Only render textures are converted back to straight colours; the screen's pixels are
    // returned as they are.
    if (target) {
        divideByAlpha(picture.pixels);
    }
    return picture;
}

}  // namespace game::engine
