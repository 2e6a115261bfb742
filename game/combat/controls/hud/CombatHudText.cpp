/*
 * Turns models and forecasts into the words, numbers and coloured runs that the displays print.
 * Many of the functions choose a template by the values they get and fill it in; several return an
 * empty text when there is nothing to tell, which Join then leaves out. ButtonFor brings together
 * whose turn it is, the listed availabilities and the automatic fight, so that a button's name,
 * picture and state agree. The functions keep no state of their own, and the swing hint also looks
 * up the player's saved keys.
 */
#include "game/combat/controls/hud/CombatHudText.hpp"

#include "engine/base/Text.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/KeyName.hpp"

namespace Quillmere {

using Texts = UiTemplates;

// ---- Commands

ActionAvailability CombatHudText::Availability(const Availabilities& listed, CombatCommand command)
{
    const auto found = listed.find(command);
    return found == listed.end() ? ActionAvailability() : found->second;
}

// Shooting gets the button in three cases: a shot is possible, only a foe standing too near
// prevents it, or the member is no caster and has no other use for the button. A caster who can't
// shoot for some other reason gets Cast.
bool CombatHudText::SharedSlotShoots(const Availabilities& listed)
{
    const ActionAvailability shoot = Availability(listed, CombatCommand::Shoot);
    return shoot.Enabled || shoot.ReasonKey == Texts::EnhancedAvailFoeAdjacent ||
           Availability(listed, CombatCommand::Cast).ReasonKey == Texts::EnhancedAvailNotACaster;
}

namespace {

struct ButtonLook {
    CombatCommand Command;
    std::string_view Name, Help; // keys of texts
};
// Must have an entry for each command that ButtonFor can meet, including Shoot, which takes the
// place of Cast there.
constexpr ButtonLook Looks[] = {
    {CombatCommand::Rest, Texts::HudStoneRest, Texts::HudStoneHelpRest},
    {CombatCommand::Shoot, Texts::HudStoneShoot, Texts::HudStoneHelpShoot},
    {CombatCommand::Cast, Texts::HudStoneCast, Texts::HudStoneHelpCast},
    {CombatCommand::AutoResolve, Texts::HudStoneAuto, Texts::HudStoneHelpAuto},
    {CombatCommand::BackOrRetreat, Texts::HudStoneRetreat, Texts::HudStoneHelpRetreat},
    {CombatCommand::CharacterScreen, Texts::HudStonePack, Texts::HudStoneHelpPack},
    {CombatCommand::Defend, Texts::HudStoneDefend, Texts::HudStoneHelpDefend},
};

const ButtonLook* LookOf(CombatCommand command)
{
    const auto found = std::ranges::find(Looks, command, &ButtonLook::Command);
    return found == std::end(Looks) ? nullptr : found;
}

} // namespace

// `usualCommand` must be in Looks, because the result of LookOf is dereferenced here. HelpFor
// takes other commands too and gives an empty text for them.
CombatHudText::CommandButton CombatHudText::ButtonFor(const CombatHudModel& model, CombatCommand usualCommand)
{
    const bool isMembersTurn = model.ActorSlot != 0; // helpers take no commands
    // Outside a member's turn Stones is empty, and a command that isn't listed counts as possible.
    // Without the test of the turn, the button would change to shooting whenever a foe acts.
    const bool shoots = usualCommand == CombatCommand::Cast && isMembersTurn && SharedSlotShoots(model.Stones);
    const CombatCommand command = shoots ? CombatCommand::Shoot : usualCommand;
    // While the party fights by itself, this button ends that. It therefore stays on in everyone's
    // turn, even if AutoResolve is listed as impossible.
    const bool stops = model.AutoRunning && command == CombatCommand::AutoResolve;
    const ActionAvailability chance = Availability(model.Stones, command);
    const bool isOff = !stops && (!isMembersTurn || !chance.Enabled);
    const ButtonLook& look = *LookOf(command);
    // The character screen has no action id to take a picture from, so it gets the blank button.
    // The reason is passed on even when the button is on, since a warned command can have one.
    return {.Command = command,
            .Name = Texts::Format(stops ? Texts::HudStoneStop : look.Name),
            .ActionId = command == CombatCommand::CharacterScreen ? -1 : CombatCommands::ActionIdFor(command),
            .IsOff = isOff,
            .IsWarned = !isOff && chance.Enabled && chance.Warned,
            .Reason = isMembersTurn ? chance.Reason : std::string()};
}

std::string CombatHudText::HelpFor(CombatCommand command)
{
    const ButtonLook* look = LookOf(command);
    return look ? Texts::Format(look->Help) : std::string();
}

// ---- Forecasts

std::string CombatHudText::Action(ForecastAction action)
{
    switch (action) {
    case ForecastAction::Move:
        return Texts::Format(Texts::HudMove);
    case ForecastAction::Thrust:
        return Texts::Format(Texts::HudThrust);
    case ForecastAction::Swing:
        return Texts::Format(Texts::HudSwing);
    case ForecastAction::Inspect:
        return Texts::Format(Texts::HudInspect);
    case ForecastAction::Defend:
        return Texts::Format(Texts::HudStoneDefend);
    case ForecastAction::Rest:
        return Texts::Format(Texts::HudStoneRest);
    case ForecastAction::Retreat:
        return Texts::Format(Texts::HudStoneRetreat);
    case ForecastAction::Auto:
        return Texts::Format(Texts::HudStoneAuto);
    case ForecastAction::Pack:
        break;
    }
    // Pack leaves the switch to end here, so the function returns a text for any value, even one
    // without a case.
    return Texts::Format(Texts::HudStonePack);
}

// The path counts the starting square too: 4 squares are 3 steps. The cast comes before the
// subtraction because an unsigned 0 - 1 would wrap around; as an int it is -1, which becomes 0.
static int StepsOf(const CombatForecast& forecast)
{
    return std::max(static_cast<int>(forecast.Path.size()) - 1, 0);
}

std::string CombatHudText::Verb(const CombatForecast& forecast)
{
    const int steps = StepsOf(forecast);
    // Only a thrust has a text for walking first. With a path of 3 squares, n is 2.
    if (forecast.Action == ForecastAction::Thrust && steps > 0)
        return Texts::Format(Texts::HudWalksThenThrusts, {{"n", steps}});
    return Action(forecast.Action);
}

std::optional<std::string> CombatHudText::HitAbout(const CombatForecast& forecast)
{
    if (!forecast.HitPercentAbout)
        return {};
    return Texts::Format(Texts::HudAboutPercent, {{"n", *forecast.HitPercentAbout}});
}

// An estimate goes before the limits. NoLimit is a marker and not an amount, so it is tested
// before the limits are compared or printed. After that, 5 and 5 give "5", while 3 and 8 give a
// range.
std::string CombatHudText::Damage(const CombatForecast& forecast)
{
    if (forecast.DamageAbout)
        return Texts::Format(Texts::HudAboutDamage, {{"n", *forecast.DamageAbout}});
    if (forecast.DamageHigh == CombatForecast::NoLimit)
        return Texts::Format(Texts::HudDamageOpen, {{"low", forecast.DamageLow}});
    if (forecast.DamageLow == forecast.DamageHigh)
        return std::to_string(forecast.DamageLow);
    return Texts::Format(Texts::HudDamageRange, {{"low", forecast.DamageLow}, {"high", forecast.DamageHigh}});
}

// Shows one thing only, the first that is above 0: a stamina cost hides a health cost, and either
// hides what a rest gains. Cost and ShortCost share this order and differ in the templates they
// pass and in the text for a free action.
static std::string CostOf(const CombatForecast& forecast, std::string_view stamina, std::string_view health,
                          std::string free)
{
    if (forecast.StaminaCost > 0)
        return Texts::Format(stamina, {{"n", forecast.StaminaCost}});
    if (forecast.HealthCost > 0)
        return Texts::Format(health, {{"n", forecast.HealthCost}});
    if (forecast.RestGain > 0)
        return Texts::Format(Texts::HudRestGain, {{"n", forecast.RestGain}});
    return free;
}

std::string CombatHudText::Cost(const CombatForecast& forecast)
{
    return CostOf(forecast, Texts::HudStaminaCost, Texts::HudHealthCost, Texts::Format(Texts::HudFree));
}

std::string CombatHudText::ShortCost(const CombatForecast& forecast)
{
    return CostOf(forecast, Texts::HudStaminaCostShort, Texts::HudHealthCostShort, {});
}

std::string CombatHudText::Walk(const CombatForecast& forecast)
{
    const int steps = StepsOf(forecast);
    return steps == 0 ? Texts::Format(Texts::HudNone) : Texts::Format(Texts::HudSquares, {{"n", steps}});
}

// A finished text goes before a key. With neither, the result is empty.
std::string CombatHudText::Reason(const CombatForecast& forecast)
{
    if (!forecast.Reason.empty() || forecast.ReasonKey.empty())
        return forecast.Reason;
    return Texts::Format(forecast.ReasonKey);
}

std::string CombatHudText::EndsTurn(const CombatHudModel& model)
{
    // A forecast that isn't allowed won't be carried out, so it doesn't announce the end of the
    // turn either.
    const bool endsTurn = model.Forecast && model.Forecast->Allowed && model.Forecast->EndsTurn;
    return endsTurn ? Texts::Format(Texts::HudEndsTurn, {{"name", model.Hero ? model.Hero->Name : ""}}) : std::string();
}

// ---- Small things

std::string CombatHudText::Round(int round)
{
    // Rounds count from 1, so the model's default of 0 gives no text.
    return round < 1 ? std::string() : Texts::Format(Texts::HudRound, {{"n", round}});
}

std::string CombatHudText::Join(std::initializer_list<std::string_view> parts)
{
    std::string joined;
    for (const std::string_view part : parts) {
        // Tests the text so far and not the position, so empty parts at the beginning leave no
        // stray dot. For "", "x", "", "y", the first text is "x", and the template then joins "x"
        // and "y".
        if (joined.empty())
            joined = part;
        else if (!part.empty())
            joined = Texts::Format(Texts::HudJoin, {{"a", joined}, {"b", part}});
    }
    return joined;
}

std::string CombatHudText::Foe(const FoeRowModel& foe)
{
    return Texts::Format(Texts::EnhancedLogFoe, {{"creature", foe.Name}, {"letter", foe.Letter}});
}

// The result points into model.Foes, so it is valid only while that model lives and its list
// doesn't change. Don't pass a temporary model.
const FoeRowModel* CombatHudText::TargetOf(const CombatHudModel& model)
{
    if (!model.Forecast || model.Forecast->TargetSlot < 0)
        return nullptr;
    const auto found = std::ranges::find(model.Foes, EnemyIndex(model.Forecast->TargetSlot), &FoeRowModel::Slot);
    return found == model.Foes.end() ? nullptr : &*found;
}

std::string CombatHudText::SwingHint(const Devices& devices)
{
    const auto key = InputBindings::Saved("swing"), shift = InputBindings::Saved("left_shift");
    // The plain hint is for a player who has saved neither key. As soon as one is saved, both are
    // named, and the other one falls back to left shift or the middle mouse button.
    if (!key && !shift)
        return Texts::Format(Texts::HudSwingHint);
    return Texts::Format(Texts::HudSwingHintKey, {{"shift", KeyName(devices, shift.value_or("<Keyboard>/leftShift"))},
                                                  {"key", KeyName(devices, key.value_or("<Mouse>/middleButton"))}});
}

std::string CombatHudText::Seen(int damage)
{
    return damage > 0 ? fmt::format("−{}", damage) : std::string();
}

std::string CombatHudText::Of(int current, int most)
{
    return Texts::Format(Texts::HudCurrentOfMax, {{"current", current}, {"max", most}});
}

std::vector<KitItemModel> CombatHudText::Kit(const HeroCardModel& hero)
{
    std::vector<KitItemModel> kit;
    // The braces copy both items, so the result doesn't depend on `hero` afterwards. The weapon
    // comes first.
    for (const auto& item : {hero.Weapon, hero.Armour}) {
        if (item)
            kit.push_back(*item);
    }
    return kit;
}

std::string CombatHudText::Condition(const KitItemModel& item)
{
    // Only numbers below 0 mean that the item doesn't wear out; a ruined item at 0 still gets its
    // percentage.
    return item.ConditionPercent < 0 ? std::string() : Texts::Percent(item.ConditionPercent);
}

std::string CombatHudText::AbilityLabel(std::string_view ability)
{
    // For "speed" the key is "base:uistring:combat.assess_speed_label".
    std::string label = UiStrings::Get(fmt::format("base:uistring:combat.assess_{}_label", ability));
    // Cuts colons and spaces off the end: "Speed: " becomes "Speed". If nothing else is in the
    // text, the search gives npos, and npos + 1 is 0, so all of it is erased.
    label.erase(label.find_last_not_of(": ") + 1);
    return label;
}

std::array<CombatHudText::Value, 4> CombatHudText::Abilities(const HeroCardModel& hero)
{
    const auto scaled = [](int current, int base) {
        return Texts::Format(Texts::HudCurrentBase, {{"current", current}, {"base", base}});
    };
    return {{{AbilityLabel("health"), Of(hero.Health, hero.HealthMax)},
             {AbilityLabel("stamina"), Of(hero.Stamina, hero.StaminaMax)},
             {AbilityLabel("speed"), scaled(hero.Speed, hero.SpeedBase)},
             {AbilityLabel("strength"), scaled(hero.Strength, hero.StrengthBase)}}};
}

// ---- The log

static Rgba FromHex(std::uint32_t rgb)
{
    // Shifts first and masks then. For 0xff8000, part(16) is 255 / 255 = 1, part(8) is 128 / 255,
    // about 0.5, and part(0) is 0.
    const auto part = [&](int shift) { return static_cast<float>(rgb >> shift & 0xff) / 255; };
    return {part(16), part(8), part(0), 1};
}

// Goes through the line once, and at each place looks for the longest name that stands there as a
// whole word. For "Owen hits Ann" with both in the party, the runs are "Owen" in his colour, "
// hits " without one, and "Ann" in hers.
std::vector<Ui::TextRun> CombatHudText::LogLine(const std::string& line, const std::vector<PartyCoinModel>& party,
                                                const EnhancedCombatLayout& layout)
{
    // Code points and not bytes, so that a cut can't split a character and the test for letters
    // sees whole ones.
    const std::u32string text = CodePoints(line);
    std::vector<std::u32string> names;
    // A name's index is also the index of its colour, so members beyond the number of colours are
    // left out, and their names stay plain.
    for (const PartyCoinModel& member : party | std::views::take(layout.PartyLogColours.size()))
        names.push_back(CodePoints(member.Name));

    // True when `at` lies between two letters or digits. In "Also", place 2 is inside the word, so
    // the name "Al" doesn't match. Both ends of the line count as outside.
    const auto isInsideWord = [&](std::size_t at) {
        return at > 0 && at < text.size() && IsLetterOrDigit(text[at - 1]) && IsLetterOrDigit(text[at]);
    };
    std::vector<Ui::TextRun> runs;
    std::size_t plain = 0; // the beginning of text that isn't in `runs` yet
    const auto add = [&](std::size_t from, std::size_t to, std::optional<Rgba> color) {
        if (from < to)
            runs.push_back({.text = Utf8(std::u32string_view(text).substr(from, to - from)), .color = color});
    };
    for (std::size_t at = 0; at < text.size(); at++) {
        std::size_t longest = 0, whose = 0;
        for (std::size_t i = 0; i < names.size(); i++) {
            const std::u32string& name = names[i];
            // Asking for more than `longest` lets "Ann Lee" win over "Ann", keeps the first of two
            // equal names, and rules out empty names, which would match everywhere.
            if (name.size() > longest && text.compare(at, name.size(), name) == 0 && !isInsideWord(at) &&
                !isInsideWord(at + name.size())) {
                longest = name.size();
                whose = i;
            }
        }
        if (longest == 0)
            continue;
        add(plain, at, {});
        add(at, at + longest, FromHex(layout.PartyLogColours[whose]));
        plain = at + longest;
        // The loop adds 1, so the search goes on right behind the name, and the name's own letters
        // aren't searched again.
        at = plain - 1;
    }
    // Adds what follows the last name. A line without names becomes a single run, and an empty
    // line gives none.
    add(plain, text.size(), {});
    return runs;
}

} // namespace Quillmere
