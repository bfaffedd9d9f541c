#include "tests/game/location/LocationFixture.h"

#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::screens {

using match3::LevelsManager;
using player::LocationFactory;
using player::M3User;

namespace {

/// An archive that holds only a template.
struct TemplateArchive : assets::IAssetWrapper {
    explicit TemplateArchive(const std::string& layers) : text(R"({"layers": )" + layers + "}") {}

    bool hasFile(std::string_view path) const override { return path == "ui.json"; }
    std::string getText(std::string_view) const override { return text; }
    std::vector<std::string> getFileList() const override { return {"ui.json"}; }
    Bytes getBytes(std::string_view) const override { return {}; }
    void getBitmapData(std::string_view, const assets::PictureCallback&) override {}
    Ref<services::SoundExt> getSound(std::string_view) const override { return nullptr; }

    std::string text;
};

}  // namespace

void LocationFixture::show(int locationId) {
    leave();
    const Location::Group group = LocationFactory::getLocationGroupForLocationId(locationId);
    LocationFactory& factory = LocationFactory::getInstance();
    assets::CoreLoader& loader = *assets::CoreLoader::getInstance();
    LevelsManager& levels = context::AppContext::get<LevelsManager>();

    loader.loadMapSound();
    loader.loadLocationLevels(LevelsManager::getLibForLocation(*group.at(0)));
    if (const std::optional<assets::LocationPartData> art = factory.getLocationZipInfo(group)) {
        loader.loadMapDetails(*art);
    }
    loader.loader()->start();
    game.waitUntil("the location is loaded", [&] {
        const auto art = assets::AssetManager::getByName(factory.getLocationsConfig(group).sceneryPath);
        return art && art->isReady() && loader.mapSoundReady() && levels.hasLevel(group[0]->levelBegin());
    });
    location = Location::createLocation(group, levels);
    putOnScreen();
}

void LocationFixture::show(const Location::Group& group, const std::string& layers) {
    leave();
    const auto art = make<assets::AssetsLibrary>("art");
    art->initializeWithAsset(make<TemplateArchive>(layers));
    location = make<Location>(art, group, context::AppContext::get<LevelsManager>());
    putOnScreen();
}

void LocationFixture::putOnScreen() {
    container = make<LocationContainer>();
    shell::ApplicationLayers::getInstance()->mapLayer->addChild(container);
    container->setLocation(location);
    game.player().frames();
}

void LocationFixture::leave() {
    if (container) {
        location->dispose();
        std::exchange(container, nullptr)->removeFromParent(true);
    }
}

void LocationFixture::setLevels(int first, const std::vector<int>& stars) {
    for (const int count : stars) {
        M3User::instance().updateLevel(Value::map({{"level", first++}, {"star", count}, {"completed", count ? 2 : 0}}));
    }
}

player::LevelResultDO& LocationFixture::win(int level, int stars, int previousStars) {
    M3User& user = M3User::instance();
    player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    result.result = player::LevelResultDO::LEVEL_WON;
    result.previousStar = previousStars;
    result.setEndedLevel(
        user.updateLevel(Value::map({{"level", level}, {"star", stars}, {"completed", previousStars ? 2 : 1}})));
    result.openedLevel = previousStars ? nullptr : user.updateLevel(Value::map({{"level", level + 1}}));
    return result;
}

void LocationFixture::openLocation(int locationId, bool mailboxRewarded) {
    M3User::instance().addLocation(
        Value::map({{"location", locationId}, {"opened", true}, {"mailboxRewarded", mailboxRewarded}}));
}

std::string LocationFixture::textIn(const display::DisplayObject* object) {
    if (const auto* const field = dynamic_cast<const display::TextField*>(object)) {
        return field->text();
    }
    const auto* const container = dynamic_cast<const display::DisplayObjectContainer*>(object);
    for (int i = 0; container && i < container->numChildren(); ++i) {
        if (std::string text = textIn(container->getChildAt(i)); !text.empty()) {
            return text;
        }
    }
    return "";
}

}  // namespace game::screens
