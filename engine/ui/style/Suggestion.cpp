#include "engine/ui/style/Suggestion.hpp"

#include <numeric>
#include <vector>

namespace Quillmere::Ui {

/// How many letters must be inserted, removed, changed or swapped with the next one to turn one word into the other.
static std::size_t Distance(std::string_view a, std::string_view b)
{
    std::vector<std::size_t> before(b.size() + 1), last(b.size() + 1), row(b.size() + 1);
    std::iota(last.begin(), last.end(), 0);
    for (std::size_t i = 1; i <= a.size(); ++i) {
        row[0] = i;
        for (std::size_t j = 1; j <= b.size(); ++j) {
            row[j] = std::min({last[j] + 1, row[j - 1] + 1, last[j - 1] + (a[i - 1] != b[j - 1])});
            if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                row[j] = std::min(row[j], before[j - 2] + 1);
        }
        std::swap(before, last);
        std::swap(last, row);
    }
    return last[b.size()];
}

std::string Suggestion(std::string_view word, std::span<const std::string_view> known)
{
    constexpr std::size_t longest = 64; // longer words are no typing errors
    if (word.empty() || word.size() > longest)
        return {};
    std::string_view nearest;
    std::size_t least = std::min<std::size_t>(2, word.size() / 2) * 2 + 2;
    for (const std::string_view one : known) {
        const std::size_t distance = Distance(word, one) * 2 + (word[0] != one[0]); // rarely is the first letter wrong
        if (distance < least) {
            nearest = one;
            least = distance;
        }
    }
    return nearest.empty() ? "" : fmt::format("; did you mean \"{}\"?", nearest);
}

} // namespace Quillmere::Ui
