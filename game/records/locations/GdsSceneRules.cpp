/*
 * Works out facts about a town's rooms from plain numbers and scene records: how much an inn pays,
 * which room and file a request leads to, which hotspot acts on arrival. Nothing is stored here,
 * and game state comes in only through arguments such as `readFlag`.
 */
#include "game/records/locations/GdsSceneRules.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

int GdsSceneRules::RestockedBardingFund(int baseUnit, int chapter)
{
    // One twentieth more for each chapter after the first: base 100 gives 100 in chapter 1 and 150
    // in chapter 11. The product is taken in 64 bits so that it can't overflow before the cap.
    const std::int64_t fund = TruncDiv((std::int64_t{chapter} + 19) * baseUnit, 20);
    return static_cast<int>(std::min<std::int64_t>(fund, MaxBardingReward));
}

auto GdsSceneRules::UnpackScene(int number, int letter) -> Room
{
    // The high byte is the letter: 0x0302 becomes room 2, letter 3 (C).
    const int packed = number >> 8 & 0xFF;
    return packed != 0 ? Room{number & 0xFF, packed} : Room{number, letter};
}

auto GdsSceneRules::ResolveSubScene(Room asked, const std::function<int(int)>& readFlag) -> Room
{
    constexpr struct {
        Room usual;
        int flag, letter;
    } others[] = {{{64, 1}, 7302, 7}, {{1, 1}, GlobalKeys::IsNight, 4}};
    for (const auto& other : others) {
        if (asked == other.usual && readFlag(other.flag) != 0)
            return {asked.Number, other.letter};
    }
    return asked;
}

std::string GdsSceneRules::ResourceName(Room room)
{
    return fmt::format("GDS{}{}.DAT", room.Number, static_cast<char>('@' + room.Letter));
}

std::optional<int> GdsSceneRules::ArrivalHotspot(const GdsScene& scene, int chapter)
{
    // Backwards, so the last suitable hotspot wins.
    for (int i = static_cast<int>(scene.Hotspots.size()) - 1; i >= 0; i--) {
        const GdsHotspot& hotspot = scene.Hotspots[i];
        if (hotspot.CanBeDefaultTarget && !IsHiddenIn(hotspot, chapter))
            return i;
    }
    return {};
}

bool GdsSceneRules::IsHiddenIn(const GdsHotspot& hotspot, int chapter)
{
    return std::ranges::count(hotspot.HiddenInChapters, chapter) != 0;
}

std::optional<std::string> GdsSceneRules::AnimationTagFor(const AnimatorResource& scripts, int id)
{
    const auto found = std::ranges::find(scripts.Animations, id, &AnimatorScript::Id);
    return id > 0 && found != scripts.Animations.end() ? std::optional(found->Tag) : std::nullopt;
}

} // namespace Quillmere
