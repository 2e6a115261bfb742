/*
 * Declares the function that registers the book's screens and effects.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeBook(Services& services);

} // namespace Quillmere
