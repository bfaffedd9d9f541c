#pragma once

#include <optional>

#include "display/filters/FragmentFilterMode.h"
#include "display/filters/FragmentFilterSpace.h"
#include "display/filters/FrarmentFilterSprite.h"
#include "platform/engine/Texture.h"
#include "platform/geom/Rectangle.h"

namespace game::display {

class DisplayObject;

/// Draws its target into a picture, works on that in passes, and shows it in place of the target, below or above it.
///
/// Set it with DisplayObject::setFilter(). The picture is redrawn in each frame in which its target or the filter
/// changed. Filters within the target of another filter have no effect on that one's picture.
class FragmentFilter : public Object {
public:
    static constexpr int MIN_TEXTURE_SIZE = 64;    ///< pixels, each way
    static constexpr int MAX_TEXTURE_SIZE = 4096;  ///< larger pictures are drawn at a lower resolution

    // The layers of the scene's nodes. The screen shows only the first.
    static constexpr int LAYER_DEFAULT = 0;
    static constexpr int LAYER_HIDDEN = 1;
    static constexpr int LAYER_FRAGMENT = 2;  ///< for targets while their pictures are drawn

    /// The resolution is the number of picture pixels for each pixel of the target.
    FragmentFilter(int numPasses, float resolution);
    ~FragmentFilter() override;
    void construct() override;

    /// Restores the target's unfiltered look. The filter can't be used again.
    void dispose() override;

    /// Called by DisplayObject::setFilter().
    void setTarget(DisplayObject* target);
    DisplayObject* target() const { return _target; }

    /// Called by the stage in each frame, after layout.
    void render();

    /// One of FragmentFilterMode.
    const std::string& mode() const { return _mode; }
    void setMode(std::string_view mode) { change(_mode, std::string(mode)); }
    /// One of FragmentFilterSpace.
    const std::string& space() const { return _space; }
    void setSpace(std::string_view space) { change(_space, std::string(space)); }
    /// Moves the picture away from the target.
    float offsetX() const { return _offset.x; }
    void setOffsetX(float x) { change(_offset.x, x); }
    float offsetY() const { return _offset.y; }
    void setOffsetY(float y) { change(_offset.y, y); }
    float resolution() const { return _resolution; }
    void setResolution(float resolution) { change(_resolution, resolution); }
    /// The margin around the target into which the passes may spread.
    float marginX() const { return _margin.x; }
    void setMarginX(float margin) { change(_margin.x, margin); }
    float marginY() const { return _margin.y; }
    void setMarginY(float margin) { change(_margin.y, margin); }

protected:
    /// The material that all passes draw with. Without one, the picture stays as the target was drawn.
    virtual Ref<engine::Material> initMaterial() { return nullptr; }
    /// Sets the material up for one pass.
    virtual void activate(int /*pass*/, const engine::Texture& /*target*/) {}

    int numPasses() const { return _numPasses; }
    void setNumPasses(int count) { change(_numPasses, count); }
    const Ref<engine::Material>& material() const { return _material; }

    /// Forces the picture to be redrawn.
    void invalidate() { _shown.reset(); }

private:
    /// What a picture depends on besides the filter's own settings.
    struct Source {
        uint32_t content;   // the target's content revision
        uint64_t textures;  // the global count of texture changes
        int stageWidth;
        int stageHeight;

        bool operator==(const Source&) const = default;
    };

    /// The area of the stage that the picture covers, and its size in pixels.
    struct Section {
        Rectangle bounds;
        int width;
        int height;
    };

    template <class T>
    void change(T& field, T value) {
        if (field != value) {
            field = std::move(value);
            invalidate();
        }
    }

    Source currentSource() const;
    float targetScale() const;
    std::optional<Section> calculateSection() const;
    int targetMask() const;
    void makePicture(const Section& section);
    void drawTarget(const Section& section, const Ref<engine::RenderTexture>& picture) const;
    void disposeTexture();

    DisplayObject* _target = nullptr;
    std::unique_ptr<FrarmentFilterSprite> _sprite;  // null once disposed
    Ref<engine::Material> _material;
    Ref<engine::RenderTexture> _texture;
    std::string _mode{FragmentFilterMode::REPLACE};
    std::string _space{FragmentFilterSpace::PARENT};
    Point _offset;
    Point _margin;
    float _resolution;
    int _numPasses;
    std::optional<Source> _shown;  // the state from which the picture was last drawn
};

}  // namespace game::display
