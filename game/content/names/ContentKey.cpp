/*
 * Builds and takes apart the colon-separated texts that serve as content keys. Nothing is stored:
 * each function works on its arguments alone, and TryParseBase undoes what ForBase makes.
 */
#include "game/content/names/ContentKey.hpp"

#include <charconv>

namespace Quillmere {

std::string ContentKey::ForBase(std::string_view catalog, int index)
{
    return fmt::format("{}:{}:{}", BaseNamespace, catalog, index);
}

std::string ContentKey::ForMod(std::string_view mod, std::string_view key)
{
    return fmt::format("{}:{}", mod, key);
}

std::string_view ContentKey::NamespaceOf(std::string_view key)
{
    const std::size_t colon = key.find(':');
    return colon == key.npos ? std::string_view() : key.substr(0, colon);
}

bool ContentKey::IsValid(std::string_view key)
{
    const std::size_t colon = key.find(':');
    return colon != key.npos && colon > 0 && colon + 1 < key.size();
}

std::optional<int> ContentKey::TryParseBase(std::string_view key, std::string_view catalog)
{
    const std::string prefix = fmt::format("{}:{}:", BaseNamespace, catalog);
    if (!key.starts_with(prefix))
        return {};
    key.remove_prefix(prefix.size());
    int index = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), index);
    // The rest after the prefix must be a number to its very end: "12" gives 12, while "12x" stops
    // early and fails. An empty rest is already an error, so front() has a character to look at.
    // from_chars would accept a minus sign.
    const bool isNumber = error == std::errc() && end == key.data() + key.size() && key.front() != '-';
    return isNumber ? std::optional(index) : std::nullopt;
}

} // namespace Quillmere
