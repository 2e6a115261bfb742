/*
 * Finds the folder of a copy and puts the page about it together. FindCopy turns the folder that
 * someone named into the one to describe, and DescribeCopy asks CopySections for lines and lays
 * them out with Section. The sections that need only the folder come first, so they are still told
 * when no resource provider can be made.
 */
#include "tools/copy/CopyPage.hpp"

#include "engine/base/Errors.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/content/setup/GameFilesText.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "tools/copy/CopySections.hpp"

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

std::string Section(std::string_view title, const Lines& lines)
{
    constexpr std::size_t width = 110;
    // Bytes from 0x80 up are caught whether char is signed or not: they are either below the space
    // or above the tilde. Line breaks are caught too, so a name can't begin a line of its own.
    const auto isOdd = [](char letter) { return letter < ' ' || letter > '~'; }; // a damaged file's
    std::string text = fmt::format("\n{}\n", title);
    // Each line is copied, since it is changed below and `rest` is a view into it.
    for (std::string line : lines.empty() ? Lines{"nothing"} : lines) {
        std::ranges::replace_if(line, isOdd, '?');
        std::string_view rest = line;
        text += "  ";
        // A line breaks at the last space within its first 110 characters, and that space is
        // dropped. A longer piece without such a space stays whole.
        while (rest.size() > width && rest.rfind(' ', width) != rest.npos) {
            const std::size_t end = rest.rfind(' ', width);
            text += fmt::format("{}\n      ", rest.substr(0, end));
            rest.remove_prefix(end + 1);
        }
        text += fmt::format("{}\n", rest);
    }
    return text;
}

} // namespace

Path FindCopy(const Path& named)
{
    std::error_code error;
    // The iterator is made only to see whether the folder opens; the error code keeps it from
    // throwing a filesystem error.
    std::filesystem::directory_iterator(named, error);
    if (error)
        throw Errors::NotFound("There is no such folder, or it can't be opened.");
    // The search first wants every required file, then one fewer each time, down to a single one.
    // So a fuller copy in a subfolder wins over a folder with a few stray files.
    for (int least = std::ssize(GameFolder::Required); least > 0; least--) {
        if (const auto found = GameFilesSearch::FindGameFolder(named, GameFilesSearch::UsualDepth, {}, least))
            return *found;
    }
    return named;
}

std::string DescribeCopy(const Path& folder)
{
    std::string page = "None of the copy's texts and pictures is on this page, so you can send it.\n";
    page += Section("Edition", CopySections::Edition(folder));
    if (const GameFilesReport needed = GameFilesCheck::Check(folder); !needed.AllOk())
        page += Section("The game doesn't begin with this copy", {GameFilesText::Problems(needed, true)});
    std::shared_ptr<IResourceProvider> files;
    try {
        // Without a provider none of the later sections can be asked for, so the page ends here
        // with what it has.
        files = ResourceProviderFactory::CreateResourceProvider(folder);
    } catch (const Error&) {
        return page + Section("Can't be read", {"An archive, so nothing more can be told."});
    }
    page += Section("Contents", CopySections::Contents(folder, *files));
    page += Section("Can't be read", CopySections::Unreadable(folder, *files));
    page += Section("Missing", CopySections::Missing(*files));
    page += Section("What we guessed, and what the copy says", CopySections::Guesses(*files));
    page += Section("Files of screens", DescribeScreenFiles(FindScreenFiles(*files), *files));
    return page;
}

} // namespace Quillmere::Tools
