/*
 * Turns a text table into an answer, dial rows and a riddle, then compares chosen rows with the
 * answer. Parse counts positions in the whole text, while LooksLikeTable and ProblemWith split it
 * into lines. All work on code points, so one index is one column.
 */
#include "game/records/dialogue/CipherPuzzle.hpp"

#include "engine/base/Text.hpp"

#include <fmt/format.h>

namespace Quillmere {

namespace {

constexpr std::u32string_view Mark = U"#";

std::vector<std::u32string> Lines(std::string_view text)
{
    const std::u32string all = CodePoints(text);
    std::vector<std::u32string> lines;
    // `<=` keeps the empty line after a final newline, and gives one empty line for empty text.
    for (std::size_t from = 0; from <= all.size();) {
        const std::size_t to = std::min(all.find(U'\n', from), all.size());
        lines.push_back(all.substr(from, to - from));
        from = to + 1;
    }
    return lines;
}

bool IsTable(const std::vector<std::u32string>& lines)
{
    // The size is checked first because the search starts at the fourth line, which leaves room
    // for one dial row.
    return lines.size() > 3 && lines[1] == Mark && std::find(lines.begin() + 3, lines.end(), Mark) != lines.end();
}

} // namespace

CipherPuzzle CipherPuzzle::Parse(std::string_view table)
{
    const std::u32string all = CodePoints(table);
    const std::size_t width = all.find(U'\n');
    CipherPuzzle puzzle;
    if (width == std::u32string::npos)
        return puzzle;
    puzzle.Target = all.substr(0, width);
    // In "AB\n#\nAX\n#\nHi" the width is 2, so rows start at 5; the next step reaches the mark at
    // 8, and the riddle starts at 10.
    std::size_t at = width + 3; // behind the mark's line
    for (; at + width <= all.size() && at < all.size() && all[at] != Mark.front(); at += width + 1)
        puzzle.DialRows.push_back(all.substr(at, width));
    puzzle.Description = all.substr(std::min(at + 2, all.size()));
    return puzzle;
}

bool CipherPuzzle::IsColumnInteractive(int column) const
{
    return column >= 0 && column < Width() && Target[column] != U' ';
}

char32_t CipherPuzzle::LetterAt(int column, int selectedRow) const
{
    if (column < 0 || column >= Width() || selectedRow < 0 || selectedRow >= std::ssize(DialRows))
        return U' ';
    // Parse cuts rows to the answer's width, so the check against Width() covers them too.
    return DialRows[selectedRow][column];
}

bool CipherPuzzle::IsSolved(std::span<const int> selectedRows) const
{
    for (std::size_t column = 0; column < Target.size(); column++) {
        // A column without a selection gets row -1, which LetterAt reads as a blank, so it fails
        // wherever the answer has a letter.
        const int row = column < selectedRows.size() ? selectedRows[column] : -1;
        if (LetterAt(static_cast<int>(column), row) != Target[column] && Target[column] != U' ')
            return false;
    }
    return true;
}

bool CipherPuzzle::LooksLikeTable(std::string_view text)
{
    return IsTable(Lines(text));
}

std::string CipherPuzzle::ProblemWith(std::string_view table)
{
    const auto lines = Lines(table);
    if (!IsTable(lines))
        return "not a puzzle table (answer, '#', dial rows, '#', riddle)";
    const std::u32string& answer = lines[0];
    const auto first = lines.begin() + 2, end = std::find(first, lines.end(), Mark);
    // Widths come first, because the next loop indexes every row by the answer's columns.
    for (auto row = first; row != end; ++row) {
        if (row->size() != answer.size())
            return fmt::format("dial row {} is {} wide, the answer {}", row - first + 1, row->size(), answer.size());
    }
    for (std::size_t column = 0; column < answer.size(); column++) {
        const char32_t letter = answer[column];
        if (letter != U' ' && std::none_of(first, end, [&](const auto& row) { return row[column] == letter; }))
            return fmt::format("no dial row has '{}' in column {}", Utf8({&letter, 1}), column + 1);
    }
    return {};
}

} // namespace Quillmere
