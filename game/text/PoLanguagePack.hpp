#pragma once

#include "game/text/LanguagePack.hpp"

/// Reads the PO files that translators write.
namespace Quillmere::PoLanguagePack {

/// Leaves out entries marked as "fuzzy". Throws InvalidData with the number of the faulty line.
std::shared_ptr<const LanguagePack> Read(std::string_view catalogue, std::string locale);
/// A field of the file's header, such as "X-Status". None when it isn't there.
std::optional<std::string> HeaderField(std::string_view catalogue, std::string_view name);

} // namespace Quillmere::PoLanguagePack
