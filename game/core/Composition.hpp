#pragma once

namespace Quillmere {

class Services;

/// Registers every service of the game. None is created yet.
void Compose(Services& services);

} // namespace Quillmere
