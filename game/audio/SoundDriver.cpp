#include "game/audio/SoundDriver.hpp"

namespace Quillmere {

SfxPayload SfxPayload::Of(const AudioResource& sound, SoundDriver driver)
{
    const AudioDataResource* const own = VariantOf(sound, driver);
    if (own && own->WavData)
        return {.Wav = &*own->WavData};
    for (const AudioDataResource* const variant : {VariantOf(sound, SoundDriver::GeneralMidi), own}) {
        if (variant && variant->MidiData)
            return {.Midi = &*variant->MidiData};
    }
    return {};
}

} // namespace Quillmere
