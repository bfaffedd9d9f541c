#include <gtest/gtest.h>

#include <pugixml.hpp>

#include "platform/base/Json.h"
#include "platform/util/XMLManager.h"

namespace game {

namespace {

Value json(std::string_view text) {
    return readJson(text).value();
}

}  // namespace

TEST(XMLManager, turnsTextsIntoValues) {
    struct Case {
        const char* text;
        Value value;
    };
    for (const Case& test : {
             Case{"true", true},
             Case{"false", false},
             Case{"TRUE", "TRUE"},
             Case{"", ""},
             Case{"10", 10},
             Case{"-3.5", -3.5},
             Case{"1.2.3", 1.2},
             Case{"12.", 12},
             Case{"-.5", -0.5},
             Case{"-", "-"},
             Case{"-.", "-."},
             Case{"0", "0"},
             Case{"0.5", "0.5"},
             Case{"007", "007"},
             Case{"+5", "+5"},
             Case{"1e5", "1e5"},
             Case{" 7", " 7"},
             Case{"a\\nb", "a\\nb"},
         }) {
        EXPECT_EQ(XMLManager::clean(test.text), test.value) << test.text;
    }
    EXPECT_EQ(XMLManager::clean("a\\nb", true), "a\nb");
    EXPECT_EQ(XMLManager::clean("1\\n", true), "1\\n");
}

TEST(XMLManager, makesATree) {
    struct Case {
        const char* xml;
        const char* tree;
    };
    for (const Case& test : {
             Case{R"(<a x="1"><b>0</b><b>7</b></a>)", R"({"b": [{"nodeValue": "0"}, {"nodeValue": 7}]})"},
             Case{"<a><b/><c><d y='2'/></c><b/></a>", R"({"b": [{}, {}], "c": [{"d": [{"y": 2}]}]})"},
             Case{"<a>\n <b>\n  <c/>\n </b>\n</a>", R"({"b": [{"nodeValue": "\n  ", "c": [{}]}]})"},
             Case{"<a><b><c/>late</b><d><!-- no text -->late</d><e><![CDATA[no text]]></e></a>",
                  R"({"b": [{"c": [{}]}], "d": [{}], "e": [{}]})"},
             Case{"<a><b nodeValue='1'>text</b></a>", R"({"b": [{"nodeValue": 1}]})"},
             Case{"<?xml version='1.0'?><!-- nothing else --><a/>", "{}"},
         }) {
        EXPECT_EQ(XMLManager::XMLStringToObject(test.xml), json(test.tree)) << test.xml;
    }
    EXPECT_EQ(XMLManager::XMLStringToObject("<a x='1'><b/></a>", true), json(R"({"a": [{"x": 1, "b": [{}]}]})"));
    EXPECT_EQ(XMLManager::XMLToObject(pugi::xml_document()), Value::map());
}

TEST(XMLManager, refusesWhatIsNoTree) {
    std::string deep;
    for (int level = 0; level < 10'000; ++level) {
        deep += "<a>";
    }
    for (int level = 0; level < 10'000; ++level) {
        deep += "</a>";
    }
    for (const std::string& xml : {std::string(), std::string("text"), std::string("<a><b></a>"),
                                   std::string("<a><b c='1'><c/></b></a>"), deep}) {
        EXPECT_THROW(XMLManager::XMLStringToObject(xml), std::invalid_argument) << xml.substr(0, 30);
    }
}

}  // namespace game
