/*
 * Keeps the list of worn clothes and settles which pieces make way for others. Parsed names
 * replace the list and raise SKIN_CHANGED. Dressing and undressing change the list at once and
 * then send the whole outfit to the server, without raising that event here.
 */
#include "farm/model/user/FarmSkinManager.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"

namespace game::farm {

void FarmSkinManager::parse(const Value& items) {
    if (items.isNull()) {
        return;
    }
    clear();
    for (const std::string& name : textsOf(items)) {
        if (const BuildingDO* const item = FarmGameConfig::instance().buildingInfo.getByName(name)) {
            _weared.push_back(item);
        }
    }
    // Carries the names that the configuration knows; unknown ones have been skipped above.
    _user.dispatchEvent(FarmGameEvent(FarmGameEvent::SKIN_CHANGED, wornNames()));
}

bool FarmSkinManager::isWeared(const BuildingDO& info) const {
    return std::ranges::count(_weared, info.name, &BuildingDO::name) > 0;
}

bool FarmSkinManager::hasClothesItem(const BuildingDO& item) const {
    return _user.inventory().hasItem(item) || item.params.getParam("buyable") == "free";
}

auto FarmSkinManager::tryItems(const Items& items, bool replace) const -> Items {
    Items result = replace ? Items() : _weared;
    for (const BuildingDO* const item : items) {
        if (item->type != EntityType::TYPE_CLOTHES) {
            continue;
        }
        const ValueList& slots = item->params.getParam("slots").items();
        // One shared slot is enough to remove a piece entirely: trousers for "legs" replace a
        // dress that takes "body" and "legs". As this runs for each item in turn, later items also
        // displace earlier ones of the same call.
        std::erase_if(result, [&slots](const BuildingDO* worn) {
            return std::ranges::find_first_of(slots, worn->params.getParam("slots").items()) != slots.end();
        });
        result.push_back(item);
    }
    return result;
}

void FarmSkinManager::wearItems(const Items& items) {
    _weared = tryItems(items, false);
    sendToServer();
}

void FarmSkinManager::takeOffItem(const BuildingDO& info) {
    // Taking off something that isn't worn sends nothing.
    if (const auto worn = std::ranges::find(_weared, info.name, &BuildingDO::name); worn != _weared.end()) {
        _weared.erase(worn);
        sendToServer();
    }
}

Value FarmSkinManager::wornNames() const {
    Value names = Value::list();
    for (const BuildingDO* const item : _weared) {
        names.append(item->name);
    }
    return names;
}

void FarmSkinManager::sendToServer() const {
    net::ApiConnector::getInstance().call(make<MethodSetSkin>(_weared));
}

}  // namespace game::farm
