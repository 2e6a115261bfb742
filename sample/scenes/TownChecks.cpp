#include "game/records/ImageSet.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/talk/Talks.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

/// Whether a dialogue begins with a sign's text, in all of its variants.
static bool NamesSign(const DialogEntry* words, const Talks& talks)
{
    const auto leadsToSign = [&](const DialogBranchPtr& way) { return NamesSign(talks.Find(way->TargetKey), talks); };
    return words && (words->Text.starts_with('#') || (words->Text.empty() && !words->Branches.empty() &&
                                                      std::ranges::all_of(words->Branches, leadsToSign)));
}

// Rooms have a sign, a song and a way out, and their spots lie on the picture, have a pointer and appear when they
// should. A speaker shows his face, and isn't in the picture a second time
CHECKS(Rooms)
{
    using AspectCorrection::ScaleVgaX;
    using AspectCorrection::ScaleVgaY;
    constexpr int talk = 2;
    constexpr int out = 3;
    constexpr int toRoom = 4;
    constexpr int partyMembers = 6; // speakers up to this number stand before the picture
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
        if (!NamesSign(talks.Find(room->SceneDialogId), talks))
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
            if (const DialogEntry* const words = talks.Find(spot.ActionDialogId);
                spot.ActionCode == talk && words && words->ActorNumber > partyMembers && spot.AnimationSceneId == 0)
                fault(fmt::format("spot {} plays no script that shows the room without its speaker", i));
        }
    }
}

} // namespace Quillmere::Sample
