/*
 * Declares one function over Services, for which a forward declaration is enough.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeFramework(Services& services);

} // namespace Quillmere
