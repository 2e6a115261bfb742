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
    if (const std::size_t first = text.find(mark); first == text.npos || text.find(mark, first + 1) != text.npos)
        found.faults.push_back("ZAZ.IR: the mark before the names must stand there once");
}

// The game asks for these by number. Cut-scenes play what the first kind of sound card played, all else the eighth.
CHECKS(Sounds)
{
    constexpr std::pair<int, int> asked[] = {
        {1, 1},       {3, 7},       {10, 10},     {12, 13},     {17, 22},     {26, 27},     {29, 30},
        {38, 39},     {41, 41},     {43, 43},     {45, 54},     {57, 63},     {65, 81},     {83, 83},
        {90, 90},     {133, 133},   {1003, 1005}, {1007, 1008}, {1015, 1015}, {1022, 1022}, {1029, 1029},
        {1034, 1034}, {1039, 1041}, {1043, 1043}, {1061, 1061}, {1101, 1105},
    };
    constexpr int sampled[] = {1, 38};
    constexpr std::uint8_t cards[] = {0, 7};
    for (const auto& [first, last] : asked) {
        for (int number = first; number <= last; number++) {
            const std::string id = std::to_string(number);
            if (!folder.files->CanProvideResource(id)) {
                found.faults.push_back(fmt::format("ZAZ.IR: there is no sound {}", id));
                continue;
            }
            const auto sound = folder.files->GetResource<AudioResource>(id);
            for (const std::uint8_t card : cards) {
                const AudioDataResource& version = sound->Variants[card];
                if (!version.MidiData)
                    found.faults.push_back(fmt::format("ZAZ.IR: sound {} has no notes for card {}", id, card));
                if (!version.WavData && std::ranges::count(sampled, number) > 0)
                    found.faults.push_back(fmt::format("ZAZ.IR: sound {} has no sample for card {}", id, card));
            }
        }
    }
}

} // namespace Quillmere::Sample
