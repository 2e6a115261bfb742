/*
 * Finds the user's folders from the environment and the password database, and makes, removes and
 * names things on disk. The paths are only computed here; MakePrivateFolder does the making, from
 * the topmost missing folder downwards. Both forms of RemoveFolder first walk the tree to give the
 * owner full rights, as remove_all can't empty a folder that is write-protected.
 */
#include "engine/platform/Folders.hpp"

#include "engine/base/Errors.hpp"

#include <cerrno>
#include <cstdlib>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Quillmere {

static Path FromVariable(const char* name, const Path& otherwise)
{
    const char* const value = std::getenv(name);
    // An unset variable becomes an empty path, which isn't absolute, so the one test below covers
    // unset, empty and relative values.
    const Path path = value ? value : "";
    return path.is_absolute() ? path : otherwise;
}

Folders Folders::OfUser()
{
    // Null for a user without an entry; home is then "/", unless HOME gives a folder.
    const passwd* const user = getpwuid(getuid());
    const Path home = FromVariable("HOME", user && user->pw_dir ? user->pw_dir : "/");
    return {
        .data = FromVariable("XDG_DATA_HOME", home / ".local/share") / "quillmere",
        .settings = FromVariable("XDG_CONFIG_HOME", home / ".config") / "quillmere",
        .cache = FromVariable("XDG_CACHE_HOME", home / ".cache") / "quillmere",
        .home = home,
    };
}

Folders Folders::Under(const Path& folder)
{
    return {folder / "data", folder / "settings", folder / "cache", folder / "home"};
}

void MakePrivateFolder(const Path& folder)
{
    std::error_code unknown; // if this fails, making the folder reports it
    if (folder.empty() || std::filesystem::is_directory(folder, unknown))
        return;
    // mkdir makes one level only. For "a/b" this goes to "a", then to the empty path, which ends
    // it.
    MakePrivateFolder(folder.parent_path());
    // EEXIST is no failure: another process may have been quicker since the test above.
    if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
        Errors::ThrowSystemError(errno, folder.string());
}

/// Only who may write into a folder can remove what lies there.
static void AllowRemoval(const Path& folder)
{
    std::error_code ignored; // the removal reports it
    // The status of the link itself, so that the rights of a folder behind a link stay untouched.
    if (std::filesystem::symlink_status(folder, ignored).type() != std::filesystem::file_type::directory)
        return;
    // Must come before the listing, which needs the right to read.
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, std::filesystem::perm_options::add,
                                 ignored);
    for (std::filesystem::directory_iterator entry(folder, ignored), end; !ignored && entry != end;
         entry.increment(ignored))
        AllowRemoval(entry->path());
}

void RemoveFolder(const Path& folder)
{
    AllowRemoval(folder);
    std::filesystem::remove_all(folder);
}

void RemoveFolder(const Path& folder, std::error_code& error)
{
    AllowRemoval(folder);
    std::filesystem::remove_all(folder, error);
}

Path FreeName(const Path& start)
{
    for (int number = 1;; number++) {
        Path name = fmt::format("{}{}", start.string(), number);
        // Asks about the link itself, so a link that leads nowhere also counts as taken.
        if (!std::filesystem::exists(std::filesystem::symlink_status(name)))
            return name;
    }
}

} // namespace Quillmere
