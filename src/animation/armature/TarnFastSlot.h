#pragma once

#include "animation/armature/FastSlot.h"
#include "display/tree/Sprite.h"

namespace game::animation {

/// A slot whose displays are display objects in the armature's sprite. Those that aren't shown stay there, inactive.
class TarnFastSlot : public FastSlot {
public:
    TarnFastSlot(FastArmature& armature, const FastBone& parent, const SlotData& data, display::Sprite& container)
        : FastSlot(armature, parent, data), _container(container) {}

    Ref<display::DisplayObject> display() const override { return current().object; }
    void setDisplay(const Ref<display::DisplayObject>& display) override;
    FastArmature* armatureAt(int displayIndex) const override { return at(displayIndex).armature.get(); }

    void moveToTop() override;
    void disposeDisplays() override;

protected:
    int displayCount() const override { return static_cast<int>(_displays.size()); }
    bool hasDisplay(size_t index) const override { return index < _displays.size() && _displays[index].object; }
    void buildDisplay(size_t index) override;
    void showDisplay(bool shown) override;
    void updateTransform() override;
    void updateColor() override;

private:
    struct Display {
        Ref<display::DisplayObject> object;
        Ref<FastArmature> armature;  ///< the child armature that this display belongs to; null for other displays
    };

    const Display& at(int displayIndex) const;
    const Display& current() const { return at(displayIndex()); }
    void put(size_t index, Display display, int place);

    display::Sprite& _container;
    std::vector<Display> _displays;
};

}  // namespace game::animation
