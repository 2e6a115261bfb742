#pragma once

#include "game/content/names/SemVersion.hpp"

namespace Quillmere {

/// What a mod asks of a version: ">=1.2.0" at least, "^1.2.0" at least and of the same major number, "1.2.0" exactly.
/// Prereleases count as their release.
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
