/*
 * Checks how the text of a level, in JSON or XML, becomes DataSources. The helpers json and xml
 * wrap a few sections into the smallest level that can be read, read parses the result, and small
 * describing functions boil the parsed data down to a line of text. Tables of sections can thus
 * hold both languages to one expected string. Further tests cover defaults, positions counted from
 * one, faults that throw, ghost targets that are dropped with a message, and the bookkeeping of
 * help previews.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/goals/BossSettings.h"
#include "match3/levels/DataSources.h"
#include "platform/util/Console.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

using testing::HasSubstr;

namespace {

/// The smallest level with more sections, in each language.
std::string json(const std::string& sections = "") {
    // The extra sections come last, so a "schema" or "balance" among them repeats a key that is
    // already there. The tests count on the later one winning: a schema of height 9 passed in here
    // is read as 9, not as the 8 written below.
    return R"({"schema": {"width": 9, "height": 8, "activeWidth": 9, "activeHeight": 7, "cells": []}, "balance": {},)"
           R"("requirements": [])" +
           (sections.empty() ? "" : "," + sections) + "}";
}

std::string xml(const std::string& sections = "") {
    // Here the extra sections come first, the reverse of json, because the first of two equal
    // elements is the one that counts. The cell at posY 0 matters too: with it a drop line at 3:1
    // stays at 3:1, whereas a level whose only cell sits at 1:1 has such a line moved to 2:0.
    return "<level>" + sections +
           "<schema><width>9</width><height>8</height><activeWidth>9</activeWidth><activeHeight>7</activeHeight>"
           "<cell><posX>20</posX><posY>0</posY><cfg/></cell></schema>"
           "<balance/><requirements id=\"req\"/></level>";
}

/// The same sections in each language; null for what that language can't say.
struct Section {
    const char* json;
    const char* xml;
    std::function<std::string(const DataSources&)> describe;
    const char* expected;
};

DataSources read(const std::string& body) {
    DataSources data;
    // What parseData throws passes through to the caller, which the test of faulty levels relies
    // on.
    data.parseData(body);
    return data;
}

// Joins the descriptions with single spaces. std::invoke lets describe be a lambda or a pointer to
// a member function such as &Position::toString. The separator depends on the result so far, so
// items described as empty at the front leave no leading space.
template <class Items, class Describe>
std::string list(const Items& items, Describe describe) {
    std::string result;
    for (const auto& item : items) {
        result += (result.empty() ? "" : " ") + std::invoke(describe, item);
    }
    return result;
}

// Gives "chest" for a plain stone and "chest+effect_bomb" for one with an effect. The effect may
// be null, but the type must be set.
std::string text(const ParsedStoneDataSource& stone) {
    return fmt::format("{}{}{}", stone.type->name, stone.effect ? "+" : "", stone.effect ? stone.effect->name : "");
}

// A goal without a stone leaves the middle empty, so 20 moves read "moves::20" and five red stones
// "stone:red:5".
std::string text(const LevelRequirement& goal) {
    return fmt::format("{}:{}:{}", goal.getType(), goal.getStone().value_or(""), goal.getCount());
}

std::string goals(const LevelRequirements& requirements) {
    return list(requirements, [](const Ref<LevelRequirement>& goal) { return text(*goal); });
}

// Writes the mode, then position, trigger mode and ghost period of each camera, then its goals,
// with "!" after an active one: "trigger 4:3 AND 0 4:9 OR 2 ice::3!". Without cameras the space
// after the mode remains, hence the expected "default " in the test of defaults.
std::string cameras(const DataSources& data) {
    return data.cameras.mode + " " + list(data.cameras.list, [](const CameraItem& camera) {
               return fmt::format("{}:{} {} {}{}", camera.posX, camera.posY, camera.triggerMode, camera.ghostPeriod,
                                  list(camera.requirements, [](const CameraRequirement& goal) {
                                      return " " + text(*goal.requirement) + (goal.activeRequirement ? "!" : "");
                                  }));
           });
}

std::string drops(const DataSources& data) {
    return list(data.balanceData.dropStones, [](const DropStonesDataSource& cell) {
        // Type and effect are run together without a separator, so a blue stone with effect_bomb
        // shows as "blueeffect_bomb".
        return fmt::format("{}:{} {}", cell.posX, cell.posY,
                           list(cell.list, [](const DropStoneItem& item) { return item.type + item.effect; }));
    });
}

}  // namespace

TEST(DataSources, haveDefaults) {
    for (const std::string& body : {json(), xml()}) {
        const DataSources data = read(body);
        EXPECT_EQ(data.levelSize.width, 9);
        EXPECT_EQ(data.levelSize.activeHeight, 7);
        EXPECT_EQ(data.mechanicsMode, "dynamic");
        EXPECT_EQ(cameras(data), "default ");
        EXPECT_FALSE(data.cameras.manualPreview);
        EXPECT_EQ(data.comixData, "none");
        // This default holds for a level without a horn. A horn that gives just its count has a
        // move of 0, as the row expecting "0 3" shows.
        EXPECT_EQ(data.horn.move, 1);
        EXPECT_EQ(data.inkwell.count, 1);
        EXPECT_TRUE(data.isEvilHandEnabled);
        EXPECT_FALSE(data.boosters);
        EXPECT_FALSE(data.simplification);
        EXPECT_TRUE(data.shuffleData.types.empty());
        // 0 is the answer when there is no help to show.
        EXPECT_EQ(data.mechanicsPreview.getPreviewMechanicId(0, 0), 0);
    }
}

// Each row is read once per language and must give the same text. In XML the id of a camera sets
// its place and a missing id counts as 0, so the camera written second comes out first. A trigger
// mode that is null in JSON or absent in XML becomes AND.
TEST(DataSources, readTheSameInBothLanguages) {
    // Makes a describer from a pointer to a member. The type of the field is deduced, so the same
    // helper serves texts, flags and numbers, and a flag is written as "true" or "false".
    const auto number = [](auto DataSources::* field) {
        return [field](const DataSources& data) { return fmt::format("{}", data.*field); };
    };
    // Writes camera/mechanic/move, with 0 for what an item leaves out: {"mechanic": 13} becomes
    // "0/13/0". XML may also name a single help in a tutorial element, which reads like a list of
    // one.
    const auto preview = [](const DataSources& data) {
        return list(data.mechanicsPreview.getAllItems(), [](const PreviewMechanicItemDataSource& item) {
            return fmt::format("{}/{}/{}", item.camera, item.mechanic, item.move);
        });
    };
    // The manual preview "2:3;5;" is split at its semicolons into three pieces, the last of them
    // empty. A number that is missing becomes 0, which gives [2,3] [5,0] [0,0].
    for (
        const Section& test : {
            // Modes are matched to the letter, so "Old" falls back to "dynamic". An unknown
            // comixEnd likewise ends as "none".
            Section{R"("mechanicsMode": "old")", "<mechanicsMode>old</mechanicsMode>",
                    number(&DataSources::mechanicsMode), "old"},
            Section{R"("mechanicsMode": "Old")", "<mechanicsMode>Old</mechanicsMode>",
                    number(&DataSources::mechanicsMode), "dynamic"},
            Section{R"("img": "12")", "<img>12</img>", number(&DataSources::backgroundId), "12"},
            Section{R"("img": 0)", "<img>0</img>", number(&DataSources::backgroundId), "0"},
            Section{R"("saveColor": true)", "<saveColor>true</saveColor>", number(&DataSources::saveColor), "true"},
            Section{R"("hardLevel": 2)", "<hardLevel>2</hardLevel>", number(&DataSources::levelDifficulty), "2"},
            Section{R"("evilHand": false)", "<evilHand>false</evilHand>", number(&DataSources::isEvilHandEnabled),
                    "false"},
            Section{R"("comix": "boss_01")", "<comix>boss_01</comix>", number(&DataSources::comixData), "boss_01"},
            Section{R"("comixEnd": "gone")", "<comixEnd>gone</comixEnd>", number(&DataSources::comixEndData), "none"},
            Section{R"("stars": {"silver": 20, "gold": 30})", "<stars silver='20' gold='30'/>",
                    [](const DataSources& data) {
                        // bronze is in neither text and so comes out as 0.
                        return fmt::format("{} {} {}", data.starsData.bronze, data.starsData.silver,
                                           data.starsData.gold);
                    },
                    "0 20 30"},
            Section{R"("horn": {"count": 3})", "<horn count='3'/>",
                    [](const DataSources& data) { return fmt::format("{} {}", data.horn.move, data.horn.count); },
                    "0 3"},
            Section{R"("postersLimit": {"poster2x3": 4, "poster1x2": "0"})",
                    "<postersLimit><poster2x3>4</poster2x3><poster1x2>0</poster1x2></postersLimit>",
                    [](const DataSources& data) {
                        // The limits keep the order of the text: poster2x3 stays ahead of
                        // poster1x2, which sorting by name would turn round. A count may be a
                        // number or a text, as "0" is here.
                        return list(data.postersLimit,
                                    [](const auto& limit) { return fmt::format("{}:{}", limit.first, limit.second); });
                    },
                    "poster2x3:4 poster1x2:0"},
            Section{R"("ghost": {"period": 2, "targets": "5,1,3"})", "<ghost period='2' targets='5,1,3'/>",
                    [](const DataSources& data) {
                        // The targets come out as 1 3 5 although the text says 5,1,3, so their
                        // order in the level carries no meaning.
                        return list(data.ghostData.targets,
                                    [](const auto* target) { return std::to_string(target->id); });
                    },
                    "1 3 5"},
            Section{R"("tutorials": [{"camera": 1, "mechanic": 12, "move": 3}, {"mechanic": 13}])",
                    "<tutorials><item camera='1' mechanic='12' move='3'/><item mechanic='13'/></tutorials>", preview,
                    "1/12/3 0/13/0"},
            Section{R"("tutorials": [{"mechanic": 7}])", "<tutorial>7</tutorial><tutorials/>", preview, "0/7/0"},
            Section{
                R"("startBoosters": {"startBoosters": [{"type": "makeSuper", "available": true, "count": 2}]})",
                R"(<startBoosters>{"startBoosters": [{"type": "makeSuper", "available": true, "count": 2}]}</startBoosters>)",
                [](const DataSources& data) {
                    // XML carries the boosters as JSON text inside the element, so both languages
                    // end in the same structure.
                    return fmt::format("{} {}", data.boosters->isAvailableOnLevel(),
                                       data.boosters->getData("makeSuper")->count);
                },
                "true 2"},
            Section{
                R"("requirements": [{"type": "moves", "count": 20}, {"type": "stone", "stone": "red", "count": 5}])",
                "<requirements id='req'><requirement type='moves' count='20'/>"
                "<requirement type='stone' stone='red' count='5'/></requirements>",
                [](const DataSources& data) { return goals(data.requirements); }, "moves::20 stone:red:5"},
            Section{
                R"("requirements": [{"area": {"x": 1, "y": 2, "boundsX": 5, "boundsY": 6}, "bossSettings": {"idSpawn": 7}}])",
                "<requirements><requirement><area x='1' y='2' boundsX='5' boundsY='6'/>"
                "<bossSettings>{\"idSpawn\": 7}</bossSettings></requirement></requirements>",
                [](const DataSources& data) {
                    // boundsX and boundsY are the far corner and not a size: x 1 with boundsX 5
                    // reaches to column 5. Like the boosters, bossSettings is JSON text within the
                    // XML.
                    return fmt::format("{} {}", data.requirements[0]->area->toString(),
                                       data.requirements[0]->bossSettings->idSpawn);
                },
                "Area: [1:2] to [5:6] 7"},
            Section{
                R"("cameras": {"mode": "trigger", "cameras": [{"posX": 4, "posY": 3, "triggerMode": null}, {"posX": 4,
                     "posY": 9, "triggerMode": "OR", "ghostPeriod": 2, "requirements": [{"activeRequirement": true,
                     "requirement": {"type": "ice", "count": 3}}]}]})",
                "<cameras mode='trigger'><camera id='1' posX='4' posY='9' triggerMode='OR' ghostPeriod='2' "
                "activeRequirement='true'><requirement type='ice' count='3'/></camera><camera posX='4' posY='3'/>"
                "</cameras>",
                cameras, "trigger 4:3 AND 0 4:9 OR 2 ice::3!"},
            Section{R"("cameras": {"cameras": [{"requirements": [{"requirement": {"type": "ice"}}]}]})",
                    "<cameras><camera><requirements><camera_requirement><requirement type='ice'/></camera_requirement>"
                    "</requirements></camera></cameras>",
                    cameras, "default 0:0 AND 0 ice::0"},
            Section{R"("cameras": {"manualPreview": "2:3;5;", "cameras": [{}]})",
                    "<cameras manualPreview='2:3;5;'><camera/></cameras>",
                    [](const DataSources& data) { return list(*data.cameras.manualPreview, &Position::toString); },
                    "[2,3] [5,0] [0,0]"},
            Section{R"("schema": {"width": 9, "height": 9, "activeWidth": 9, "activeHeight": 9,
                     "cells": [{"x": 0, "y": 2, "cfg": {"red": 1, "mark": true, "poster": "poster2x3"}}]})",
                    "<schema><cell><posX>1</posX><posY>3</posY><cfg><red>1</red><mark>true</mark>"
                    "<poster>poster2x3</poster></cfg></cell></schema>",
                    [](const DataSources& data) {
                        // The XML cell at 1:3 is counted from one and becomes 0:2, the position
                        // JSON gives directly. The contents of cfg get types on the way: 1 becomes
                        // a number, true a flag, and other text stays text. The XML schema names
                        // no height, for which 9 is taken.
                        const FieldCellDataSource& cell = data.levelData[0];
                        return fmt::format("{} {}:{} {}", data.levelSize.height, cell.posX, cell.posY,
                                           cell.cfg.toText());
                    },
                    R"(9 0:2 {"red":1,"mark":true,"poster":"poster2x3"})"},
        }) {
        // Both texts are used without a check, so a row of this table needs both: a std::string
        // can't be made from a null pointer. Rows for one language belong in the table of the
        // balance.
        EXPECT_EQ(test.describe(read(json(test.json))), test.expected) << test.json;
        EXPECT_EQ(test.describe(read(xml(test.xml))), test.expected) << test.xml;
    }
}

TEST(DataSources, readTheBalance) {
    // The four stones of the first row come out in the reverse of their text: 50 percent ahead of
    // 30 and, between equals, the one written later first.
    const auto stones = [](const DataSources& data) {
        return list(data.balanceData.stones.children, [](const ParsedStoneDataSource& stone) { return text(stone); });
    };
    // The languages differ in what they assume for a bare red stone, so these rows come singly:
    // JSON leaves percent, level and startFall at 0 and onStart false, while XML takes 1 1 1 true.
    // For a chest in XML onStart is false unless told otherwise.
    const auto firstStone = [](const DataSources& data) {
        const ParsedStoneDataSource& stone = data.balanceData.stones.children[0];
        return fmt::format("{} {} {} {}", stone.percent, stone.level, stone.startFall, stone.onStart);
    };
    // Runes that say nothing about their own share divide runeOnField: 5 among three is 1 each
    // with 2 left over, which go to the first two, so 2, 2 and 1. With runeOnField 0 a rune still
    // gets 1. The period is moveCount, or 9999 when that is empty.
    const auto runes = [](const DataSources& data) {
        return list(data.balanceData.runes.children, [](const ParsedStoneDataSource& rune) {
            return fmt::format("{}:{}/{}", text(rune), rune.onField, rune.period);
        });
    };
    // Drop stones are sorted by order, so red with order 2 goes behind both blues with order 1. Of
    // those two, the one written last comes first. The short form with a list attribute keeps its
    // order and its repeats: "red blue red".
    for (const Section& test : {
             Section{R"({"stones": [{"type": "red", "percent": 30}, {"type": "blue", "percent": 30}, {"type": "chest",
                     "percent": 50}, {"type": "chest", "percent": 50, "effect": "effect_bomb"}]})",
                     "<stones><red percent='30'/><blue percent='30'/><chest percent='50'/>"
                     "<chest percent='50' effect='effect_bomb'/></stones>",
                     stones, "chest+effect_bomb chest blue red"},
             Section{R"({"stones": [{"type": "random_type", "effect": "mark"}]})",
                     "<stones><random_type effect='mark'/></stones>", stones, "random_type+mark"},
             Section{R"({"stones": [{"type": "red"}]})", nullptr, firstStone, "0 0 0 false"},
             Section{nullptr, "<stones><red/></stones>", firstStone, "1 1 1 true"},
             Section{nullptr, "<stones><chest percent='0.5'/></stones>", firstStone, "0.5 1 1 false"},
             Section{nullptr, "<stones><red onStart='false'/></stones>", firstStone, "1 1 1 false"},
             Section{R"({"stones": {"random": "77", "weighted": true, "stones": []}})",
                     "<stones random='77' weighted='true'/>",
                     [](const DataSources& data) {
                         // In JSON the stones may be a bare list, as in the rows above, or an
                         // object that holds the list beside random and weighted, as in this row.
                         return fmt::format("{} {}", data.balanceData.stones.random, data.balanceData.stones.weighted);
                     },
                     "77 true"},
             Section{R"({"stonesOnCameras": [{"x": 4, "y": 5, "stones": [{"type": "red"}]}]})",
                     "<stonesOnCameras cameraPosX='4' cameraPosY='5'><stones><red/></stones></stonesOnCameras>",
                     [](const DataSources& data) {
                         // The position is called x and y in JSON but cameraPosX and cameraPosY in
                         // XML; both end in the same fields.
                         const BalanceStonesOnCameraDataSource& onCamera = data.balanceData.stonesOnCameras[0];
                         return fmt::format("{}:{} {}", onCamera.cameraPosX, onCamera.cameraPosY,
                                            text(onCamera.stones.children[0]));
                     },
                     "4:5 red"},
             Section{R"({"runes": {"runeOnField": 2, "runes": [{"type": "rune_eye", "onField": 1, "period": 3}]}})",
                     "<runes runeOnField='2'><rune_eye onField='1' period='3'/></runes>", runes, "rune_eye:1/3"},
             Section{nullptr,
                     "<runes runeOnField='5' moveCount=''><rune_claw count='1'/><rune_eye count='1'/>"
                     "<rune_paw count='1'/></runes>",
                     runes, "rune_claw:2/9999 rune_eye:2/9999 rune_paw:1/9999"},
             Section{nullptr, "<runes runeOnField='0' moveCount='4'><rune_claw/></runes>", runes, "rune_claw:1/4"},
             Section{R"({"dropStones": [{"posX": 3, "posY": 1, "red": [{"order": 2}], "blue": [{"order": 1, "effect":
                     "effect_bomb"}, {"order": 1}]}]})",
                     "<dropStones><line posX='3' posY='1'><red order='2'/><blue order='1' effect='effect_bomb'/>"
                     "<blue order='1'/></line></dropStones>",
                     drops, "3:1 blue blueeffect_bomb red"},
             Section{nullptr, "<dropStones><line posX='3' posY='1' list='red,blue,red'/></dropStones>", drops,
                     "3:1 red blue red"},
             Section{R"({"specialArrows": {"arrow_3_4": {"stones": [{"type": "fish"}]}}})",
                     "<specialArrows><arrow_3_4><stones><fish/></stones></arrow_3_4></specialArrows>",
                     [](const DataSources& data) {
                         return text(data.balanceData.specialArrows.find("arrow_3_4")->stones.children[0]);
                     },
                     "fish"},
             Section{
                 R"({"eases": {"low": {"r": "3", "c1": "40", "t1": "blue"}, "other": {}, "giga": {"r": 5, "ai": 60}}})",
                 nullptr,
                 [](const DataSources& data) {
                     // The entry "other" is left out of the result. Numbers may come as text, and
                     // what an ease doesn't give shows its default: 0 for c1 and 100 for ai, so
                     // low reads 3/40/100.
                     return list(data.balanceData.eases, [](const EaseData& ease) {
                         return fmt::format("{}:{}/{}/{}", ease.key, ease.r, ease.c1, ease.ai);
                     });
                 },
                 "low:3/40/100 giga:5/0/60"},
         }) {
        // A null text skips that language. The others stand for the whole balance section and take
        // the place of the empty one in the wrapper.
        if (test.json) {
            EXPECT_EQ(test.describe(read(json("\"balance\":" + std::string(test.json)))), test.expected) << test.json;
        }
        if (test.xml) {
            EXPECT_EQ(test.describe(read(xml("<balance>" + std::string(test.xml) + "</balance>"))), test.expected)
                << test.xml;
        }
    }
}

TEST(DataSources, countTheCellsOfOlderLevelsFromOne) {
    // No position in this schema is 0, so cells count from one. The drop line with a list
    // attribute is shifted from 3:1 to 2:0, while the line that has its stones as elements stays
    // at 3:1.
    const char* body =
        "<level><schema><cell><posX>1</posX><posY>1</posY><cfg/></cell></schema><balance><dropStones>"
        "<line posX='3' posY='1' list='red'/><line posX='3' posY='1'><red order='0'/></line></dropStones></balance>"
        "<requirements/></level>";
    EXPECT_EQ(drops(read(body)), "2:0 red 3:1 red");
}

TEST(DataSources, shareWhatOnlyJsonCanSay) {
    const DataSources data = read(json(R"("shuffleData": {"items": [{"stoneType": "fish"}]},
        "simplification": {"items": [{"easeAttempts": 3, "boosters": ["makeSuper"], "requirements": [{"type": "moves",
        "count": 5}]}]})"));
    // The set holds the StoneType constants themselves, so the name "fish" must have been resolved
    // to a kind while reading.
    EXPECT_TRUE(data.shuffleData.types.contains(StoneType::FISH));
    // at throws when the list is empty, which fails the test instead of reading past the end.
    const SimplificationDataItem& item = data.simplification->items.at(0);
    EXPECT_EQ(item.easeAttempts, 3);
    EXPECT_EQ(item.boosters, std::vector<std::string>{"makeSuper"});
    EXPECT_EQ(goals(item.requirements), "moves::5");
}

TEST(DataSources, sayWhatIsWrong) {
    struct Case {
        std::string body;
        // A part of the message is enough, so wording around it can change without breaking the
        // row.
        const char* fault;
    };
    // A space before the XML is enough for the text to be taken as JSON. Camera ids must run from
    // 0 without gaps or repeats: a lone id 1 fails, and so does id 0 beside a camera without an
    // id. A width missing in JSON counts as 0 and is refused. The board of 1e9 by 1e9 has sides
    // that fit in an int, but their product doesn't.
    for (const Case& test : {
             Case{"", "JSON"},
             Case{"[]", "not a level in JSON: it is no object"},
             Case{"{", "JSON"},
             Case{" " + xml(), "JSON"},
             Case{"<level>", "Start-end tags mismatch"},
             Case{"<level/>", "there is no \"schema\""},
             Case{json(R"("schema": {"width": 99, "height": 99, "activeWidth": 99, "activeHeight": 9, "cells": []})"),
                  "99 x 9 in play"},
             Case{R"({"schema": {"width": 9, "height": 9, "activeWidth": 9, "activeHeight": 9}})", "\"cells\""},
             Case{json(R"("balance": null)"), "\"balance\""},
             Case{json(R"("requirements": {})"), "\"requirements\" is not a list"},
             Case{json(R"("saveColor": 1)"), "\"saveColor\" is not a flag"},
             Case{xml("<saveColor>yes</saveColor>"), "\"saveColor\" is not a flag"},
             Case{json(R"("schema": {"height": 9, "activeWidth": 9, "activeHeight": 9, "cells": []})"), "0 x 9 cells"},
             Case{json(R"("schema": {"width": 9, "height": 9, "activeWidth": 9, "activeHeight": 10, "cells": []})"),
                  "9 x 10 in play"},
             Case{json(R"("schema": {"width": 1e9, "height": 1e9, "activeWidth": 9, "activeHeight": 9, "cells": []})"),
                  "1000000000 x 1000000000 cells"},
             Case{xml("<schema><width>9</width><cell><posX>0</posX><posY>0</posY></cell></schema>"), "a cell lacks"},
             Case{xml("<schema><cell><posX>0</posX><posY>0</posY><cfg> <red/></cfg></cell></schema>"), "\"nodeValue\""},
             Case{xml("<cameras><camera id='1'/></cameras>"), "ids of the cameras"},
             Case{xml("<cameras><camera id='0'/><camera/></cameras>"), "ids of the cameras"},
             Case{xml("<balance><stones><nothing/></stones></balance>"), "\"nothing\" is no kind of stone"},
             Case{xml("<balance><runes><red/></runes></balance>"), "\"red\" is no rune"},
             Case{xml("<startBoosters>{</startBoosters>"), "\"startBoosters\""},
             Case{json(R"("startBoosters": {})"), "\"startBoosters\""},
             Case{std::string(3'000'000, '{'), "too long"},
         }) {
        try {
            read(test.body);
            // Reached when read accepts the level. It records the failure and lets the loop go on
            // to the next case. The text is cut to 200 characters because one body is three
            // million long.
            ADD_FAILURE() << "read: " << test.body.substr(0, 200);
        } catch (const std::invalid_argument& error) {
            // Just std::invalid_argument is caught, so a fault reported by an unrelated type of
            // exception fails the test as well.
            EXPECT_THAT(error.what(), HasSubstr(test.fault)) << test.body.substr(0, 200);
        }
    }
}

TEST(DataSources, leaveOutWhatGhostsCantAimAt) {
    const test::LogLines quiet;
    // An unknown target doesn't make the level unreadable: 999 is dropped and 1 is kept.
    EXPECT_EQ(read(json(R"("ghost": {"targets": "1,999"})")).ghostData.targets.size(), 1u);
    // The message must be the last line on the console, and the comparison is exact, down to the
    // space at its end.
    EXPECT_EQ(Console::instance().lines().back().text, "ghosts have no target 999 ");
}

TEST(PreviewMechanicsDataSource, showsEachHelpOnce) {
    PreviewMechanicsDataSource preview;
    preview.addItem(0, 12, 0);
    preview.addItem(0, 13, 0);
    preview.addItem(1, 14, 0);
    EXPECT_EQ(preview.getPreviewMechanicId(0, 0), 12);
    // Marks the whole pair of camera 0 and move 0. The second help waiting there, 13, doesn't step
    // in for 12, so the next answer is 0, while camera 1 keeps its own help. Looking up the item
    // by camera still finds 12 after it was watched.
    preview.setMechanicAsWatched(0, 0);
    EXPECT_EQ(preview.getPreviewMechanicId(0, 0), 0);
    EXPECT_EQ(preview.getPreviewMechanicId(1, 0), 14);
    EXPECT_EQ(preview.getPreviewMechanicItemByCamera(0)->mechanic, 12);
}

}  // namespace game::match3
