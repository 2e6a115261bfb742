#pragma once

#include "engine/base/Records.hpp"

#include <functional>
#include <optional>

namespace Quillmere {

class IResourceProvider;

struct TextEntry {
    std::string Key;
    std::string Text;
    std::string Source;      // the file that has the text
    std::optional<int> Room; // width of the longest line that fits, in old pixels

    bool operator==(const TextEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextEntry, (), (Key, Text, Source, Room))

/// Lists the texts that can be translated.
namespace TextInventory {

std::vector<TextEntry> OfGame(const IResourceProvider& provider);
/// What a language must know of the creatures and items in `texts`: their gender, and forms of their names.
std::vector<TextEntry> OfGrammar(const std::vector<TextEntry>& texts);
/// This game's own texts, and the letter keys of the old game's buttons.
std::vector<TextEntry> OfInterface(const IResourceProvider& provider);

} // namespace TextInventory

namespace PotTemplate {

/// Writes the file that translators fill in. With `measure`, the width of a text in old pixels, the file says how much
/// fits on a line. Throws Argument when the same text comes twice under one key.
std::string Write(const std::vector<TextEntry>& entries, const std::function<int(const std::string&)>& measure = {});

} // namespace PotTemplate

} // namespace Quillmere
