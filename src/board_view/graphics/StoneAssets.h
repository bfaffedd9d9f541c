#pragma once

#include "assets/MissingPictures.h"
#include "board_view/graphics/ArmaturePool.h"
#include "board_view/graphics/StoneFriendManager.h"
#include "display/drawing/Image.h"
#include "platform/context/AppContext.h"

namespace game::match3 {
class Direction;
class StoneEffect;
class StoneType;
}  // namespace game::match3

namespace game::board_view {

/// The graphics of all boards, by name: from the loading of the first level until the game ends.
class StoneAssets : public Object {
public:
    /// Null while no StoneAssets exist.
    static StoneAssets* getInstance() { return context::AppContext::find<StoneAssets>(); }

    /// Reads the armature configurations. Throws std::runtime_error when a list is missing or broken, or names what the
    /// graphics lack.
    explicit StoneAssets(const Ref<animation::TarnFactory>& factory, bool isMobileCanvas = false);

    const Ref<GraphicsFactory>& graphics() const { return _graphics; }
    const Ref<ArmaturePool>& armatures() const { return _armatures; }
    StoneFriendManager& friends() { return _friends; }
    /// Never null: a missing picture is logged once, and the picture for missing ones stands for it.
    Ref<display::SceneryTexture> getTexture(std::string_view name) const {
        return _missing.replaceNull(_graphics->getTextureByName(name), name);
    }
    /// An image whose pivot is in its middle.
    Ref<display::Image> getImage(std::string_view name) const;

    /// The id of a stone's armature: "red", "red_effect_bomb".
    static std::string getName(const match3::StoneType* stoneType, const match3::StoneEffect* effect, int level);
    /// Whether a stone's armature plays: bonuses are animated, plain stones stand still.
    static bool needPlay(const match3::StoneEffect* effect);
    /// The id of an effect in the colour of a stone: "jewelExplosion_red".
    static std::string color(std::string_view assetId, const match3::StoneType* stoneType);
    /// The id of an armature that points in a direction: "arrow_LEFT".
    static std::string direction(std::string_view assetId, const match3::Direction* direction);

    /// The font of numbers on pieces; see BoardLook.
    std::string fontName;

private:
    assets::MissingPictures _missing;
    Ref<GraphicsFactory> _graphics;
    Ref<ArmaturePool> _armatures;
    StoneFriendManager _friends;
};

}  // namespace game::board_view
