/*
 * Reads the value of one declaration into the typed values that a style stores. ReadStyle splits
 * the text into words and looks for the name among the shorthands, then in a table with one row
 * for each property, which holds the type's reader and the words and units the property takes. A
 * reader gives nothing when the words don't fit, and ReadStyle makes that an InvalidData that
 * lists what would fit.
 */
#include "engine/ui/style/StyleSheet.hpp"

#include "engine/base/Errors.hpp"
#include "engine/ui/style/Suggestion.hpp"

#include <charconv>
#include <span>

namespace Quillmere::Ui {

namespace {

constexpr float LargestNumber = 1e6f; // keeps sums finite, since mods may bring any number

using Words = std::span<const std::string_view>;

// The words are views into the text, which must outlive them. Blanks at the ends or in a row give
// no empty words, so a reader may look at the first character of a word unchecked.
std::vector<std::string_view> Split(std::string_view text)
{
    std::vector<std::string_view> words;
    for (std::size_t start; (start = text.find_first_not_of(" \t\r\n")) != text.npos;) {
        text.remove_prefix(start);
        words.push_back(text.substr(0, text.find_first_of(" \t\r\n")));
        text.remove_prefix(words.back().size());
    }
    return words;
}

// Gives the index in a list parted by blanks: "middle" in "top middle bottom" is 1. The readers
// turn such an index straight into an enumerator.
std::optional<int> PlaceOf(std::string_view word, std::string_view takes)
{
    const auto words = Split(takes);
    const auto found = std::find(words.begin(), words.end(), word);
    return found == words.end() ? std::nullopt : std::optional(static_cast<int>(found - words.begin()));
}

bool Takes(std::string_view takes, std::string_view word)
{
    return PlaceOf(word, takes).has_value();
}

/// Reads a number and what follows it. It has digits and a point only: no exponents, no "inf".
std::optional<std::pair<float, std::string_view>> ReadNumber(std::string_view word)
{
    // The second argument is 1 after a minus sign, so the search starts behind it: "-5px" gives -5
    // and "px".
    const std::size_t end = std::min(word.find_first_not_of("0123456789.", word.starts_with('-')), word.size());
    float number = 0;
    const auto result = std::from_chars(word.data(), word.data() + end, number);
    // The number must reach up to the first other character. "1.2.3px" is refused, because
    // from_chars stops after "1.2".
    if (result.ec != std::errc() || result.ptr != word.data() + end || std::abs(number) > LargestNumber)
        return std::nullopt;
    return std::pair(number, word.substr(end));
}

std::optional<float> ReadPlain(std::string_view word)
{
    const auto number = ReadNumber(word);
    return number && number->second.empty() ? std::optional(number->first) : std::nullopt;
}

std::optional<Length> ReadLength(std::string_view word, std::string_view takes)
{
    // All three words give the same Auto, but only where the property lists the word.
    if ((word == "auto" || word == "none" || word == "normal") && Takes(takes, word))
        return Auto;
    const auto number = ReadNumber(word);
    if (!number)
        return std::nullopt;
    const auto [value, written] = *number;
    // A bare 0 counts as px, so a property that takes percent alone refuses it. Any other number
    // needs its unit.
    const std::string_view unit = written.empty() && value == 0 ? "px" : written;
    // A plain unit in takes allows both signs, one with a plus only values from 0: "px" lets -5px
    // pass, "px+" doesn't.
    if ((unit != "px" && unit != "%") ||
        !(Takes(takes, unit) || (value >= 0 && Takes(takes, unit == "px" ? "px+" : "%+"))))
        return std::nullopt;
    return unit == "px" ? Px(value) : Percent(value);
}

// There is one reader for each type. It gives none when the words don't fit.

template <class T>
struct As {};

// Overloads can't differ by their result alone, so the empty As<T> argument picks the reader. For
// an enum, the words in takes must stand in the order of the enumerators.
template <class T>
    requires std::is_enum_v<T>
std::optional<T> Read(Words words, std::string_view takes, As<T>)
{
    const auto place = words.size() == 1 ? PlaceOf(words[0], takes) : std::nullopt;
    return place ? std::optional(static_cast<T>(*place)) : std::nullopt;
}

std::optional<Length> Read(Words words, std::string_view takes, As<Length>)
{
    return words.size() == 1 ? ReadLength(words[0], takes) : std::nullopt;
}

std::optional<float> Read(Words words, std::string_view takes, As<float>)
{
    if (words.size() != 1)
        return std::nullopt;
    if (words[0] == "none" && Takes(takes, "none"))
        return 0.f;
    const auto number = ReadNumber(words[0]);
    // Here "deg" must be all that takes holds, and then the unit is required even for 0. For other
    // properties a unit is an error.
    if (!number || number->second != (takes == "deg" ? "deg" : ""))
        return std::nullopt;
    const float value = number->first;
    // "number+" may stand beside other words such as "none", while "0..1" is compared with the
    // whole of takes and has to stand alone.
    if ((Takes(takes, "number+") && value < 0) || (takes == "0..1" && (value < 0 || value > 1)))
        return std::nullopt;
    return value;
}

std::optional<Vec2> Read(Words words, std::string_view, As<Vec2>)
{
    if (words.size() != 2)
        return std::nullopt;
    const auto x = ReadPlain(words[0]);
    const auto y = ReadPlain(words[1]);
    return x && y ? std::optional(Vec2{*x, *y}) : std::nullopt;
}

std::optional<Lengths> Read(Words words, std::string_view takes, As<Lengths>)
{
    if (words.size() != 2)
        return std::nullopt;
    const auto read = [&](std::string_view word, std::string_view start, std::string_view end) {
        if (Takes(takes, word)) {
            // Words for a side become percentages: left and top 0, center 50, right and bottom
            // 100. The order is fixed, so `top left` fails: "top" is no word for x and no length
            // either.
            if (word == start || word == "center" || word == end)
                return std::optional(Percent(word == start ? 0 : word == end ? 100 : 50));
        }
        return ReadLength(word, takes);
    };
    const auto x = read(words[0], "left", "right");
    const auto y = read(words[1], "top", "bottom");
    return x && y ? std::optional(Lengths{*x, *y}) : std::nullopt;
}

std::optional<Rgba> Read(Words words, std::string_view, As<Rgba>)
{
    if (words.size() != 1)
        return std::nullopt;
    const std::string_view word = words[0];
    if (word == "transparent")
        return Transparent;
    std::uint32_t number = 0;
    // Skips the first character, which is checked for "#" afterwards; a word is never empty.
    const auto result = std::from_chars(word.data() + 1, word.data() + word.size(), number, 16);
    if (word[0] != '#' || (word.size() != 7 && word.size() != 9) || result.ec != std::errc() ||
        result.ptr != word.data() + word.size())
        return std::nullopt;
    // Six digits get a full alpha: #ffcc00 becomes 0xffcc00ff, which gives red 1, green 0.8, blue
    // 0 and alpha 1.
    if (word.size() == 7)
        number = number << 8 | 0xff;
    const auto part = [&](int shift) { return static_cast<float>(number >> shift & 0xff) / 255; };
    return Rgba{part(24), part(16), part(8), part(0)};
}

std::optional<BackgroundSize> Read(Words words, std::string_view takes, As<BackgroundSize>)
{
    if (words.size() == 1 && words[0] == "contain")
        return BackgroundSize::Contain;
    if (words.size() == 1 && words[0] == "cover")
        return BackgroundSize::Cover;
    const auto size = Read(words, takes, As<Lengths>());
    return size ? std::optional(BackgroundSize{size->x, size->y}) : std::nullopt;
}

std::optional<TextAnchor> Read(Words words, std::string_view, As<TextAnchor>)
{
    if (words.size() != 2)
        return std::nullopt;
    // These lists must keep the order of Down and Across. This reader ignores takes, which then
    // serves only the error message.
    const auto down = PlaceOf(words[0], "top middle bottom");
    const auto across = PlaceOf(words[1], "left center right justify");
    if (!down || !across)
        return std::nullopt;
    return TextAnchor{static_cast<TextAnchor::Down>(*down), static_cast<TextAnchor::Across>(*across)};
}

std::optional<TextShadow> Read(Words words, std::string_view, As<TextShadow>)
{
    if (words.size() == 1 && words[0] == "none")
        return TextShadow{};
    if (words.size() != 4)
        return std::nullopt;
    // With these units ReadLength can give neither Auto nor a percentage, so the bare values below
    // are in px. The offsets may be negative, the blur may not.
    const auto x = ReadLength(words[0], "px");
    const auto y = ReadLength(words[1], "px");
    const auto blur = ReadLength(words[2], "px+");
    const auto color = Read(words.subspan(3), {}, As<Rgba>());
    if (!x || !y || !blur || !color)
        return std::nullopt;
    return TextShadow{{x->value, y->value}, blur->value, *color};
}

std::optional<std::string> Read(Words words, std::string_view, As<std::string>)
{
    // Blanks between words shrink to a single space.
    return words.empty() ? std::nullopt : std::optional(fmt::format("{}", fmt::join(words, " ")));
}

std::optional<Picture> Read(Words words, std::string_view, As<Picture>)
{
    // A sheet can only take a picture away with `none`, not name one.
    return words.size() == 1 && words[0] == "none" ? std::optional(Picture()) : std::nullopt;
}

// Gives the readers of all types one signature, so that the table can hold plain function
// pointers. An enum goes in as its number, just as InlineStyle stores it.
template <class T>
std::optional<StyleValue> ReadAs(Words words, std::string_view takes)
{
    const std::optional<T> value = Read(words, takes, As<T>());
    if (!value)
        return std::nullopt;
    if constexpr (std::is_enum_v<T>)
        return static_cast<std::uint8_t>(*value);
    else
        return StyleValue(std::in_place_type<T>, *value);
}

struct Reader {
    std::string_view name, takes;
    std::optional<StyleValue> (*read)(Words, std::string_view takes);
};

// The rows come from the same table as the enumerators of Property, so an index here is the number
// of the property. ReadStyle uses that both ways.
constexpr Reader Readers[] = {
#define PROPERTY(Accessor, field, name, Type, initial, inherited, needs, takes) {name, takes, ReadAs<Type>},
#include "engine/ui/style/StyleProperties.def"
};

/// A name for four properties. As in CSS it takes one to four values, clockwise from the top or the top left.
struct Shorthand {
    std::string_view name;
    Property sides[4]; // top, right, bottom, left; corners from the top left
};

constexpr Shorthand Shorthands[] = {
    {"margin", {Property::MarginTop, Property::MarginRight, Property::MarginBottom, Property::MarginLeft}},
    {"padding", {Property::PaddingTop, Property::PaddingRight, Property::PaddingBottom, Property::PaddingLeft}},
    {"border-width",
     {Property::BorderTopWidth, Property::BorderRightWidth, Property::BorderBottomWidth, Property::BorderLeftWidth}},
    {"border-color",
     {Property::BorderTopColor, Property::BorderRightColor, Property::BorderBottomColor, Property::BorderLeftColor}},
    {"border-radius",
     {Property::BorderTopLeftRadius, Property::BorderTopRightRadius, Property::BorderBottomRightRadius,
      Property::BorderBottomLeftRadius}},
};

[[noreturn]] void ThrowValue(std::string_view name, Words words, std::string_view howMany, std::string_view takes)
{
    std::string expected = fmt::format("{}", fmt::join(Split(takes), ", "));
    // Spells out the plus for the reader: "px+ %+" is shown as "px from 0, % from 0". The new text
    // has no plus, so the loop ends.
    for (std::size_t at; (at = expected.find('+')) != expected.npos;)
        expected.replace(at, 1, " from 0");
    throw Errors::InvalidData(
        fmt::format("\"{}\" can't be \"{}\"; it takes {}{}", name, fmt::join(words, " "), howMany, expected));
}

[[noreturn]] void ThrowUnknown(std::string_view name)
{
    std::vector<std::string_view> known;
    for (const Reader& reader : Readers)
        known.push_back(reader.name);
    for (const Shorthand& shorthand : Shorthands)
        known.push_back(shorthand.name);
    throw Errors::InvalidData(fmt::format("unknown property \"{}\"{}", name, Suggestion(name, known)));
}

} // namespace

StyleValues ReadStyle(std::string_view name, std::string_view text)
{
    const auto words = Split(text);
    for (const Shorthand& shorthand : Shorthands) {
        if (shorthand.name != name)
            continue;
        // The row of the first side serves all four, so the sides of a shorthand must share their
        // type and what they take.
        const Reader& reader = Readers[static_cast<int>(shorthand.sides[0])];
        StyleValues values;
        // For `5px 10px` the sides use words 0, 1, 0 and 1: top and bottom get 5px, right and left
        // 10px. With no words or more than four the loop doesn't run, and the count below reports
        // it, as it does a word that doesn't fit.
        for (std::size_t side = 0; side < 4 && !words.empty() && words.size() <= 4; ++side) {
            // A missing value is that of the opposite side.
            const std::size_t given = side < words.size() ? side : side == 3 && words.size() > 1 ? 1 : 0;
            if (const auto value = reader.read(Words(words).subspan(given, 1), reader.takes))
                values.emplace_back(shorthand.sides[side], *value);
        }
        if (values.size() != 4)
            ThrowValue(name, words, "one to four of ", reader.takes);
        return values;
    }
    const auto reader =
        std::find_if(std::begin(Readers), std::end(Readers), [&](auto& one) { return one.name == name; });
    if (reader == std::end(Readers))
        ThrowUnknown(name);
    const auto value = reader->read(words, reader->takes);
    if (!value)
        ThrowValue(name, words, "", reader->takes);
    return {{static_cast<Property>(reader - std::begin(Readers)), *value}};
}

} // namespace Quillmere::Ui
