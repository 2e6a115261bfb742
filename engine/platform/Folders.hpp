#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// Where the program keeps its files. A folder is made when it is first written into, for the player alone.
struct Folders {
    Path data;     // saves, mods, the player's copy of the old game, the crash log
    Path settings; // options.json
    Path cache;    // files that can be made again
    Path home;

    /// The folders that the system names. An environment variable that is no absolute path counts as unset.
    static Folders OfUser();
    /// Puts all four below one folder, for tests and for trying things.
    static Folders Under(const Path& folder);
};

/// Makes a folder and those above it, readable for the player alone. An existing folder stays as it is.
void MakePrivateFolder(const Path& folder);

/// Removes a folder with all that it holds, also a write-protected one, as copies from a CD are. Of a link only the
/// link goes.
void RemoveFolder(const Path& folder);
void RemoveFolder(const Path& folder, std::error_code& error);
/// The first of "hats.own1", "hats.own2" and so on that isn't there, for "hats.own".
Path FreeName(const Path& start);

} // namespace Quillmere
