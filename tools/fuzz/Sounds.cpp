/*
 * Feeds arbitrary bytes to the wave decoder and to the reader of sound archives. The first seed is
 * a sample already converted by the audio parser; the second is a small archive, which has to lie
 * in a folder because the provider opens it by name.
 */
#include "sample/writer/Sounds.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Files.hpp"
#include "game/audio/rules/WavePcm.hpp"
#include "game/resources/sounds/AudioParser.hpp"
#include "game/resources/sounds/AudioResourceProvider.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

static Data OneSample()
{
    // The length of 3 matches the three sample bytes at the end.
    const Data sample = ByteWriter().U16(11025).U32(3).U16(0).U8(1).U8(128).U8(255).Take();
    Stream stream = Stream::Over(sample);
    BinaryReader reader(stream);
    return AudioParser::ParseWave(reader);
}

FUZZ(Wave, "wave", {OneSample()})
{
    WavePcm::Decode(data);
}

/// Two sounds and their names, after 4096 other bytes, which the search for names needs.
static Data SmallArchive()
{
    // With 4200 samples, this one sound is longer than the 4096 bytes required before the names.
    const Sample::SoundVersion version{.card = 7, .sample = Sample::SoundSample{.rate = 8000, .samples = Data(4200)}};
    return Sample::EncodeSoundArchive(std::vector<Sample::Sound>{
        {.number = 1, .name = "tap", .versions = {version}},
        {.number = 1001, .name = "song"},
    });
}

FUZZ(SoundArchive, "sound archive", {SmallArchive()})
{
    const TestFolder folder;
    WriteFile(folder / AudioResourceProvider::ResourceFileName, data);
    const AudioResourceProvider sounds(folder);
    // Opens every sound that the directory lists.
    for (const auto& [id, place] : sounds.GetDictionary())
        sounds.GetResourceStream(id);
}
