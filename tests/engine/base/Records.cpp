/*
 * Turns described records into text and JSON documents and back, and pins the exact output, the
 * error messages and the tolerance for documents written by hand. The BOOST_DESCRIBE lists name
 * the members that ToText, ToJson and FromJson walk through, in the order of printing. Everything
 * gathers many kinds of field in one record; Sample fills it for the round trip, and ErrorOf feeds
 * it bad documents. Special forms step in for the member list: a text form as in Length, a
 * document form as in Times, or one handed over in JsonReading.
 */
#include "engine/base/Records.hpp"
#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

#include <array>
#include <optional>

namespace Quillmere {

// The gap between 0 and 5 keeps number and position apart and leaves 3 as a value without a name.
enum class Mood { Calm, Angry = 5 };
BOOST_DESCRIBE_ENUM(Mood, Calm, Angry)
enum class Pens : std::uint16_t { None, First = 1, Second = 2, Third = 4, Last = 6 };
// Last shares its two bits with Second and Third, so 7 can be split in more than one way, and
// printing has to settle on one.
BOOST_DESCRIBE_ENUM(Pens, None, First, Second, Third, Last)
template <>
inline constexpr bool IsFlags<Pens> = true;

struct Point {
    int X = 0;
    int Y = 0;

    bool operator==(const Point&) const = default;
};
BOOST_DESCRIBE_STRUCT(Point, (), (X, Y))

/// A length as people write it.
struct Length {
    int Value = 0;

    // Text output uses this form, and documents hold it as a string, which reading hands to Parse.
    std::string ToText() const { return fmt::format("{}px", Value); }
    static Length Parse(std::string_view text)
    {
        // Thrown as Errors::Format, but reading a record turns it into a Serialization error with
        // the way to the field in front: "Everything.Length: '7em' is no length."
        if (!text.ends_with("px"))
            throw Errors::Format(fmt::format("'{}' is no length.", text));
        return {text.front() - '0'};
    }
    bool operator==(const Length&) const = default;
};

// The virtual destructor makes the type polymorphic, so an object behind a pointer to Command can
// be printed and written as the Draw or Pause that it is.
struct Command {
    virtual ~Command() = default;

    std::string Id = "Unknown";
};
BOOST_DESCRIBE_STRUCT(Command, (), (Id))
struct Draw : Command {
    int Image = 0;
};
// Naming the base lets Id come along, ahead of the type's own members.
BOOST_DESCRIBE_STRUCT(Draw, (Command), (Image))
struct Pause : Command {
    int Ticks = 0;
};
BOOST_DESCRIBE_STRUCT(Pause, (Command), (Ticks))
template <>
struct FamilyOf<Command> : Family<Command, Draw, Pause> {};

struct Everything {
    bool Downed = false;
    std::int8_t Small = 0;
    std::uint32_t Large = 0;
    std::uint64_t Seed = 0;
    float Part = 0;
    double Exact = 0;
    char32_t Letter = U'?';
    std::string Name;
    Data Raw;
    // A member named like its type hides that type in the class, hence the qualified names here
    // and in ByMood.
    Quillmere::Mood Mood = Mood::Calm;
    Quillmere::Pens Pens = Pens::None;
    Quillmere::Length Length;
    Point Place;
    std::vector<Point> Path;
    std::vector<bool> Seen;
    std::array<int, 3> Triple{};
    std::map<int, std::string> ByNumber;
    std::map<Quillmere::Mood, Point> ByMood;
    std::optional<int> Maybe;
    std::optional<int> Absent;
    std::shared_ptr<const Point> Shared;

