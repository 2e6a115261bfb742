#pragma once

namespace Quillmere {

class Services;

/// The land: its zones, their light, and what lies in them.
void ComposeWorld(Services& services);

} // namespace Quillmere
