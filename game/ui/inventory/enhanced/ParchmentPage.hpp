#pragma once

#include <string>

namespace Quillmere {

namespace Ui {
class Element;
}
class PackView;
struct RuntimeItem;

/// Shows an item's description and numbers on parchment, in the enhanced look.
namespace ParchmentPage {

/// `words` are the description.
void Build(const PackView& pack, const RuntimeItem& item, const std::string& words, Ui::Element& on);

} // namespace ParchmentPage

} // namespace Quillmere
