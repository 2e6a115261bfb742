#pragma once

#include "game/records/locations/GdsScene.hpp"
#include "game/records/world/DefFamily.hpp"
#include "sample/story/Conversation.hpp"
#include "sample/story/Country.hpp"

namespace Quillmere {
struct SaveGameContainerData;
struct SaveGameData;
} // namespace Quillmere

namespace Quillmere::Sample {

/// Plays the story in all ways, from its files alone. Fights are won or fled from, and there is money enough.
class Walker {
public:
    explicit Walker(const IResourceProvider& files);
    ~Walker();

    /// Plays on from a saved game. Returns the moments from which the end can't be reached any more.
    std::vector<Moment> DeadEnds(const SaveGameData& start);

    /// Texts, triggers and things of the world that the party has never come to.
    std::vector<std::string> Unseen() const;

private:
    Moment Begin(const SaveGameData&) const;

    // In a room of a town
    void Visit(const Moment&);
    void Use(const GdsHotspot&, const Moment&);
    void Leave(Moment, int letter);
    void EndChapter(Moment);

    // In the world
    void Walk(const Moment&);
    void Fire(const TileEventTrigger&, Cell, const Moment&);
    void Hear(std::uint32_t dialog, const Moment&);
    void Enter(const DefBkgrEntry& house, Cell, const Moment&);
    template <class Fight>
    void Flee(const Fight&, Cell, const Moment&);
    void Stand(const LandingPosition&, Cell, Moment);

    // Things
    void Touch(const SaveGameContainerData&, Cell, const Moment&);
    void BreakKeys(int lock, const Moment&);
    void Open(const SaveGameContainerData&, Cell, Moment);

    const IResourceProvider& _files;
    Conversation _talk;
    Country _country;
    std::vector<SaveGameContainerData> _things;
    std::set<const SaveGameContainerData*> _touched;
    std::set<std::pair<TileEventType, std::uint32_t>> _met; // triggers that the party has met
    std::set<Moment> _next;                                 // the moments to which the present one leads
};

} // namespace Quillmere::Sample
