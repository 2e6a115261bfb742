/*
 * Declares the function that registers the world's services in the container.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeWorld(Services& services);

} // namespace Quillmere
