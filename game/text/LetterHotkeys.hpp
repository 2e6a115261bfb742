#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Quillmere {
class LanguagePack;
struct UserInterface;
} // namespace Quillmere

/// The old game's buttons and commands have a letter each. A language may move one to another letter, with a text such
/// as "port:hotkey:Q". The game listens to the keys from A to Z only: a text that is none of them moves nothing.
namespace Quillmere::LetterHotkeys {

inline constexpr std::string_view Prefix = "port:hotkey:";

std::string Key(char32_t english);

/// Where the language puts an English letter. None when it leaves it alone.
std::optional<char32_t> Moved(const LanguagePack& pack, char32_t english);

/// The English letter that a typed one stands for. None when it has no meaning any more.
std::optional<char32_t> Resolve(const LanguagePack& pack, char32_t typed);

/// The letters, A to Z, that do something on the travel screen or on one of these screens.
std::u32string Used(std::span<const std::shared_ptr<const UserInterface>> screens);

} // namespace Quillmere::LetterHotkeys
