#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Quillmere {

/// A version of the game or of a mod: "1.2.3" or "1.2.3-beta.1".
struct SemVersion {
    int Major = 0;
    int Minor = 0;
    int Patch = 0;
    std::optional<std::string> Prerelease;

    /// Accepts no leading zeros, blanks or "+build".
    static std::optional<SemVersion> TryParse(std::string_view);
    std::string ToText() const;

    /// Negative when this version is older, 0 when equal, positive when newer. Ignores prereleases.
    int CompareCore(const SemVersion& other) const;
    /// A release is newer than its prereleases, which are compared as texts: "rc.9" is newer than "rc.10".
    bool IsNewerThan(const SemVersion& other) const;

    bool operator==(const SemVersion&) const = default;
};

} // namespace Quillmere
