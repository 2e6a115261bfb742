#pragma once

namespace Quillmere {

class Services;

/// Says how each service of the game is made, and under which type others find it. Nothing is made yet.
void Compose(Services& services);

} // namespace Quillmere
