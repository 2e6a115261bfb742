/*
 * Copies a message from left to right and fills its holes. Render takes off one piece at a time: a
 * doubled brace, a hole that HoleAt finds, or plain text up to the next brace. TryRenderProperty
 * appends only after the hole's name and width have proved well formed, so Render can still write
 * a bad hole as it stands.
 */
#include "game/log/MessageTemplate.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere::MessageTemplate {

/// Splits a text at its first separator. Without one there is no second part.
static std::pair<std::string_view, std::optional<std::string_view>> CutAt(std::string_view text, char separator)
{
    const std::size_t at = text.find(separator);
    if (at == text.npos)
        return {text, {}};
    // The second part may be empty, which differs from having none: "A:" gives an empty one.
    return {text.substr(0, at), text.substr(at + 1)};
}

static bool IsName(std::string_view name)
{
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return c == '_' || std::isalnum(c) != 0; });
}

static std::optional<int> Width(std::string_view alignment)
{
    // A width that is no number or too large makes the hole malformed instead of throwing.
    try {
        return ParseInt(alignment);
    } catch (const Errors::Format&) {
        return {};
    } catch (const Errors::Overflow&) {
        return {};
    }
}

static std::string Formatted(const LogValue& value, std::string_view format)
{
    if (!value.number || format.empty())
        return value.text;
    const std::string_view digits = format.substr(1);
    if (format[0] == 'X' || format[0] == 'x') {
        const int least = digits.empty() ? 0 : ParseInt(digits);
        return format[0] == 'X' ? fmt::format("{:0{}X}", value.bits, least) : fmt::format("{:0{}x}", value.bits, least);
    }
    const auto [whole, decimals] = CutAt(format, '.');
    // The length of the format is the least width in all, which gives the leading zeros: 2.5 with
    // "00.0" has width 4 and one decimal, so "02.5".
    return fmt::format("{:0{}.{}f}", *value.number, format.size(), decimals ? decimals->size() : 0);
}

/// Appends the value. False when the hole is malformed.
static bool TryRenderProperty(std::string& to, std::string_view hole, const LogValue& value)
{
    // The format is cut off first, so a comma inside it isn't taken for a width.
    const auto [property, format] = CutAt(hole, ':');
    const auto [name, alignment] = CutAt(property, ',');
    const std::optional<int> width = alignment ? Width(*alignment) : 0;
    if (!width || !IsName(name))
        return false;
    const std::string text = format ? Formatted(value, *format) : value.text;
    if (*width == 0) {
        to += text;
        return true;
    }
    // Counts code points and not bytes, so that an accented letter of two bytes takes one place.
    const std::size_t length = CodePoints(text).size();
    // Widened before abs, because the lowest int has no positive counterpart in int.
    const std::size_t least = static_cast<std::size_t>(std::abs(static_cast<std::int64_t>(*width)));
    const std::string blanks(least > length ? least - length : 0, ' ');
    to += *width > 0 ? blanks + text : text + blanks;
    return true;
}

/// The text between the braces when the message begins with a hole.
static std::optional<std::string_view> HoleAt(std::string_view message)
{
    // A control character such as a line break ends the search, so a hole can't reach across
    // lines.
    constexpr auto ends = [](unsigned char c) { return c == '}' || c < ' '; };
    const auto end = std::ranges::find_if(message, ends);
    if (!message.starts_with('{') || end == message.end() || *end != '}')
        return {};
    return std::string_view(message.begin() + 1, end);
}

std::string Render(std::string_view message, std::span<const LogValue> values)
{
    std::string text;
    text.reserve(message.size() + 32);
    while (!message.empty()) {
        std::size_t read = 1;
        if (message.starts_with("{{") || message.starts_with("}}")) {
            text += message[0];
            read = 2;
        } else if (const auto hole = HoleAt(message)) {
            read = hole->size() + 2;
            if (values.empty() || !TryRenderProperty(text, *hole, values.front()))
                text += message.substr(0, read);
            // A malformed hole uses up its value too, so the later ones keep theirs: "{A B} {C}"
            // with 1 and 2 gives "{A B} 2".
            values = values.subspan(values.empty() ? 0 : 1);
        } else {
            // The search starts at 1, so a lone brace in front is copied as text and the loop
            // moves on.
            read = std::min(message.find_first_of("{}", 1), message.size());
            text += message.substr(0, read);
        }
        message.remove_prefix(read);
    }
    return text;
}

} // namespace Quillmere::MessageTemplate
