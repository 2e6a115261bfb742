#pragma once

#include "engine/ui/Element.hpp"

/// Finds texts that don't fit their box or run into their neighbours. The log warns of each once.
namespace Quillmere::TextOverflowReport {

inline constexpr std::string_view Box = "box";
inline constexpr std::string_view UnreadPage = "unread page";
inline constexpr std::string_view Collision = "collision";
inline constexpr std::string_view Line = "line";
inline constexpr std::string_view Caption = "caption";

struct Entry {
    std::string Kind, Text, Detail;
};
const std::vector<Entry>& Entries();
void Clear(); // unused

void Report(std::string_view kind, std::string_view text, std::string_view detail);

// The functions below look a tenth of a second later, when all is laid out.

/// Reports labels on one row that overlap: the container's children, or with `descendants` all labels in it.
void CheckRows(const Ui::ElementPtr& container, bool descendants);
/// Reports the container's labels that end more than `right` from its left edge, in units of Ui::Panel. An empty class
/// name means all labels.
void CheckRightEdge(const Ui::ElementPtr& container, float right, std::string className);
/// Reports labels of this class that overlap other children of the container. Centred labels aren't checked.
void CheckLabelsAgainstSiblings(const Ui::ElementPtr& container, std::string labelClass);

} // namespace Quillmere::TextOverflowReport
