/*
 * Tracks which back end is in use and sends camera drawing and blits to it; creating a back end
 * selects it.
 */
#include "platform/engine/Graphics.h"

#include "platform/engine/DrawList.h"
#include "platform/engine/RecordingGraphics.h"

namespace game::engine {

Graphics*& Graphics::inUse() {
    static Graphics* graphics = nullptr;
    return graphics;
}

Graphics& Graphics::current() {
    if (!inUse()) {
        static RecordingGraphics standIn;
        // Needed besides the constructor: the static object is built once, but may have to step in
        // again after a later back end has gone.
        inUse() = &standIn;
    }
    return *inUse();
}

Graphics::Graphics() {
    inUse() = this;
}

Graphics::~Graphics() {
    // An older back end that ends must not unseat a newer one.
    if (inUse() == this) {
        inUse() = nullptr;
    }
}

void Camera::render() const {
    Graphics::current().draw(DrawList::current().screen(cullingMask), *this, nullptr);
}

void Camera::renderInto(const Ref<RenderTexture>& target) const {
    Graphics::current().draw(DrawList::current().picture(cullingMask), *this, target.get());
}

void blit(const Ref<Texture>& source, const Ref<RenderTexture>& target, const Ref<Material>& material) {
    Graphics::current().blit(*source, *target, *material);
}

}  // namespace game::engine
