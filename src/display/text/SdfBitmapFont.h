#pragma once

#include "display/text/BitmapFont.h"
#include "platform/tween/IAnimatable.h"

namespace game::display {

/// A bitmap font whose picture holds the distances to the letters' edges: they stay sharp in every size, and can glow
/// or throw a shadow. How soft an edge is drawn depends on how large the text is on the screen, so the font follows the
/// scale of the fields that it draws.
class SdfBitmapFont : public BitmapFont, public tween::IAnimatable {
public:
    using BitmapFont::BitmapFont;
    void construct() override;
    void dispose() override;

    void addManagedTextfield(TextField* field) override { _objects.push_back({field}); }
    void removeManagedTextfield(TextField* field) override;
    void updateMaterialForTextfield(TextField& field) override;
    void applyStyle(TextField& field) override;

    void advanceTime(float time) override;

protected:
    float getXAdvanceFromStyle(const std::optional<TextStyle>& style) const override;

private:
    struct Drawn {
        TextField* field;
        float lastScale = 0;
    };

    float outline() const { return *description().outline; }

    Ref<MaterialManager> _shadowMaterialManager;
    std::vector<Drawn> _objects;
};

}  // namespace game::display
