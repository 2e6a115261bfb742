#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {
class GameFontText;
}

/// What is written about a thing that one looks at.
namespace Quillmere::ItemWords {

/// The dialogue that describes it, and what that is told.
struct Description {
    int Dialog = 0;
    int Argument = 0;
};
Description DescriptionOf(const RuntimeItem& item, const ObjectInfo& kind);

/// Its number, uses or condition; may be empty.
std::string TypeLine(const RuntimeItem& item, const ObjectInfo& kind);
/// Whether it is in use, and in need of repair. It can only affect whoever owns it.
std::string StatusLine(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned);

bool HasNumbers(const ObjectInfo& kind);

/// One text of the page of numbers.
struct Line {
    std::string Text;
    Vec2 At;        // its top, and its left edge or its middle
    float Room = 0; // longer ones get smaller letters
    bool IsCentred = false;
    bool IsLabel = false;
};
std::vector<Line> Numbers(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned, const InventoryLayout& layout);
Ui::ElementPtr LabelOf(const Line& line, const GameFontText& letters);

} // namespace Quillmere::ItemWords
