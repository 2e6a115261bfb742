#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/LocationTools.hpp"

namespace Quillmere {

class LocationVisit;

/// Runs visits to towns and buildings, one at a time: a new one begins when the one before has cleaned up.
class LocationScenePlayer final : public ILocationScenePlayer, public OwnsFlows {
public:
    using Needs = LocationTools;

    explicit LocationScenePlayer(Needs tools) : _tools(std::make_shared<const LocationTools>(std::move(tools))) {}

    Task<> RunAsync(int scene, int letter, std::function<void()> leaving) override;
    void Abandon() override;
    bool IsOpen() const override;
    bool CoversLand() const override;
    Task<> RevealAsync() override;
    void Cover() override;

private:
    const std::shared_ptr<const LocationTools> _tools;
    std::shared_ptr<LocationVisit> _visit; // null when the party is in no town
    Connection _held;
    Task<> _latest;
};

} // namespace Quillmere
