#include "engine/base/Numbers.hpp"
#include "engine/base/Records.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Things.hpp"

#include <numbers>

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes all files about spells, from blocks such as
//
//     spell 4 "Hot Spoon"
//       cost 3 20                    the least and the most power
//       target 0                     whom it can hit; for some also what it calls or builds
//       look 3 210                   how it shows in a fight, and in which colour; of a halo the number of its tint
//       does CostTimesDamage 1 0     what becomes of the power; damage and duration
//       | What it says of itself, in one or two lines.
//
// `field` marks spells for the road. One without a name was given up: nobody finds it in a book.

namespace {

constexpr int School = 8; // spells

/// Leads from a spell's number to its place in all schools, and back. The school that opens first has one for the road.
int Swapped(int spell)
{
    constexpr int readTheScrawl = 34, tableQuake = 40;
    return spell == readTheScrawl ? tableQuake : spell == tableQuake ? readTheScrawl : spell;
}

constexpr std::pair<int, int> RingMiddle{71, 62};

struct SpellBlock {
    Spell spell{.EffectSubject = -1, .ObjectId = -1};
    bool isForTheRoad = false;
    std::vector<std::string> words;
};

SpellBlock Read(const Block& block)
{
    SpellBlock read;
    Spell& spell = read.spell;
    spell.Name = block.title;
    for (const Field& line : block.fields) {
        if (line.name.empty()) {
            read.words.push_back(line.text);
        } else if (line.name == "field") {
            read.isForTheRoad = true;
        } else if (line.name == "cost") {
            spell.MinimumCost = line.Number(0);
            spell.MaximumCost = line.Number(1);
        } else if (line.name == "target") {
            spell.TargetingType = line.Number(0);
            if (line.words.size() > 1)
                spell.EffectSubject = line.Number(1);
        } else if (line.name == "look") {
            spell.AnimationEffectType = line.Number(0);
            if (line.words.size() > 1)
                spell.EffectSubject = line.Number(1);
        } else if (line.name == "does") {
            spell.Calculation = FromJson<SpellCalculation>(Json(line.Word(0)));
            spell.Damage = line.words.size() > 1 ? line.Number(1) : 0;
            spell.Duration = line.words.size() > 2 ? line.Number(2) : 0;
        } else {
            throw line.Unknown();
        }
    }
    spell.IsMartial = !read.isForTheRoad && spell.TargetingType <= 1; // only what is aimed at enemies
    read.words.resize(2);
    return read;
}

std::string Times(int factor)
{
    if (factor == 1)
        return "as much as you give";
    return factor > 0 ? fmt::format("{} times what you give", factor)
                      : fmt::format("what you give, parted by {}", -factor);
}

SpellDescription Describe(const SpellBlock& read)
{
    const Spell& spell = read.spell;
    SpellDescription text{.Name = spell.Name, .Effect = read.words[0], .EffectLine2 = read.words[1]};
    text.Cost = spell.MinimumCost == spell.MaximumCost
                    ? fmt::format("Cost: {}", spell.MinimumCost)
                    : fmt::format("Cost: {} to {}. Click on the ring.", spell.MinimumCost, spell.MaximumCost);
    if (spell.Calculation == SpellCalculation::FixedAmount && spell.Damage != 0)
        text.Damage = fmt::format("Damage: {}", spell.Damage);
    else if (spell.Calculation == SpellCalculation::CostTimesDamage)
        text.Damage = (spell.TargetingType == 2 ? "Heals: " : "Damage: ") + Times(spell.Damage);
    if (spell.Calculation == SpellCalculation::CostTimesDuration)
        text.Duration = read.isForTheRoad ? "Lasts for hours" : "Lasts: " + Times(spell.Duration);
    if (!read.isForTheRoad)
        text.LineOfSight = spell.TargetingType == 0 ? "Needs a clear view" : "Needs no clear view";
    else if (spell.Calculation == SpellCalculation::CostTimesDuration) { // these use all six lines of the page
        text.Damage = "Damage: none";
        text.LineOfSight = "Needs no clear view";
    }
    return text;
}

/// Points on an ellipse of the old screen, clockwise from above.
std::pair<int, int> OnRing(int index, int count, int radiusX, int radiusY)
{
    const double angle = 2 * std::numbers::pi * index / count;
    return {AspectCorrection::ScaleVgaX(RingMiddle.first + RoundEven(radiusX * std::sin(angle))),
            AspectCorrection::ScaleVgaY(RingMiddle.second - RoundEven(radiusY * std::cos(angle)))};
}

CastRing Ring()
{
    CastRing ring;
    for (int i = 0; i < CastRing::PositionCount; i++) {
        const auto [x, y] = OnRing(i, CastRing::PositionCount, 55, 46);
        ring.Positions.push_back({.X = x, .Y = y});
    }
    return ring;
}

/// Places the signs between the lines of each school's figure.
SpellSymbolLayout Symbols(int school, const SpellList& list)
{
    struct Round {
        int turn, radiusX, radiusY; // `turn` counts halves of a step
    };
    constexpr Round rounds[] = {{1, 32, 32}, {0, 26, 25}, {1, 34, 30}, {0, 34, 30}, {1, 26, 26}, {0, 40, 22}};
    const Round& round = rounds[school];
    SpellSymbolLayout layout;
    for (int i = 0; i < School; i++) {
        const int spell = Swapped(school * School + i);
        if (list.Spells.at(spell).Name.empty())
            continue;
        const auto [x, y] = OnRing(2 * i + round.turn, 2 * School, round.radiusX, round.radiusY);
        layout.Nodes.push_back({.SpellId = spell, .X = x, .Y = y, .FontGlyph = SignNumber(spell)});
    }
    return layout;
}

/// The creatures that name each spell in a line such as `weak 4`.
SpellAffinityTable Affinities(const Sources& sources, std::string_view field)
{
    SpellAffinityTable table;
    for (int spell = 0; spell < SpellAffinityTable::SpellCount; spell++)
        table.Spells.push_back({.SpellNumber = spell});
    for (const Block* creature : sources.Of("creature")) {
        for (const Field& line : creature->fields) {
            if (line.name == field)
                table.Spells.at(static_cast<std::size_t>(line.Number(0))).CreatureTypes.push_back(creature->Number());
        }
    }
    return table;
}

} // namespace

