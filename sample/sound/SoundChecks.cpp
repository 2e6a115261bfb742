/*
 * Checks the sound archive in two ways. One check searches the raw bytes of ZAZ.IR for the mark
 * before the names; the other loads the sounds by number, as the game does, and looks at their
 * versions. Faults are collected rather than thrown, so one run can report several.
 */
#include "engine/base/Files.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

// The names of sounds are searched for from the end of the archive, in steps of 4096 bytes, by the mark before them
CHECKS(SoundNames)
{
    constexpr std::uint64_t largest = 64 << 20;
    constexpr std::string_view mark = "TAG:";
    const Data data = ReadFile(folder.path / "ZAZ.IR", largest);
    const std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    if (data.size() <= 4096)
        found.faults.push_back("ZAZ.IR: it needs more than 4096 bytes, or no sound has a name");
    // The test for npos must come first: npos + 1 wraps to 0, and the second search would start at
    // the front again.
    if (const std::size_t first = text.find(mark); first == text.npos || text.find(mark, first + 1) != text.npos)
        found.faults.push_back("ZAZ.IR: the mark before the names must stand there once");
}

// The game asks for these by number. Not every sound has a version for each card.
CHECKS(Sounds)
{
    // Both ends belong to a range: {3, 7} asks for the sounds 3 to 7, and {41, 41} for one.
    constexpr std::pair<int, int> asked[] = {
        {1, 1},       {3, 7},       {10, 10},     {12, 13},     {17, 22},     {26, 27},     {29, 30},
        {38, 39},     {41, 41},     {43, 43},     {45, 54},     {57, 63},     {65, 69},     {71, 81},
        {83, 83},     {90, 90},     {133, 133},   {1003, 1005}, {1007, 1008}, {1015, 1015}, {1022, 1022},
        {1029, 1029}, {1034, 1034}, {1039, 1041}, {1043, 1043}, {1061, 1061}, {1101, 1105},
    };
    // Of the sounds asked for, these two also need a sample.
    constexpr int sampled[] = {1, 38};
    for (const auto& [first, last] : asked) {
        for (int number = first; number <= last; number++) {
            const std::string id = std::to_string(number);
            if (!folder.files->CanProvideResource(id)) {
                found.faults.push_back(fmt::format("ZAZ.IR: there is no sound {}", id));
                // A missing sound can't be loaded, so the checks of its content are skipped.
                continue;
            }
            const auto sound = folder.files->GetResource<AudioResource>(id);
            // One version with this kind of data is enough; the versions for other cards may lack
            // it.
            const auto has = [&](auto kind) {
                return std::ranges::any_of(sound->Variants,
                                           [=](const auto& card) { return (card.second.*kind).has_value(); });
            };
            if (!has(&AudioDataResource::MidiData))
                found.faults.push_back(fmt::format("ZAZ.IR: sound {} has no notes", id));
            if (!has(&AudioDataResource::WavData) && std::ranges::count(sampled, number) > 0)
                found.faults.push_back(fmt::format("ZAZ.IR: sound {} has no sample", id));
        }
    }
}

} // namespace Quillmere::Sample
