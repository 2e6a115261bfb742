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

/// One visit to a town, from the fade in which it opens until the world shows again.
class LocationVisit final : public OwnsFlows {
public:
    explicit LocationVisit(std::shared_ptr<const LocationTools> tools);

    /// `leaving` is called just before the town's picture goes, but not when the visit is abandoned.
    Task<> RunAsync(GdsSceneRules::Room where, std::function<void()> leaving);
    /// Removes the town at once. The travel screen beneath stays hidden: the caller shows something else.
    void Abandon();
    bool IsAbandoned() const { return _left.Token().IsCancelled(); }

    /// Whether the town takes the place of the travel screen.
    bool IsUp() const { return _isUp; }
    /// Null until the party is in a room.
    const std::shared_ptr<LocationRoom>& Room() const { return _room; }

private:
    /// Ends when the party leaves the town. False when a room has nothing to show.
    Task<bool> StayAsync(GdsSceneRules::Room where);
    Task<bool> EnterAsync(GdsSceneRules::Room where, bool isFirst);
    /// After a flight. To be called where nobody sees it: the map stays until there is something else to see.
    Task<> CloseFlightsAsync();
    Task<> ReturnAsync(bool hasLeft, std::function<void()> leaving);
    Task<> EndChapterAsync();
    void PlaySong(int song);
    void TakeDown();

    const std::shared_ptr<const LocationTools> _tools;
    const std::shared_ptr<LocationPicture> _picture;
    const Logger _logger = Logger::For<LocationVisit>();
    CancelSource _left;
    std::shared_ptr<LocationRoom> _room;
    int _scene = 0; // the town's number
    int _songOfTheLand = 0;
    std::optional<int> _song;
    bool _isUp = false;
};

} // namespace Quillmere
