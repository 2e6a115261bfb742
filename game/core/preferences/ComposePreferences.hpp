/*
 * Declares the function that registers the preferences with the services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposePreferences(Services& services);

} // namespace Quillmere
