/*
 * Gathers the files of the game in four maps and writes them to folders. MakeGame lets the makers
 * fill the maps from the source blocks. Mods are kept as functions, which get the finished game
 * only when WriteModsTo calls them. A name or path added twice to the same map throws, and the
 * first entry stays.
 */
#include "sample/writer/GameFiles.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/SourceFolder.hpp"

namespace Quillmere::Sample {

namespace {

void WriteWithFolder(const Path& path, const Data& data)
{
    std::filesystem::create_directories(path.parent_path());
    WriteFile(path, data);
}

void WriteAll(const std::map<std::string, Data>& files, const Path& folder)
{
    for (const auto& [path, data] : files)
        WriteWithFolder(folder / path, data);
}

} // namespace

void GameFiles::Archive(const std::string& name, Data data)
{
    if (!_archived.try_emplace(name, std::move(data)).second)
        throw Errors::DuplicateKey(fmt::format("{} was made twice", name));
}

void GameFiles::Loose(const std::string& path, Data data)
{
    if (!_loose.try_emplace(path, std::move(data)).second)
        throw Errors::DuplicateKey(fmt::format("{} was made twice", path));
}

void GameFiles::Extra(const std::string& path, Data data)
{
    if (!_extras.try_emplace(path, std::move(data)).second)
        throw Errors::DuplicateKey(fmt::format("{} was made twice", path));
}

void GameFiles::Mod(const std::string& path, std::function<Data(const GameFiles&)> make)
{
    if (!_mods.try_emplace(path, std::move(make)).second)
        throw Errors::DuplicateKey(fmt::format("{} was made twice", path));
}

const Data& GameFiles::Archived(const std::string& name) const
{
    // Throws std::out_of_range for a name that isn't there.
    return _archived.at(name);
}

void GameFiles::WriteTo(const Path& folder) const
{
    const std::string_view archive = GeneralResourceProvider::ResourceFileName;
    // IsMadeUp throws without an archive, so the archive is looked for first. Nothing has been
    // written yet when a folder is refused.
    if (const auto found = FindFile(folder, archive); found && !IsMadeUp(folder))
        throw Errors::InvalidOperation(
            fmt::format("{} belongs to a copy of the old game: choose an empty folder.", found->string()));
    std::filesystem::create_directories(folder);
    WriteFile(folder / archive, EncodeArchive(_archived));
    WriteAll(_loose, folder);
}

void GameFiles::WriteExtrasTo(const Path& folder) const
{
    WriteAll(_extras, folder);
}

void GameFiles::WriteModsTo(const Path& folder) const
{
    for (const auto& [path, make] : _mods)
        WriteWithFolder(folder / path, make(*this));
}

std::vector<Maker>& AllMakers()
{
    // Makers add themselves while static objects are set up, and the order of that between source
    // files isn't fixed. A static inside the function exists from the first call on, whichever
    // source comes first.
    static std::vector<Maker> makers;
    return makers;
}

const Sources& SampleSources()
{
    static const Sources sources = Sources::FromFolder(SourceFolder());
    return sources;
}

GameFiles MakeGame(const Sources& sources)
{
    for (const std::string& kind : sources.Kinds()) {
        const auto reads = [&](const Maker& maker) {
            return std::find(maker.kinds.begin(), maker.kinds.end(), kind) != maker.kinds.end();
        };
        // Checked before the first maker runs, so that a misspelt kind of block isn't silently
        // passed over.
        if (std::none_of(AllMakers().begin(), AllMakers().end(), reads))
            throw Errors::InvalidData(fmt::format("{}: nobody reads a \"{}\"", sources.Of(kind).front()->place, kind));
    }
    GameFiles files;
    // Makers run in the order in which they were added, so none should count on the files of one
    // in another source.
    for (const Maker& maker : AllMakers())
        maker.make(sources, files);
    return files;
}

} // namespace Quillmere::Sample
