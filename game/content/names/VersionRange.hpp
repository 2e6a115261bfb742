#pragma once

#include "game/content/names/SemVersion.hpp"

namespace Quillmere {

/// The versions that a mod accepts. ">=1.2.0": this or any later one; "^1.2.0": this or a later 1.x; "1.2.0": only
/// this. Prereleases count as their release.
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
