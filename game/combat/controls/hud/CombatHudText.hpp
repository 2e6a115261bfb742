#pragma once

#include "engine/ui/drawing/Font.hpp"
#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere {
class Devices;
}

/// The words of the enhanced displays of fights.
namespace Quillmere::CombatHudText {

struct StoneKey {
    CombatCommand Command;
    char Key;
};
/// The stones in their order on the desktop. Cast stands for the one stone that shoots or casts.
inline constexpr std::array<StoneKey, 6> Stones{{{CombatCommand::Cast, 'C'},
                                                 {CombatCommand::BackOrRetreat, 'F'},
                                                 {CombatCommand::Defend, 'D'},
                                                 {CombatCommand::CharacterScreen, 'P'},
                                                 {CombatCommand::Rest, 'R'},
                                                 {CombatCommand::AutoResolve, 'A'}}};
/// The stones on a phone, in two rows.
inline constexpr std::array<CombatCommand, 6> PhoneGrid{
    CombatCommand::AutoResolve, CombatCommand::BackOrRetreat,   CombatCommand::Rest,
    CombatCommand::Defend,      CombatCommand::CharacterScreen, CombatCommand::Cast};

using Availabilities = std::map<CombatCommand, ActionAvailability>;

/// A command that isn't there can be given.
ActionAvailability Availability(const Availabilities& stones, CombatCommand command);
/// Whether the stone for shooting and casting shoots now, also when only a foe beside the member keeps him from it.
bool SharedSlotShoots(const Availabilities& stones);
/// A stone as it is now.
struct Stone {
    CombatCommand Command{};
    std::string Name;
    int ActionId = -1; // whose picture the stone has; -1: the pack's
    bool IsOff = false, IsWarned = false;
    std::string Reason; // why the stone is off, or helps little
};
Stone StoneFor(const CombatHudModel& model, CombatCommand place);
std::string HelpFor(CombatCommand command);

std::string Action(ForecastAction action);
std::string Verb(const CombatForecast& forecast);
std::optional<std::string> HitAbout(const CombatForecast& forecast);
std::string Damage(const CombatForecast& forecast);
/// "free" when an action costs nothing; the short one is empty then.
std::string Cost(const CombatForecast& forecast);
std::string ShortCost(const CombatForecast& forecast);
std::string Walk(const CombatForecast& forecast);
/// Why an action is refused or warned of.
std::string Reason(const CombatForecast& forecast);

std::string Round(int round);
/// Joins parts with dots. Empty ones are left out.
std::string Join(std::initializer_list<std::string_view> parts);
std::string Foe(const FoeRowModel& foe);
/// The foe of the forecast. Null: none.
const FoeRowModel* TargetOf(const CombatHudModel& model);
/// With the player's own keys.
std::string SwingHint(const Devices& devices);
/// "−14"; empty for 0.
std::string Seen(int damage);

struct Value {
    std::string Label, Text;
};
/// Health, stamina, speed and strength.
std::array<Value, 4> Abilities(const HeroCardModel& hero);
std::string Of(int current, int most);
/// In percent. Empty for an item that doesn't wear out.
std::string Condition(const KitItemModel& item);

/// Colours the names of members and helpers as their places are. All else in a line or a name is plain text.
std::vector<Ui::TextRun> LogLine(const std::string& line, const std::vector<PartyCoinModel>& party,
                                 const EnhancedCombatLayout& layout);

} // namespace Quillmere::CombatHudText
