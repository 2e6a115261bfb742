#pragma once

#include "engine/base/Stream.hpp"
#include "game/content/setup/SetupFlow.hpp"

namespace Quillmere {

enum class SetupPlatform { Android, Windows, Linux };

/// What the cards of the set-up screen show.
struct SetupState {
    SetupPlatform Platform = SetupPlatform::Linux;
    SetupFlow Flow;

    Path Found;                    // an installed copy; empty: none
    bool FoundGog = false;         // `Found` is where the store installs it
    Path Chosen;                   // the folder that will be played; empty: none yet
    bool Picking = false;          // a picked file is being checked, and no other can be picked
    bool Copying = false;          // a picked zip is being copied
    std::optional<int> Extracting; // percentage of an installer that is unpacked
    bool FromFiles = false;        // single files were picked
    bool Copied = false;           // the version was just copied to the clipboard
    Path Closed;                   // a folder that the game can't write to; empty: none

    bool Android() const { return Platform == SetupPlatform::Android; }
};

} // namespace Quillmere
