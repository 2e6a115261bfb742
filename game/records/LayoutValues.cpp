/*
 * Turns the lengths and aspect ratios of screen designs into text and back. FromJson goes through
 * ReadText, which wants a JSON string and hands it to Parse; Parse wraps TryParse and turns its
 * empty result into an error. Numbers are read by ParseFloat and written by Short, so both types
 * share the same number format.
 */
#include "game/records/LayoutValues.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <charconv>
#include <cmath>

namespace Quillmere {

namespace {

// For text of nothing but blanks, `first` becomes the size, so substr does not throw. The second
// search then gives npos, npos + 1 is 0, and the wrapped count is cut to the end of the text,
// which leaves nothing.
std::string_view Trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const std::size_t first = std::min(text.find_first_not_of(blanks), text.size());
    return text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

/// A finite number. Blanks around it and an exponent are allowed.
std::optional<float> ParseFloat(std::string_view text)
{
    text = Trim(text);
    // from_chars takes a minus but no plus, so one plus is dropped here. "+-5" keeps its plus and
    // is therefore refused.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The end must be reached, or "12abc" would pass as 12. from_chars also reads "inf" and "nan",
    // which only the last test keeps out.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value))
        return {};
    return value;
}

/// With up to four decimals.
std::string Short(float value)
{
    std::string text = fmt::format("{:.4f}", value);
    // Zeros go first and then a bare point: 12.5 goes from "12.5000" to "12.5", and 100 from
    // "100.0000" over "100." to "100". The point shields the zeros of the whole number.
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.'))
        text.pop_back();
    return text;
}

// Names what was found, for ReadText's message. Whole and fractional numbers share one name.
std::string_view TokenOf(const Json& value)
{
    switch (value.Is()) {
    case Json::Kind::Integer:
    case Json::Kind::Float:
        return "Number";
    case Json::Kind::Boolean:
        return value.AsBoolean() ? "True" : "False";
    case Json::Kind::Array:
        return "StartArray";
    case Json::Kind::Object:
        return "StartObject";
    default:
        return NameOf(value.Is());
    }
}

template <class T>
T ReadText(const Json& from, std::string_view what)
{
    if (from.Is() != Json::Kind::String)
        throw Errors::Serialization(fmt::format("Expected {} string, found {}.", what, TokenOf(from)));
    try {
        return T::Parse(from.AsString());
    } catch (const Errors::Format& error) {
        // A Format error from Parse keeps its message but becomes a Serialization error, so bad
        // text and a wrong JSON kind reach the caller as the same type.
        throw Errors::Serialization(error.what());
    }
}

} // namespace

// A unit is required, in either case for "px"; a bare "12" is refused. ParseFloat trims again, so
// "12 px" is read as 12 pixels, while "px" alone leaves no number and fails.
std::optional<LayoutLength> LayoutLength::TryParse(std::string_view text)
{
    text = Trim(text);
    if (SameIgnoringCase(text, "auto"))
        return LayoutLength();
    std::size_t unitLength = 0;
    LayoutLengthUnit unit{};
    if (text.ends_with('%')) {
        unit = LayoutLengthUnit::Percent;
        unitLength = 1;
    } else if (text.size() >= 2 && SameIgnoringCase(text.substr(text.size() - 2), "px")) {
        unit = LayoutLengthUnit::Px;
        unitLength = 2;
    } else {
        return {};
    }
    const auto value = ParseFloat(text.substr(0, text.size() - unitLength));
    return value ? std::optional(LayoutLength{*value, unit}) : std::nullopt;
}

LayoutLength LayoutLength::Parse(std::string_view text)
{
    if (const auto length = TryParse(text))
        return *length;
    throw Errors::Format(
        fmt::format("'{}' is not a layout length. Expected \"<number>px\", \"<number>%\", or \"auto\".", text));
}

std::string LayoutLength::ToText() const
{
    // Value has no meaning for Auto and is not written.
    if (Unit == LayoutLengthUnit::Auto)
        return "auto";
    return Short(Value) + (Unit == LayoutLengthUnit::Percent ? "%" : "px");
}

LayoutLength LayoutLength::FromJson(const Json& from)
{
    return ReadText<LayoutLength>(from, "a layout length");
}

LayoutAspectRatio::LayoutAspectRatio(float width, float height) : _width(width), _height(height)
{
    if (!std::isfinite(width) || !std::isfinite(height) || width <= 0 || height <= 0)
        throw Errors::ArgumentOutOfRange(
            "width", fmt::format("Aspect ratio components must be finite and positive; got {}:{}.", width, height));
}

float LayoutAspectRatio::Ratio() const
{
    // Only a default value can have a height of 0, as the constructor refuses it. The test
    // prevents a division of zero by zero.
    if (_height <= 0)
        throw Errors::InvalidOperation("This LayoutAspectRatio is a default (uninitialised) value and has no ratio. "
                                       "Build one via LayoutAspectRatio.Parse or its constructor.");
    return _width / _height;
}

std::optional<LayoutAspectRatio> LayoutAspectRatio::TryParse(std::string_view text)
{
    // The first colon splits the text. In "16:9:1" the height would be "9:1", which is no number,
    // so the result is empty.
    const std::size_t colon = text.find(':');
    if (colon == std::string_view::npos)
        return {};
    const auto width = ParseFloat(text.substr(0, colon));
    const auto height = ParseFloat(text.substr(colon + 1));
    // Tested before construction, so bad input gives an empty result instead of the constructor's
    // exception.
    if (!width || !height || *width <= 0 || *height <= 0)
        return {};
    return LayoutAspectRatio(*width, *height);
}

LayoutAspectRatio LayoutAspectRatio::Parse(std::string_view text)
{
    if (const auto ratio = TryParse(text))
        return *ratio;
    throw Errors::Format(
        fmt::format("'{}' is not an aspect ratio. Expected \"<width>:<height>\" with both parts positive.", text));
}

std::string LayoutAspectRatio::ToText() const
{
    return Short(_width) + ":" + Short(_height);
}

LayoutAspectRatio LayoutAspectRatio::FromJson(const Json& from)
{
    return ReadText<LayoutAspectRatio>(from, "an aspect-ratio");
}

} // namespace Quillmere
