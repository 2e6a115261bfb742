#pragma once

#include "game/locations/RoomLedger.hpp"
#include "game/locations/RoomWords.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class LocationPicture;
struct GdsHotspot;

/// A room while the party is in it: what a click sets off, from the first word until all is as before.
class LocationRoom final : public OwnsFlows {
public:
    LocationRoom(std::shared_ptr<const LocationTools> tools, std::shared_ptr<LocationPicture> picture,
                 std::shared_ptr<const GdsScene> scene, GdsSceneRules::Room where, CancelToken left);

    /// Puts up hotspots, which do nothing yet, then the picture, then words. False when there is no picture.
    Task<bool> OpenAsync();
    /// From now on clicks are answered. What happens by itself happens now.
    void Begin();
    /// Ends with the letter of the room where the party goes; below 1 for the world.
    Task<int> WayOutAsync() const;

    // While other screens lie over the room
    bool IsRaisedOver() const { return _isRaisedOver; }
    Task<> RevealAsync();
    void Cover() const { _words->Clear(); }

private:
    class Place;
    using HotspotPtr = std::shared_ptr<const GdsHotspot>; // keeps the scene

    void Use(int actionId);
    Task<> LookAtAsync(int actionId);
    bool LeavesTheTown(int actionId) const;
    /// Null when there is none.
    HotspotPtr HotspotFor(int actionId) const;
    /// Runs what answers a click. Until it has ended, others do nothing.
    Task<> AloneAsync(std::function<Task<>()> answer);

    /// Says what one sees. The picture is that of a calm room again.
    Task<> DescribeAsync();
    Task<> ActAsync(int actionId);
    Task<int> AskAsync(HotspotPtr hotspot);
    Task<> DispatchAsync(HotspotPtr hotspot, int code);
    Task<> PlayAnimationAsync(HotspotPtr hotspot);
    Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws);
    void Leave(int letter);

    void CountVisit(int actionId);
    void MarkTempleVisited() const;

    const std::shared_ptr<const LocationTools> _tools;
    const std::shared_ptr<LocationPicture> _picture;
    const std::shared_ptr<RoomWords> _words;
    const std::shared_ptr<const GdsScene> _scene;
    const RoomLedger _ledger;
    const CancelToken _left;
    const Logger _logger = Logger::For<LocationRoom>();

    std::map<int, int> _visits; // of hotspots, by their action ids
    std::optional<int> _wayOut;
    bool _isBusy = true;
    bool _isRedrawn = false; // since the latest action has begun, or nobody has to any more
    bool _isRaisedOver = false, _redrawsOnReturn = false;
};

} // namespace Quillmere
