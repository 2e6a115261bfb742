#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

struct MidiMessage {
    std::uint8_t status = 0, a = 0, b = 0;

    bool operator==(const MidiMessage&) const = default;
};

/// A song: messages in order, with their times.
struct MidiFile {
    struct Event {
        double seconds = 0;
        MidiMessage message;
    };

    std::vector<Event> events;
    double seconds = 0; // length of the longest track

    /// Reads formats 0 and 1. Throws InvalidData for a damaged song.
    static std::shared_ptr<const MidiFile> Parse(std::span<const std::byte>);
};

} // namespace Quillmere
