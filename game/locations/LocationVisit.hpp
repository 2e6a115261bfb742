#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/locations/LocationTools.hpp"
#include "game/log/Logger.hpp"
#include "game/records/locations/GdsSceneRules.hpp"

namespace Quillmere {

class LocationPicture;
class LocationRoom;

/// One visit to a town, from the dark in which it opens until the world is back. However the visit ends, nothing of it
/// stays.
class LocationVisit final : public OwnsFlows {
public:
    explicit LocationVisit(std::shared_ptr<const LocationTools> tools);

    /// `leaving` runs just before the picture goes; not when the visit is abandoned.
    Task<> RunAsync(GdsSceneRules::Room where, std::function<void()> leaving);
    /// Takes all away at once. The screen beneath stays hidden: the caller shows something else.
    void Abandon();
    bool IsAbandoned() const { return _left.Token().IsCancelled(); }

    /// Null until the party is in a room.
    const std::shared_ptr<LocationRoom>& Room() const { return _room; }

private:
    /// True when the party has left; false when it can't go on.
    Task<bool> StayAsync(GdsSceneRules::Room where);
    /// False when there is nothing to see.
    Task<bool> EnterAsync(GdsSceneRules::Room where, bool isFirst);
    Task<> ReturnAsync(bool hasLeft, std::function<void()> leaving);
    Task<> EndChapterAsync();
    void PlaySong(int song);
    void TakeDown();

    const std::shared_ptr<const LocationTools> _tools;
    const std::shared_ptr<LocationPicture> _picture;
    const Logger _logger = Logger::For<LocationVisit>();
    CancelSource _left;
    std::shared_ptr<LocationRoom> _room;
    int _scene = 0; // its number
    int _songOfTheLand = 0;
    std::optional<int> _song; // of the town, when it has one
    bool _isUp = false;
};

} // namespace Quillmere
