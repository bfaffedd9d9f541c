#pragma once

#include <optional>

#include "farm/field/buildings/DovizUdivBuilding.h"

namespace game::farm {

class StyleChangingBlink;

/// A decoration, which has styles in place of levels. A tap opens the style chooser. The style that the player is
/// trying is written into the record, and reaches the server when the choice is completed.
class DiderDecor : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    void dispose() override;

    void onClicked() override;
    void tick() override;
    void change() override;
    bool isDecor() const override { return true; }
    /// Finishes the construction without the scaffold's fall and the camera's scene.
    void finishBuild() override;
    /// Zooms out until its whole group fits.
    bool scrollToBuilding() override;

    virtual const std::vector<BuildingStyle>& getAvailableStyles() const { return info().availableStyles; }
    bool isStyleChoosing() const { return _isStyleChoosing; }
    void setStyleChoosing(bool isChoosing);
    void beginChoosingStyle();
    /// Shows the style on it and on its group; without one, the current style.
    void forceStyleUpdate(const std::optional<BuildingStyle>& style);
    /// The first choice builds the decoration, whatever `isApply` says.
    void completeStyleChoosing(bool isApply);

protected:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override;
    Ref<net::Method> createFinishCommand() const override;

private:
    struct Choice {
        std::optional<BuildingStyle> style;
        std::vector<std::string> owned;
    };

    bool isSlot() const { return info().type == EntityType::TYPE_SLOT; }
    void restore(const Choice& choice);
    void stopBlinking();
    void sendChoice();
    void buildStyleServerApply();

    bool _isStyleChoosing = false;
    bool _isNeedScrollToBuilding = false;
    /// A choice that was completed while the building waited for another command's answer.
    std::optional<Choice> _unsentChoice;
    std::vector<Ref<BuilderObjectBase>> _fakeDecors;
    Choice _previous;
    /// What the player sees while a choice runs.
    std::optional<BuildingStyle> _triedStyle;
    Weak<StyleChangingBlink> _blinkAnimation;
};

/// The place of a decoration. It opens the first choice by itself when the construction's time is over.
class DovizUdivDecorSlot : public DiderDecor {
public:
    using DiderDecor::DiderDecor;

    void tick() override;
    bool canUpgrade() const override;
    const std::vector<BuildingStyle>& getAvailableStyles() const override;
};

}  // namespace game::farm
