#pragma once

/// The old game knows keys by their scan codes, and so do the tables in its files.
namespace Quillmere::KeyScancode {

/// The code of the key that types a character, in capitals or not. -1 for a key that no table names.
int Of(char32_t key);

} // namespace Quillmere::KeyScancode
