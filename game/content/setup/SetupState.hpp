#pragma once

#include "engine/base/Stream.hpp"
#include "game/content/setup/SetupFlow.hpp"

namespace Quillmere {

enum class SetupPlatform { Android, Windows, Linux };

/// All that the cards of the first start show.
struct SetupState {
    SetupPlatform Platform = SetupPlatform::Linux;
    SetupFlow Flow;

    Path Found;                    // a copy that is installed; empty: none
    bool FoundGog = false;         // where the store puts it
    Path Chosen;                   // what will be played; empty: nothing yet
    bool Picking = false;          // a pick is being looked at, so there can't be another
    bool Copying = false;          // the picked zip or installer is being copied
    std::optional<int> Extracting; // how many percent of an installer are done
    bool FromFiles = false;        // single files were picked
    bool Copied = false;           // the version has just gone to the clipboard
    Path Closed;                   // a folder of ours that can't be written; empty: none is known

    bool Android() const { return Platform == SetupPlatform::Android; }
};

} // namespace Quillmere
