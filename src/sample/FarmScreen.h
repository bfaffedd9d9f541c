#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/text/TextField.h"
#include "display/textures/PDParticleSystem.h"
#include "display/textures/TextureAtlas.h"
#include "display/tree/IAnimatable.h"
#include "display/tree/Sprite.h"

namespace game::sample {

/// A morning on the farm, to see what screens are made of: each thing on it takes a few lines. The button brings the
/// harvest in.
class FarmScreen : public display::Sprite, public display::IAnimatable {
public:
    static constexpr float WIDTH = 950;
    static constexpr float HEIGHT = 640;

    /// Throws std::runtime_error when its pictures are missing.
    void construct() override;

    void advanceTime(float time) override;

    int coins() const { return _coins; }

private:
    // From the back to the front
    void addSky();
    void addHills();
    void addBuildings();
    void addAnimals();
    void addField();
    void addBubble();
    void addButterfly(float x, float y, uint32_t color);
    void addPollen();
    void addFarmer();
    void addPurse();
    void addOrders();
    void addHarvest();

    Ref<display::Image> picture(std::string_view name) const;
    /// Adds a picture with its middle at a point, or with its foot there.
    Ref<display::Image> put(std::string_view name, float x, float y, float scale = 1);
    Ref<display::Image> stand(std::string_view name, float x, float y, float scale = 1);
    Ref<display::PDParticleSystem> addParticles(std::string_view name, float x, float y);
    /// A frame of wood that takes any size.
    void addPanel(std::string_view name, const Rectangle& place);
    Ref<display::TextField> addText(std::string_view text, const Rectangle& place, float size,
                                    uint32_t color = 0xFFFFFF);

    void drawWheat();
    void harvest(display::Event& event);
    void earn();

    Ref<display::TextureAtlas> _pictures;
    std::array<Ref<display::QuadBatch>, 3> _wheat;  // a row each
    Ref<display::Image> _stalk;                     // what the rows are made of
    Ref<display::Sprite> _ready;                    // a bubble that says so when the wheat is ripe
    Ref<display::PDParticleSystem> _sparks;
    Ref<display::Image> _coin;
    Ref<display::TextField> _purse;
    int _coins = 1250;
    float _time = 0;
    float _growth = 1;  // of the wheat, from 0 to 1
};

}  // namespace game::sample
