/*
 * Registers the travel and map screens for callers that include none of their headers.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeTravel(Services& services);

} // namespace Quillmere
