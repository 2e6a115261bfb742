#pragma once

#include "game/locations/rest/RestDialView.hpp"
#include "game/locations/rest/RestPartyTableView.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class ScreenNavigator;

/// A night at an inn, over the picture of the room: a sundial, the party and its money.
class InnScreen final : public ScreenBase {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Files;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<ScreenNavigator> Navigator;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    Task<> OpenAsync(int wakeHour);
    Task<> CloseAsync();
    void Refresh();
    /// Moves the sundial's shadow, until the next `Refresh`.
    void ShowHand(int ticksOfDay);

    void OnDisable() override { _showing.reset(); }

protected:
    void BuildWhileHidden() override;

private:
    std::shared_ptr<Ui::Label> AddPurse(Ui::Element& stage, const PaletteResource* pens) const;

    Needs _needs;
    int _wakeHour = 0;

    struct Showing {
        RestDialView Dial;
        RestPartyTableView Party;
        std::shared_ptr<Ui::Label> Purse;
    };
    std::optional<Showing> _showing;
};

} // namespace Quillmere
