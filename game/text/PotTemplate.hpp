#pragma once

#include "engine/base/Records.hpp"

#include <functional>
#include <optional>

namespace Quillmere {

class IResourceProvider;

/// A text that can be translated.
struct TextEntry {
    std::string Key;
    std::string Text;
    std::string Source;      // the file that it stands in
    std::optional<int> Room; // for one line, in pixels of the old screen

    bool operator==(const TextEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextEntry, (), (Key, Text, Source, Room))

/// All that there is to translate.
namespace TextInventory {

/// The old game's texts, as this copy has them.
std::vector<TextEntry> OfGame(const IResourceProvider& provider);
/// What a language must know of each creature and item among them: its gender, and forms of its name.
std::vector<TextEntry> OfGrammar(const std::vector<TextEntry>& texts);
/// The texts that come with this game: words of the interface, patterns, and the letters that press buttons of this
/// copy.
std::vector<TextEntry> OfInterface(const IResourceProvider& provider);

} // namespace TextInventory

namespace PotTemplate {

/// What a translator fills in. `measure` tells how wide a text is on the old screen. Throws Argument when one text
/// stands twice under one key.
std::string Write(const std::vector<TextEntry>& entries, const std::function<int(const std::string&)>& measure = {});

} // namespace PotTemplate

} // namespace Quillmere
