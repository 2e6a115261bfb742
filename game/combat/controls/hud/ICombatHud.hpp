#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <optional>

namespace Quillmere {

class Services;
struct CombatHudModel;
struct NavWidget;
enum class CombatCommand;
enum class ForecastAction;

/// An enhanced display of a fight. It shows a model, and tells what the player presses; others decide what that means.
/// A display without a place for something never tells of it.
class ICombatHud {
public:
    virtual ~ICombatHud() = default;

    /// Null: the last model again.
    virtual void Show(std::shared_ptr<const CombatHudModel> model) = 0;
    virtual void Hide() = 0;
    virtual bool Shown() const = 0;
    /// The commands over which keys lead, if any.
    virtual std::vector<NavWidget> NavStones() = 0;

    Signal<> ConfirmPressed, CancelPressed;
    Signal<CombatCommand> StoneActivated;
    Signal<CombatCommand> StoneDescribed;            // the player asks what a stone is for
    Signal<std::optional<EnemyIndex>> FoeRowHovered; // none: the pointer has left the rows
    Signal<EnemyIndex> FoeRowChosen;
    Signal<> HeroCardRequested;
    Signal<> ResetViewPressed;
    Signal<ForecastAction> SwitchPressed; // to a thrust or a swing
};

std::shared_ptr<ICombatHud> MakeCombatHud(Services& services, const Ui::ElementPtr& document, bool isPhone);

} // namespace Quillmere
