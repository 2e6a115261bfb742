#include "game/audio/SoundDriver.hpp"

namespace Quillmere {

const Data* NotesOf(const AudioResource& sound)
{
    using enum SoundDriver;
    for (const SoundDriver card : {GeneralMidi, SoundBlaster, MT32}) {
        const AudioDataResource* const version = VariantOf(sound, card);
        if (version && version->MidiData && !version->MidiData->empty())
            return &*version->MidiData;
    }
    return nullptr;
}

SfxPayload SfxPayload::Of(const AudioResource& sound, SoundDriver driver)
{
    const AudioDataResource* const own = VariantOf(sound, driver);
    return own && own->WavData ? SfxPayload{.Wav = &*own->WavData} : SfxPayload{.Midi = NotesOf(sound)};
}

} // namespace Quillmere
