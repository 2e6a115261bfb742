#pragma once

#include "game/locations/GdsSceneLoader.hpp"
#include "game/locations/RoomLedger.hpp"
#include "game/locations/RoomWords.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class LocationPicture;
struct GdsHotspot;

/// A room while the party is in it. Answers the player's clicks.
class LocationRoom final : public OwnsFlows {
public:
    LocationRoom(std::shared_ptr<const LocationTools> tools, std::shared_ptr<LocationPicture> picture,
                 std::shared_ptr<const GdsScene> scene, GdsSceneRules::Room where, CancelToken left);

    /// Shows the room. False when there is no picture.
    Task<bool> OpenAsync();
    /// From now on clicks are answered. Runs the hotspot that acts on arrival, if there is one.
    void Begin();
    /// Waits until the party leaves. Returns the letter of the next room, where 1 is A; below 1 for the world.
    Task<int> WayOutAsync() const;

    /// To be called when nothing covers the room any more.
    Task<> RevealAsync();
    void Cover() const { _words->Clear(); }

private:
    class Place;
    using HotspotPtr = std::shared_ptr<const GdsHotspot>; // also keeps the scene alive

    void Use(int actionId);
    Task<> LookAtAsync(int actionId);
    bool IsTheWayOut(int actionId) const;
    /// Null when no hotspot has this id.
    HotspotPtr HotspotFor(int actionId) const;
    /// Runs the answer to a click. Until it ends, other clicks do nothing. Then the party leaves if it must go, or the
    /// room is described again, unless the answer has done that.
    Task<> AloneAsync(std::function<Task<>()> answer);

    /// Shows the places whose conditions hold now.
    Task<> ShowPlacesAsync();
    Task<bool> ShowPictureAsync(int script);
    /// The picture says something though the room has spoken already. Whoever speaks there finishes first.
    Task<> HearPictureAsync(std::function<Task<>()> words, CancelToken left);
    Task<> LetPictureSpeakAsync();
    /// Whether a dialogue, a temple or a thing has sent the party elsewhere.
    bool IsSentAway() const;
    /// Whether the party was sent away, or the chapter or the game has ended.
    bool MustGo() const;
    /// Shows the room as it is now, or leaves it if the party must go.
    Task<> DescribeAsync();
    Task<> ActAsync(int actionId);
    Task<int> AskAsync(HotspotPtr hotspot);
    Task<> DispatchAsync(HotspotPtr hotspot, int code);
    Task<> PlayAnimationAsync(HotspotPtr hotspot);
    Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws);
    /// Goes to the room with this letter, unless the party was sent elsewhere.
    void Leave(int letter) { _wayOut = IsSentAway() ? 0 : letter; }

    void CountVisit(int actionId);
    void MarkTempleVisited() const;

    const std::shared_ptr<const LocationTools> _tools;
    const std::shared_ptr<LocationPicture> _picture;
    const std::shared_ptr<RoomWords> _words;
    const std::shared_ptr<const GdsScene> _scene;
    const RoomLedger _ledger;
    const CancelToken _left;
    const int _timesSent; // before the party came
    const Logger _logger = Logger::For<LocationRoom>();

    std::map<int, int> _visits;              // by the hotspot's action id
    std::optional<std::vector<int>> _places; // the hotspots that show
    GdsSceneLoader::Lots _lots;
    std::optional<int> _wayOut;
    std::shared_ptr<const std::function<Task<>()>> _pictureSays; // null when it has nothing more to say
    bool _isBusy = true;
    bool _isDescribed = false; // since the latest answer began
    bool _redrawsOnReturn = false;
};

} // namespace Quillmere
