#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"

namespace Quillmere {

class IPackVisits;
class IScreenFade;
class ScreenNavigator;

/// Opens the inventory at chests, shops and menders.
class GoodsService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<IPackVisits> Packs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
    };
    explicit GoodsService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    /// False when there is nothing to show.
    Task<bool> OpenAsync(std::shared_ptr<RuntimeContainer> goods, bool mends) const;

    const Needs _needs;
};

} // namespace Quillmere
