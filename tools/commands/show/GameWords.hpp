#pragma once

#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Tools {

/// Turns numbers in records into words, by the names in the game's own files.
class GameWords {
public:
    explicit GameWords(const IResourceProvider&);

    std::string Topic(int keyword) const; // "2 salt"
    std::string Speaker(int number) const;
    std::string Item(int number) const;

    std::string Of(const ConditionPtr&) const; // "flag 300 is up"
    std::string Of(const EffectPtr&) const;    // "raises flag 300"

private:
    std::map<int, std::string> _keywords;
    std::vector<std::string> _items;
};

} // namespace Quillmere::Tools
