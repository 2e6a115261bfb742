#pragma once

#include "game/text/LanguagePack.hpp"

/// Reads the catalogues that translators write.
namespace Quillmere::PoLanguagePack {

/// Throws InvalidData, with the line. What is marked as unsure stays English.
std::shared_ptr<const LanguagePack> Read(std::string_view catalogue, std::string locale);
/// A field of the first entry, such as "X-Status". None when it isn't there.
std::optional<std::string> HeaderField(std::string_view catalogue, std::string_view name);

} // namespace Quillmere::PoLanguagePack
