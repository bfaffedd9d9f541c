/*
 * Checks price conversion without any data, with a ruble rate, and after switching the same rate
 * to euros.
 */
#include <gtest/gtest.h>

#include "shell/ExchangeRate.h"

namespace game::shell {
namespace {

TEST(ExchangeRateTest, convertsAllPricesButThoseInDollarsAndEuros) {
    EXPECT_EQ(ExchangeRate(Value()).convertPrice(499), 499);
    EXPECT_EQ(ExchangeRate(Value()).delimiter, 100);

    ExchangeRate rate(Value::map({{"user_currency", "RUB"}, {"usd_exchange_inverse", 75}, {"currency_offset", 0}}));
    EXPECT_EQ(rate.convertPrice(2), 150);
    EXPECT_EQ(rate.delimiter, 1);
    rate.currency = "EUR";
    // The rate of 75 is left out for euros; 2.5 is just rounded to 3.
    EXPECT_EQ(rate.convertPrice(2.5F), 3);
}

}  // namespace
}  // namespace game::shell
