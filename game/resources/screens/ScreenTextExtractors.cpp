/*
 * Turns the binary records of credits, labels, keywords and input forms into structures whose
 * texts are filled in. The records refer to their texts by offset into a pool, so an offset means
 * nothing until that pool has been read. Reads follow the order of the bytes, and a skipped or
 * swapped one would shift all that come after it. Labels go to CanonicalSpace::Apply as a complete
 * set, while the fields of a form are scaled one by one as they are read.
 */
#include "game/resources/screens/ScreenTextExtractors.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/TextPool.hpp"

namespace Quillmere {

using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

namespace {

std::vector<std::string> ReadCreditTexts(BinaryReader& reader)
{
    const auto offsets = ReadOffsets(reader);
    TextPool pool(reader.BytesUpTo(reader.U16()));
    std::vector<std::string> texts;
    for (const std::uint16_t offset : offsets)
        texts.push_back(pool.At(offset));
    return texts;
}

// The first and the sixth letter decide: "N1234B" sparkles, "N123B" doesn't. Code points are
// compared, not bytes, so an accented letter in between doesn't move the sixth place.
bool Sparkles(std::string_view name)
{
    const std::u32string letters = CodePoints(name);
    return letters.size() >= 6 && letters[0] == U'N' && letters[5] == U'B';
}

} // namespace

CreditsData CredExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    std::vector<std::string> texts = ReadCreditTexts(reader);
    CreditsData credits{.Id = std::string(id), .Frame = AspectCorrection::CanonicalFrame()};
    if (!texts.empty())
        credits.Title = texts[0];

    // After the title, roles stand at odd places, each with its name behind it. The count is taken
    // before the empty text is added: of 8 texts, 1, 3, 5 and 7 are roles, role 7 gets the empty
    // text at 8 as its name, and roles 5 and 7 are centered because 5 + 5 > 8.
    const std::size_t count = texts.size();
    texts.emplace_back(); // the name of a last role without one
    for (std::size_t role = 1; role < count; role += 2) {
        const std::string& name = texts[role + 1];
        credits.Lines.push_back({
            .Role = texts[role],
            .Name = name,
            .Centered = role + 5 > count, // the last two lines
            .RareReveal = texts[role].starts_with("LO"),
            .Sparkle = Sparkles(name),
        });
    }
    return credits;
}

LabelSet LabelExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int titleRole = 10;

    BinaryReader reader(resourceStream);
    LabelSet set{.Id = std::string(id)};
    for (int count = reader.U16(); count > 0; count--) {
        // Initializers in braces are evaluated from left to right, so the order of these members
        // is also the order of the bytes.
        set.Labels.push_back({
            .Offset = reader.I16(),
            .XPosition = reader.I16(),
            .YPosition = reader.I16(),
            .Attributes = static_cast<LabelAttributes>(reader.I16()),
            .Role = reader.U8() == titleRole ? LabelRole::Title : LabelRole::Caption,
        });
        reader.U8();
    }
    // The texts follow the labels, which is why they are filled in by a second pass.
    reader.U16();
    TextPool texts(reader);
    for (Label& label : set.Labels)
        label.Text = texts.At(label.Offset);
    CanonicalSpace::Apply(set);
    return set;
}

KeywordList KeywordExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    reader.I16();
    const int count = reader.I16();
    if (count < 0)
        throw Errors::ArgumentOutOfRange("count", fmt::format("{} says that it holds {} keywords.", id, count));

    std::vector<int> offsets;
    for (int i = 0; i < count; i++) {
        offsets.push_back(reader.I16());
        // Without the cast, a negative offset would be traced with a minus sign instead of its
        // four hex digits.
        Trace("{:04X}", static_cast<std::uint16_t>(offsets.back()));
    }
    KeywordList list{.Id = std::string(id)};
    // Offsets count from the start of the resource, not from the end of the table. With 3
    // keywords, the two numbers and the table take 10 bytes, so a text right behind them has
    // offset 10.
    resourceStream.Seek(0);
    TextPool texts(reader);
    for (int i = 0; i < count; i++)
        list.Keywords[i] = texts.At(offsets[i]);
    return list;
}

InputForm InExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    // The offset is read unsigned, so the mark has to be 0xFFFF; a comparison with -1 would never
    // match.
    constexpr int noLabel = 0xFFFF;

    BinaryReader reader(resourceStream);
    TextPool labels(reader.Bytes(reader.U16()));
    InputForm form{.Id = std::string(id)};
    for (int count = reader.U16(); count > 0; count--) {
        InputField field{
            .ItemCount = reader.U16(),
            .X = ScaleVgaX(reader.U16()),
            .Y = ScaleVgaY(reader.U16()),
            .Width = ScaleVgaX(reader.U16()),
        };
        reader.Skip(5);
        if (const int offset = reader.U16(); offset != noLabel)
            field.Label = labels.At(offset);
        field.LabelX = ScaleVgaX(reader.U16());
        field.LabelY = ScaleVgaY(reader.U16());
        field.AllocateFlag = reader.U16();
        form.Fields.push_back(std::move(field));
    }
    return form;
}

template const TypeInfo& TypeOf<InputForm>();
template const TypeInfo& TypeOf<KeywordList>();
template const TypeInfo& TypeOf<LabelSet>();

} // namespace Quillmere
