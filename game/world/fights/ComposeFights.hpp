/*
 * Declares the function that registers the services of the fights.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeFights(Services& services);

} // namespace Quillmere
