#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {
class GameFontText;
}

/// The texts on the page of a thing.
namespace Quillmere::ItemWords {

/// The dialogue that describes a thing.
struct Description {
    int Dialog = 0;
    int Argument = 0;
};
Description DescriptionOf(const RuntimeItem& item, const ObjectInfo& kind);

/// The thing's number, uses or condition; may be empty.
std::string TypeLine(const RuntimeItem& item, const ObjectInfo& kind);
/// Whether the thing is in use, and in need of repair. Only what a member has is in use.
std::string StatusLine(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned);

bool HasNumbers(const ObjectInfo& kind);

/// A text among the numbers.
struct Line {
    std::string Text;
    Vec2 At;        // its top, and its left edge or its middle
    float Room = 0; // longer texts get smaller letters; 0: none does
    bool IsCentred = false;
    bool IsLabel = false;
};
std::vector<Line> Numbers(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned, const InventoryLayout& layout);
Ui::ElementPtr LabelOf(const Line& line, const GameFontText& letters);

} // namespace Quillmere::ItemWords
