/*
 * Declares the function that registers the save services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeSaves(Services& services);

} // namespace Quillmere
