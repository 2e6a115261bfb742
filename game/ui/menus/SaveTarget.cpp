#include "game/ui/menus/SaveTarget.hpp"

#include "engine/base/Text.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using Games = std::vector<SaveSlotInfo>;

bool Contains(const Games& games, const SaveSlotInfo& game)
{
    return std::ranges::find(games, game) != games.end();
}

/// "Soup (2)" is the second game of that name.
struct CountedName {
    std::string Name;
    int Number = 1;

    explicit CountedName(std::string name) : Name(std::move(name))
    {
        const std::size_t open = Name.rfind(" (");
        if (open == Name.npos || !Name.ends_with(')'))
            return;
        const std::string number = Name.substr(open + 2, Name.size() - open - 3);
        if (number.empty() || number.size() > 2 || number.find_first_not_of("0123456789") != number.npos)
            return;
        Number = ParseInt(number);
        Name.resize(open);
    }
    std::string Text() const { return Number == 1 ? Name : fmt::format("{} ({})", Name, Number); }
};

/// The name itself if no game has it, or else its next free number.
std::string FreeName(CountedName name, const Games& games)
{
    const auto isTaken = [&] {
        return std::ranges::find(games, SaveGameWriter::NameInLists(name.Text()), &SaveSlotInfo::DisplayName) !=
               games.end();
    };
    for (std::size_t tries = 0; tries < games.size() && isTaken(); tries++)
        name.Number++;
    return name.Text();
}

/// A name for players with pad or finger, who can't type.
std::string NameOfChapter(int chapter)
{
    return UiTemplates::Format(UiTemplates::SaveOfChapter, {{"chapter", chapter}});
}

/// Whether a game has the name of a chapter, in any language: the chapter's number stands in it.
bool IsNameOfChapter(const std::string& name, int chapter)
{
    std::string numbers = " " + name + " ";
    std::ranges::replace_if(numbers, [](char letter) { return letter < '0' || letter > '9'; }, ' ');
    return numbers.find(fmt::format(" {} ", chapter)) != std::string::npos ||
           name == SaveGameWriter::NameInLists(NameOfChapter(chapter)); // the number may be in words
}

} // namespace

std::optional<SaveSlotInfo> RunningGame(const std::string& folder, const Games& games, const GameSession& running)
{
    const auto& at = running.SavedAt();
    if (!at || at->Directory != folder || at->Slot == BookmarkSave::Slot)
        return {};
    const auto own = std::ranges::find(games, at->Slot, &SaveSlotInfo::SlotIndex);
    return own != games.end() && own->WrittenAt == at->WrittenAt ? std::optional(*own) : std::nullopt;
}

void SaveTarget::List(std::string folder, Games games, const GameSession& running)
{
    if (!_isTyped && folder != _folder)
        _typed.clear(); // a game was chosen since
    _isTyped = !_typed.empty();
    _folder = std::move(folder);
    _listed = std::move(games);
    _meant = RunningGame(_folder, _listed, running);

    // A game with the name of an earlier chapter isn't written over: the new chapter gets its own.
    const int chapter = running.Progress.Chapter;
    CountedName name(NameOfChapter(chapter));
    if (_meant && _meant->ChapterNumber != chapter) {
        const CountedName before(_meant->DisplayName);
        if (IsNameOfChapter(before.Name, _meant->ChapterNumber)) {
            name.Number = before.Number;
            _meant.reset();
        }
    }
    _offered = FreeName(std::move(name), _listed);
}

void SaveTarget::Choose(const SaveSlotInfo& game)
{
    const bool isBookmark = game.SlotIndex == BookmarkSave::Slot;
    _meant = isBookmark ? std::nullopt : std::optional(game);
    _isTyped = isBookmark && !_typed.empty();
}

void SaveTarget::Type(std::string name)
{
    _isTyped = false;
    _isTyped = name != Name(); // typing the same name changes nothing
    _typed = _isTyped ? std::move(name) : "";
}

auto SaveTarget::In(const Games& games) const -> Place
{
    const bool isThere = _meant && Contains(games, *_meant); // the player may have typed another folder's name
    if (!_isTyped)
        return isThere ? Place{_meant->SlotIndex, Name()} : Place{-1, FreeName(CountedName(Name()), games)};
    const std::string shown = SaveGameWriter::NameInLists(_typed);
    const bool isSpelledSo = _typed.find(shown) != _typed.npos; // false for "Sąd", which lists show as "Sad"
    const auto isNamed = [&](const SaveSlotInfo& game) {
        return isSpelledSo && game.DisplayName == shown && game.SlotIndex != BookmarkSave::Slot;
    };
    if (isThere && isNamed(*_meant))
        return {_meant->SlotIndex, _typed};
    const auto named = std::ranges::find_if(games, isNamed);
    return {named != games.end() ? named->SlotIndex : -1, _typed};
}

} // namespace Quillmere
