#pragma once

namespace Quillmere {

class Services;

/// The travel screen, the maps, and what others show of them.
void ComposeTravel(Services& services);

} // namespace Quillmere
