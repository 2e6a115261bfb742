/*
 * Declares the function that registers the settings screens with the container.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeSettings(Services& services);

} // namespace Quillmere
