/*
 * Reads, writes and orders version numbers. TryParse cuts the text at the first dash, checks the
 * prerelease behind it and needs exactly three numbers before it. CompareCore orders by these
 * numbers alone; IsNewerThan looks at the prerelease only when they are equal.
 */
#include "game/content/names/SemVersion.hpp"

#include <charconv>
#include <compare>

namespace Quillmere {

namespace {
bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

bool IsIdentifier(std::string_view text)
{
    const bool isNumber = std::all_of(text.begin(), text.end(), IsDigit);
    // An empty text passes as a number above, so the size is tested before front(). The return
    // below refuses it.
    const bool hasLeadingZero = isNumber && text.size() > 1 && text.front() == '0';
    return !text.empty() && !hasLeadingZero && std::all_of(text.begin(), text.end(), [](char c) {
        return IsDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-';
    });
}

std::vector<std::string_view> SplitAtDots(std::string_view text)
{
    std::vector<std::string_view> parts;
    // Empty parts are kept, so that "1..2" gives three parts and the callers can refuse the empty
    // one.
    for (std::size_t dot; (dot = text.find('.')) != text.npos; text.remove_prefix(dot + 1))
        parts.push_back(text.substr(0, dot));
    parts.push_back(text);
    return parts;
}

bool ReadNumber(std::string_view text, int& number)
{
    // IsIdentifier comes first because it refuses empty text, on which front() must not be called.
    if (!IsIdentifier(text) || !IsDigit(text.front()))
        return false;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}
} // namespace

std::optional<SemVersion> SemVersion::TryParse(std::string_view text)
{
    SemVersion version;
    const std::size_t dash = text.find('-');
    if (dash != text.npos) {
        version.Prerelease = text.substr(dash + 1);
        // The parts point into version.Prerelease. "1.2.3-" leaves one empty part and is refused;
        // further dashes belong to the prerelease.
        const auto identifiers = SplitAtDots(*version.Prerelease);
        if (!std::all_of(identifiers.begin(), identifiers.end(), IsIdentifier))
            return {};
    }
    // Without a dash, `dash` is npos and substr takes the whole text.
    const auto numbers = SplitAtDots(text.substr(0, dash));
    const bool isValid = numbers.size() == 3 && ReadNumber(numbers[0], version.Major) &&
                         ReadNumber(numbers[1], version.Minor) && ReadNumber(numbers[2], version.Patch);
    return isValid ? std::optional(version) : std::nullopt;
}

std::string SemVersion::ToText() const
{
    std::string text = fmt::format("{}.{}.{}", Major, Minor, Patch);
    if (Prerelease)
        text += "-" + *Prerelease;
    return text;
}

int SemVersion::CompareCore(const SemVersion& other) const
{
    const auto order = std::tie(Major, Minor, Patch) <=> std::tie(other.Major, other.Minor, other.Patch);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

bool SemVersion::IsNewerThan(const SemVersion& other) const
{
    if (const int order = CompareCore(other))
        return order > 0;
    // With equal numbers, "1.2.0" is newer than "1.2.0-rc.1", but neither of two releases is
    // newer.
    if (!Prerelease || !other.Prerelease)
        return !Prerelease && other.Prerelease;
    return *Prerelease > *other.Prerelease;
}

} // namespace Quillmere
