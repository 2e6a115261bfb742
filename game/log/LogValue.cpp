/*
 * Turns values into the text that the log shows, and keeps the number or bits beside it for a
 * later format. CaptureList and CaptureMembers only join their pieces, so these must have their
 * quotes already, from InList or Member.
 */
#include "game/log/LogValue.hpp"

namespace Quillmere {

static std::string_view Escape(char c)
{
    switch (c) {
    case '\t':
        return "\\t";
    case '\n':
        return "\\n";
    case '\f':
        return "\\f";
    case '\r':
        return "\\r";
    case '"':
        return "\\\"";
    case '\\':
        return "\\\\";
    default:
        return {};
    }
}

std::string Quoted(std::string_view text)
{
    std::string quoted = "\"";
    // Control characters without a short escape become four hexadecimal digits, such as 0001 for
    // the byte 1. The cast keeps bytes from 128 up out of that branch where char is signed, so
    // UTF-8 passes unchanged.
    for (const char c : text) {
        if (const std::string_view escape = Escape(c); !escape.empty())
            quoted += escape;
        else if (static_cast<unsigned char>(c) < ' ')
            quoted += fmt::format("\\u{:04X}", c);
        else
            quoted += c;
    }
    return quoted + '"';
}

std::string LogValue::InList() const
{
    return isText ? Quoted(text) : text;
}

// The bits come separately because they keep the width of the original type: -1 in 8 bits has 255
// and shows as FF.
LogValue CaptureWhole(std::int64_t number, std::uint64_t bits)
{
    return {.text = fmt::format("{}", number), .number = static_cast<double>(number), .bits = bits};
}

LogValue CaptureWhole(std::uint64_t number)
{
    return {.text = fmt::format("{}", number), .number = static_cast<double>(number), .bits = number};
}

static LogValue CaptureReal(double number, std::string shortest)
{
    // Infinity and NaN have no form in JSON, so they are quoted like texts.
    return {.text = std::isfinite(number) ? std::move(shortest) : Quoted(shortest), .number = number};
}

LogValue CaptureReal(double number)
{
    return CaptureReal(number, fmt::format("{}", number));
}

LogValue CaptureReal(float number)
{
    return CaptureReal(number, fmt::format("{}", number));
}

LogValue CaptureBytes(std::span<const std::byte> bytes)
{
    constexpr std::size_t MostInFull = 1024;
    constexpr std::size_t Shown = 16;
    std::string text;
    // 1024 bytes are written in full; of 1025, the first 16 and then the size.
    for (const std::byte byte : bytes.first(bytes.size() > MostInFull ? Shown : bytes.size()))
        text += fmt::format("{:02X}", std::to_integer<int>(byte));
    if (bytes.size() > MostInFull)
        text += fmt::format("... ({} bytes)", bytes.size());
    return {.text = std::move(text), .isText = true};
}

LogValue CaptureList(std::span<const std::string> items)
{
    return {.text = fmt::format("[{}]", fmt::join(items, ","))};
}

std::string Member(const LogValue& key, const LogValue& value)
{
    // Keys get quotes even when they are numbers, as JSON demands: 3 and 4 give "3":4.
    return fmt::format("{}:{}", Quoted(key.text), value.InList());
}

LogValue CaptureMembers(std::span<const std::string> members)
{
    return {.text = fmt::format("{{{}}}", fmt::join(members, ","))};
}

} // namespace Quillmere
