#pragma once

namespace Quillmere {

class Assets;

namespace ResourceManagementInitializer {

/// Makes the files of the player's copy of the old game loadable. Further calls do no harm. Throws when the archive in
/// the game folder is missing or damaged.
void InitializeResourceManagement(Assets&);

} // namespace ResourceManagementInitializer

} // namespace Quillmere
