/*
 * Runs lookups, parameter filling, error texts and the Language round trip against one small
 * English table. The constructor loads that table before each test, so a test that tries another
 * language starts from the same state as the others. Expected strings are compared literally, and
 * warnings are read back from the console's newest line.
 */
#include "services/text/T.h"

#include <gtest/gtest.h>

#include "platform/context/AppContext.h"
#include "platform/util/Console.h"
#include "services/text/ErrorT.h"
#include "services/text/SocialTexts.h"
#include "tests/support/LogLines.h"

namespace game::services {

class TTest : public testing::Test {
protected:
    TTest() {
        // In this raw string `a\\nb` reaches the JSON parser with both backslashes, so the parsed
        // value still holds a backslash and an n. The lookup test nevertheless expects a real line
        // break.
        T::init(R"({"ver": "0.8", "id": "en", "translations": {
            "common_close": "Close", "common_empty": "Nothing", "shop_empty": "", "shop_lines": "a\\nb",
            "shop_price": "$2 of $1", "shop_count": 5, "shop_null": null,
            "socialTexts_heart": "&#9829;&#;&# $1 &#10;&#1"}})",
                "en");
    }

    // Gives "channel:text", or "" if the newest line has another level. Something must have been
    // logged before, as back() needs a line.
    static std::string lastWarning() {
        const Console::Line& line = Console::instance().lines().back();
        return line.level == Console::Level::Warning ? line.channel + ":" + line.text : "";
    }

    const test::LogLines quiet;
    context::AppContext game;
};

TEST_F(TTest, findsTextsByDomain) {
    struct Case {
        const char* domain;
        const char* id;
        const char* text;
    };
    // "close" exists just under common_, yet is found for shop. The blank shop_empty must win over
    // common_empty, while null and missing entries give back their full key.
    for (const Case& test : {
             Case{"shop", "close", "Close"},
             Case{"shop", "empty", ""},
             Case{"shop", "lines", "a\nb"},
             Case{"shop", "count", "5"},
             Case{"shop", "null", "shop_null"},
             Case{"shop", "missing", "shop_missing"},
         }) {
        EXPECT_EQ(T::domainText(test.domain, test.id), test.text) << test.id;
    }
    EXPECT_EQ(T::host("shop").text("close"), "Close");
}

TEST_F(TTest, fillsInParameters) {
    EXPECT_EQ(T::domainText("shop", "price"), "$2 of $1");
    // The first value lands on $2, which stands first in the text, so the result is "a of b" and
    // not "b of a".
    EXPECT_EQ(T::domainText("shop", "price", T::Params{"a", "b"}), "a of b");
    EXPECT_EQ(T::domainText("shop", "price", T::Params{}), " of ");
}

TEST_F(TTest, warnsOfMissingTexts) {
    EXPECT_EQ(T::text("shop_missing", T::Params{"3", "x"}), "shop_missing");
    EXPECT_EQ(lastWarning(), "Locale:shop_missing  $$=3 | x ");
}

TEST_F(TTest, keepsItsLanguageWhenAFileIsBad) {
    // Both calls must throw before the language is replaced, else the two checks below would see
    // "ru".
    EXPECT_THROW(T::init(R"({"ver": "0.9", "id": "ru", "translations": {}})", "ru"), std::runtime_error);
    EXPECT_THROW(T::init("", "ru"), std::runtime_error);
    EXPECT_EQ(T::currentLang(), "en");
    EXPECT_EQ(T::text("common_close"), "Close");
}

TEST_F(TTest, keepsNumberedCharactersForOneNetwork) {
    // For FB the complete references &#9829; and &#10; vanish. `&#;` has no digits, and `&#` and
    // `&#1` have no semicolon, so they stay.
    EXPECT_EQ(SocialTexts::getText("FB", "heart", {"a"}), "&#;&# a &#1");
    EXPECT_EQ(SocialTexts::getText("VK", "heart", {"a"}), "&#9829;&#;&# a &#10;&#1");
}

TEST_F(TTest, hasTextsForErrorsBeforeThereAreTranslations) {
    EXPECT_EQ(ErrorT::in("ru", ErrorT::CONNECT).button, "Продолжить");
    EXPECT_EQ(ErrorT::in("ru", ErrorT::ERROR).title, "Ошибка");
    EXPECT_EQ(ErrorT::in("xx", ErrorT::CONNECT).title, "Disconnected");
}

TEST_F(TTest, readsWhatItWrites) {
    // encode is the reading direction here: it takes what decode wrote and returns a Language.
    const Language language = Language::encode(Language::decode({"ru", Value::map({{"a_b", "в"}})}));
    EXPECT_EQ(language.id(), "ru");
    EXPECT_EQ(language.getTranslation("a_b"), "в");
}

}  // namespace game::services
