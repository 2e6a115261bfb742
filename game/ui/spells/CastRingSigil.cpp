/*
 * Holds the fixed figure of each school and works out all pictures of a change beforehand: Morph
 * moves a copy of the first figure towards the second with Approach and records its latest
 * positions as a trail at every step.
 */
#include "game/ui/spells/CastRingSigil.hpp"

#include "engine/base/Errors.hpp"

#include <algorithm>

namespace Quillmere::CastRingSigil {

namespace {

constexpr Figure Figures[SchoolCount] = {
    {{71, 95, 123, 19, 49, 59}, {16, 101, 61, 61, 101, 61}}, {{19, 47, 108, 34, 92, 123}, {70, 22, 93, 93, 20, 70}},
    {{124, 71, 40, 104, 71, 19}, {62, 16, 97, 97, 16, 62}},  {{104, 19, 105, 39, 123, 41}, {98, 62, 26, 26, 61, 98}},
    {{37, 37, 107, 107, 37, 107}, {29, 96, 29, 96, 96, 96}}, {{75, 114, 75, 75, 31, 75}, {72, 89, 17, 72, 89, 17}},
    {{70, 115, 117, 72, 26, 25}, {16, 37, 83, 107, 86, 40}},
};

/// Moves the corners towards their targets, which they reach in the last step.
void Approach(std::array<int, VertexCount>& current, const std::array<int, VertexCount>& target, int stepsLeft)
{
    // The division drops the fraction, so a corner 10 away from its target waits while 30 to 11
    // steps are left, then moves by 1 in each of the last ten.
    for (std::size_t i = 0; i < current.size(); i++)
        current[i] += (target[i] - current[i]) / stepsLeft;
}

} // namespace

const Figure& FigureOf(int school)
{
    if (!Has(school))
        throw Errors::ArgumentOutOfRange("school");
    return Figures[school];
}

Vec2 ToCanonical(int x, int y)
{
    return {static_cast<float>(x) * 5, static_cast<float>(y) * 6};
}

std::vector<Trail> Morph(int from, int to)
{
    constexpr int movingSteps = 30; // afterwards only the trail moves
    const Figure& target = FigureOf(to);
    Figure current = FigureOf(from);
    Trail trail;
    trail.fill(current);
    std::vector<Trail> trails;
    for (int step = 0; step < MorphSteps; step++) {
        std::ranges::rotate(trail, trail.begin() + 1);
        // Step 30 is the first to record the finished target, and steps 30 to 36 fill all seven
        // places of the trail with it, so the change ends with the trail gathered in one figure.
        trail.back() = current;
        trails.push_back(trail);
        if (step < movingSteps) {
            Approach(current.X, target.X, movingSteps - step);
            Approach(current.Y, target.Y, movingSteps - step);
        }
    }
    return trails;
}

} // namespace Quillmere::CastRingSigil
