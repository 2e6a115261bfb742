/*
 * Declares the camp screen, where the party sleeps by the hour over whichever screen lies below.
 * What is drawn is kept apart from what goes on: one optional holds the dial, the table and the
 * info view, another holds the hours and health of a rest. The shaded picture is a field of the
 * screen itself, so it doesn't go away with the views.
 */
#pragma once

#include "game/locations/CampDial.hpp"
#include "game/locations/rest/CampInfoView.hpp"
#include "game/locations/rest/RestDialView.hpp"
#include "game/locations/rest/RestPartyTableView.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class IDialogManager;
class IScreenFade;
class ScreenNavigator;
class PartyRest;

/// A camp under the sky, over the travel screen or the map.
class CampMenu final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyRest> Rest;
        std::shared_ptr<IResourceProviderService> Files;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<EnhancedArt> Art;
    };
    // Until this has run, the pointers in `_needs` are null.
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// Ends when the party breaks camp.
    Task<> OpenAsync();

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    struct Rest {
        int FromHour;
        int TargetHour;          // -1: until nobody needs it, or somebody loses health
        std::vector<int> Health; // of each member, an hour ago
        CancelSource Stop;
    };

    Task<> ChangeAsync(std::function<Task<>()> change);
    Task<> RestAsync(int targetHour);
    // Has the shape of the callback that `PartyRest::SleepAsync` awaits after each hour: it gets
    // the hours slept so far, 1 the first time, and answers whether to sleep on.
    Task<bool> SleepsOnAsync(int hours);
    bool PartyIsRested() const;
    std::vector<int> Health() const;

    void WireDial(Ui::Element& layer, std::shared_ptr<const EncampData> dial);
    void Hover(int stone);
    void Leave();
    void Refresh();
    void ShowButtons();
    void ShowDial();

    Needs _needs;
    const Logger _logger{"CampMenu"};
    ShadedPicture _shaded;
    bool _isInfoOpen = false, _isLeft = false;
    std::int64_t _since = 0;
    bool _curesSickness = false;
    // -1 stands for no hour, as in `RestDialView::Hours`.
    int _hovered = -1;
    EncampStoneLatch _latch;
    std::optional<Rest> _rest;

    struct Showing {
        RestDialView Dial;
        RestPartyTableView Party;
        std::optional<CampInfoView> Info;
    };
    // `RestDialView` has a const member, so a new `Showing` can't be assigned; the optional has to
    // be emplaced and reset.
    std::optional<Showing> _showing;
};

} // namespace Quillmere
