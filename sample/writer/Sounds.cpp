/*
 * Builds the bytes of sounds, alone or as an archive. A resource that holds MIDI and wave data is
 * first taken apart into a Sound, with a version for each card, and EncodeSound then lays that
 * out: lists of parts first, the parts behind them. Sizes and offsets that aren't known yet are
 * written as zeros and filled in later, so the order of the lists and of the parts must stay the
 * same.
 */
#include "sample/writer/Sounds.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Text.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

namespace {

void WriteTrack(ByteWriter& out, const SoundTrack& track)
{
    constexpr int longDelay = 0xF8; // a byte that stands for 240 ticks
    constexpr int longDelayTicks = 240;
    constexpr int trackEnd = 0xFC;
    const auto wait = [&](int ticks) {
        // A wait of 500 ticks becomes 0xF8, 0xF8 and 20. The last byte is below 240, so it can't
        // be taken for the long delay or the end mark; a wait of exactly 240 still needs its 0
        // behind the 0xF8.
        for (; ticks >= longDelayTicks; ticks -= longDelayTicks)
            out.U8(longDelay);
        out.U8(ticks);
    };
    out.U8(track.channel).U8(0);
    int status = 0;
    for (const auto& event : track.events) {
        wait(event.delay);
        // A status is written only when it differs from the one before; otherwise the data bytes
        // follow the delay at once.
        if (std::exchange(status, event.status) != event.status)
            out.U8(event.status);
        for (const int byte : event.data)
            out.U8(byte);
    }
    wait(track.rest);
    out.U8(trackEnd);
}

void WriteSample(ByteWriter& out, const SoundSample& sample)
{
    out.U8(AudioChannel::DigitisedSample).U8(0);
    out.U16(sample.rate).U32(static_cast<std::int64_t>(sample.samples.size())).U16(0).Bytes(sample.samples);
}

/// A number in a MIDI file: seven bits a byte, the highest first.
int ReadVariableLength(BinaryReader& midi)
{
    int value = 0;
    int next = 0;
    // A set top bit says that another byte follows: 0x81, 0x48 gives 1 * 128 + 72 = 200.
    do {
        next = midi.U8();
        value = value << 7 | (next & 0x7F);
    } while (next >= 0x80);
    return value;
}

/// Reads back a track of a MIDI file that was made from an old one: it holds notes and the like, and an end mark.
SoundTrack ReadMidiTrack(BinaryReader& midi, int channel)
{
    constexpr int programChange = 0xC0, endMark = 0xFF;
    SoundTrack track{.channel = channel};
    midi.Skip(8); // the track's head
    int status = 0;
    while (true) {
        const int delay = ReadVariableLength(midi);
        int next = midi.U8();
        // The delay before the end mark belongs to no event, so it is kept as the track's rest,
        // which WriteTrack waits for before its own end mark.
        if (next == endMark) {
            track.rest = delay;
            break;
        }
        // A byte from 0x80 up is a new status, and the first data byte is read behind it. A lower
        // one is itself the first data byte, and the status of the event before still holds.
        if (next >= 0x80)
            status = std::exchange(next, midi.U8());
        SoundEvent event{.delay = delay, .status = status, .data = {next}};
        // A program change has one data byte; for other statuses a second one is read.
        if ((status & 0xF0) != programChange)
            event.data.push_back(midi.U8());
        track.events.push_back(std::move(event));
    }
    midi.Skip(2); // the rest of the end mark
    return track;
}

SoundSample ReadWave(const Data& file)
{
    // The samples are taken from byte 44 to the end of the file, so they must lie right behind a
    // plain head with no further chunks between or after them.
    constexpr int rateInHead = 24, headSize = 44;
    Stream stream = Stream::Over(file);
    BinaryReader wave(stream);
    wave.Skip(rateInHead);
    return {.rate = wave.I32(), .samples = Data(file.begin() + headSize, file.end())};
}

SoundVersion VersionOf(int card, const AudioDataResource& data)
{
    constexpr int midiHeadSize = 14;
    SoundVersion version{.card = card};
    // The digitised sample gets no track, since it comes from the wave data below.
    for (const auto& [channel, flags] : data.ChannelFlags) {
        if (channel != AudioChannel::DigitisedSample)
            version.tracks.push_back({.channel = channel});
    }
    if (data.MidiData) {
        Stream stream = Stream::Over(*data.MidiData);
        BinaryReader midi(stream);
        midi.Skip(midiHeadSize);
        // MIDI tracks carry no channel that is used here: the first track read goes to the first
        // channel listed, and so on. Both must stand in the same order.
        for (SoundTrack& track : version.tracks)
            track = ReadMidiTrack(midi, track.channel);
    }
    if (data.WavData)
        version.sample = ReadWave(*data.WavData);
    return version;
}

const EncoderAdded encoder = Encodes<AudioResource>(Encode);

} // namespace

