#pragma once

#include "engine/tasks/Task.hpp"

#include <optional>
#include <string>

namespace Quillmere {

/// Knows whether a newer release of the game is out.
class IUpdateCheck {
public:
    virtual ~IUpdateCheck() = default;

    /// Its version. None also when nobody can tell, or the player doesn't want to know.
    virtual Task<std::optional<std::string>> NewerReleaseAsync() = 0;
    /// Shows the player where he gets it.
    virtual void OpenDownload() = 0;
};

} // namespace Quillmere
