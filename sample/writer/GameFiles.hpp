#pragma once

#include "sample/writer/Archive.hpp"
#include "sample/writer/Sources.hpp"

#include <functional>

namespace Quillmere::Sample {

/// Collects the files of the made-up game while they are made.
class GameFiles {
public:
    /// Adds a file to the archive VELMARK.001. Throws for a name that is there already.
    void Archive(const std::string& name, Data);
    /// Adds a file beside the archive, under a path such as "__support/save/RESOURCE.CFG".
    void Loose(const std::string& path, Data);

    /// Adds a file that is no part of the game, such as a save to begin with.
    void Extra(const std::string& path, Data);

    /// Adds a file of a mod to try things with, such as "finer-oak/mod.json". It is made out of the finished game, and
    /// only when it is written, since fine pictures take their time.
    void Mod(const std::string& path, std::function<Data(const GameFiles&)> make);

    const Data& Archived(const std::string& name) const;

    /// Throws InvalidOperation for a folder with another game, such as a bought one.
    void WriteTo(const Path& folder) const;
    void WriteExtrasTo(const Path& folder) const;
    void WriteModsTo(const Path& folder) const;

private:
    ArchivedFiles _archived;
    std::map<std::string, Data> _loose;
    std::map<std::string, Data> _extras;
    std::map<std::string, std::function<Data(const GameFiles&)>> _mods;
};

/// Makes some of the files, from blocks of these kinds or from code alone.
struct Maker {
    std::vector<std::string_view> kinds;
    void (*make)(const Sources&, GameFiles&);
};

std::vector<Maker>& AllMakers();

struct MakerAdded {
    explicit MakerAdded(Maker maker) { AllMakers().push_back(std::move(maker)); }
};

Path SourceFolder();
const Sources& SampleSources();

/// Runs all makers. A block of a kind that none of them reads is an error.
GameFiles MakeGame(const Sources&);

} // namespace Quillmere::Sample

/// Defines a maker in a source of its own; nothing else needs to know of it. The kinds of blocks that it reads follow:
///
///     MAKES(Sounds, "sound") { for (const Block* block : sources.Of("sound")) ... files.Loose("ZAZ.IR", ...); }
#define MAKES(Id, ...)                                                                                                 \
    static void Make##Id(const Quillmere::Sample::Sources&, Quillmere::Sample::GameFiles&);                            \
    static const Quillmere::Sample::MakerAdded maker##Id({{__VA_ARGS__}, Make##Id});                                   \
    static void Make##Id([[maybe_unused]] const Quillmere::Sample::Sources& sources,                                   \
                         Quillmere::Sample::GameFiles& files)
