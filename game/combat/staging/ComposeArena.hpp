#pragma once

namespace Quillmere {

class Services;

/// The creatures of the zone, and the arena.
void ComposeArena(Services& services);

} // namespace Quillmere
