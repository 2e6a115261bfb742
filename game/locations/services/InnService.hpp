#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IScreenFade;
class InnScreen;
class PartyRest;

/// Lets the party sleep at an inn until all are well or the player wants no more.
class InnService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyRest> Rest;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<InnScreen> Screen;
    };
    explicit InnService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    std::optional<int> StoryPriceAt(const GdsScene& room) const;
    Task<> StayAsync(int price, int wakeHour, CancelToken left);
    /// Whether the party takes a bed, and can pay for it.
    Task<bool> OfferAsync(int price, int wakeHour, bool isFirst, CancelToken left);
    Task<> SleepAsync(int wakeHour, std::int64_t arrival, CancelToken left);

    const Needs _needs;
};

} // namespace Quillmere
