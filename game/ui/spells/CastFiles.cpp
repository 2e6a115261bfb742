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
        if (found != Descriptions->Spells.end())
            return &*found;
    }
    Logger("CastScreen").LogError("CastScreen: SPELLDOC has no spell {Spell}.", spell);
    return nullptr;
}

Task<std::shared_ptr<const CastFiles>> CastFiles::LoadAsync(std::shared_ptr<IResourceProviderService> resources,
                                                            bool forFight)
{
    const Logger logger("CastScreen");
    const std::string bar = forFight ? "CFRAME.SCX" : "FRAME.SCX";
    // All files load at once.
    const auto spells = resources->LoadAssetAsync<const SpellList>("SPELLS.DAT");
    const auto descriptions = resources->LoadAssetAsync<const SpellDescriptions>("SPELLDOC.DAT");
    const auto ring = resources->LoadAssetAsync<const CastRing>("RING.DAT");
    const auto signs = resources->LoadAssetAsync<const FontResource>("SPELL.FNT");
    const auto partyBar = resources->LoadAssetAsync<const Sprite>(bar);
    std::vector<Task<std::shared_ptr<const SpellSymbolLayout>>> schools;
    for (int school = 1; school <= CastMenuSelection::SchoolCount; school++)
        schools.push_back(resources->LoadAssetAsync<const SpellSymbolLayout>(fmt::format("SYMBOL{}.DAT", school)));
    std::vector<Task<std::shared_ptr<const Sprite>>> icons;
    for (std::size_t icon = 0; icon < std::tuple_size_v<decltype(CastFiles::Icons)>; icon++)
        icons.push_back(resources->LoadAssetAsync<const Sprite>(fmt::format("{}#{}", CastRingLayout::IconSet, icon)));

    const auto files = std::make_shared<CastFiles>();
    files->Spells = co_await spells;
    files->Descriptions = co_await descriptions;
    files->Ring = co_await ring;
    files->Signs = co_await signs;
    files->PartyBar = co_await partyBar;
    if (const auto palette = PaletteMapping::GetPaletteFor(CastRingLayout::IconSet, -1))
        files->Palette = co_await resources->LoadAssetAsync<const PaletteResource>(*palette);
    for (std::size_t i = 0; i < icons.size(); i++)
        files->Icons[i] = co_await icons[i];
    for (std::size_t i = 0; i < schools.size(); i++) {
        files->Schools[i] = co_await schools[i];
        if (!files->Schools[i])
            logger.LogError("CastScreen: SYMBOL{File}.DAT did not load on open.", i + 1);
    }
    if (!files->Ring)
        logger.LogError("CastScreen: RING.DAT did not load; no casting ring.");
    if (!files->Signs)
        logger.LogError("CastScreen: {Font} did not load; the ring has no symbols.", "SPELL.FNT");
    if (!files->Icons[CastCasterHighlight::Icon])
        logger.LogError("CastScreen: {Key} did not load; the caster is not marked.",
                        fmt::format("{}#{}", CastRingLayout::IconSet, CastCasterHighlight::Icon));
    if (!files->PartyBar)
        logger.LogError("CastScreen: {Chrome} did not load; the party bar stays blank.", bar);
    co_return files;
}

} // namespace Quillmere
