#include "farm/field/objects/BuildingsFactory.h"

#include <map>

#include "farm/field/objects/FactoryBase.h"
#include "farm/field/objects/MetaCharacter.h"
#include "platform/base/Log.h"

namespace game::farm {

namespace {

using ObjectMaker = Ref<BuildingBase> (*)(const Ref<FarmBuilding>&);

template <class Class>
Ref<BuildingBase> makeAs(const Ref<FarmBuilding>& entity) {
    return make<Class>(entity);
}

Ref<BuildingBase> createByClassName(const Ref<FarmBuilding>& entity, ObjectMaker fallback) {
    notBuiltYet("the table of the farm's object classes, and the three default classes");
    static const std::map<std::string_view, ObjectMaker> CLASSES{};
    const auto found = CLASSES.find(entity->info->params.getParam("className").asString());
    return (found != CLASSES.end() ? found->second : fallback)(entity);
}

}  // namespace

Ref<BuildingBase> BuildingsFactory::createBuilding(const Ref<FarmBuilding>& entity) {
    const bool isFactory = entity->info->type == EntityType::TYPE_FACTORY;
    return createByClassName(entity, isFactory ? &makeAs<FactoryBase> : &makeAs<BuildingBase>);
}

Ref<BuildingBase> BuildingsFactory::createSlot(const BuildingDO& info) {
    return createByClassName(createFakeData(info), &makeAs<BuildingBase>);
}

Ref<BuildingBase> BuildingsFactory::createFakeObject(const BuildingDO& info) {
    const bool isCharacter = info.type == EntityType::TYPE_CHARACTER;
    return createByClassName(createFakeData(info), isCharacter ? &makeAs<MetaCharacter> : &makeAs<BuildingBase>);
}

Ref<FarmBuilding> BuildingsFactory::createFakeData(const BuildingDO& info) {
    const auto entity = make<FarmBuilding>(info);
    entity->id.id = std::to_string(_fakeIdCounter--);
    entity->fake = true;
    entity->x = info.initalX;
    entity->y = info.initalY;
    entity->rotated = info.initalR == 1;
    return entity;
}

}  // namespace game::farm
