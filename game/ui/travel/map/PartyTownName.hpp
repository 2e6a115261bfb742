#pragma once

namespace Quillmere {

class GameSession;
class IResourceProviderService;
struct FullMapPositions;
struct FullMapTowns;
struct ZoneRef;

/// The name of the town where the party is, from the full map.
class PartyTownName {
public:
    PartyTownName(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources)
        : _session(std::move(session)), _resources(std::move(resources))
    {
    }

    /// Empty outside of towns. Cheap enough for each frame.
    const std::string& Current();

private:
    void Load();
    std::string Find() const;

    struct Tile {
        int Zone = -1, X = 0, Y = 0;

        bool operator==(const Tile&) const = default;
    };

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IResourceProviderService> _resources;
    std::shared_ptr<const FullMapPositions> _positions;
    std::shared_ptr<const FullMapTowns> _towns;
    std::shared_ptr<const ZoneRef> _tiles;
    int _zone = -1;
    Tile _tile; // where the party was when `_name` was found
    std::string _name;
};

} // namespace Quillmere
