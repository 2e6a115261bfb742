/*
 * Turns a report on the game files into one message: a sentence for each file with a problem, then
 * perhaps a hint, joined by blanks. When all files are missing, a single general text replaces
 * them. A report without problems gives an empty text.
 */
#include "game/content/setup/GameFilesText.hpp"

#include "game/content/names/GameFilesCheck.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

std::string GameFilesText::Problems(const GameFilesReport& report, bool isInPlace)
{
    const std::vector<std::string> files = report.Problems();
    const auto isMissing = [&](const std::string& file) { return report.Files.at(file) == GameFileState::Missing; };
    if (files.size() == GameFolder::Required.size() && std::ranges::all_of(files, isMissing))
        return UiTemplates::Format(UiTemplates::BootNothingHere);

    std::vector<std::string> sentences;
    for (const std::string& file : files) {
        // The order of the cases matters: a missing file has the same text in place or not, and in
        // place an empty file is told like a damaged one.
        const std::string_view text = isMissing(file)                                 ? UiTemplates::BootMissing
                                      : isInPlace                                     ? UiTemplates::BootDamagedInPlace
                                      : report.Files.at(file) == GameFileState::Empty ? UiTemplates::BootEmpty
                                                                                      : UiTemplates::BootDamaged;
        sentences.push_back(UiTemplates::Format(text, {{"file", file}}));
    }
    const std::string landmark(GameFolder::Required[0]); // the hint names this file
    // The hint needs the first required file to be there, even if damaged, while another one is
    // missing.
    if (!isMissing(landmark) && std::ranges::any_of(files, isMissing))
        sentences.push_back(UiTemplates::Format(UiTemplates::BootMissingHint));
    return fmt::format("{}", fmt::join(sentences, " "));
}

} // namespace Quillmere
