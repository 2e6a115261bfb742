/*
 * Declares the function that registers the dialogue services with the container.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeDialogue(Services& services);

} // namespace Quillmere
