#pragma once

#include "match3/goals/LevelRequirement.h"
#include "screens/level/hud/BossAIHeroContainer.h"
#include "ui/elements/UIProgressBar.h"

namespace game::screens {

/// One half of the duel panel: a character, the icon of its first goal, and a bar with its progress on all its goals.
class DuelSide : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// `side` is HeroEvent::PROTAGONIST or HeroEvent::ANTAGONIST.
    void setUp(std::string_view side, match3::LevelRequirements goals);
    /// Whether this very goal, and not merely an equal one, is among the side's.
    bool hasGoal(const match3::LevelRequirement& goal) const;

    int count() const { return _count; }
    /// A total of 0 counts as reached.
    void setProgress(int count, int total);

    BossAIHeroContainer& heroContainer() const { return *_character; }
    DisplayObject& goalIcon() const { return *_requirementContainer; }
    // In stage coordinates.
    Point goalPoint() const { return _requirementContainer->localToGlobal({}); }
    Point characterPoint() const { return _character->localToGlobal({}); }

protected:
    void onUIInitialized() override;

private:
    BossAIHeroContainer* _character = nullptr;
    DisplayObjectContainer* _requirementContainer = nullptr;
    DisplayObject* _completeBadge = nullptr;
    display::TextField* _tfCount = nullptr;
    ui::UIProgressBar* _progress = nullptr;

    match3::LevelRequirements _goals;
    int _count = 0;
};

}  // namespace game::screens
