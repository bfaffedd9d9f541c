/*
 * Makes building objects through one lookup in a table that maps class names to maker functions.
 * An owned entity goes into the lookup as it is, while slots and fake objects first get a record
 * made up from the configuration. A name that the table lacks is no error: each creator passes a
 * fallback maker that suits its kind of object. The only state is the counter that numbers the
 * made-up records, which is why createBuilding can be static and the others can't.
 */
#include "farm/field/objects/BuildingsFactory.h"

#include <map>

#include "farm/field/buildings/DiderCowshed.h"
#include "farm/field/buildings/DiderCrop.h"
#include "farm/field/buildings/DiderDecor.h"
#include "farm/field/buildings/dialogBuildings.h"
#include "farm/field/buildings/fakeSlots.h"
#include "farm/field/buildings/landmarks.h"
#include "farm/field/buildings/plots.h"
#include "farm/field/buildings/walkers.h"
#include "farm/field/scaffolds/DiderScaffoldExtraBuilding.h"

namespace game::farm {

namespace {

using ObjectMaker = Ref<BuildingBase> (*)(const Ref<FarmBuilding>&);

// Each instantiation has the same signature whatever the class, so its address fits the table as a
// plain function pointer. A class needs a constructor that takes the entity.
template <class Class>
Ref<BuildingBase> makeAs(const Ref<FarmBuilding>& entity) {
    return make<Class>(entity);
}

Ref<BuildingBase> createByClassName(const Ref<FarmBuilding>& entity, ObjectMaker fallback) {
    // Built on the first call and then reused. The keys are views that own no text, so add string
    // literals, which live as long as the program. Several names may share a class, as "Kitchen"
    // and "Windmill" do.
    static const std::map<std::string_view, ObjectMaker> CLASSES{
        {"CropSlotFake", &makeAs<CropSlotFake>},
        {"FieldSlotFake", &makeAs<DiderFieldSlotFake>},
        {"GTreeSlotFake", &makeAs<DiderGTreeSlotFake>},
        {"DecorSlot", &makeAs<DovizUdivDecorSlot>},
        {"DecorSlotFake", &makeAs<DiderDecorSlotFake>},
        {"ArchSlotFake", &makeAs<DiderDecorSlotFake>},
        {"MainSlot", &makeAs<DiderMainSlot>},
        {"ScarecrowSlot", &makeAs<DiderScarecrowSlot>},
        {"EmptySlot", &makeAs<DovizUdivEmptySlot>},
        {"Fence", &makeAs<DiderFence>},
        {"MuseumStairs", &makeAs<DiderMuseumStairs>},
        {"Crop", &makeAs<DiderCrop>},
        {"CropBuy", &makeAs<DiderCropBuy>},
        {"CropClear", &makeAs<DiderCropClear>},
        {"Field", &makeAs<DiderField>},
        {"FieldBuy", &makeAs<DiderFieldBuy>},
        {"FieldClear", &makeAs<DiderFieldClear>},
        {"GTree", &makeAs<DiderGTree>},
        {"GTreeBuy", &makeAs<DiderGTreeBuy>},
        {"GTreeClear", &makeAs<DiderGTreeClear>},
        {"CowshedAnimal", &makeAs<CowshedAnimal>},
        {"Market", &makeAs<DiderMarket>},
        {"Barn", &makeAs<DiderBarn>},
        {"Kitchen", &makeAs<DiderFactory>},
        {"FeedMill", &makeAs<DiderFactory>},
        {"Alchemy", &makeAs<DiderFactory>},
        {"Windmill", &makeAs<DiderFactory>},
        {"MilkFactory", &makeAs<DiderFactory>},
        {"FishHouse", &makeAs<DiderFactory>},
        {"Well", &makeAs<DiderWell>},
        {"Cowshed", &makeAs<DiderCowshed>},
        {"CowshedGrassland", &makeAs<DiderCowshedGrassland>},
        {"Decor", &makeAs<DiderDecor>},
        {"Main", &makeAs<DiderMainHouse>},
        {"Extra", &makeAs<DiderScaffoldExtraBuilding>},
        {"Bridge", &makeAs<DiderBridge>},
        {"River", &makeAs<DiderRiver>},
        {"Scarecrow", &makeAs<DiderScarecrow>},
        {"Board", &makeAs<BoardBuilding>},
        {"Carriage", &makeAs<CarriageBuilding>},
        {"Fountain", &makeAs<DiderFountain>},
        {"Blocker", &makeAs<DiderZoneBlocker>},
        {"Warderope", &makeAs<DiderWarderope>},
        {"Museum", &makeAs<DiderMuseum>},
        {"DiderCharacter", &makeAs<DiderCharacter>},
    };
    // The match is exact, including case: "field" wouldn't find "Field" and would get the
    // fallback.
    const auto found = CLASSES.find(entity->info->params.getParam("className").asString());
    return (found != CLASSES.end() ? found->second : fallback)(entity);
}

}  // namespace

Ref<BuildingBase> BuildingsFactory::createBuilding(const Ref<FarmBuilding>& entity) {
    // The type matters only for the fallback. An entity whose class name is "Barn" becomes a
    // DiderBarn whatever its type.
    const bool isFactory = entity->info->type == EntityType::TYPE_FACTORY;
    return createByClassName(entity, isFactory ? &makeAs<DiderFactoryBase> : &makeAs<DovizUdivBuilding>);
}

Ref<BuildingBase> BuildingsFactory::createSlot(const BuildingDO& info) {
    return createByClassName(createFakeData(info), &makeAs<DovizUdivSlot>);
}

Ref<BuildingBase> BuildingsFactory::createFakeObject(const BuildingDO& info) {
    const bool isCharacter = info.type == EntityType::TYPE_CHARACTER;
    return createByClassName(createFakeData(info), isCharacter ? &makeAs<MetaCharacter> : &makeAs<DovizUdivBuilding>);
}

Ref<FarmBuilding> BuildingsFactory::createFakeData(const BuildingDO& info) {
    const auto entity = make<FarmBuilding>(info);
    // Counting down gives each record of this factory its own id. Another BuildingsFactory would
    // start at -1 again, so ids are distinct only within one instance.
    entity->id.id = std::to_string(_fakeIdCounter--);
    entity->fake = true;
    entity->x = info.initalX;
    entity->y = info.initalY;
    // Only the value 1 means rotated; 0 or 2 leaves the object unrotated.
    entity->rotated = info.initalR == 1;
    return entity;
}

}  // namespace game::farm
