/*
 * Exercises FormatMessage, which fills a pattern in the style of ICU messages with named arguments
 * by the rules of a culture. Tables of patterns cover values, plural and select branches, quoting
 * and the plural categories of several languages. The other tests cover what must be refused:
 * broken syntax, missing arguments, and patterns that are too long or too deeply nested. One test
 * formats from several threads at once, as callers take no lock.
 */
#include "game/text/MessageFormatter.hpp"

#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using namespace Quillmere;

TEST(MessageFormatter, FillsPatterns)
{
    // The last of two arguments with the same name counts, unused ones are ignored, and an empty
    // value or a null string writes nothing. Branches are tried in the order written and "other"
    // fits anything, so "other {rest} =3 {three}" gives "rest" for 3.
    const struct {
        const char* pattern;
        TextArguments arguments;
        const char* text;
    } cases[] = {
        {"", {}, ""},
        {"{name} walks", {{"name", "Mira"}}, "Mira walks"},
        {"{ a }{b}", {{"a", 12345}, {"b", {}}}, "12345"},
        {"{n}", {{"n", 1}, {"n", 2}}, "2"},
        {"{n}", {{"n", 12.5}, {"unused", 1}}, "12.5"},

        {"{n, plural, one {# square} other {# squares}}", {{"n", 1}}, "1 square"},
        {"{n, plural, one {# square} other {# squares}}", {{"n", 0}}, "0 squares"},
        {"{n,plural,=0{nowhere}one{here}other{away}}", {{"n", 0}}, "nowhere"},
        {"{n, plural, one {first} =1 {second} other {}}", {{"n", 1}}, "first"},
        {"{n, plural, other {rest} =3 {three}}", {{"n", 3}}, "rest"},

        {"{max, select, yes {all} other {some}}", {{"max", "yes"}}, "all"},
        {"{max, select, yes {all} other {some}}", {{"max", "no"}}, "some"},
        {"{max, select, yes {all}}", {{"max", "yes"}}, "all"},
        {"{n, plural, other {{who, select, me {# for me} other {{m, plural, other {# and #}}}}}}",
         {{"n", 3}, {"m", 4}, {"who", "you"}},
         "4 and 4"},
        {"{n, plural, other {{who, select, me {# for me}}}}", {{"n", 3}, {"who", "me"}}, "3 for me"},

        {"{n, plural, one {# minute} other {# minutes}}", {{"n", "05"}}, "05 minutes"},
        {"{a}{b}{c}{d}", {{"a", 'A'}, {"b", 0.1f}, {"c", static_cast<const char*>(nullptr)}, {"d", -2}}, "A0.1-2"},
        {"{n, plural, other {door '#'2}}", {{"n", 5}}, "door #2"},

        {"#1 isn't {n}''s", {{"n", 2}}, "#1 isn't 2's"},
        {"'{''}' '{n'}' it''s '''", {}, "{} {n} it's ''"},
        {"l'{a}, d'{b, select, x {eau} other {un}}", {{"a", "or"}, {"b", "x"}}, "l'or, d'eau"},
        {"{n, plural, other {'#'# and '#}}", {{"n", 5}}, "#5 and #"},
    };
    // A "#" is the number of the innermost plural around it, also through a select: with n = 3 and
    // m = 4 the nested case gives "4 and 4". Outside a plural it is plain text. The text "05" is
    // counted as 5 but written as it is. A doubled apostrophe gives one, and "l'{a}" still fills
    // in a, so French elisions need no quoting.
    for (const auto& c : cases)
        EXPECT_EQ(FormatMessage(c.pattern, c.arguments, Culture::Of("en")), c.text) << c.pattern;
}

