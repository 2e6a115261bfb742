#include "game/records/ImageSet.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/talk/Talks.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/StoryState.hpp"

namespace Quillmere::Sample {

// Rooms have a sign, a song and a way out, and their spots lie on the picture, have a pointer and appear when they
// should
CHECKS(Rooms)
{
    using AspectCorrection::ScaleVgaX;
    using AspectCorrection::ScaleVgaY;
    constexpr int out = 3;
    constexpr int toRoom = 4;
    constexpr int largestKey = 32767;
    constexpr int noMaximum = 0xFFFF;
    const int left = ScaleVgaX(13);
    const int top = ScaleVgaY(11);
    const int right = ScaleVgaX(13 + 294);
    const int bottom = ScaleVgaY(11 + 101);
    const int pointers = static_cast<int>(folder.files->GetResource<ImageSet>("POINTERG.BMX")->Images.size());
    const Talks talks(*folder.files);
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        if (!name.starts_with("GDS"))
            continue;
        const auto room = folder.files->GetResource<GdsScene>(name);
        const auto fault = [&, &file = name](const std::string& what) { found.faults.push_back(file + ": " + what); };
        if (const DialogEntry* const words = talks.Find(room->SceneDialogId); !words || !words->Text.starts_with('#'))
            fault("what is said of it names no sign, as in \"#The Mill#A wheel\"");
        if (room->Song > 0 && !folder.files->CanProvideResource(std::to_string(room->Song)))
            fault(fmt::format("there is no song {}", room->Song));
        if (std::ranges::none_of(room->Hotspots, [&](const GdsHotspot& spot) {
                return spot.ActionCode == out || spot.ActionCode == toRoom;
            }))
            fault("nobody gets out");
        for (std::size_t i = 0; i < room->Hotspots.size(); i++) {
            const GdsHotspot& spot = room->Hotspots[i];
            if (spot.XPosition < left || spot.YPosition < top || spot.XPosition + spot.Width > right ||
                spot.YPosition + spot.Height > bottom)
                fault(fmt::format("spot {} reaches out of the picture", i));
            if (spot.Cursor < 1 || spot.Cursor > pointers)
                fault(fmt::format("spot {} has no pointer", i));
            if (!spot.VisibilityGate)
                continue;
            const StateRange gate = RangeOf(*spot.VisibilityGate);
            if (gate.key > largestKey || gate.max.value_or(noMaximum) == noMaximum)
                fault(fmt::format("spot {} depends on what no old file can say", i));
        }
    }
}

// Who keeps an inn, a shop, a stage, a temple or a forge has prices
CHECKS(Services)
{
    constexpr int goods = 5;
    constexpr int services[] = {goods, 7, 9, 11, 13, 16};
    constexpr int townZone = 15;
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto& zones = save->Data.value().ZoneContainerStateData.Zones;
    const auto town = std::ranges::find(zones, townZone, &SaveGameZoneContainerEntryData::ZoneNumber);
    const Talks talks(*folder.files);
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        int scene = 0;
        char letter = 0;
        if (std::sscanf(name.c_str(), "GDS%d%c.DAT", &scene, &letter) != 2)
            continue;
        const auto room = folder.files->GetResource<GdsScene>(name);
        for (const GdsHotspot& spot : room->Hotspots) {
            if (std::ranges::count(services, spot.ActionCode) == 0)
                continue;
            constexpr int altar = 13;
            constexpr std::size_t answers = 4; // something else, a cure, a blessing, and the way out
            const DialogEntry* const menu = talks.Find(spot.ActionDialogId);
            if (spot.ActionCode == altar && (!menu || menu->Branches.size() != answers))
                found.faults.push_back(fmt::format("{}: the altar needs a question with four answers", name));
            const auto serves = [&](const SaveGameContainerData& container) {
                return container.Location.X == scene && container.Location.Y == letter - '@' &&
                       (container.ShopData || spot.ActionCode == goods);
            };
            if (town == zones.end() || std::ranges::none_of(town->Containers, serves))
                found.faults.push_back(
                    fmt::format("STARTUP.GAM: nothing is known of what {} offers, {}", name, spot.ActionCode));
        }
    }
}

} // namespace Quillmere::Sample
