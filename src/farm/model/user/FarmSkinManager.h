#pragma once

#include <vector>

#include "farm/model/config/BuildingDO.h"

namespace game::farm {

class FarmUser;

/// The clothes that the heroine wears. Each piece takes the parts of the body in its parameter "slots", and replaces
/// what was worn there.
class FarmSkinManager {
public:
    using Items = std::vector<const BuildingDO*>;

    explicit FarmSkinManager(FarmUser& user) : _user(user) {}

    /// Takes the names of the worn clothes; null changes nothing.
    void parse(const Value& items);
    void clear() { _weared.clear(); }

    /// In the order in which they were put on.
    const Items& currentItems() const { return _weared; }
    bool isWeared(const BuildingDO& info) const;
    /// Whether the player owns it, or it is free.
    bool hasClothesItem(const BuildingDO& item) const;

    /// What the heroine would wear with these items: beside her current clothes, or in their place.
    Items tryItems(const Items& items, bool replace) const;
    Items tryItem(const BuildingDO& info) const { return tryItems({&info}, false); }

    // These tell the server.
    void wearItems(const Items& items);
    void wearItem(const BuildingDO& info) { wearItems({&info}); }
    void takeOffItem(const BuildingDO& info);

private:
    Value wornNames() const;
    void sendToServer() const;

    FarmUser& _user;
    Items _weared;
};

}  // namespace game::farm
