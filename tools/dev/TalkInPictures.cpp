#include "tools/dev/TalkInPictures.hpp"

#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "tools/dev/HiddenGame.hpp"

namespace Quillmere::Tools {

namespace {

void Play(double seconds)
{
    constexpr double step = 0.05;
    for (double played = 0; played < seconds; played += step)
        FrameLoop::Current().Frame(step);
}

class Player {
public:
    explicit Player(Services& services) : _panel(services.Get<Ui::Panel>()), _devices(services.Get<Devices>()) {}

    void Click(Vec2 place)
    {
        _devices.Feed({.kind = DeviceEvent::Move, .value = _panel.ToScreen(place)});
        for (const bool down : {true, false}) {
            _devices.Feed({.kind = DeviceEvent::Button, .down = down});
            Play(0.05);
        }
        _devices.Feed({.kind = DeviceEvent::Move});
    }

    /// Goes on with the page that shows.
    void GoOn(std::deque<std::string>& answers)
    {
        const auto buttons = _panel.Root().FindAll([](const Ui::Element& element) {
            const Ui::Element* const box = element.Parent();
            return box && (box->Name() == "OrvKeywordGrid" || box->Name() == "OrvDialogConfirmRow") &&
                   element.Resolved().visibility == Ui::Visibility::Visible;
        });
        if (buttons.empty())
            return Click({1, 1});
        Ui::ElementPtr picked = buttons.back();
        if (!answers.empty()) {
            const auto named = std::ranges::find_if(buttons, [&](const Ui::ElementPtr& button) {
                return SameIgnoringCase(button->Find("caption")->Text(), answers.front());
            });
            if (named == buttons.end())
                throw Errors::NotFound(fmt::format("There is no answer \"{}\" here.", answers.front()));
            picked = *named;
            answers.pop_front();
        }
        Click(picked->Bound().Centre());
    }

private:
    Ui::Panel& _panel;
    Devices& _devices;
};

} // namespace

bool TalkInPictures(const std::string& gameFolder, int dialogue, std::deque<std::string> answers,
                    const PicturesWanted& wanted)
{
    GameOptions::SetEnhanced(wanted.InDrawnLetters);
    HiddenGame game(gameFolder, {}, wanted.Width, wanted.Height);
    std::filesystem::create_directories(wanted.Folder);
    Player player(game.services);
    std::deque<std::string> none;
    const Task<> started = game.services.Get<IGameFlow>().StartNewGame(false);
    for (Play(0.5); !started.IsDone(); Play(0.5))
        player.GoOn(none); // past the words at its start
    started.Result();
    std::size_t left = 0;
    int pages = 0;
    do {
        left = answers.size();
        const Task<int> talk = game.services.Get<IDialogManager>().ShowById(dialogue);
        Play(0.5);
        while (!talk.IsDone()) {
            const Path file = wanted.Folder / fmt::format("{:02}.png", ++pages);
            WriteFile(file, EncodePng(game.services.Get<Renderer>().ReadScreen()));
            player.GoOn(answers);
            Play(0.5);
        }
        talk.Result();
    } while (!answers.empty() && answers.size() < left);
    fmt::print("{} pictures in {}\n", pages, wanted.Folder.string());
    for (const TextOverflowReport::Entry& entry : TextOverflowReport::Entries())
        fmt::print("doesn't fit ({}): \"{}\": {}\n", entry.Kind, entry.Text, entry.Detail);
    return TextOverflowReport::Entries().empty();
}

} // namespace Quillmere::Tools
