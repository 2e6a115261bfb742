#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/CastMenuSelection.hpp"

namespace Quillmere {

class IResourceProviderService;

/// The old game's files for the casting screen. A missing one is null.
struct CastFiles {
    std::shared_ptr<const SpellList> Spells;
    std::shared_ptr<const SpellDescriptions> Descriptions;
    std::shared_ptr<const CastRing> Ring;
    std::array<std::shared_ptr<const SpellSymbolLayout>, CastMenuSelection::SchoolCount> Schools;
    std::shared_ptr<const FontResource> Signs;
    std::shared_ptr<const PaletteResource> Palette;
    std::array<std::shared_ptr<const Sprite>, 7> Icons; // the ring's icons, then the caster's frame
    std::shared_ptr<const Sprite> PartyBar;             // a picture of the whole screen; only its lower part is used

    const Spell* Find(int spell) const;
    const SpellDescription* Describe(int spell) const;
    int PowerPlaces() const { return Ring ? static_cast<int>(Ring->Positions.size()) : 0; }

    static std::shared_ptr<const CastFiles> Load(IResourceProviderService& resources, bool forFight);
};

} // namespace Quillmere
