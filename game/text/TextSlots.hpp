#pragma once

#include "engine/assets/Asset.hpp"

#include <functional>
#include <map>
#include <optional>

namespace Quillmere {

/// A text in a record of the old game, which a language may replace.
struct TextSlot {
    std::string Key;         // "base:req:REQ_OPT0:3"; it depends on the place alone
    std::string Text;        // as translators see it
    std::optional<int> Room; // for one line, in pixels of the old screen
    std::function<void(const std::string&)> Write;
};

namespace TextSlots {

/// Pictures that a language has for capitals of its own.
using Capitals = std::map<char32_t, int>;

/// Shows all texts of a record, in order. `see` may write them. A record without texts has none.
void ForEach(const Asset& record, std::string_view resourceId, const Capitals& capitals,
             const std::function<void(const TextSlot&)>& see);

} // namespace TextSlots

} // namespace Quillmere
