#pragma once

#include "engine/tasks/Task.hpp"

#include <optional>
#include <string>

namespace Quillmere {

class IUpdateCheck {
public:
    virtual ~IUpdateCheck() = default;

    /// The version of a newer release. None also when no answer comes, or when the player has this check off.
    virtual Task<std::optional<std::string>> NewerReleaseAsync() = 0;
    /// Opens the download page in the browser.
    virtual void OpenDownload() = 0;
};

} // namespace Quillmere
