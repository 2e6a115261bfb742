/*
 * Sorts things in place with two selection sorts: one over those with a priority, one by distance
 * over the rest. Largest, a tree in which each node holds the better of the two places below it,
 * spares each step a search through all that remain. The swaps are part of the result, since they
 * settle the order of equal things.
 */
#include "game/world/model/rules/DrawOrder.hpp"

#include <limits>
#include <vector>

namespace Quillmere {

using DrawOrder::Thing;

namespace {

/// Finds the largest key, and the first of equal ones, while keys change.
class Largest {
public:
    explicit Largest(std::size_t count)
    {
        while (_leaves < count)
            _leaves *= 2;
        _keys.assign(_leaves, Gone);
        _best.resize(2 * _leaves);
    }

    void Start(std::span<const std::int64_t> keys)
    {
        std::ranges::copy(keys, _keys.begin());
        for (std::size_t i = 0; i < _leaves; i++)
            _best[_leaves + i] = static_cast<int>(i);
        for (std::size_t node = _leaves - 1; node > 0; node--)
            Choose(node);
    }
    int First() const { return _best[1]; }
    void Remove(int place) { Set(place, Gone); }
    void Set(int place, std::int64_t key)
    {
        _keys[place] = key;
        for (std::size_t node = (_leaves + static_cast<std::size_t>(place)) / 2; node > 0; node /= 2)
            Choose(node);
    }

private:
    static constexpr std::int64_t Gone = std::numeric_limits<std::int64_t>::min();

    void Choose(std::size_t node)
    {
        const int left = _best[2 * node], right = _best[2 * node + 1];
        // The left place wins a tie, so First gives the lowest place among equal keys.
        _best[node] = _keys[right] > _keys[left] ? right : left;
    }

    std::size_t _leaves = 1;
    std::vector<std::int64_t> _keys;
    std::vector<int> _best; // the place of the largest key below each node
};

/// A selection sort: the first largest of the rest changes places with the first of the rest.
template <class Key>
void SelectLargest(std::span<Thing> things, Key keyOf)
{
    if (things.size() < 2)
        return;
    std::vector<std::int64_t> keys;
    keys.reserve(things.size());
    for (const Thing& thing : things)
        keys.push_back(keyOf(thing));
    Largest largest(things.size());
    largest.Start(keys);
    for (int i = 0; i < static_cast<int>(things.size()); i++) {
        const int picked = largest.First();
        largest.Remove(i);
        if (picked != i) {
            std::swap(things[i], things[picked]);
            // The thing from place i now stands at the picked place, so its key must follow. With
            // a and b of key 5 and c of key 9, a b c becomes c b a: equal things can change order.
            largest.Set(picked, keyOf(things[picked]));
        }
    }
}

} // namespace

void DrawOrder::Sort(std::span<Thing> things)
{
    std::size_t prioritized = 0;
    for (Thing& thing : things) {
        // Keeps the order of things with a priority but may shuffle the others: u v p becomes p v
        // u.
        if (thing.priority != 0)
            std::swap(thing, things[prioritized++]);
    }
    SelectLargest(things.first(prioritized), [](const Thing& thing) { return std::int64_t{thing.priority}; });
    SelectLargest(things.subspan(prioritized), [](const Thing& thing) { return thing.distance; });
}

} // namespace Quillmere
