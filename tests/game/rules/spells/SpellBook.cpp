/*
 * Checks the set of known spells, kept as one bit for each number from 0 to 47 in 16-bit words,
 * and that numbers outside this range change nothing.
 */
#include "game/rules/spells/SpellBook.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

KnownSpells Book(std::initializer_list<int> spells)
{
    KnownSpells words{};
    for (const int spell : spells)
        SpellBook::Learn(words, spell);
    return words;
}

TEST(SpellBook, LearnsAndForgets)
{
    KnownSpells words{};
    EXPECT_TRUE(SpellBook::Learn(words, 0));
    EXPECT_TRUE(SpellBook::Learn(words, 17));
    EXPECT_TRUE(SpellBook::Learn(words, 47));
    // Spell 17 is bit 1 of the second word, since 17 = 16 + 1, and 47 is the top bit of the third.
    EXPECT_EQ(words, (KnownSpells{1, 2, 0x8000})) << "saves keep the words as they are";

    EXPECT_FALSE(SpellBook::Learn(words, 17)) << "known already";
    EXPECT_FALSE(SpellBook::Learn(words, 48));
    EXPECT_FALSE(SpellBook::Learn(words, -1));
    EXPECT_EQ(SpellBook::Count(words), 3);

    SpellBook::Forget(words, 17);
    // Neither 18, which isn't known, nor 48, which is out of range, may disturb the rest.
    SpellBook::Forget(words, 18);
    SpellBook::Forget(words, 48);
    EXPECT_EQ(words, Book({0, 47}));
    EXPECT_FALSE(SpellBook::IsKnown(words, 17));
    EXPECT_TRUE(SpellBook::IsKnown(words, 47));
    EXPECT_FALSE(SpellBook::IsKnown(words, 48));
    EXPECT_FALSE(SpellBook::IsKnown(words, -1));
}

TEST(SpellBook, TwoCastersShareWhatTheyKnow)
{
    KnownSpells a = Book({1, 2, 40}), b = Book({2, 20});
    // Counts what both learn together: a gains 20, b gains 1 and 40.
    EXPECT_EQ(SpellBook::Share(a, b), 3);
    EXPECT_EQ(a, Book({1, 2, 20, 40}));
    EXPECT_EQ(b, a);
    EXPECT_EQ(SpellBook::Share(a, b), 0);
}

} // namespace
