#pragma once

namespace Quillmere {

class Services;

/// Shows the game's name, until it has a title.
void ComposeNameScreen(Services& services);

} // namespace Quillmere
