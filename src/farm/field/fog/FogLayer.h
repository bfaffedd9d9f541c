#pragma once

#include "display/tree/BaseLayer.h"
#include "farm/field/fog/FogSprite.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::farm {

/// Darkens the land that no opened zone covers. When zones open, a new fog fades in over the old one.
class FogLayer : public display::BaseLayer {
public:
    FogLayer(float fieldWidth, float fieldHeight)
        : BaseLayer("fog"), _fieldWidth(fieldWidth), _fieldHeight(fieldHeight) {}
    void dispose() override;

    /// Shows the fog of the zones that are open now, and follows their changes from here on.
    void revealInitalZones();
    /// Null before revealInitalZones().
    const Ref<FogSprite>& currentFog() const { return _currentFog; }

private:
    void createFog();
    void onZonesChanged(events::Event& event);
    void destroyPrevFog();

    float _fieldWidth;
    float _fieldHeight;
    Ref<FogSprite> _currentFog;
    Ref<FogSprite> _prevFog;
    Hold _hearingZones;
};

}  // namespace game::farm
