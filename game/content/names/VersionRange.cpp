/*
 * Reads a range as a kind and a base version, writes it back as text and tests versions against
 * it. The tests rest on CompareCore, which is why prereleases play no part.
 */
#include "game/content/names/VersionRange.hpp"

namespace Quillmere {

std::optional<VersionRange> VersionRange::TryParse(std::string_view text)
{
    Kind kind = Kind::Exact;
    if (text.starts_with(">=")) {
        kind = Kind::AtLeast;
        text.remove_prefix(2);
    } else if (text.starts_with("^")) {
        kind = Kind::Caret;
        text.remove_prefix(1);
    }
    const auto base = SemVersion::TryParse(text);
    return base ? std::optional(VersionRange(kind, *base)) : std::nullopt;
}

std::string VersionRange::ToText() const
{
    const std::string_view prefix = _kind == Kind::AtLeast ? ">=" : _kind == Kind::Caret ? "^" : "";
    return fmt::format("{}{}", prefix, _base.ToText());
}

bool VersionRange::Satisfies(const SemVersion& version) const
{
    const int order = version.CompareCore(_base);
    switch (_kind) {
    case Kind::AtLeast:
        return order >= 0;
    case Kind::Caret:
        // "^1.2.0" takes 1.9.3, but neither 1.1.9, which is older, nor 2.0.0, which has another
        // major number.
        return order >= 0 && version.Major == _base.Major;
    case Kind::Exact:
        break;
    }
    return order == 0;
}

} // namespace Quillmere