    // Described like a field, so it shows in the text as Sum = 24; the document leaves it out, as
    // there is nothing to read it back into.
    int Sum() const { return Triple[0] + Triple[1] + Triple[2]; }
};
BOOST_DESCRIBE_STRUCT(Everything, (),
                      (Downed, Small, Large, Seed, Part, Exact, Letter, Name, Raw, Mood, Pens, Length, Place, Path,
                       Seen, Triple, ByNumber, ByMood, Maybe, Absent, Shared, Sum))

static Everything Sample()
{
    // The values bring out differences in form: Seed is above the signed 64-bit range and goes
    // into the document as a string, Exact is 2 in text but 2.0 in a document, and Pens is 5, the
    // bits of First and Third. Absent is not set here and stays empty.
    return {.Downed = true,
            .Small = -3,
            .Large = 4000000000,
            .Seed = 0x9E3779B97F4A7C15,
            .Part = 0.1f,
            .Exact = 2,
            .Letter = U'ä',
            .Name = "Wren",
            .Raw = {std::byte(0xAB), std::byte(1)},
            .Mood = Mood::Angry,
            .Pens = static_cast<Pens>(5),
            .Length = {7},
            .Place = {1, 2},
            .Path = {{3, 4}, {5, 6}},
            .Seen = {true, false},
            .Triple = {7, 8, 9},
            .ByNumber = {{-1, "a"}},
            .ByMood = {{Mood::Angry, {1, 1}}},
            .Maybe = 4,
            .Shared = std::make_shared<Point>(Point{8, 8})};
}

TEST(Records, PrintEachKindOfField)
{
    EXPECT_EQ(
        ToText(Sample()),
        "Everything { Downed = True, Small = -3, Large = 4000000000, Seed = 11400714819323198485, Part = 0.1, Exact = "
        "2, Letter = ä, "
        "Name = Wren, Raw = AB01, Mood = Angry, Pens = First, Third, Length = 7px, Place = Point { X = 1, Y = 2 }, "
        "Path = [Point { X = 3, Y = 4 }, Point { X = 5, Y = 6 }], Seen = [True, False], Triple = [7, 8, 9], "
        "ByNumber = {-1 = a}, ByMood = {Angry = Point { X = 1, Y = 1 }}, Maybe = 4, Absent = , "
        "Shared = Point { X = 8, Y = 8 }, Sum = 24 }");
}

TEST(Records, EachKindOfFieldGoesThroughADocument)
{
    const Json document = ToJson(Sample());
    // An enumeration is written as its number when it is a value but by name when it is a key:
    // Mood is 5, while ByMood has "Angry".
    EXPECT_EQ(
        document.Write(false),
        R"({"Downed":true,"Small":-3,"Large":4000000000,"Seed":"11400714819323198485","Part":0.1,"Exact":2.0,"Letter":"ä","Name":"Wren",)"
        R"("Raw":"AB01","Mood":5,"Pens":5,"Length":"7px","Place":{"X":1,"Y":2},)"
        R"("Path":[{"X":3,"Y":4},{"X":5,"Y":6}],"Seen":[true,false],"Triple":[7,8,9],"ByNumber":{"-1":"a"},)"
        R"("ByMood":{"Angry":{"X":1,"Y":1}},"Maybe":4,"Absent":null,"Shared":{"X":8,"Y":8}})");
    const auto read = FromJson<Everything>(Json::Parse(document.Write()));
    // Everything has no comparison of its own, so the texts are compared; Part is checked by
    // itself because a text could hide a small loss.
    EXPECT_EQ(ToText(read), ToText(Sample()));
    EXPECT_EQ(read.Part, 0.1f);
}

static std::string ErrorOf(std::string_view document, const JsonReading& how = {})
{
    // Other kinds of exception pass through and fail the test, so the kind is checked along with
    // the words.
    try {
        FromJson<Everything>(Json::Parse(document), how);
    } catch (const Errors::Serialization& error) {
        return error.what();
    }
    return "no error";
}

TEST(Records, AWrongValueIsNamedWithTheWayToIt)
{
    // The way starts with the record and its member, a list adds the index or a map the key, and a
    // nested record begins again with its own name: the second entry of Path has a Y of the wrong
    // type, which gives "Everything.Path[1]: Point.Y". The key 9223372036854775808 is one above
    // the signed 64-bit range and so counts as a String, not as an Integer.
    const struct {
        std::string_view document, error;
    } cases[] = {
        {R"({"Downed": 1})", "Everything.Downed: Expected Boolean, found Integer."},
        {R"({"Small": 128})", "Everything.Small: 128 is not between -128 and 127."},
        {R"({"Large": 1.0})", "Everything.Large: Expected Integer, found Float."},
        {R"({"Large": null})", "Everything.Large: Expected Integer, found Null."},
        {R"({"Part": 1e39})", "Everything.Part: 1e+39 is too large."},
        {R"({"Letter": "ab"})", "Everything.Letter: 'ab' is not one letter."},
        {R"({"Name": 7})", "Everything.Name: Expected String, found Integer."},
        {R"({"Raw": "0G"})", "Everything.Raw: Expected hexadecimal digits."},
        {R"({"Raw": "ABC"})", "Everything.Raw: Expected an even number of hexadecimal digits."},
        {R"({"Mood": "Sad"})", "Everything.Mood: 'Sad' is no Mood."},
        {R"({"Pens": 65536})", "Everything.Pens: 65536 is not between 0 and 65535."},
        {R"({"Length": "7em"})", "Everything.Length: '7em' is no length."},
        {R"({"Length": 7})", "Everything.Length: Expected String, found Integer."},
        {R"({"Place": [1, 2]})", "Everything.Place: Expected Object, found Array."},
        {R"({"Path": [{}, {"Y": "1"}]})", "Everything.Path[1]: Point.Y: Expected Integer, found String."},
        {R"({"Path": {}})", "Everything.Path: Expected Array, found Object."},
        {R"({"ByNumber": {"x": ""}})", "Everything.ByNumber[x]: Expected Integer, found String."},
        {R"({"ByNumber": {"9223372036854775808": ""}})",
         "Everything.ByNumber[9223372036854775808]: Expected Integer, found String."},
        {R"({"ByMood": {"Calm": {"X": true}}})", "Everything.ByMood[Calm]: Point.X: Expected Integer, found Boolean."},
        {R"([])", "Expected Object, found Array."},
    };
    for (const auto& c : cases)
        EXPECT_EQ(ErrorOf(c.document), c.error);
}

TEST(Records, DocumentsMayBeWrittenByHand)
{
    // Other case, other order, names for numbers, nothing for lists and texts, and what nobody knows.
    const auto read =
        FromJson<Everything>(Json::Parse(R"({"mood": "ANGRY", "PENS": "Third, first", "small": 1, "Small": 2,
        "Name": null, "Path": null, "Raw": null, "ByNumber": null, "unknown": {}, "Exact": 3, "Triple": [1, 2, 3, 4],
        "ByMood": {"angry": {}, "0": {}}})"));
    EXPECT_EQ(ToText(read.Mood), "Angry");
    EXPECT_EQ(ToText(read.Pens), "First, Third");
    // Both spellings mean the same member, and the later one wins.
    EXPECT_EQ(read.Small, 2);
    EXPECT_EQ(read.Exact, 3.0);
    // The array has three places; the fourth number is dropped.
    EXPECT_EQ(read.Triple, (std::array{1, 2, 3}));
    // Keys may be names or numbers: "0" is Calm, which stands beside Angry.
    EXPECT_EQ(read.ByMood.size(), 2u);
}

TEST(Records, ReadingIntoARecordLeavesWhatTheDocumentDoesNotName)
{
    Everything value = Sample();
    // A nested record is merged, so Place keeps its X of 1, but a list is replaced: the new Point
    // in Path starts from its defaults and has a Y of 0, not the old 4.
    ReadInto(value, Json::Parse(R"({"Place": {"Y": 9}, "Path": [{"X": 1}], "Maybe": null})"));
    EXPECT_EQ(value.Place, (Point{1, 9}));
    EXPECT_EQ(value.Path, (std::vector<Point>{{1, 0}}));
    EXPECT_EQ(value.Maybe, std::nullopt);
    EXPECT_EQ(value.Name, "Wren");
}

TEST(Records, ADocumentMayBeReadInAnotherWay)
{
    // A form given here replaces the member list of Point at the root, in a list and in a field
    // alike.
    JsonReading how{.refuseUnknownMembers = true};
    how.Form<Point>([](const Json& from) { return Point{static_cast<int>(from.Items().at(0).AsInteger()), 0}; });
    EXPECT_EQ(FromJson<std::vector<Point>>(Json::Parse("[[5]]"), how), (std::vector<Point>{{5, 0}}));
    EXPECT_EQ(FromJson<Point>(Json::Parse("[6]"), how), (Point{6, 0}));
    // The member "place" passes, as case is overlooked and the form takes an array; it is "Placed"
    // that gets refused.
    EXPECT_EQ(ErrorOf(R"({"place": [1], "Placed": 1})", how), "Everything has no 'Placed'.");
}

TEST(Records, EnumerationsPrintAsNames)
{
    EXPECT_EQ(ToText(static_cast<Mood>(3)), "3");
    EXPECT_EQ(ToText(Pens::None), "None");
    EXPECT_EQ(ToText(static_cast<Pens>(7)), "First, Last"); // the name of two bits stands for both
    EXPECT_EQ(ToText(static_cast<Pens>(9)), "9");           // a bit without a name
}

TEST(Records, ListsPrintTheirStart)
{
    // 64 digits, 63 separators of two characters and two brackets make 64 + 126 + 2 = 192, so
    // nothing was cut. One more entry brings the ellipsis.
    EXPECT_EQ(ToText(std::vector<int>(64, 1)).size(), 64u * 3);
    EXPECT_TRUE(ToText(std::vector<int>(65, 1)).ends_with("1, \u2026]"));
    EXPECT_TRUE(ToText(Data(65)).ends_with("00\u2026"));
}

namespace {
struct Counted {
    // Counts default constructions, which tells how many entries a list made before it gave up.
    Counted() { ++made; }
    static inline int made = 0;
};
BOOST_DESCRIBE_STRUCT(Counted, (), ())
} // namespace

TEST(Records, AListTakesMemoryOnlyForWhatIsRead)
{
    // The first number already fails to be an object. A list sized from the document beforehand
    // would have made 1000 entries by then.
    const Json numbers(Json::Array(std::vector<Json>(1000, 0)));
    EXPECT_THROW(FromJson<std::vector<Counted>>(numbers), Errors::Serialization);
    EXPECT_LT(Counted::made, 10);
}

TEST(Records, AFamilyIsNamedInDocuments)
{
    using Commands = std::vector<std::shared_ptr<const Command>>;
    // What follows the comma in "$type" is ignored, the member may come after others, and null
    // becomes an empty pointer, which prints as nothing.
    const auto read = FromJson<Commands>(Json::Parse(
        R"([{"$type": "Draw, AnyLibrary", "image": 3, "Id": "A500"}, null, {"Ticks": 7, "$type": "Pause"}])"));
    EXPECT_EQ(ToText(read), "[Draw { Id = A500, Image = 3 }, , Pause { Id = Unknown, Ticks = 7 }]");
    EXPECT_EQ(ToJson(read).Write(false), R"([{"$type":"Draw","Id":"A500","Image":3},null,)"
                                         R"({"$type":"Pause","Id":"Unknown","Ticks":7}])");

    // Missing from the family, it still prints by its short name, but writing throws, as no entry
    // of the family stands for it.
    struct Stranger : Command {};
    const std::shared_ptr<const Command> stranger = std::make_shared<Stranger>();
    EXPECT_EQ(ToText(stranger), "Stranger");
    EXPECT_THROW(ToJson(stranger), Errors::NotSupported);

    const auto errorOf = [](std::string_view document) -> std::string {
        try {
            FromJson<Commands>(Json::Parse(document));
        } catch (const Error& error) {
            return error.what();
        }
        return "no error";
    };
    EXPECT_EQ(errorOf(R"([{"$type": "Point"}])"), "Type binding not implemented for Point");
    // The base of the family is no choice in a document, although pointers to it are what the list
    // holds.
    EXPECT_EQ(errorOf(R"([{"$type": "Command"}])"), "Type binding not implemented for Command");
    EXPECT_EQ(errorOf(R"([{"Image": 3}])"), "[0]: '$type' is missing.");
}

/// A number, or what it would be in words.
struct Times {
    int Count = 0;