MAKES(Spells, "spell", "creature")
{
    constexpr int firstSchoolIcon = 72; // of BICONS1.BMX
    SpellList list;
    SpellDescriptions descriptions;
    SpellBookPage page{.Groups = std::vector<SpellBookGroup>(SpellBookPage::GroupCount)};
    for (const Block* block : sources.Of("spell")) {
        const int number = block->Number();
        const SpellBlock read = Read(*block);
        list.Spells[number] = read.spell;
        descriptions.Spells.push_back(Describe(read));
        if (block->title.empty())
            continue;
        SpellBookGroup& group = page.Groups.at(static_cast<std::size_t>(Swapped(number) / School));
        group.Icon = firstSchoolIcon + Swapped(number) / School;
        group.Spells.push_back({.Name = block->title, .SpellId = number});
    }
    files.Archive("SPELLS.DAT", Encode(list));
    files.Archive("SPELLDOC.DAT", Encode(descriptions));
    files.Archive("INVSPELL.DAT", Encode(page));
    files.Archive("SPELLWEA.DAT", Encode(Affinities(sources, "weak")));
    files.Archive("SPELLRES.DAT", Encode(Affinities(sources, "resists")));
    files.Archive("RING.DAT", Encode(Ring()));
    for (int school = 0; school < SpellBookPage::GroupCount; school++)
        files.Archive(fmt::format("SYMBOL{}.DAT", school + 1), Encode(Symbols(school, list)));
}
