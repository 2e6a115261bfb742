#include "engine/base/Text.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/CombatEffectSprite.hpp"
#include "game/combat/staging/BoardDeeds.hpp"
#include "game/combat/staging/BoardFlights.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
#include "game/world/fights/IArena.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"
#include "tests/support/ScriptedSounds.hpp"

namespace Quillmere {

/// Writes down what one sees and hears of a fight, in its order.
struct Audience {
    struct Sounds final : IMenuSoundService {
        explicit Sounds(std::vector<std::string>& told) : told(told) {}
        void Cue(int sound, int) override { told.push_back(fmt::format("sound {}", sound)); }

        std::vector<std::string>& told;
    };
    struct Screen final : ITravelScreen {
        explicit Screen(std::vector<std::string>& told) : told(told) {}
        Task<> ShowAsync(bool) override { return {}; }
        Task<> HideAsync(bool) override { return {}; }
        bool IsVisible() const override { return true; }
        void FloatText(FloatingText text) override { told.push_back("\"" + text.Text + "\""); }

        std::vector<std::string>& told;
    };
    std::vector<std::string> told;
    NewtsAtTheQuarry newts{[this](Services& s) {
        s.Put<IMenuSoundService>(std::make_shared<Sounds>(told));
        s.Put<ITravelScreen>(std::make_shared<Screen>(told));
    }};
    std::map<const Combatant*, std::string> names, doing;
    std::set<std::string> flying;

    Audience()
    {
        newts.Meet();
        const CombatEncounter& all = Fight().State.Encounter;
        for (std::size_t i = 0; i < all.Party.size(); i++)
            names[all.Party[i].get()] = fmt::format("member {}", i);
        for (std::size_t i = 0; i < all.Enemies.size(); i++)
            names[all.Enemies[i].get()] = fmt::format("newt {}", i);
        Look();
        told.clear();
    }
    CombatRuntime& Fight() { return *newts.fights.Current->Running->Runtime; }
    Combatant& Member(std::size_t i) { return *Fight().State.Encounter.Party.at(i); }
    Combatant& Newt(std::size_t i) { return *Fight().State.Encounter.Enemies.at(i); }
    /// Dice that give this for ever.
    void Roll(int number)
    {
        Fight().State.Rnd = [number](int below) { return std::clamp(number, 0, std::max(below - 1, 0)); };
    }

    void Look()
    {
        SceneObject& zone = *newts.world.Scene()->Root;
        const auto boards = zone.FindAll<BoardFigures>();
        for (const auto& [who, name] : names) {
            const CreatureFigure* const figure = boards.empty() ? nullptr : boards.front()->FigureOf(*who);
            std::string now = "is gone";
            if (figure) {
                const auto kind = figure->Wanted().Kind;
                now = figure->IsPlaying()                           ? fmt::format("{}", Lower(ToText(kind)))
                      : kind == CreatureAnimationKind::Death        ? "lies"
                      : Length(figure->Place() - PlaceOf(*who)) > 3 ? "runs away"
                                                                    : "stands";
            }
            if (std::exchange(doing[who], now) != now && now != "stands")
                told.push_back(name + " " + now);
        }
        std::set<std::string> seen;
        for (const BoardFlights* const flights : zone.FindAll<BoardFlights>()) {
            for (const auto& thing : flights->Object().Children()) {
                if (thing->name.starts_with("Effect ") && thing->name.find("shadow") == std::string::npos)
                    seen.insert(thing->name.substr(7));
            }
        }
        for (const std::string& thing : seen)
            if (!flying.contains(thing))
                told.push_back(thing);
        for (const std::string& thing : flying)
            if (!seen.contains(thing))
                told.push_back(thing + " is down");
        flying = seen;
    }
    Vec3 PlaceOf(const Combatant& who) { return newts.fights.Current->Running->Board->PlaceOf(who.Cell); }

    std::vector<std::string> Watch(double frame)
    {
        newts.arena.Redraw();
        for (int i = 0; i == 0 || newts.arena.IsBusy(); i++) {
            newts.game.Frames(1, frame);
            Look();
            if (i > 5000) {
                ADD_FAILURE() << "it never ends";
                break;
            }
        }
        return told;
    }
};

struct Tale {
    const char* what;
    std::function<void(Audience&)> happens;
    std::vector<std::string> told;
};
void PrintTo(const Tale& tale, std::ostream* to)
{
    *to << tale.what;
}
struct ATale : testing::TestWithParam<Tale> {};

TEST_P(ATale, ReadsTheSameAtAnySpeed)
{
    for (const int framesASecond : {20, 60}) {
        for (const int speed : {0, 1, 2, 3}) {
            SCOPED_TRACE(fmt::format("{} frames a second, combat speed {}", framesASecond, speed));
            GameOptions::SetCombatSpeed(speed);
            Audience audience;
            GetParam().happens(audience);
            EXPECT_EQ(audience.Watch(1.0 / framesASecond), GetParam().told);
        }
    }
}

static const Tale Tales[] = {
    {"a blow that kills",
     [](Audience& a) {
         a.newts.Weaken();
         a.Roll(0);
         a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
     },
     {"member 0 swing", "sound 65", "\"30\"", "newt 0 death", "newt 0 lies"}},
};
INSTANTIATE_TEST_SUITE_P(AFight, ATale, testing::ValuesIn(Tales));

} // namespace Quillmere