    // These two replace the member list in documents, while text still uses it. They have to
    // agree: 1 is written as "once", which reads as 1, and other counts stay numbers.
    Json ToJson() const { return Count == 1 ? Json("once") : Json(Count); }
    static Times FromJson(const Json& from) { return {from == Json("once") ? 1 : static_cast<int>(from.AsInteger())}; }
};
BOOST_DESCRIBE_STRUCT(Times, (), (Count))

TEST(Records, ATypeMayHaveADocumentFormOfItsOwn)
{
    EXPECT_EQ(ToJson(std::vector<Times>{{1}, {2}}).Write(false), R"(["once",2])");
    EXPECT_EQ(ToText(FromJson<std::vector<Times>>(Json::Parse(R"(["once",2])"))),
              "[Times { Count = 1 }, Times { Count = 2 }]");
}

template <class T>
struct Crate {
    struct Inside {};
};
struct Undescribed {};

TEST(Records, ATypeIsOneValueWithAShortName)
{
    EXPECT_EQ(TypeOf<Crate<Point>>().name, "Crate<Point>");
    EXPECT_EQ(TypeOf<Crate<Point>::Inside>().name, "Inside");
    // A type has one description, with const dropped, so addresses can be compared.
    EXPECT_EQ(&TypeOf<const Point>(), &TypeOf<Point>());
    EXPECT_EQ(TypeOf<Point>().index, typeid(Point));
    // Without a member list the name is what is left to print, and there is nothing to write.
    EXPECT_EQ(ToText(Undescribed()), "Undescribed");
    EXPECT_THROW(ToJson(Undescribed()), Errors::NotSupported);
}

} // namespace Quillmere
