#pragma once

#include "platform/engine/Texture.h"

namespace game::display {

/// A GPU texture, its separate alpha texture if it has one, and its use count.
class NativeTextureWrapper : public Object {
public:
    /// Counts one more user of the picture. All users of one picture share one wrapper, with the alpha that the first
    /// of them gave. A missing picture is black.
    static Ref<NativeTextureWrapper> getTextureWrapper(Ref<engine::Texture> mainTex,
                                                       Ref<engine::Texture> alphaTex = nullptr);

    /// Frees all textures regardless of their use counts, for a restart.
    static void destroyAllTextures();

    ~NativeTextureWrapper() override;

    /// Releases one use; the last one frees the texture.
    void dispose() override;

    bool flipY = false;  ///< the first row of the data is the top one

    const Ref<engine::Texture>& mainTex() const { return _mainTex; }
    const Ref<engine::Texture>& alphaTex() const { return _alphaTex; }
    int useCount() const { return _useCount; }

private:
    void release();

    Ref<engine::Texture> _mainTex;
    Ref<engine::Texture> _alphaTex;
    int _useCount = 0;
};

}  // namespace game::display
