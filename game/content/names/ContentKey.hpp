#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Keys of single things: "base:objinfo:12" is the old game's item 12, "herbs:rope" a mod's own. Letter case counts.
namespace Quillmere::ContentKey {

inline constexpr std::string_view BaseNamespace = "base";

std::string ForBase(std::string_view catalog, int index);
std::string ForMod(std::string_view mod, std::string_view key);

/// What stands before the first colon: "base", or the mod's id. Empty when there is none.
std::string_view NamespaceOf(std::string_view key);
/// Whether something stands before the first colon, and something after it.
bool IsValid(std::string_view key);
/// The index of a key that ForBase made for the catalogue. None for any other key, also for a longer one.
std::optional<int> TryParseBase(std::string_view key, std::string_view catalog);

} // namespace Quillmere::ContentKey
