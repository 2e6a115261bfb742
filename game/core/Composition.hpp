#pragma once

namespace Quillmere {

struct Folders;
class Services;

/// Says how each service of the game is made, and under which type others find it. Nothing is made yet.
/// Assets can be found once ResourceManagementInitializer knows the player's copy of the old game.
void Compose(Services& services, const Folders& folders);

} // namespace Quillmere
