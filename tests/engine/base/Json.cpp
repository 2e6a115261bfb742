/*
 * Checks how JSON text is parsed, held, changed and written again, and how one document is laid
 * over another. Many tests go from text to a Json value and back, comparing the written form, so
 * parser and writer check each other. ErrorOf turns a failure into its message where the wording
 * matters. A few rules about temporaries and conversions are checked while compiling, by the
 * static assertions.
 */
#include "engine/base/Json.hpp"

#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

// Catches Serialization errors and nothing else, so another kind of exception still fails the
// test.
static std::string ErrorOf(const std::function<void()>& run)
{
    try {
        run();
    } catch (const Errors::Serialization& error) {
        return error.what();
    }
    return "no error";
}

TEST(Json, OnlyStrictDocumentsParse)
{
    using namespace std::string_view_literals;
    // The sv suffix keeps zero bytes in the text: "[1]\0"sv has four characters, while a view of
    // the bare literal would end after "[1]" and parse.
    for (const std::string_view text : {
             ""sv,
             " "sv,
             "{"sv,
             "[1,]"sv,
             "{\"a\":1,}"sv,
             "// note\n1"sv,
             "/* */1"sv,
             "1 2"sv,
             "[1]]"sv,
             "{a:1}"sv,
             "'a'"sv,
             "01"sv,
             "+1"sv,
             ".5"sv,
             "1."sv,
             "NaN"sv,
             "True"sv,
             "1e999"sv,
             "\"\x01\""sv,
             "\"\n\""sv,
             "\"\xFF\""sv,
             "\"\xED\xA0\x80\""sv,
             "\"\\ud800\""sv,
             "\"\\x\""sv,
             "[1]\0"sv,
             "{}\0{}"sv,
             "[1\0]"sv,
         })
        EXPECT_THROW(Json::Parse(text), Errors::Serialization) << text;

    // Lines and columns count from 1. In the second line the space is column 1, the 2 is column 2,
    // and the unexpected 3 is column 4.
    EXPECT_NE(ErrorOf([] { Json::Parse("[1,\n 2 3]"); }).find("line 2, column 4"), std::string::npos);
    // The message must not repeat the whole of a long text.
    EXPECT_LT(ErrorOf([] { Json::Parse("\"" + std::string(100'000, 'x') + "\n"); }).size(), 400u);
}

TEST(Json, NestingHasALimit)
{
    const auto nested = [](std::size_t levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    EXPECT_EQ(Json::Parse(nested(64)).Write(false), nested(64));
    EXPECT_EQ(ErrorOf([&] { Json::Parse(nested(65)); }), "More than 64 levels of nesting.");
    // The limit has to act on the way down, before a million open brackets use up the stack.
    EXPECT_THROW(Json::Parse(std::string(1'000'000, '[')), Errors::Serialization);
    // The second argument sets the limit; this text has two levels.
    EXPECT_THROW(Json::Parse("[[1]]", 1), Errors::Serialization);
}

TEST(Json, NumbersKeepTheirKind)
{
    // A point or an exponent makes a Float, even for a whole value, and the written ".0" keeps it
    // one when read again. 9223372036854775808 is one more than a signed 64-bit integer holds, so
    // it becomes a Float as well. "-0" is an Integer and loses its sign.
    const struct {
        std::string_view text;
        Json::Kind kind;
        std::string_view written;
    } cases[] = {
        {"1", Json::Kind::Integer, "1"},
        {"-0", Json::Kind::Integer, "0"},
        {"1.0", Json::Kind::Float, "1.0"},
        {"1e2", Json::Kind::Float, "100.0"},
        {"-9223372036854775808", Json::Kind::Integer, "-9223372036854775808"},
        {"9223372036854775808", Json::Kind::Float, "9223372036854775808.0"},
        {"0.1", Json::Kind::Float, "0.1"},
        {"1e300", Json::Kind::Float, "1e+300"},
    };
    for (const auto& c : cases) {
        const Json value = Json::Parse(c.text);
        EXPECT_EQ(NameOf(value.Is()), NameOf(c.kind)) << c.text;
        EXPECT_EQ(value.Write(), c.written);
        EXPECT_EQ(Json::Parse(value.Write()), value);
    }
    // Widening the float to a double first would write 0.10000000149011612.
    EXPECT_EQ(Json(0.1f).Write(), "0.1");
    EXPECT_EQ(Json(std::numeric_limits<std::uint64_t>::max()).Is(), Json::Kind::Float);
    // JSON has no way to write infinity.
    EXPECT_THROW(Json(std::numeric_limits<double>::infinity()).Write(), Errors::Serialization);
}

TEST(Json, DocumentsAreWrittenAsPeopleWriteThem)
{
    Json document = Json::Object();
    document.Set("name", "Wren & \"Jay\" \u00E9\n\x01\x7F");
    document.Set("list", Json::Array({1, true, nullptr, Json::Object(), Json::Array()}));
    // A byte that is not valid UTF-8 is accepted here and comes out as U+FFFD, so what is written
    // can be parsed again.
    document.Set("broken", "a\xFF");
    constexpr std::string_view text = R"({
  "name": "Wren & \"Jay\" )"
                                      "\u00E9\\n\\u0001\x7F"
                                      R"(",
  "list": [
    1,
    true,
    null,
    {},
    []
  ],
  "broken": "a)"
                                      "\uFFFD\"\n}";
    EXPECT_EQ(document.Write(), text);
    EXPECT_EQ(Json::Parse(text).Write(false), "{\"name\":\"Wren & \\\"Jay\\\" \u00E9\\n\\u0001\x7F\","
                                              "\"list\":[1,true,null,{},[]],\"broken\":\"a\uFFFD\"}");
}

TEST(Json, MembersKeepTheirOrderAndRepeatedNames)
{
    Json document = Json::Parse(R"({"b": 1, "A": 2, "b": 3, "a": 4})");
    ASSERT_EQ(document.Members().size(), 4u);
    EXPECT_EQ(document.Members()[0].Name, "b");
    // Of repeated names the last one counts: b is 3, not 1.
    EXPECT_EQ(*document.Find("b"), Json(3));
    EXPECT_EQ(document.Find("c"), nullptr);
    EXPECT_EQ(*document.FindIgnoringCase("A"), Json(2)); // the exact name wins
    // No member is called exactly "B", so both "b" members match, and again the last is taken.
    EXPECT_EQ(*document.FindIgnoringCase("B"), Json(3));
    // Changes the member that Find would return and leaves the earlier "b" at 1.
    document.Set("b", "x");
    EXPECT_EQ(document.Write(false), R"({"b":1,"A":2,"b":"x","a":4})");
    document = 1;
    // Find on a value that is no object gives null, while Set and Items throw on the wrong kind.
    EXPECT_EQ(document.Find("b"), nullptr);
}

TEST(Json, ADocumentMayBecomeAPartOfItself)
{
    const std::string_view text = R"({"data": ["a text that is long enough to need memory"]})";
    Json copied = Json::Parse(text), moved = copied;
    // The right side lies inside the value being replaced. Freeing the old content before the new
    // one is taken over would read released memory; the moves below run the same risk.
    copied = *copied.Find("data");
    copied = copied.Items()[0];
    moved = std::move(*moved.Find("data"));
    moved = std::move(moved.Items()[0]);
    EXPECT_EQ(copied, Json("a text that is long enough to need memory"));
    EXPECT_EQ(moved, copied);
}

TEST(Json, AnotherKindIsAnErrorThatNamesBoth)
{
    EXPECT_EQ(ErrorOf([] { Json(1.0).AsInteger(); }), "Expected Integer, found Float.");
    EXPECT_EQ(ErrorOf([] { Json("1").AsNumber(); }), "Expected Float, found String.");
    EXPECT_EQ(ErrorOf([] { Json().Items(); }), "Expected Array, found Null.");
    EXPECT_EQ(ErrorOf([] { Json::Array().Set("a", 1); }), "Expected Object, found Array.");
    // An Integer also serves as a number, but a Float does not serve as an Integer, as the first
    // check shows.
    EXPECT_EQ(Json(3).AsNumber(), 3.0);
}

// The cast makes the document a named value or a temporary, depending on T. Find returns a pointer
// into the document, which would dangle once a temporary is gone, so that call must not compile.
template <class T>
concept CanSearch = requires(T document) { static_cast<T>(document).Find("a"); };
static_assert(CanSearch<Json&> && !CanSearch<Json&&>); // for (… : Json::Parse(text).Items()) walks a copy
// Returned by value, the items outlive the temporary they came from.
static_assert(!std::is_lvalue_reference_v<decltype(Json().Items())>);
// Without this, a pointer would quietly turn into a bool and a character into a number.
static_assert(!std::is_constructible_v<Json, int*> && !std::is_constructible_v<Json, char>);

TEST(Json, AnOverlayChangesWhatItNames)
{
    // Lists are merged by position, and a null in the overlay skips its place: [null,7] over [1,2]
    // gives [1,7]. Past the end of the list a null is added, so that later items keep their
    // position. Plain values replace each other whatever their kind, but a plain value, a list and
    // an object do not, unless the target is null or missing.
    const struct {
        const char* what;
        std::string_view target, overlay, result;
    } cases[] = {
        {"one member of one row", R"([{"a":1,"b":2},{"a":3}])", R"([{"b":5}])", R"([{"a":1,"b":5},{"a":3}])"},
        {"nulls change nothing", R"({"a":1,"b":[1,2]})", R"({"a":null,"b":[null,7]})", R"({"a":1,"b":[1,7]})"},
        {"new members and longer lists are added", R"({"l":[1]})", R"({"l":[2,null,3],"n":null})",
         R"({"l":[2,null,3],"n":null})"},
        {"names count exactly", R"({"Width":1})", R"({"width":2})", R"({"Width":1,"width":2})"},
        {"another shape is left out", R"({"a":1,"b":{"c":1},"d":[1]})", R"({"a":{"x":1},"b":5,"d":{"0":9}})",
         R"({"a":1,"b":{"c":1},"d":[1]})"},
        {"so is one in a list", R"([{"a":1},2])", R"([7,{"a":1}])", R"([{"a":1},2])"},
        {"plain values replace each other", R"({"a":1,"b":"x"})", R"({"a":"y","b":2.5})", R"({"a":"y","b":2.5})"},
        {"what was missing takes anything", R"({"a":null,"l":[null]})", R"({"a":{"x":1},"l":[[1]]})",
         R"({"a":{"x":1},"l":[[1]]})"},
        {"a time is replaced whole", R"({"Duration":{"Min":1,"Max":2}})", R"({"Duration":250})", R"({"Duration":250})"},
        {"also by a range", R"({"Duration":250})", R"({"Duration":{"Min":1}})", R"({"Duration":{"Min":1}})"},
        {"but a range is laid over a range", R"({"Duration":{"Min":1,"Max":2}})", R"({"Duration":{"Min":0}})",
         R"({"Duration":{"Min":0,"Max":2}})"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Json target = Json::Parse(c.target);
        // The last argument names the member that is exempt from the rule about shapes: a plain
        // Duration and an object may replace each other. Two objects are still merged member by
        // member.
        Merge(target, Json::Parse(c.overlay), "Duration");
        EXPECT_EQ(target.Write(false), c.result);
    }
}
