#pragma once

#include <map>

#include "display/tree/Stage.h"
#include "platform/engine/Camera.h"
#include "platform/tween/Juggler.h"

namespace game::display {

class DynamicBitmapFont;
class IBitmapFont;
class StatsDisplay;

/// The display list as a whole: one at a time, from the start of the game or its restart to the next.
class Scenery : public EventDispatcher {
public:
    static constexpr std::string_view SHADER_MASK = "Scenery/Mask";
    static constexpr std::string_view SHADER_BACKGROUND = "Scenery/Background";
    static constexpr std::string_view SHADER_NORMAL = "Scenery/Sprite";
    static constexpr std::string_view SHADER_FONT_NORMAL = "Scenery/Sprite";
    static constexpr std::string_view SHADER_FONT_SDF = "Scenery/SDFFont";
    static constexpr std::string_view SHADER_FONT_SDF_SHADOW = "Scenery/SDFFontShadow";
    static constexpr std::string_view SHADER_FONT_DYNAMIC = "Scenery/DynamicFont";
    static constexpr std::string_view SHADER_FONT_DYNAMIC_OUTLINE = "Scenery/DynamicFontOutline";
    static constexpr std::string_view SHADER_FONT_DYNAMIC_SHADOW = "Scenery/DynamicFontShadow";

    inline static Scenery* current = nullptr;  ///< null while no Scenery exists

    /// Throws std::logic_error if another Scenery exists.
    explicit Scenery(Ref<DisplayObjectContainer> root);
    ~Scenery() override;
    void construct() override;
    void dispose() override;

    const Ref<Stage>& stage() const { return _stage; }
    /// The game's own content, the first child of the stage.
    const Ref<DisplayObjectContainer>& root() const { return _root; }

    tween::Juggler juggler;
    float globalTimeScale = 1;  ///< how fast the time of the juggler and of the tweens runs

    /// All fonts that texts can name. TextField has the operations.
    std::map<std::string, Ref<IBitmapFont>, std::less<>> bitmapFonts;

    /// Does the stage's late pass now.
    void render();

    /// Clears the fallback font's glyph cache; called when the language changes.
    void resetDynamicFont();

    /// The frame rate and the memory in use, in the stage's top left corner.
    bool showStats() const { return _statsDisplay != nullptr; }
    void setShowStats(bool show);
    /// Shows the statistics at a position given by HAlign and VAlign values. A scale of -1 fits the screen.
    void showStatsAt(std::string_view hAlign, std::string_view vAlign, float scale = -1);

    /// The camera of fragment filters: it sees only the layer that they move their targets to, and draws when asked.
    engine::Camera& getFragmentFilterCamera();

    /// Whether the graphics take any of the compressed formats.
    static bool isAtfSupported();
    /// By a compressed texture's format code: 0 DXT5, 1 PVRTC, 2 ETC1, 3 ETC2.
    static bool isATFGPUFormatSupported(int format);

private:
    Ref<Stage> _stage;
    Ref<DisplayObjectContainer> _root;
    Ref<DynamicBitmapFont> _fallbackFont;  // draws the texts whose own font lacks one of their characters
    Ref<StatsDisplay> _statsDisplay;       // null while it isn't shown
    std::unique_ptr<engine::Camera> _fragmentCamera;
};

}  // namespace game::display
