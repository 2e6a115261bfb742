/*
 * Writes a sound as text: first its name and kind, then a part for each sound card in its
 * Variants. View asks MidiFile and WavePcm to decode what a variant holds, and Notes turns the
 * song's events into a line for each channel. Nothing is kept between calls.
 */
#include "engine/audio/MidiFile.hpp"
#include "game/audio/rules/WavePcm.hpp"
#include "tools/commands/show/Views.hpp"

namespace Quillmere::Tools {

namespace {

/// The name of a MIDI pitch: 60 is "C4".
std::string NoteName(int pitch)
{
    // Pitch 61 gives names[1] and 61 / 12 - 1 = 4, so "C#4"; pitches 0 to 11 fall in octave -1.
    constexpr std::string_view names[] = {"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};
    return fmt::format("{}{}", names[pitch % 12], pitch / 12 - 1);
}

/// A line for each channel: its instrument and its notes, in order.
std::string Notes(const MidiFile& song)
{
    constexpr int noteOn = 0x90, programChange = 0xC0;
    std::map<int, std::string> channels;
    for (const auto& [seconds, message] : song.events) {
        // The low four bits of the status are the channel. The lookup adds the channel even when
        // its message is neither a note nor an instrument, so it can get a line without notes.
        std::string& channel = channels[message.status & 0xF];
        // A note-on with velocity 0 ends a note in MIDI, so the branch below leaves it out.
        if ((message.status & 0xF0) == programChange)
            channel += fmt::format(" [instrument {}]", message.a);
        else if ((message.status & 0xF0) == noteOn && message.b > 0)
            channel += " " + NoteName(message.a);
    }
    std::string text;
    for (const auto& [number, notes] : channels)
        text += fmt::format("  channel {}:{}\n", number, notes);
    return text;
}

} // namespace

std::string View(const AudioResource& sound, const GameWords&)
{
    std::string text =
        fmt::format("\"{}\", a {}{}\n", sound.Name, sound.AudioType == AudioType::Music ? "song" : "sound",
                    sound.IsLooping ? " that begins again at its end" : "");
    const AudioDataResource* before = nullptr;
    for (const auto& [card, version] : sound.Variants) {
        // A variant is compared just with the one before it, so equal variants that aren't
        // neighbours are both written in full.
        const bool isSame = before && *before == version;
        text += fmt::format("For sound card {}:{}\n", card, isSame ? " the same" : "");
        before = &version;
        if (isSame)
            continue;
        if (version.MidiData) {
            const auto song = MidiFile::Parse(*version.MidiData);
            text += fmt::format("  {:.2f} seconds of notes\n{}", song->seconds, Notes(*song));
        }
        if (const auto sample = version.WavData ? WavePcm::Decode(*version.WavData) : std::nullopt)
            text += fmt::format("  a sample of {:.2f} seconds, {} values a second\n", sample->Seconds(), sample->rate);
    }
    return text;
}

} // namespace Quillmere::Tools
