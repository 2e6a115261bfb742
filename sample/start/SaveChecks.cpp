#include "sample/writer/Check.hpp"
#include "sample/writer/SaveGames.hpp"

namespace Quillmere::Sample {

/// The save that new games start from lies beside the archives, where no other check looks.
CHECKS(FirstSave)
{
    namespace Offsets = SaveGameOffsets;
    constexpr std::string_view name = "STARTUP.GAM";
    const auto save = folder.files->GetResource<SaveGame>(name);
    if (!save->Data) {
        found.faults.push_back(
            fmt::format("{}: it has {} bytes, not {}", name, save->TempGameData.size(), Offsets::BodySize));
        return;
    }
    // Records forget which of an encounter's places are empty.
    const auto withoutEnemies = [](Data body) {
        std::fill(body.begin() + Offsets::EnemyPartyActorSlots, body.begin() + Offsets::EncounterFoughtTimes,
                  std::byte{});
        return body;
    };
    const Data before = withoutEnemies(save->TempGameData), after = withoutEnemies(EncodeSaveBody(*save->Data));
    if (before != after)
        found.faults.push_back(fmt::format("{}: written again it differs from byte {} on", name,
                                           std::ranges::mismatch(before, after).in1 - before.begin()));
}

} // namespace Quillmere::Sample
