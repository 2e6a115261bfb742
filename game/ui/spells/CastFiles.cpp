/*
 * Gathers the casting screen's files into one CastFiles and looks up spells in them. Load requests
 * them together and returns the set as const; a file that comes back null is left so, and for some
 * of them it logs an error. It doesn't stop at a gap, so users of the set must test a member
 * before they use it, as Find and Describe do.
 */
#include "game/ui/spells/CastFiles.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/ui/spells/CastRingLayout.hpp"
#include "game/ui/spells/CastScreenLayout.hpp"

namespace Quillmere {

const Spell* CastFiles::Find(int spell) const
{
    return Spells ? Spells->Find(spell) : nullptr;
}

const SpellDescription* CastFiles::Describe(int spell) const
{
    if (Descriptions) {
        const auto found = std::ranges::find(Descriptions->Spells, spell, &SpellDescription::SpellNumber);
        // The pointer leads into Descriptions, so it is valid only as long as that list lives.
        if (found != Descriptions->Spells.end())
            return &*found;
    }
    // Reached when the spell isn't listed and also when the whole file is missing; the message is
    // the same.
    Logger("CastScreen").LogError("CastScreen: SPELLDOC has no spell {Spell}.", spell);
    return nullptr;
}

std::shared_ptr<const CastFiles> CastFiles::Load(IResourceProviderService& resources, bool forFight)
{
    const Logger logger("CastScreen");
    const std::string bar = forFight ? "CFRAME.SCX" : "FRAME.SCX";
    const auto files = std::make_shared<CastFiles>();
    files->Spells = resources.Load<const SpellList>("SPELLS.DAT");
    files->Descriptions = resources.Load<const SpellDescriptions>("SPELLDOC.DAT");
    files->Ring = resources.Load<const CastRing>("RING.DAT");
    files->Signs = resources.Load<const FontResource>("SPELL.FNT");
    files->PartyBar = resources.Load<const Sprite>(bar);
    // When the icon set has no palette assigned, Palette stays null and nothing is logged.
    if (const auto palette = PaletteMapping::GetPaletteFor(CastRingLayout::IconSet, -1))
        files->Palette = resources.Load<const PaletteResource>(*palette);
    // The index is also the picture's number in the set: Icons[6] comes from CASTFACE.BMX#6.
    for (std::size_t i = 0; i < files->Icons.size(); i++)
        files->Icons[i] = resources.Load<const Sprite>(fmt::format("{}#{}", CastRingLayout::IconSet, i));
    for (std::size_t i = 0; i < files->Schools.size(); i++) {
        // The files count from 1, so Schools[0] comes from SYMBOL1.DAT.
        files->Schools[i] = resources.Load<const SpellSymbolLayout>(fmt::format("SYMBOL{}.DAT", i + 1));
        if (!files->Schools[i])
            logger.LogError("CastScreen: SYMBOL{File}.DAT did not load on open.", i + 1);
    }
    if (!files->Ring)
        logger.LogError("CastScreen: RING.DAT did not load; no casting ring.");
    if (!files->Signs)
        logger.LogError("CastScreen: {Font} did not load; the ring has no symbols.", "SPELL.FNT");
    // Of the icons, only this one is checked here; another that is missing stays null without a
    // message.
    if (!files->Icons[CastCasterHighlight::Icon])
        logger.LogError("CastScreen: {Key} did not load; the caster is not marked.",
                        fmt::format("{}#{}", CastRingLayout::IconSet, CastCasterHighlight::Icon));
    if (!files->PartyBar)
        logger.LogError("CastScreen: {Chrome} did not load; the party bar stays blank.", bar);
    return files;
}

} // namespace Quillmere
