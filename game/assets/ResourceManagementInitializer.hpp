#pragma once

namespace Quillmere {

class Assets;

namespace ResourceManagementInitializer {

/// Lets `Assets` load from the player's copy of the old game and from mods. Further calls do nothing. Throws when the
/// game's archive is missing or damaged.
void InitializeResourceManagement(Assets&);

} // namespace ResourceManagementInitializer

} // namespace Quillmere