Data Encode(const AudioResource& resource)
{
    Sound sound{.number = ParseInt(resource.Id), .name = resource.Name, .loops = resource.IsLooping};
    for (const auto& [card, data] : resource.Variants)
        sound.versions.push_back(VersionOf(card, data));
    return EncodeSound(sound);
}

Data EncodeSound(const Sound& sound)
{
    constexpr int loopFlag = 2;
    constexpr int magic = 0x84;
    ByteWriter out;
    out.Text("DAT:", 4);
    const std::size_t sizePlace = out.Size();
    out.U32(0).U16(sound.number).U8(0).U8(sound.loops ? loopFlag : 0).Zeros(5).U8(magic).U8(0);

    // Places of parts count from here. They are known when the parts are written, behind the lists.
    const std::size_t base = out.Size();
    std::vector<std::size_t> places;
    for (const auto& version : sound.versions) {
        out.U8(version.card);
        // There is one entry for each track and one more for a sample: two tracks and a sample
        // make three. Only the place of the middle number, the offset, is remembered.
        for (std::size_t part = 0; part < version.tracks.size() + version.sample.has_value(); part++) {
            out.U16(0);
            places.push_back(out.Size());
            out.U16(0).U16(0);
        }
        out.U8(AudioChannel::EndOfList);
    }
    out.U8(AudioChannel::EndOfList);

    auto place = places.begin();
    // Fills in the next remembered offset with the current position. It must be called once before
    // each part, in the order in which the lists were written, or offsets point at the wrong
    // parts.
    const auto beginPart = [&] { out.PutU16(*place++, static_cast<std::int64_t>(out.Size() - base)); };
    for (const auto& version : sound.versions) {
        for (const auto& track : version.tracks) {
            beginPart();
            WriteTrack(out, track);
        }
        if (version.sample) {
            beginPart();
            WriteSample(out, *version.sample);
        }
    }
    // The size counts what lies behind the size field itself, hence the 4 less.
    out.PutU32(sizePlace, static_cast<std::int64_t>(out.Size() - sizePlace - 4));
    return out.Take();
}

Data EncodeSoundArchive(std::span<const Sound> sounds)
{
    const auto count = static_cast<std::int64_t>(sounds.size());
    ByteWriter out;
    // The INF part holds 5 bytes before its entries and 6 for each sound, a number and an offset:
    // three sounds make 23.
    out.Text("SND:", 4).U32(0).Text("INF:", 4).U32(5 + 6 * count).U16(0).U16(count).U8(0);
    std::size_t place = out.Size();
    for (const auto& sound : sounds)
        out.U16(sound.number).U32(0);
    for (const auto& sound : sounds) {
        // The offset counts from the start of the archive and is set just before the sound's bytes
        // are added. The 2 skips the sound's number in the entry.
        out.PutU32(place + 2, static_cast<std::int64_t>(out.Size()));
        place += 6;
        out.Bytes(EncodeSound(sound));
    }

    // The names are gathered apart because their size stands before them.
    ByteWriter names;
    names.U16(count);
    for (const auto& sound : sounds)
        names.U16(sound.number).TextAndZero(sound.name);
    out.Text("TAG:", 4).U32(static_cast<std::int64_t>(names.Size())).Bytes(names.Result());
    return out.Take();
}

} // namespace Quillmere::Sample
