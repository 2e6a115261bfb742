#pragma once

namespace Quillmere {

class Services;

/// Songs, short sounds and the sounds of the land.
void ComposeAudio(Services& services);

} // namespace Quillmere
