/*
 * Declares the function that registers the services for cut-scenes.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeCutscenes(Services& services);

} // namespace Quillmere
