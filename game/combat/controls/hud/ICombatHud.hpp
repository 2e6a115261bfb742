#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <optional>

namespace Quillmere {

struct CombatHudModel;
struct NavWidget;
enum class CombatCommand;
enum class ForecastAction;

/// One of the enhanced displays of a fight. It shows what it is given, and tells what is pressed: what that means is
/// decided elsewhere. A display without a place for something never tells of it.
class ICombatHud {
public:
    virtual ~ICombatHud() = default;

    /// Null: what it showed last.
    virtual void Show(std::shared_ptr<const CombatHudModel> model) = 0;
    virtual void Hide() = 0;
    virtual bool Shown() const = 0;
    /// The commands that keys lead over, if any.
    virtual std::vector<NavWidget> NavStones() = 0;

    Signal<> ConfirmPressed, CancelPressed;
    Signal<CombatCommand> StoneActivated;
    Signal<CombatCommand> StoneDescribed;            // what is it for?
    Signal<std::optional<EnemyIndex>> FoeRowHovered; // none: no more
    Signal<EnemyIndex> FoeRowChosen;
    Signal<> HeroCardRequested;
    Signal<> ResetViewPressed;
    Signal<ForecastAction> SwitchPressed; // to a thrust or a swing
};

} // namespace Quillmere
