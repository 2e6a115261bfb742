/*
 * Declares ComposeAudio; a reference needs only the forward declaration of Services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeAudio(Services& services);

} // namespace Quillmere
