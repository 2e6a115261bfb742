#pragma once

#include "engine/ui/drawing/Font.hpp"
#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere {
class Devices;
}

/// Texts of the enhanced displays of fights, in the player's language.
namespace Quillmere::CombatHudText {

struct ButtonKey {
    CombatCommand Command;
    char Key;
};
/// The command buttons of the desktop display, with their keys. The button that shoots or casts is listed as Cast.
inline constexpr std::array<ButtonKey, 6> Stones{{{CombatCommand::Cast, 'C'},
                                                  {CombatCommand::BackOrRetreat, 'F'},
                                                  {CombatCommand::Defend, 'D'},
                                                  {CombatCommand::CharacterScreen, 'P'},
                                                  {CombatCommand::Rest, 'R'},
                                                  {CombatCommand::AutoResolve, 'A'}}};
/// The command buttons on a phone, in two rows of three.
inline constexpr std::array<CombatCommand, 6> PhoneGrid{
    CombatCommand::AutoResolve, CombatCommand::BackOrRetreat,   CombatCommand::Rest,
    CombatCommand::Defend,      CombatCommand::CharacterScreen, CombatCommand::Cast};

using Availabilities = std::map<CombatCommand, ActionAvailability>;

/// Commands that aren't `listed` can be given.
ActionAvailability Availability(const Availabilities& listed, CombatCommand command);
/// Whether the button for shooting and casting is for shooting now, even if a foe is too near to shoot.
bool SharedSlotShoots(const Availabilities& listed);
/// How a command's button looks now.
struct CommandButton {
    CombatCommand Command{};
    std::string Name;
    int ActionId = -1; // the action whose picture the button has; -1: a blank button
    bool IsOff = false, IsWarned = false;
    std::string Reason; // why the command can't be given, or helps little
};
CommandButton ButtonFor(const CombatHudModel& model, CombatCommand usualCommand);
std::string HelpFor(CombatCommand command);

std::string Action(ForecastAction action);
std::string Verb(const CombatForecast& forecast);
std::optional<std::string> HitAbout(const CombatForecast& forecast);
std::string Damage(const CombatForecast& forecast);
/// When an action costs nothing, Cost says "free" and ShortCost is empty.
std::string Cost(const CombatForecast& forecast);
std::string ShortCost(const CombatForecast& forecast);
std::string Walk(const CombatForecast& forecast);
/// Why an action can't be done, or helps little.
std::string Reason(const CombatForecast& forecast);
/// Says that the chosen action ends the turn. Empty when it doesn't.
std::string EndsTurn(const CombatHudModel& model);

std::string Round(int round);
/// Joins texts with dots in between, and leaves out empty ones.
std::string Join(std::initializer_list<std::string_view> parts);
std::string Foe(const FoeRowModel& foe);
/// The foe at whom the forecast's action aims. Null when it aims at none.
const FoeRowModel* TargetOf(const CombatHudModel& model);
/// Tells how to swing, with the keys that the player has set.
std::string SwingHint(const Devices& devices);
/// The damage that a foe has taken, such as "−14". Empty for 0.
std::string Seen(int damage);

/// The old game's word for an ability, such as "health" or "missile".
std::string AbilityLabel(std::string_view ability);

struct Value {
    std::string Label, Text;
};
/// Health, stamina, speed and strength.
std::array<Value, 4> Abilities(const HeroCardModel& hero);
std::string Of(int current, int most);
/// The member's weapon and armour, as far as he has them.
std::vector<KitItemModel> Kit(const HeroCardModel& hero);
/// How worn an item is, in percent. Empty when it doesn't wear out.
std::string Condition(const KitItemModel& item);

/// Splits a line so that each name of the party has its own colour. Tags in the line are shown as plain text.
std::vector<Ui::TextRun> LogLine(const std::string& line, const std::vector<PartyCoinModel>& party,
                                 const EnhancedCombatLayout& layout);

} // namespace Quillmere::CombatHudText
