#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Keys of items and other content: "base:objinfo:12" is the old game's item 12, "herbs:rope" comes from the mod
/// "herbs". Case matters.
namespace Quillmere::ContentKey {

inline constexpr std::string_view BaseNamespace = "base";

std::string ForBase(std::string_view catalog, int index);
std::string ForMod(std::string_view mod, std::string_view key); // unused

/// The part before the first colon: "base", or the mod's id. Empty without a colon. Unused.
std::string_view NamespaceOf(std::string_view key);
/// Whether there is text before and after the first colon. Unused.
bool IsValid(std::string_view key);
/// The index in a key that ForBase made for this catalogue. None for any other key.
std::optional<int> TryParseBase(std::string_view key, std::string_view catalog);

} // namespace Quillmere::ContentKey