TEST(MessageFormatter, RefusesBrokenPatterns)
{
    const TextArguments arguments{{"n", 1}, {"word", "one"}};
    // A plural needs an "other" branch even if another one fits: "one {#}" is refused for n = 1. A
    // select needs it only when nothing else fits, as with "two" here for the word "one". A plural
    // over a word that is no number is refused too.
    for (const char* pattern : {
             "{n",
             "n}",
             "{}",
             "{ , plural, other {}}",
             "{n, number}",
             "{n, plural}",
             "{n, plural, one {#}}",
             "{n, plural, other}",
             "{n, plural, other {}",
             "{n, plural, {}}",
             "{n extra}",
             "{word, plural, other {}}",
             "{word, select, two {}}",
         })
        EXPECT_THROW(FormatMessage(pattern, arguments, Culture::Of("en")), Errors::Format) << pattern;
    // An argument that wasn't passed has an error of its own, apart from those for bad syntax.
    EXPECT_THROW(FormatMessage("{missing}", arguments, Culture::Of("en")), Errors::MissingKey);
    // About a million "#" are plain text outside a plural, so it is the length alone that is
    // refused.
    EXPECT_THROW(FormatMessage(std::string(1 << 20, '#'), arguments, Culture::Of("en")), Errors::Format);
}

TEST(MessageFormatter, NestsToALimit)
{
    // Wraps "{n}" in the given number of selects, each of which falls to its "other" branch. Up to
    // 32 are allowed. The case with 100,000 shows that the depth is checked on the way down,
    // before the stack runs out.
    const auto nested = [](int levels) {
        std::string pattern;
        for (int i = 0; i < levels; i++)
            pattern += "{n, select, other {";
        pattern += "{n}";
        for (int i = 0; i < levels; i++)
            pattern += "}}";
        return FormatMessage(pattern, {{"n", 7}}, Culture::Of("en"));
    };
    EXPECT_EQ(nested(32), "7");
    EXPECT_THROW(nested(33), Errors::Format);
    EXPECT_THROW(nested(100'000), Errors::Format);
}

TEST(MessageFormatter, ServesManyThreads)
{
    std::atomic<int> right = 0;
    {
        // The threads are joined at the end of this block, so the count is complete when it is
        // compared: 4 threads with 50 patterns each make 200.
        std::vector<std::jthread> threads;
        for (int t = 0; t < 4; t++) {
            threads.emplace_back([&] {
                for (int n = 0; n < 50; n++) {
                    // For n = 7 the pattern is "7 {n, plural, few {#} other {}}". Czech counts 3
                    // as few, so the result is "7 3". The threads all use the same 50 patterns.
                    const std::string pattern = fmt::format("{} {{n, plural, few {{#}} other {{}}}}", n);
                    right += FormatMessage(pattern, {{"n", 3}}, Culture::Of("cs")) == fmt::format("{} 3", n);
                }
            });
        }
    }
    EXPECT_EQ(right, 200);
}

TEST(MessageFormatter, CountsAsTheLanguageDoes)
{
    // The culture decides both the category and how the number is written: German has a decimal
    // comma, Swedish a minus sign that is not the hyphen. The sign doesn't matter for the
    // category, so -1 is "one". An empty locale counts as English, an unknown region falls back on
    // its language, and an unknown language puts each number under "other".
    const struct {
        const char* locale;
        TextValue number;
        const char* text;
    } cases[] = {
        {"en", 1, "1 one"},         {"", 1, "1 one"},        {"pl", 1, "1 one"},    {"pl", 3, "3 few"},
        {"pl", 5, "5 many"},        {"pl", 22, "22 few"},    {"ja", 1, "1 other"},  {"ar", 2, "2 two"},
        {"pt_BR", 0, "0 one"},      {"pt-PT", 0, "0 other"}, {"de-XX", 1, "1 one"}, // a region that nobody knows
        {"de", 12.5, "12,5 other"}, {"sv", -1, "−1 one"},    {"qps", 1, "1 other"}, // a language that nobody knows
        {"../en", 1, "1 other"},    {"iw", 2, "2 two"},      {"tl", 1, "1 one"},    // older names
    };
    constexpr auto pattern =
        "{n, plural, zero {# zero} one {# one} two {# two} few {# few} many {# many} other {# other}}";
    for (const auto& c : cases)
        EXPECT_EQ(FormatMessage(pattern, {{"n", c.number}}, Culture::Of(c.locale)), c.text) << c.locale;
}
