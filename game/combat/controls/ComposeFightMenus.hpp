#pragma once

namespace Quillmere {

class Services;

void ComposeFightMenus(Services& services);

} // namespace Quillmere
