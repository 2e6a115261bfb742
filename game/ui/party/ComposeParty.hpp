/*
 * Declares the call that registers the party's screens with the services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeParty(Services& services);

} // namespace Quillmere
