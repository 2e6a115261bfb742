#pragma once

namespace Quillmere {

/// Whether a line may end between two letters that no blank divides, as in Chinese and Japanese: not before a full
/// stop, and not behind an opening bracket.
bool BreaksWithoutBlank(char32_t letter, char32_t next);

} // namespace Quillmere
