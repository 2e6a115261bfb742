#pragma once

/// The old game and its files name keys by their scan codes.
namespace Quillmere::KeyScancode {

/// The code of the key that types a character, in capitals or not. -1 for a key that the old game doesn't use.
int Of(char32_t key);

} // namespace Quillmere::KeyScancode
