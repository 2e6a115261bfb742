/*
 * Loads the palette, backdrop, dial data and stone pictures that the screens share, and logs a
 * missing backdrop or dial under the name of the calling screen.
 */
#include "game/locations/rest/RestArt.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/locations/CampDial.hpp"
#include "game/log/Logger.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/rules/EncampData.hpp"

namespace Quillmere {

RestArt RestArt::Load(IResourceProviderService& files, const std::string& palette, std::string_view screen)
{
    constexpr const char* picture = "ENCAMP.SCX";
    const Logger logger(screen);
    RestArt art{
        .Pens = files.Load<const PaletteResource>(palette),
        .Picture = files.Load<const Sprite>(picture),
        .Dial = files.Load<const EncampData>("ENCAMP.DAT"),
    };
    if (!art.Picture)
        logger.LogError("{Screen}: {Backdrop} did not load; the panel has no artwork.", screen, picture);
    // A dial without clock entries counts as missing. The null `Dial` makes `RestDialView` create
    // neither stones nor a shadow, so the empty `Stones` is not looked up.
    if (!art.Dial || art.Dial->ClockEntries.empty()) {
        logger.LogError("{Screen}: ENCAMP.DAT did not load; the dial has no stones.", screen);
        art.Dial = nullptr;
        return art;
    }
    // Each icon gets an entry even if its file is missing, because `RestDialView::ShowHours` looks
    // it up with `at`.
    for (const int icon : {EncampDial::StoneIconPlain, EncampDial::StoneIconHovered, EncampDial::StoneIconMarked})
        art.Stones[icon] = files.Load<const Sprite>(fmt::format("{}#{}", EncampDial::StoneIconSet, icon));
    return art;
}

} // namespace Quillmere
