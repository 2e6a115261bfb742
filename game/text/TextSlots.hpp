#pragma once

#include "engine/assets/Asset.hpp"

#include <functional>
#include <map>
#include <optional>

namespace Quillmere {

/// A text in a record of the old game, which a language may replace.
struct TextSlot {
    std::string Key;         // "base:req:REQ_OPT0:3"
    std::string Text;        // with tags for italics, as translators see it
    std::optional<int> Room; // width of the longest line that fits, in pixels of 320 x 200
    std::function<void(const std::string&)> Write;
};

namespace TextSlots {

/// The numbers of the pictures that a language adds for large first letters in books.
using Capitals = std::map<char32_t, int>;

/// Calls `see` for each text of a record, in order. `see` can replace the text with TextSlot::Write.
void ForEach(const Asset& record, std::string_view resourceId, const Capitals& capitals,
             const std::function<void(const TextSlot&)>& see);

} // namespace TextSlots

} // namespace Quillmere
