#include <gtest/gtest.h>

#include <filesystem>

#include "animation/SkeletalAnimationClip.h"
#include "assets/DovizudivCoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "assets/libraries/AssetsLibrary.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {

namespace {

/// An animation that exists may still show nothing, because the parts of a level are optional.
void expectShown(const std::string& armature, const std::string& animation) {
    SCOPED_TRACE(armature + " " + animation);
    const auto clip = assets::AssetManager::getByName("metaCommon")->createSkeletalAnimationClip(armature);
    ASSERT_TRUE(clip);
    EXPECT_TRUE(clip->hasAnimation(animation));
    clip->gotoAndPlay(animation);
    clip->advanceTime(0.01F);
    EXPECT_GT(clip->width(), 0);
    clip->dispose();
}

void expectIcon(const std::string& icon) {
    const std::filesystem::path libraries = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "libraries";
    EXPECT_TRUE(exists(libraries / assets::DovizudivCoreLoader::getEntityIcon("build", icon, 0))) << icon;
}

}  // namespace

TEST(FarmArt, HasEveryArmatureAnimationAndIconThatTheConfigurationNames) {
    const FarmGame game;
    for (const farm::BuildingDO* info : FarmGame::config().buildingInfo.all()) {
        if (info->arm.empty()) {
            continue;
        }
        expectShown(info->arm, info->params.getParam("className").asString() == "Extra" ? "idle" : info->frame);
        if (!info->params.getParam("icon").isNull()) {
            expectIcon(info->icon());
        }
        for (const farm::BuildingStyle& style : info->availableStyles) {
            expectShown(style.artArm, style.artFrame);
            expectIcon("styles/" + style.iconName);
        }
    }
    for (const std::string way : {"RTL", "LTR", "TTB", "BTT"}) {
        for (const std::string piece :
             {"scaffold", "scaffoldHalf", "fenceUpgrade", "fenceUpgradeHalf", "ropeFenceHalf"}) {
            expectShown(piece + way, "idle");
        }
        expectShown("ropeFence" + way + "_1", "idle");
        expectShown("ropeFence" + way + "_2", "idle");
    }
}

}  // namespace game::test
