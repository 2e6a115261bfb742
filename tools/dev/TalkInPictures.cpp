/*
 * Plays one dialogue in a hidden game and saves a picture of each page before answering it.
 * Answers are used up in order as pages offer buttons, and the dialogue is shown again while some
 * are left. The result tells whether the report of texts that don't fit is empty.
 */
#include "tools/dev/TalkInPictures.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Panel.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "tests/support/HeadlessGame.hpp"

namespace Quillmere::Tools {

namespace {

/// Answers the page that shows.
void GoOn(HeadlessGame& game, std::deque<std::string>& answers)
{
    // Only visible buttons directly inside one of these two boxes count as answers.
    const auto buttons = game.panel.Root().FindAll([](const Ui::Element& element) {
        const Ui::Element* const box = element.Parent();
        return box && (box->Name() == "OrvKeywordGrid" || box->Name() == "OrvDialogConfirmRow") &&
               element.Resolved().visibility == Ui::Visibility::Visible;
    });
    // Without a given answer the last button is picked, and a page without buttons gets a click
    // near the corner, which uses up no answer.
    Ui::ElementPtr picked = buttons.empty() ? nullptr : buttons.back();
    if (picked && !answers.empty()) {
        const auto named = std::ranges::find_if(buttons, [&](const Ui::ElementPtr& button) {
            return SameIgnoringCase(button->Find("caption")->Text(), answers.front());
        });
        if (named == buttons.end())
            throw Errors::NotFound(fmt::format("There is no answer \"{}\" here.", answers.front()));
        picked = *named;
        answers.pop_front();
    }
    game.hand.Move(picked ? picked->Bound().Centre() : Vec2{1, 1});
    game.hand.Press();
    game.hand.Release();
    // Takes the pointer off the button before the next picture.
    game.hand.Move({0, 0});
}

} // namespace

bool TalkInPictures(const std::string& gameFolder, int dialogue, std::deque<std::string> answers,
                    const PicturesWanted& wanted)
{
    GameOptions::Enhanced.Set(wanted.InDrawnLetters);
    HeadlessGame game({}, wanted.Width, wanted.Height, gameFolder);
    std::filesystem::create_directories(wanted.Folder);
    // An empty list of its own, so the opening can't use up the caller's answers.
    std::deque<std::string> none;
    const Task<> started = game.services.Get<IGameFlow>().StartNewGame(false);
    for (game.Play(0.5); !started.IsDone(); game.Play(0.5))
        GoOn(game, none); // skips the dialogue at the start
    started.Result();
    std::size_t left = 0;
    int pages = 0;
    do {
        // Remembered to see whether this showing used an answer. With two answers and one question
        // per showing, the dialogue runs twice; a showing that uses none ends the loop, which
        // would otherwise never stop.
        left = answers.size();
        const Task<int> talk = game.services.Get<IDialogManager>().ShowById(dialogue);
        game.Play(0.5);
        while (!talk.IsDone()) {
            // The number runs on through repeated showings, so later pages don't replace earlier
            // ones.
            const Path file = wanted.Folder / fmt::format("{:02}.png", ++pages);
            WriteFile(file, EncodePng(game.Picture()));
            GoOn(game, answers);
            game.Play(0.5);
        }
        talk.Result();
    } while (!answers.empty() && answers.size() < left);
    fmt::print("{} pictures in {}\n", pages, wanted.Folder.string());
    for (const TextOverflowReport::Entry& entry : TextOverflowReport::Entries())
        fmt::print("doesn't fit ({}): \"{}\": {}\n", entry.Kind, entry.Text, entry.Detail);
    return TextOverflowReport::Entries().empty();
}

} // namespace Quillmere::Tools
