/*
 * Declares the function that registers the pack screen and its service.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeInventory(Services& services);

} // namespace Quillmere
