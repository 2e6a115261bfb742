#pragma once

namespace Quillmere {

class Services;

/// The settings book, and the screens for mods.
void ComposeSettings(Services& services);

} // namespace Quillmere
