#pragma once

#include "game/content/names/SemVersion.hpp"

namespace Quillmere {

/// The versions that a mod accepts: ">=1.2.0" is this one or any later, "^1.2.0" the same but only up to 1.x, and
/// "1.2.0" just this one. Prereleases count as their release.
class VersionRange {
public:
    enum class Kind { AtLeast, Caret, Exact };

    VersionRange(Kind kind, SemVersion baseVersion) : _kind(kind), _base(std::move(baseVersion)) {}

    static std::optional<VersionRange> TryParse(std::string_view);
    std::string ToText() const;

    bool Satisfies(const SemVersion&) const;

private:
    Kind _kind;
    SemVersion _base;
};

} // namespace Quillmere
