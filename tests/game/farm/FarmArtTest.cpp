/*
 * Checks the farm's art against the configuration, so that a missing armature, animation or icon
 * is found without playing to it. Two tests walk through the configured entities, contracts,
 * collections, tasks and speakers and hand the names to small helpers, which play an animation or
 * look for an icon's file. The third puts clothes on two figures of the heroine and watches
 * whether her picture changes. Helpers report a failure and return, so one missing piece doesn't
 * hide the next.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "animation/SkeletalAnimationClip.h"
#include "assets/DovizudivCoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "assets/libraries/AssetsLibrary.h"
#include "board_view/heroes/CharacterAnimationView.h"
#include "platform/engine/Files.h"
#include "platform/engine/Picture.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/config/GameConfig.h"
#include "tests/game/farm/FarmGame.h"
#include "widgets/characters/CharacterSkinController.h"

namespace game::test {

namespace {

/// An animation that exists may still show nothing, because the parts of a level are optional.
void expectShown(const std::string& armature, const std::string& animation) {
    SCOPED_TRACE(armature + " " + animation);
    const auto clip = assets::AssetManager::getByName("metaCommon")->createSkeletalAnimationClip(armature);
    ASSERT_TRUE(clip);
    EXPECT_TRUE(clip->hasAnimation(animation));
    clip->gotoAndPlay(animation);
    // A small step makes the clip build its first frame, without which there might be no width to
    // measure.
    clip->advanceTime(0.01F);
    EXPECT_GT(clip->width(), 0);
    clip->dispose();
}

/// What is opaque at the picture's edge has been drawn beyond it.
bool isCutOff(const engine::Picture& icon) {
    // A pixel has four bytes with its opacity last, and fainter edges up to this value are let
    // through. In a picture 64 wide, the opacity of the top right pixel is byte 4 * 63 + 3 = 255.
    constexpr auto OPAQUE = std::byte{110};
    // The width serves as the height too, so the icon must be square.
    const auto side = static_cast<size_t>(icon.width);
    const auto isOpaque = [&](size_t x, size_t y) { return icon.pixels[4 * (y * side + x) + 3] > OPAQUE; };
    for (size_t i = 0; i < side; ++i) {
        if (isOpaque(i, 0) || isOpaque(i, side - 1) || isOpaque(0, i) || isOpaque(side - 1, i)) {
            return true;
        }
    }
    return false;
}

void expectIcon(const std::string& icon) {
    // The libraries lie beside the running program, wherever the test is started from.
    const engine::Files libraries(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "libraries");
    const std::string path = assets::DovizudivCoreLoader::getEntityIcon("build", icon, 0);
    ASSERT_TRUE(libraries.exists(path)) << icon;
    // Busts may touch the edge, so for them it is enough that the file exists, and they aren't
    // decoded.
    const bool isBust = icon.starts_with("actors/");
    EXPECT_TRUE(isBust || !isCutOff(engine::Picture::decode(libraries.read(path)))) << icon;
}

void expectResourceIcons(const std::string& icon) {
    for (const char* size : {"tiny/", "small/", "medium/"}) {
        // The brackets make a string first, as two literals can't be added. For wheat this gives
        // "resources/tiny/wheat" and so on.
        expectIcon("resources/" + (size + icon));
    }
}

// Other types pass without a check here.
void expectItemIcons(const farm::BuildingDO& item) {
    if (item.type == farm::EntityType::TYPE_RESOURCE) {
        expectResourceIcons(item.icon());
    } else if (item.type == farm::EntityType::TYPE_COLLECTION_ITEM) {
        expectIcon("collections/" + item.icon());
        expectIcon("collections/" + item.icon() + "_big");
    } else if (item.type == farm::EntityType::TYPE_ROLL) {
        expectIcon(item.icon());
    } else if (item.type == farm::EntityType::TYPE_CLOTHES) {
        expectIcon(item.icon());
        expectIcon("skins/categories/" + item.params.getParam("cat").asString());
        // Not every piece belongs to a set, and the set's own icon is needed just for those that
        // do.
        if (const Value& set = item.params.getParam("set"); !set.isNull()) {
            expectIcon("skins/" + set.asString() + "/set");
        }
    }
}

/// A bed, a tree or an animal shows its contract with an armature that is named after it.
void expectContractShown(const farm::BuildingDO& maker, const farm::ContractData& contract) {
    // The class decides the names: a crop called wheat needs "crop_wheat" with stage1 to stage4
    // and create1 to create4, whereas an animal's armature is named after the contract's icon.
    // Other classes have no such art to check.
    const std::string kind = maker.params.getParam("className").asString();
    for (const std::string stage : {"1", "2", "3", "4"}) {
        if (kind == "Crop" || kind == "GTree") {
            const std::string armature = (kind == "Crop" ? "crop_" : "garden_") + contract.name;
            expectShown(armature, "stage" + stage);
            expectShown(armature, "create" + stage);
        } else if (kind == "CowshedAnimal") {
            expectShown("animation_" + contract.icon, "start_food" + stage);
            expectShown("animation_" + contract.icon, "food" + stage);
        }
    }
    if (kind == "Crop") {
        expectShown(contract.name, contract.name);  // the cursor
    }
}

}  // namespace

TEST(FarmArt, HasEveryArmatureAnimationAndIconThatTheConfigurationNames) {
    const FarmGame game;
    for (const farm::BuildingDO* info : FarmGame::config().buildingInfo.all()) {
        // An entry without an armature isn't drawn on the farm by one, so its frame and styles are
        // skipped.
        if (info->arm.empty()) {
            continue;
        }
        // Extras are checked by their idle animation, because their frame isn't used for this.
        expectShown(info->arm, info->params.getParam("className").asString() == "Extra" ? "idle" : info->frame);
        if (!info->params.getParam("icon").isNull()) {
            expectIcon(info->icon());
        }
        for (const farm::BuildingStyle& style : info->availableStyles) {
            expectShown(style.artArm, style.artFrame);
            expectIcon("styles/" + style.iconName);
        }
    }
    // Each direction has five pieces and two numbered rope fences, which makes 28 armatures.
    for (const std::string way : {"RTL", "LTR", "TTB", "BTT"}) {
        for (const std::string piece :
             {"scaffold", "scaffoldHalf", "fenceUpgrade", "fenceUpgradeHalf", "ropeFenceHalf"}) {
            expectShown(piece + way, "idle");
        }
        expectShown("ropeFence" + way + "_1", "idle");
        expectShown("ropeFence" + way + "_2", "idle");
    }
}

TEST(FarmArt, ShowsEveryItemContractTaskAndSpeaker) {
    const FarmGame game;
    for (const farm::BuildingDO* info : FarmGame::config().buildingInfo.all()) {
        expectItemIcons(*info);
        for (const farm::ContractData* contract : info->contracts) {
            expectResourceIcons(contract->icon);
            expectContractShown(*info, *contract);
        }
    }
    for (const farm::CollectionData* collection : FarmGame::config().listCollectionsData.all()) {
        expectIcon("collections/" + collection->icon);
    }
    for (const Ref<player::TaskData>& task : player::GameConfig::instance().tasks.taskArray()) {
        // Tasks with other icons aren't looked up among the farm's files.
        if (task->icon.starts_with("buildings/") || task->icon.starts_with("resources/")) {  // the farm's tasks
            expectIcon(task->icon);
        }
    }
    for (const player::CharacterDO& speaker : player::DovizudivGameConstants::characters) {
        // The empty mood stands for the picture without a suffix, so each speaker needs four.
        for (const char* mood : {"", "_happy", "_sad", "_surprised"}) {
            expectIcon("actors/" + std::string(speaker.name) + mood);
        }
    }
}

TEST(FarmArt, EveryPieceOfClothingChangesTheHeroineBesideTheBoardAndOnTheFarm) {
    FarmGame game;
    // The second value names the parameter that lists a piece's slots for this figure, and the
    // skin controller is given the same name.
    const std::pair<Ref<animation::SkeletalAnimationClip>, std::string> heroines[] = {
        {board_view::CharacterAnimationView::create(board_view::CharacterAnimationView::MAIN_CHARACTER), "el"},
        {assets::AssetManager::getByName("metaCommon")->createSkeletalAnimationClip("character_dider"), "miniEl"}};
    for (const auto& [heroine, list] : heroines) {
        const auto skin = make<widgets::CharacterSkinController>(*heroine, list);
        for (const farm::BuildingDO* piece : FarmGame::config().buildingInfo.all()) {
            // Pieces that can't be taken off are left out along with everything that isn't
            // clothing.
            if (piece->type != farm::EntityType::TYPE_CLOTHES || piece->params.isSet("cantTakeOff")) {
                continue;
            }
            const Value& slots = piece->params.getParam(list);
            ASSERT_GT(slots.size(), 0U) << piece->name;
            // The first slot in the list stands for the whole piece.
            const animation::FastSlot* const slot = heroine->armature()->getSlot(slots[0]["slot"].asString());
            ASSERT_TRUE(slot) << piece->name;
            // Pieces are put on one after another, so this is what the previous one left in the
            // slot, or the figure's original look.
            const Ref<display::DisplayObject> before = slot->display();
            skin->wearItems({piece});
            // The new picture may come some frames later, and the wait fails under the piece's
            // name if it never does.
            game.waitUntil(piece->name, [&] { return slot->display() != before; });
            // Taking the errors after each piece ties them to the one that caused them.
            EXPECT_EQ(game.log.takeErrors(), "") << piece->name;
            EXPECT_GT(slot->display()->width(), 0) << piece->name;
        }
        skin->dispose();
        heroine->dispose();
    }
}

}  // namespace game::test
