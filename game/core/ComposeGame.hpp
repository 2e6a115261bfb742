#pragma once

namespace Quillmere {

class Services;

/// Registers the menus for loading, saving and preferences, the game's flow and its start.
void ComposeGame(Services& services);

} // namespace Quillmere
