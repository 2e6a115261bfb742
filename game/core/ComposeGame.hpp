#pragma once

namespace Quillmere {

class Services;

/// The way through the game, with its menus and the travel screen.
void ComposeGame(Services& services);

} // namespace Quillmere
