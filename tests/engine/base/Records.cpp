#include "engine/base/Records.hpp"
#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

#include <array>
#include <optional>

namespace Quillmere {

enum class Mood { Calm, Angry = 5 };
BOOST_DESCRIBE_ENUM(Mood, Calm, Angry)
enum class Pens : std::uint16_t { None, First = 1, Second = 2, Third = 4 };
BOOST_DESCRIBE_ENUM(Pens, None, First, Second, Third)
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

    std::string ToText() const { return fmt::format("{}px", Value); }
    static Length Parse(std::string_view text)
    {
        if (!text.ends_with("px"))
            throw Errors::Format(fmt::format("'{}' is no length.", text));
        return {text.front() - '0'};
    }
    bool operator==(const Length&) const = default;
};

struct Command {
    virtual ~Command() = default;

    std::string Id = "Unknown";
};
BOOST_DESCRIBE_STRUCT(Command, (), (Id))
struct Draw : Command {
    int Image = 0;
};
BOOST_DESCRIBE_STRUCT(Draw, (Command), (Image))
struct Wait : Command {
    int Ticks = 0;
};
BOOST_DESCRIBE_STRUCT(Wait, (Command), (Ticks))
template <>
struct FamilyOf<Command> : Family<Command, Draw, Wait> {};

struct Everything {
    bool Downed = false;
    std::int8_t Small = 0;
    std::uint32_t Large = 0;
    float Part = 0;
    double Exact = 0;
    char32_t Letter = U'?';
    std::string Name;
    Data Raw;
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

    int Sum() const { return Triple[0] + Triple[1] + Triple[2]; }
};
BOOST_DESCRIBE_STRUCT(Everything, (),
                      (Downed, Small, Large, Part, Exact, Letter, Name, Raw, Mood, Pens, Length, Place, Path, Seen,
                       Triple, ByNumber, ByMood, Maybe, Absent, Shared, Sum))

static Everything Sample()
{
    return {.Downed = true,
            .Small = -3,
            .Large = 4000000000,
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
        "Everything { Downed = True, Small = -3, Large = 4000000000, Part = 0.1, Exact = 2, Letter = ä, "
        "Name = Wren, Raw = AB01, Mood = Angry, Pens = First, Third, Length = 7px, Place = Point { X = 1, Y = 2 }, "
        "Path = [Point { X = 3, Y = 4 }, Point { X = 5, Y = 6 }], Seen = [True, False], Triple = [7, 8, 9], "
        "ByNumber = {-1 = a}, ByMood = {Angry = Point { X = 1, Y = 1 }}, Maybe = 4, Absent = , "
        "Shared = Point { X = 8, Y = 8 }, Sum = 24 }");
}

TEST(Records, EachKindOfFieldGoesThroughADocument)
{
    const Json document = ToJson(Sample());
    EXPECT_EQ(document.Write(false),
              R"({"Downed":true,"Small":-3,"Large":4000000000,"Part":0.1,"Exact":2.0,"Letter":"ä","Name":"Wren",)"
              R"("Raw":"AB01","Mood":5,"Pens":5,"Length":"7px","Place":{"X":1,"Y":2},)"
              R"("Path":[{"X":3,"Y":4},{"X":5,"Y":6}],"Seen":[true,false],"Triple":[7,8,9],"ByNumber":{"-1":"a"},)"
              R"("ByMood":{"Angry":{"X":1,"Y":1}},"Maybe":4,"Absent":null,"Shared":{"X":8,"Y":8}})");
    const auto read = FromJson<Everything>(Json::Parse(document.Write()));
    EXPECT_EQ(ToText(read), ToText(Sample()));
    EXPECT_EQ(read.Part, 0.1f);
}

} // namespace Quillmere
