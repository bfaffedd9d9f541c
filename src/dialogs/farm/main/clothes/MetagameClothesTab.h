#pragma once

#include <string>
#include <vector>

#include "board_view/heroes/CharacterAnimationView.h"
#include "dialogs/farm/main/BaseMetagemeMainTab.h"
#include "dialogs/farm/main/clothes/clothesTiles.h"
#include "widgets/characters/CharacterSkinController.h"

namespace game::dialogs {

/// The heroine's wardrobe. Clothes are regular or elite, and are found by category and sub-category, or by set. The
/// heroine stands beside the list and tries on what the player taps.
class MetagameClothesTab : public BaseMetagemeMainTab {
public:
    explicit MetagameClothesTab(DovizudivMetagameMainDialog& dialog)
        : BaseMetagemeMainTab(dialog, "MetagameClothesTab") {}
    void dispose() override;

    void initialize(const farm::MetagameMainTabParams& params) override;
    bool showUserLevel() const override { return false; }

private:
    using Items = farm::FarmSkinManager::Items;
    static constexpr int REGULAR = 0;
    static constexpr int ELITE = 1;

    void resize() override { _scrollController->repositionItems(); }
    void initButtons();

    /// With an empty `subCat` it shows the category's sub-categories or sets.
    void showTab(int tier, std::string cat, std::string subCat = {});
    void createSubCats();
    void createItems();
    void addItemTile(const farm::BuildingDO& item);
    void setSelected(const MetagameClothesTile* selected) const;
    void updateAlerts() const;
    void checkNewItem(const farm::BuildingDO& item) const;
    void onInventoryUpdated(events::Event& event);
    void onSkinUpdated(events::Event& event);

    void tryItem(const MetagameClothesTile& tile);
    void wearItem(const farm::BuildingDO& item);
    void onPreviewSet();

    // The heroine. Without her armature the tab works without her.
    void createCharacter();
    void dressCharacter(const Items& items) const;
    void resetSkin() const;
    void playRandomAnimation();
    void playIdle();

    int _currentTab = REGULAR;
    std::string _currentCat;
    std::string _currentSubCat;
    bool _onlyBought = false;

    Ref<board_view::CharacterAnimationView> _preview;
    Ref<widgets::CharacterSkinController> _skin;
    bool _isPlaying = false;
};

}  // namespace game::dialogs
