/*
 * Declares the function that registers the asset services.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeAssets(Services& services);

} // namespace Quillmere
