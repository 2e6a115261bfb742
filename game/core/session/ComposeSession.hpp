/*
 * Declares the function that registers the session and its upkeep service.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeSession(Services& services);

} // namespace Quillmere
