#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Sample {

/// What is amiss in a folder, and what is still plain. Each line names its file or block first.
struct Findings {
    std::vector<std::string> faults;
    std::vector<std::string> plain;
};

/// A copy of the game under test, opened as the game opens it.
struct CheckedFolder {
    Path path;
    std::shared_ptr<IResourceProvider> files;
};

using Check = void (*)(const CheckedFolder&, Findings&);

/// Runs all checks. The first one reads every archived file with the game's own decoders, writes it again and compares.
Findings CheckFolder(const Path& folder);

struct CheckAdded {
    explicit CheckAdded(Check);
};

struct EncoderAdded {
    EncoderAdded(const TypeInfo& record, std::function<Data(const void*)> encode);
};

/// Tells how a kind of record becomes its file again, so that all its files are compared byte by byte.
///
///     const EncoderAdded encoders[] = {Encodes<PaletteResource>(Encode), ...};
template <class Record>
EncoderAdded Encodes(Data (*encode)(const Record&))
{
    return {TypeOf<Record>(), [encode](const void* record) { return encode(*static_cast<const Record*>(record)); }};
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
