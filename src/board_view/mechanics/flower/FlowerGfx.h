#pragma once

#include <vector>

#include "board_view/gfx/ArmatureGfx.h"

namespace game::match3 {
class StoneType;
struct FlowerColorsData;
}  // namespace game::match3

namespace game::board_view {

/// A flower: a pot whose slots hold one petal armature for each colour that it still asks for. The petals are hidden
/// until the flower unfolds.
class FlowerGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone& stone) override { _stone = &stone; }
    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    /// Shows the petals after a delay in seconds. Does nothing if they are shown already.
    void unfold(const match3::GameStone& stone, float delay);
    /// Lets one petal spin.
    float playEffect(std::string_view nameEffect) override;

    /// Notes the petals whose slots the stone has filled since the last hit.
    void explodeUpdate(const match3::GameStone& stone) override;
    void setFlyEffects(std::span<const match3::FlyToPanelData> flyEffects) override;
    /// Removes those petals one after the other, and the pot with the last one.
    void explode() override;
    float explodeDuration() const override { return 0.001F; }
    float destroyPause() const override;
    bool needSetCurrentLevel() const override { return false; }

    StoneSubLayer defaultLayer() const override { return StoneSubLayer::Flower; }
    bool isConstantLayer() const override { return false; }

    /// The animations of the petals that are seen, in the order of their slots.
    std::vector<std::string> shownPetals() const;

private:
    struct Petal {
        enum class State { Growing, Collected, Gone };

        /// The petal's slot in the stone's FlowerColorsData.
        int index;
        std::string gfxName;
        /// The petal's armature, which plays on for a moment when the petal is gone.
        ArmaturePoolObject armature;
        State state = State::Growing;
    };

    using Colors = std::vector<const match3::StoneType*>;

    bool showsColorsOf(const match3::GameStone& stone) const;
    void createPetals();
    void showPetals(std::string_view animId);
    /// The petal plays the animation with this ending, and then idles if it still grows.
    float playPetal(Petal& petal, std::string_view animId);
    int count(Petal::State state) const;
    void explodeAnimation();
    void destroyAnimation();

    const match3::GameStone* _stone = nullptr;
    /// The colours for which the petals were made.
    const match3::FlowerColorsData* _flowerColors = nullptr;
    Colors _colors;
    std::string _gfxName;
    std::vector<Petal> _petals;
    /// "_" and the index of each petal that has gone; names the pot's animation for that state.
    std::string _postfix;
    bool _isUnfolded = false;
    bool _flowerFly = false;
};

}  // namespace game::board_view
