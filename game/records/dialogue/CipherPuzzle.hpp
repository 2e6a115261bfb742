#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Quillmere {

/// A chest that asks a riddle. Its table is a dialogue's text: the answer, "#", the wheels' rows, "#", and the riddle.
struct CipherPuzzle {
    std::u32string Target;                // the answer; where it has a blank, there is no wheel
    std::vector<std::u32string> DialRows; // what the wheels show in each of their positions
    std::u32string Description;           // the riddle

    /// Doesn't check the text: ask LooksLikeTable first.
    static CipherPuzzle Parse(std::string_view table);

    int Width() const { return static_cast<int>(Target.size()); }
    bool IsColumnInteractive(int column) const;
    /// A blank for a place outside the wheels.
    char32_t LetterAt(int column, int selectedRow) const;
    /// `selectedRows` has a row for each column.
    bool IsSolved(std::span<const int> selectedRows) const;

    static bool LooksLikeTable(std::string_view text);
    /// What an author has to mend in the table, as a sentence. Empty when the riddle can be solved.
    static std::string ProblemWith(std::string_view table);
};

} // namespace Quillmere
