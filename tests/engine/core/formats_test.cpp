/*
 * Checks how numbers and bytes become text and how random numbers follow from a seed. Some results
 * are compared with fixed values instead of a second call, because saved data or other machines
 * depend on them staying the same.
 */
#include "engine/core/bytes.h"
#include "engine/core/formats.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

TEST(Formats, WriteNumbers)
{
    const Runtime runtime;
    EXPECT_EQ(numberText(std::int64_t(-1234567)), "-1,234,567");
    // The smallest number has no positive counterpart in 64 bits, so it cannot simply be negated
    // before its digits are written.
    EXPECT_EQ(numberText(INT64_MIN), "-9,223,372,036,854,775,808");
    EXPECT_EQ(numberText(std::int64_t(999)), "999");
    EXPECT_EQ(numberText(2.5, 0), "2");
    // Rounds to zero and must lose its minus sign with it.
    EXPECT_EQ(fixedText(-0.04, 1), "0.0");
    EXPECT_EQ(fixedText(1e300, 0).size(), 301u);
    // Sets the mark between groups first, then the decimal mark.
    the<NumberStyle>() = {".", ","};
    EXPECT_EQ(numberText(-123456.789, 2), "-123.456,79");
}

TEST(Bytes, TravelAsTexts)
{
    const Bytes bytes{0, 1, 0xfe, 0xff, 'a'};
    // Sizes 0 to 5 cover each remainder of a division by 3, and so each amount of Base64 padding.
    for (std::size_t size = 0; size <= bytes.size(); ++size) {
        const Bytes part(bytes.begin(), bytes.begin() + std::ptrdiff_t(size));
        EXPECT_EQ(fromBase64(toBase64(part)), part);
        EXPECT_EQ(fromHex(toHex(part)), part);
    }
    EXPECT_EQ(toBase64(bytes), "AAH+/2E=");
    for (const char* text : {"A", "AAAAA", "AA=A", "AA A", "===="})
        EXPECT_THROW(fromBase64(text), std::invalid_argument) << text;
    EXPECT_THROW(fromHex("0g"), std::invalid_argument);
    EXPECT_EQ(newGuid().size(), 36u);
    EXPECT_NE(newGuid(), newGuid());
    // A fixed value, since another hash would no longer lead to those files.
    EXPECT_EQ(hashOf("a"), "d228cb696f1a8caf78912b704e4a8964") << "it names files that exist";
}

TEST(Random, IsTheSameEverywhereAfterASeed)
{
    Random random;
    random.seed(1);
    EXPECT_EQ(random.next(), 0xb3f2af6d0fc710c5);
    int low = 0, high = 0;
    for (int i = 0; i < 1000; ++i) {
        // Both ends are included, so there are three outcomes and each should come about 333 times
        // in 1000.
        const int number = random.between(-1, 1);
        low += number == -1;
        high += number == 1;
        // As unsigned, a negative number would be huge and fail the same check.
        EXPECT_LT(unsigned(random.below(3)), 3u);
        EXPECT_LE(length(random.inUnitSphere()), 1);
        const float real = random.between(2.f, 3.f);
        EXPECT_TRUE(real >= 2 && real <= 3);
    }
    EXPECT_NEAR(low, 333, 60);
    EXPECT_NEAR(high, 333, 60);
    EXPECT_EQ(random.between(5, 5), 5);
    EXPECT_EQ(random.below(0), 0);
    std::vector<int> list{7};
    EXPECT_EQ(random.pick(list), 7);
}
