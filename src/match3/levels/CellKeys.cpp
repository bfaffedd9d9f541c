/*
 * Ties each key of a cell's settings to the function that applies its value to the cell, its stone
 * or both. findCellKey gives the entry for a name, and its parse function then works on a
 * CellKeyInput. Entries that run later see, and may overwrite, what earlier ones did, so several
 * functions depend on their place in KEYS. Functions that change the stone skip that part when the
 * cell has none. Larger data for a cell is created in the table's arena, and the cell keeps just a
 * pointer to it.
 */
#include "match3/levels/CellKeys.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "match3/board/CellColor.h"
#include "match3/board/ChestData.h"
#include "match3/board/ClimbData.h"
#include "match3/board/ColumnData.h"
#include "match3/board/ConveyorData.h"
#include "match3/board/DropData.h"
#include "match3/board/FieldTable.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/MotionData.h"
#include "match3/board/PlatformData.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/board/Poster.h"
#include "match3/board/PosterType.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/SettingsReader.h"
#include "match3/board/SwapblockData.h"
#include "match3/board/WolfData.h"
#include "match3/board/usableLevel.h"
#include "match3/generation/GeneratorContainer.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

namespace game::match3 {

namespace {

using Input = const CellKeyInput&;

// Numbers from the file are limited to the range from -LARGEST_LEVEL to LARGEST_LEVEL, so a huge
// value is cut to the nearest end instead of being refused.
int number(Input in) {
    return std::clamp(in.value.toInt(), -LARGEST_LEVEL, LARGEST_LEVEL);
}

// Strict on purpose: a number such as 1 or a text such as "true" throws. Null passes the check and
// is left to asBool.
bool flag(Input in) {
    if (!in.value.isBool() && !in.value.isNull()) {
        throw std::invalid_argument("not a flag");
    }
    return in.value.asBool();
}

/// Settings come as a map, or as a JSON text from levels in XML. A text that holds no map stands for no settings.
Value settings(Input in) {
    if (!in.value.isString()) {
        return Value(in.value);
    }
    std::optional<Value> read = readJson(in.value.asString());
    // A text that is no JSON and one like "[1]" both end as a null Value, so the constructor of
    // the data gets that instead of an exception from here.
    return read && read->isMap() ? *read : Value();
}

// The field is a template argument, not a parameter, so each use in KEYS is a plain function that
// fits the pointer in CellKey::parse.
template <auto field>
void setCellNumber(Input in) {
    in.cell.*field = number(in);
}

template <auto field>
void setCellFlag(Input in) {
    in.cell.*field = flag(in);
}

// For keys that hold a number instead of a flag: 1 sets the field, while 0 or 2 clears it.
template <auto field>
void setCellFlagFromOne(Input in) {
    in.cell.*field = number(in) == 1;
}

template <auto field>
void setStoneFlag(Input in) {
    if (in.stone) {
        in.stone->*field = flag(in);
    }
}

/// Sets one of the stone's layers, which all keep ink from growing in the cell.
template <auto field>
void setStoneLayer(Input in) {
    if (!in.stone) {
        return;
    }
    in.stone->*field = number(in);
    // These keys stand before "ink" in KEYS, so this concerns ink that the cell already has. Ink
    // from the same settings is applied later, and setInk then decides about the counter itself.
    if (in.cell.hasInk()) {
        in.cell.inkCounter = 0;
    }
}

// The data belongs to the arena and lives as long as the arena keeps it; the cell must not free
// it.
template <class Data, auto field>
void setCellData(Input in) {
    in.cell.*field = in.table.arena().create<Data>(settings(in));
}

// Unlike the data of a cell, this is stored in the stone itself, and emplace replaces whatever was
// there before.
template <auto field>
void setStoneData(Input in) {
    if (in.stone) {
        (in.stone->*field).emplace(settings(in));
    }
}

// The key names the kind and the value is its level. An empty stone gets no level.
void setKind(Input in) {
    if (!in.stone) {
        return;
    }
    const StoneType* kind = StoneType::getStoneType(in.key);
    in.stone->setStoneType(kind);
    if (kind != StoneType::EMPTY) {
        in.stone->setLevel(usableLevel(number(in)));
    }
}

void setColor(Input in) {
    // With "withoutStone" the colour would be lost anyway, because leaveToChance later sets the
    // type to RANDOM.
    if (!in.stone || in.cfg.has("withoutStone")) {
        return;
    }
    // If the table doesn't keep colours, the one in the file is ignored and the stone becomes
    // RANDOM. If it does, a pattern goes before the key: "red" with "pattern" 2 takes the
    // generator's type for pattern 2, and stays red if the generator has none.
    const StoneType* color = in.table.saveColor() ? StoneType::getStoneType(in.key) : StoneType::RANDOM;
    if (in.table.saveColor() && in.cfg.has("pattern") && in.table.generator()) {
        const StoneType* ofPattern = in.table.generator()->getPatternStoneType(in.cfg["pattern"].toInt());
        color = ofPattern ? ofPattern : color;
    }
    in.stone->setStoneType(color);
}

void setAnyRune(Input in) {
    if (!in.stone) {
        return;
    }
    // Without a generator the stone stays the general RUNE_ANY. With one it becomes the concrete
    // rune that the generator hands out, and keeps its type if there is none to give.
    if (!in.table.generator()) {
        in.stone->setStoneType(StoneType::RUNE_ANY);
    } else if (const GameStone* rune = in.table.generator()->getRune(true, false)) {
        in.stone->setStoneType(rune->countsAs());
    }
}

void setEffect(Input in) {
    if (!in.stone) {
        return;
    }
    const StoneEffect* effect = StoneEffect::getEffect(in.key);
    in.stone->setEffect(effect);
    // The keys "milk" and "flower" do nothing by themselves, so the stone gets these kinds here,
    // from its effect. Effects come after kinds and colours in KEYS, so this type wins.
    if (effect == StoneEffect::MILK_2 || effect == StoneEffect::MILK_3) {
        in.stone->setStoneType(StoneType::MILK);
    } else if (StoneEffect::isFlowers(effect)) {
        in.stone->setStoneType(StoneType::FLOWER);
    }
}

void setInkElement(Input in) {
    if (in.stone) {
        in.stone->inkElementLevel = number(in);
        // The comparison gives the counter 1 or 0: level 1 gives 1, level 2 gives 0. If the cell
        // also has the key "ink", setInk runs later and sets the counter anew.
        in.cell.inkCounter = in.stone->inkElementLevel < 2;
    }
}

void setInk(Input in) {
    in.cell.inkLevel = number(in);
    if (const GameStone* stone = in.stone) {
        // Looks at the finished stone, so kinds, effects and layers must be applied before. Sand,
        // amber, a plate or a net sets the counter to 0, but a net on an ink element doesn't
        // count. Without a stone the counter stays as it is.
        const bool isNetted = stone->isNet() && !stone->isInkElement();
        const bool isKeptDry = stone->isSand() || stone->isAmber() || isNetted || stone->countsAs() == StoneType::PLATE;
        in.cell.inkCounter = !isKeptDry;
    }
}

void setFlowerColors(Input in) {
    setStoneData<&GameStone::flowerColors>(in);
    // Both optionals are filled together, so a stone that has flower colours also has its record
    // of removed ones.
    if (in.stone) {
        in.stone->removedColorIndexes.emplace();
    }
}

void setMotion(Input in) {
    // Each call takes one number from settingsRandom if the table has a random generator, so the
    // order in which cells are read decides which number a cell gets. Without one the number is 0.
    in.cell.motionData = in.table.arena().create<MotionData>(
        settings(in), in.table.random() ? in.table.random()->settingsRandom.nextDouble() : 0);
}

void setSwapblocks(Input in) {
    Arena& arena = in.table.arena();
    in.cell.swapblocks = arena.create<SwapblockDataContainer>(settings(in), arena);
}

void setDropArrow(Input in) {
    const std::string name = in.value.toText();
    // "1" is accepted as another name for "regular".
    const CellDropArrowType* type = CellDropArrowType::getCellDropArrowType(name == "1" ? "regular" : name);
    std::vector<GameStone*> shown;
    if (in.table.generator() && type != CellDropArrowType::NONE) {
        shown = in.table.generator()->getSpecialArrowThumbnailStones(in.cell.posX(), in.cell.posY());
    }
    // An arrow that exists is updated in place, so pointers to its DropData stay valid.
    if (in.cell.dropData) {
        in.cell.dropData->update(type, std::move(shown));
    } else {
        in.cell.dropData = in.table.arena().create<DropData>(type, std::move(shown));
    }
}

void setPoster(Input in) {
    const PosterType* type = PosterType::getPosterType(in.value.toText());
    if (!type) {
        throw std::invalid_argument("there is no such poster");
    }
    // The opposite corner of the poster, both ends counted: a poster 3 wide and 2 high at 2:3 ends
    // at 4:4. If there is no cell at that place, the poster is left out without an error, whereas
    // an unknown name throws.
    GameCell* corner = in.table.getCell(in.cell.posX() + type->size.width - 1, in.cell.posY() + type->size.height - 1);
    if (corner) {
        in.cell.poster = in.table.arena().create<Poster>(&in.cell, corner);
    }
}

void setCellColor(Input in) {
    in.cell.cellColor = CellColor::getColor(in.value.toText());
}

// Any name other than the three tested, an empty one included, means BOTTOM.
void setDirection(Input in) {
    const std::string name = in.value.toText();
    in.cell.setDirection(name == "left"    ? Direction::LEFT
                         : name == "right" ? Direction::RIGHT
                         : name == "top"   ? Direction::TOP
                                           : Direction::BOTTOM);
}

void setRunePath(Input in) {
    // The reader looks values up by key, so it gets the cell's whole settings and not just the
    // value.
    in.cell.runePath = SettingsReader(in.cfg).positions(in.key);
}

// The presence of the key is enough; its value isn't read. It runs after kinds, colours and
// effects and so overrides the type that they set.
void leaveToChance(Input in) {
    if (in.stone) {
        in.stone->setStoneType(StoneType::RANDOM);
    }
}

void makeHole(Input in) {
    // The value isn't read here either. After putStone the input's stone is no longer the cell's
    // stone, so a later key that works on the stone needs a fresh input. "isNull" follows in KEYS
    // but touches only the cell.
    in.cell.putStone(in.table.createStone(StoneType::EMPTY, in.cell.posX(), in.cell.posY()));
    in.cell.isNull = true;
}

/// For keys that are read together with others.
void nothing(Input) {}

// Put a new key where its function finds what it needs and isn't undone. With "red" and
// "effect_milk_2" in one cell, setColor runs first and setEffect then makes the stone MILK; in the
// opposite order the colour would replace the milk.
constexpr CellKey KEYS[] = {
    {"empty", setKind},
    {"red", setColor},
    {"blue", setColor},
    {"green", setColor},
    {"orange", setColor},
    {"yellow", setColor},
    {"purple", setColor},
    {"pink", setColor},
    {"random_type", setColor},
    {"rune_eye", setKind},
    {"rune_paw", setKind},
    {"rune_ball", setKind},
    {"rune_claw", setKind},
    {"swirl", setKind},
    {"empty_net", setKind},
    {"water", setKind},
    {"plate", setKind},
    {"gnome", setKind},
    {"fish", setKind},
    {"craft", setKind},
    {"blocker_moved", setKind},
    {"glass", setKind},
    {"chest", setKind},
    {"horn", setKind},
    {"lock", setKind},
    {"inkwell", setKind},
    {"motion", setKind},
    {"platform_btn", setKind},
    {"platform_lever", setKind},
    {"ghost", setKind},
    {"wolf", setKind},
    {"runeany", setAnyRune},
    {"flower", nothing},
    {"milk", nothing},
    {"swipe", nothing},
    {"pattern", nothing},

    {"effect_super", setEffect},
    {"effect_ice_cream", setEffect},
    {"effect_bomb", setEffect},
    {"effect_horizontal", setEffect},
    {"effect_vertical", setEffect},
    {"effect_diagonal_cross", setEffect},
    {"effect_square", setEffect},
    {"effect_swipe", setEffect},
    {"effect_key", setEffect},
    {"effect_milk_2", setEffect},
    {"effect_milk_3", setEffect},
    {"effect_energy", setEffect},
    {"effect_climb", setEffect},
    {"effect_flower_1", setEffect},
    {"effect_flower_2", setEffect},
    {"effect_flower_3", setEffect},

    {"netLevel", setStoneLayer<&GameStone::netLevel>},
    {"amberLevel", setStoneLayer<&GameStone::amberLevel>},
    {"sandLevel", setStoneLayer<&GameStone::sandLevel>},
    {"inkElementLevel", setInkElement},
    {"mark", setStoneFlag<&GameStone::mark>},
    {"allowedMove", setStoneFlag<&GameStone::allowedMove>},
    {"chestData", setStoneData<&GameStone::chestData>},
    {"wolfData", setStoneData<&GameStone::wolfData>},
    {"platformTriggerData", setStoneData<&GameStone::platformTrigger>},
    {"flowerColorsData", setFlowerColors},

    {"ice", setCellNumber<&GameCell::iceLevel>},
    {"puddle", setCellNumber<&GameCell::puddleLevel>},
    {"ink", setInk},
    {"cellColor", setCellColor},
    {"direction", setDirection},
    {"dropArrow", setDropArrow},
    {"teleportIn", setCellNumber<&GameCell::teleportInId>},
    {"teleportOut", setCellNumber<&GameCell::teleportOutId>},
    {"clinchId", setCellNumber<&GameCell::clinchId>},
    {"roadType", setCellNumber<&GameCell::roadType>},
    {"borderType", setCellNumber<&GameCell::borderType>},
    {"ghostSpawn", setCellNumber<&GameCell::ghostSpawn>},
    {"mirror", setCellFlag<&GameCell::mirror>},
    {"blockEmptyFall", setCellFlag<&GameCell::blockEmptyFall>},
    {"poster", setPoster},
    {"runeEscape", setCellFlagFromOne<&GameCell::isRuneEscape>},
    {"runePath", setRunePath},
    {"motionData", setMotion},
    {"climbData", setCellData<ClimbData, &GameCell::climb>},
    {"swapblocksData", setSwapblocks},
    {"platformData", setCellData<PlatformData, &GameCell::platformData>},
    {"platformEmpty", setCellFlag<&GameCell::platformEmpty>},
    {"conveyorData", setCellData<ConveyorData, &GameCell::conveyorData>},
    {"conveyorEmpty", setCellFlag<&GameCell::conveyorEmpty>},
    {"columnData", setCellData<ColumnData, &GameCell::columnData>},

    {"withoutStone", leaveToChance},
    {"unused", makeHole},
    {"isNull", setCellFlagFromOne<&GameCell::isNull>},
};

}  // namespace

// The map is built on the first call and kept. Its names and pointers refer to KEYS, which lasts
// as long as the program, so a result may be stored, and comparing two results tells which key is
// applied first.
const CellKey* findCellKey(std::string_view name) {
    static const std::unordered_map<std::string_view, const CellKey*> byName = [] {
        std::unordered_map<std::string_view, const CellKey*> result;
        for (const CellKey& key : KEYS) {
            result.emplace(key.name, &key);
        }
        return result;
    }();
    const auto found = byName.find(name);
    return found != byName.end() ? found->second : nullptr;
}

}  // namespace game::match3
