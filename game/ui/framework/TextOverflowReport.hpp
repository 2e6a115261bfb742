#pragma once

#include "engine/ui/Element.hpp"

/// Texts that don't fit their box or run into their neighbours. Each case is told once, as a warning.
namespace Quillmere::TextOverflowReport {

inline constexpr std::string_view Box = "box";
inline constexpr std::string_view UnreadPage = "unread page";
inline constexpr std::string_view Collision = "collision";
inline constexpr std::string_view Line = "line";
inline constexpr std::string_view Caption = "caption";

struct Entry {
    std::string Kind, Text, Detail;
};
/// In the order in which they were found.
const std::vector<Entry>& Entries();
void Clear();

void Report(std::string_view kind, std::string_view text, std::string_view detail);

// The functions below look a tenth of a second later, when all is laid out.

/// Labels on one row that overlap: children of the container, or all below it.
void CheckRows(const Ui::ElementPtr& container, bool descendants);
/// Labels among the children that pass a line. Without a class: all.
void CheckRightEdge(const Ui::ElementPtr& container, float right, std::string className);
/// Labels of a class, except centred ones, and the other children that they overlap.
void CheckLabelsAgainstSiblings(const Ui::ElementPtr& container, std::string labelClass);

} // namespace Quillmere::TextOverflowReport
