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

/// Letter keys that press buttons. A translation can change them: its text "port:hotkey:Q" names the letter, A to Z,
/// that takes the place of Q.
namespace Quillmere::LetterHotkeys {

inline constexpr std::string_view Prefix = "port:hotkey:";

/// "port:hotkey:Q" for Q.
std::string Key(char32_t english);

/// The letter to which the language moves an English one. None when it stays.
std::optional<char32_t> Moved(const LanguagePack& pack, char32_t english);

/// The English letter that a typed one stands for. None when its button has moved to another letter.
std::optional<char32_t> Resolve(const LanguagePack& pack, char32_t typed);

/// The letters, A to Z, that do something on the travel screen or on one of these screens.
std::u32string Used(std::span<const std::shared_ptr<const UserInterface>> screens);

} // namespace Quillmere::LetterHotkeys
