#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {
class GameFontText;
}

/// The texts that describe an item close up.
namespace Quillmere::ItemWords {

/// The dialogue that describes an item. Before you show it, set GlobalKeys::DialogSubject to `Argument`: the item's
/// kind, or a scroll's spell.
struct Description {
    int Dialog = 0;
    int Argument = 0;
};
Description DescriptionOf(const RuntimeItem& item, const ObjectInfo& kind);

/// How many there are, how many uses are left, or the item's condition. May be empty.
std::string TypeLine(const RuntimeItem& item, const ObjectInfo& kind);
/// Says that the item is in use, broken or repairable. `isOwned`: it lies in a member's pack.
std::string StatusLine(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned);
/// How strong the item's blessing is.
std::string BlessingLine(const RuntimeItem& item);

bool HasNumbers(const ObjectInfo& kind);

/// A text in the table of an item's numbers. Lengths are in pixels of 1600 x 1200.
struct Line {
    std::string Text;
    Vec2 At;        // the text's top left corner, or the middle of its top when centred
    float Room = 0; // the width to which a longer text shrinks; 0: it never shrinks
    bool IsCentred = false;
    bool IsLabel = false;
};
std::vector<Line> Numbers(const RuntimeItem& item, const ObjectInfoSet& kinds, bool isOwned,
                          const InventoryLayout& layout);
Ui::ElementPtr LabelOf(const Line& line, const GameFontText& letters);

} // namespace Quillmere::ItemWords
