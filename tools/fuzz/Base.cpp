/*
 * Feeds arbitrary bytes to the readers of JSON, paths, binary data, text and records, and checks
 * rules that must hold for what they accept. Expect turns a broken rule into an exception. For
 * JSON, text and records the main rule is that a value written and read again is the same.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Records.hpp"
#include "engine/base/Text.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

#include <optional>
#include <stdexcept>

using namespace Quillmere;

static void Expect(bool holds, const char* what)
{
    if (!holds)
        throw std::logic_error(what);
}

FUZZ(Json, "json", {Bytes(R"({"a": [1, 2.5, null, "\u00e9\n"], "b": {"a": true, "a": -1e-3}})")})
{
    Json document = Json::Parse(AsText(data));
    for (const bool indented : {false, true})
        Expect(Json::Parse(document.Write(indented)) == document, "a document doesn't read back");
    // Gives Merge a second document with the same keys, so that they all meet.
    const Json copy = document;
    Merge(document, copy);
}

FUZZ(PathInside, "path", {Bytes("SCX\\title.png"), Bytes("a/../b")})
{
    if (const auto path = JoinInside("/root/below", AsText(data))) {
        const std::string normal = path->lexically_normal();
        // "/root/below/" has 12 characters, so a longer path names something beneath the root.
        Expect(normal.starts_with("/root/below/") && normal.size() > 12 && normal.find('\0') == normal.npos,
               "a path leaves its root");
    }
}

FUZZ(BinaryReader, "binary", {Bytes({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12})})
{
    Stream stream = Stream::Over(data);
    BinaryReader reader(stream);
    // The bytes choose what is read next: under 100 takes two more bytes, 150 takes 50, and from
    // 200 on the next four give the length. The seed has its choices at 0, 3, 6, 9 and 12, and the
    // last asks for two bytes past the end.
    while (!reader.AtEnd()) {
        const int next = reader.U8();
        if (next < 100)
            reader.U16();
        else if (next < 200)
            reader.Bytes(static_cast<std::uint64_t>(next - 100));
        else
            reader.Bytes(reader.U32());
    }
}

FUZZ(Text, "text", {Bytes("na\u00EFve \u20AC"), Bytes({0xFF, 0xFE, 'a', 0, 0x3D, 0xD8, 0x00, 0xDE})})
{
    const std::string text = DecodeText(data);
    Expect(Utf8(CodePoints(text)) == text, "a decoded text isn't clean");
    Expect(SameIgnoringCase(text, text), "a text differs from itself");
    Lower(Upper(text));
}

namespace Quillmere::Fuzz {
enum class Direction { Forward, PingPong, Reverse };
BOOST_DESCRIBE_ENUM(Direction, Forward, PingPong, Reverse)
struct Step {
    std::int8_t Ticks = 0;
    std::optional<float> Scale;
    // Steps within steps let a record nest as deep as its document.
    std::vector<Step> Next;
};
BOOST_DESCRIBE_STRUCT(Step, (), (Ticks, Scale, Next))
struct Animation {
    std::string Name;
    Data Pixels;
    // Qualified, because the member has the same name as its type.
    Fuzz::Direction Direction = {};
    std::array<Step, 2> Steps;
    std::map<Fuzz::Direction, std::vector<bool>> Flags;
};
BOOST_DESCRIBE_STRUCT(Animation, (), (Name, Pixels, Direction, Steps, Flags))
} // namespace Quillmere::Fuzz

FUZZ(Record, "record",
     {Bytes(R"({"name": "x", "Pixels": "0aFF", "Direction": "Reverse", "Steps": [{"Ticks": -3, "Scale": 0.5},
                {"Next": [{"Ticks": 1}]}], "Flags": {"PingPong": [true, false], "0": null}})")})
{
    const auto read = FromJson<Fuzz::Animation>(Json::Parse(AsText(data)));
    const Json written = ToJson(read);
    // Compares with the first written form and not with the input, which may spell the same record
    // in another way.
    Expect(ToJson(FromJson<Fuzz::Animation>(written)) == written, "a record doesn't read back");
    ToText(read);
}
