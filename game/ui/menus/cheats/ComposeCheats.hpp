/*
 * Declares the function that registers the cheat menus as services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeCheats(Services& services);

} // namespace Quillmere
