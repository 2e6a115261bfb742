#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Quillmere {
class LanguagePack;
}

/// The old game's buttons and commands have a letter each. A language may move one to another letter, with a text such
/// as "port:hotkey:Q". The game listens to the keys from A to Z only: a text that is none of them moves nothing.
namespace Quillmere::LetterHotkeys {

inline constexpr std::string_view Prefix = "port:hotkey:";

std::string Key(char32_t english);

/// Where the language puts an English letter. None when it leaves it alone.
std::optional<char32_t> Moved(const LanguagePack& pack, char32_t english);

/// The English letter that a typed one stands for. None when it has no meaning any more.
std::optional<char32_t> Resolve(const LanguagePack& pack, char32_t typed);

} // namespace Quillmere::LetterHotkeys
