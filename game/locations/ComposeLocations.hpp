/*
 * Declares the entry point that registers the services and screens of locations.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeLocations(Services& services);

} // namespace Quillmere
