#pragma once

#include "engine/base/Records.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Sample {

/// What checks have found in a folder: faults, and what isn't drawn yet. Each line names its file or block first.
struct Findings {
    std::vector<std::string> faults;
    std::vector<std::string> plain;
};

struct CheckedFolder {
    Path path;
    std::shared_ptr<IResourceProvider> files;
};

/// Whether this is the made-up game, changed or not, and no copy of the old one. Throws when there is no archive, or a
/// damaged one.
bool IsMadeUp(const Path& folder);

using Check = void (*)(const CheckedFolder&, Findings&);

/// Runs all checks. The first one reads every archived file with the game's own decoders, writes it again and compares;
/// one file of each kind also goes through its JSON document.
Findings CheckFolder(const Path& folder);

struct CheckAdded {
    explicit CheckAdded(Check);
};

/// Turns a record back into its file, directly and by way of its JSON document.
struct Encoder {
    std::function<Data(const void* record)> encode;
    std::function<Data(const void* record)> encodeDocument;
};

struct EncoderAdded {
    EncoderAdded(const TypeInfo& record, Encoder encoder);
};

/// Says how a kind of record is written, so that all its files are compared byte by byte.
///
///     const EncoderAdded encoders[] = {Encodes<PaletteResource>(Encode), ...};
template <class Record>
EncoderAdded Encodes(Data (*encode)(const Record&))
{
    const auto typed = [](const void* record) -> const Record& { return *static_cast<const Record*>(record); };
    return {TypeOf<Record>(),
            {
                [=](const void* record) { return encode(typed(record)); },
                [=](const void* record) { return encode(FromJson<Record>(ToJson(typed(record)))); },
            }};
}

} // namespace Quillmere::Sample

/// Defines a check in a source of its own; nothing else needs to know of it.
///
///     CHECKS(Fonts) { if (...) found.faults.push_back("GAME.FNT: ..."); }
#define CHECKS(Id)                                                                                                     \
    static void Check##Id(const Quillmere::Sample::CheckedFolder&, Quillmere::Sample::Findings&);                      \
    static const Quillmere::Sample::CheckAdded check##Id(Check##Id);                                                   \
    static void Check##Id([[maybe_unused]] const Quillmere::Sample::CheckedFolder& folder,                             \
                          Quillmere::Sample::Findings& found)
