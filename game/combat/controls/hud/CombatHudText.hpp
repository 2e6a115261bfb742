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
/// In their order on the desktop. Cast stands for the one stone that shoots or casts.
inline constexpr std::array<StoneKey, 6> Stones{{{CombatCommand::Cast, 'C'},
                                                 {CombatCommand::BackOrRetreat, 'F'},
                                                 {CombatCommand::Defend, 'D'},
                                                 {CombatCommand::CharacterScreen, 'P'},
                                                 {CombatCommand::Rest, 'R'},
                                                 {CombatCommand::AutoResolve, 'A'}}};
/// The same on a phone, in two rows.
inline constexpr std::array<CombatCommand, 6> PhoneGrid{
    CombatCommand::AutoResolve, CombatCommand::BackOrRetreat,   CombatCommand::Rest,
    CombatCommand::Defend,      CombatCommand::CharacterScreen, CombatCommand::Cast};

using Availabilities = std::map<CombatCommand, ActionAvailability>;

/// A command that isn't there can be given.
ActionAvailability Availability(const Availabilities& stones, CombatCommand command);
/// Whether the stone that they share shoots. It also does when only a foe beside one keeps one from it.
bool SharedSlotShoots(const Availabilities& stones);
/// What a stone stands for now, and how it looks.
struct Stone {
    CombatCommand Command{};
    std::string Name;
    int ActionId = -1; // whose picture it has; -1: the pack's
    bool IsOff = false, IsWarned = false;
    std::string Reason; // why it is off, or helps little
};
Stone StoneFor(const CombatHudModel& model, CombatCommand place);
std::string HelpFor(CombatCommand command);

std::string Action(ForecastAction action);
std::string Verb(const CombatForecast& forecast);
std::optional<std::string> HitAbout(const CombatForecast& forecast);
std::string Damage(const CombatForecast& forecast);
/// Free is "free", or nothing when short.
std::string Cost(const CombatForecast& forecast);
std::string ShortCost(const CombatForecast& forecast);
std::string Walk(const CombatForecast& forecast);
/// Why an action is refused or warned of.
std::string Reason(const CombatForecast& forecast);

std::string Round(int round);
/// With a dot between those that aren't empty.
std::string Join(std::initializer_list<std::string_view> parts);
std::string Foe(const FoeRowModel& foe);
/// Whom the forecast is about. Null: nobody.
const FoeRowModel* TargetOf(const CombatHudModel& model);
/// With the player's own keys.
std::string SwingHint(const Devices& devices);
/// "−14"; nothing for nothing.
std::string Seen(int damage);

struct Value {
    std::string Label, Text;
};
/// Health, stamina, speed and strength.
std::array<Value, 4> Abilities(const HeroCardModel& hero);
std::string Of(int current, int most);
/// In percent, or nothing.
std::string Condition(const KitItemModel& item);

/// Names of the party have the colours of their places. Whatever else is in a line or a name is plain text.
std::vector<Ui::TextRun> LogLine(const std::string& line, const std::vector<PartyCoinModel>& party,
                                 const EnhancedCombatLayout& layout);

} // namespace Quillmere::CombatHudText
