#pragma once

#include "game/resources/IResourceProvider.hpp"

/// The sections of DescribeCopy's page.
namespace Quillmere::Tools::CopySections {

using Lines = std::vector<std::string>;

/// The files by which one knows an edition, and the old programs beside them.
Lines Edition(const Path& folder);
/// How much there is, and what nothing is known of.
Lines Contents(const Path& folder, const IResourceProvider&);
/// What can't be read, the worst first.
Lines Unreadable(const Path& folder, const IResourceProvider&);
/// The files that the game asks for.
Lines Missing(const IResourceProvider&);
/// What the copy says where we had to guess.
Lines Guesses(const IResourceProvider&);

/// What pictures say to guesses, in numbers.
std::string EdgesBehindMenus(const IResourceProvider&);
std::string ChangesInABlow(const IResourceProvider&);
std::string Faces(const IResourceProvider&);

/// Whether the land of the copy fits how we read its corners, edges and headings.
std::string Houses(const IResourceProvider&);
std::string Ground(const IResourceProvider&);
std::string Walkers(const IResourceProvider&);

/// What scripts, rooms and dialogues say to guesses.
std::string CutsceneScripts(const IResourceProvider&);
std::string PlacesInRooms(const IResourceProvider&);
std::string ConditionsOfRooms(const IResourceProvider&);
std::string Talks(const IResourceProvider&);

/// Null when the file can't be read: Unreadable tells of it.
template <IResource T>
std::shared_ptr<T> TryRead(const IResourceProvider& files, std::string_view name)
{
    try {
        return files.GetResource<T>(name);
    } catch (const std::exception&) {
        return {};
    }
}

/// "CAST.BMX, T######.WLD (9)": many names become patterns, and more than `most` patterns become endings. At most that
/// many are listed.
std::string ListNames(const std::vector<std::string>& names, std::size_t most);

} // namespace Quillmere::Tools::CopySections
