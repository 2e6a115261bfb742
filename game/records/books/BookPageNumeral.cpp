#include "game/records/books/BookPageNumeral.hpp"

#include <algorithm>
#include <iterator>

namespace Quillmere {

namespace {

struct Digit {
    char letter;
    int value;
    int subtractivePair; // the most that may be taken from it; 0: nothing
};
constexpr Digit Digits[] = {
    {'M', 1000, 100}, {'D', 500, 100}, {'C', 100, 10}, {'L', 50, 10}, {'X', 10, 1}, {'V', 5, 1}, {'I', 1, 0},
};

/// The smallest digit that, taken from the big one, leaves no more than the value.
const Digit& TakenFrom(const Digit& big, int value)
{
    const Digit* small = std::end(Digits) - 1;
    while (value < big.value - small->value)
        small--;
    return *small;
}

} // namespace

std::string BookPageNumeral::For(int value)
{
    std::string numeral;
    while (value > 0) {
        const Digit& next = *std::ranges::find_if(
            Digits, [&](const Digit& digit) { return value >= digit.value - digit.subtractivePair; });
        if (value >= next.value) {
            numeral += next.letter;
            value -= next.value;
        } else {
            const Digit& taken = TakenFrom(next, value);
            numeral += taken.letter;
            value += taken.value;
        }
    }
    return numeral;
}

} // namespace Quillmere
