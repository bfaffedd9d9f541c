#pragma once

#include "platform/engine/Texture.h"

namespace game::display {

/// A picture held by the graphics, with its alpha where that is a picture of its own, and the number of its users.
class NativeTextureWrapper : public Object {
public:
    /// Counts one more user of the picture. All users of one picture share one wrapper, with the alpha that the first
    /// of them gave. A missing picture is black.
    static Ref<NativeTextureWrapper> getTextureWrapper(Ref<engine::Texture> mainTex,
                                                       Ref<engine::Texture> alphaTex = nullptr);

    /// Gives all pictures back, however many use them. For a restart.
    static void destroyAllTextures();

    ~NativeTextureWrapper() override;

    /// Ends one use; the last one gives the picture back.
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
