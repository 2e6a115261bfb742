/*
 * Declares the arena's registration, with `Services` only named in advance.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeArena(Services& services);

} // namespace Quillmere
