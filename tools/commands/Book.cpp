#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/HiddenGame.hpp"

using namespace Quillmere;

namespace {
/// Turns the pages in the reader's stead.
struct Reader final : IInputLayerStack {
    Connection Push(ActionLayer layer) override
    {
        GoOn = layer.OnActivate;
        return {};
    }
    std::function<void()> GoOn;
};

void Play(double seconds)
{
    constexpr double step = 1 / 60.0;
    for (double played = 0; played < seconds; played += step)
        FrameLoop::Current().Frame(step);
}
} // namespace

COMMAND(Book, "book", "FOLDER NAME.BOK OUT [WIDTH HEIGHT [old]]",
        "draws all pages of a chapter's book and how they turn, in drawn or in old letters")
{
    if (arguments.size() < 3 || arguments.size() == 4 || arguments.size() > 6)
        throw Tools::WrongUse();
    const bool hasSize = arguments.size() > 3;
    const int width = hasSize ? ParseInt(arguments[3]) : 1600, height = hasSize ? ParseInt(arguments[4]) : 1200;
    GameOptions::SetEnhanced(true);
    GameOptions::SetFeature(EnhancedFeature::BookFont, arguments.size() < 6);
    const auto reader = std::make_shared<Reader>();
    Tools::HiddenGame game(arguments[0], [&](Services& s) { s.Put<IInputLayerStack>(reader); }, width, height);

    std::filesystem::create_directories(arguments[2]);
    const auto draw = [&](const std::string& file) {
        WriteFile(Path(arguments[2]) / file, EncodePng(game.services.Get<Renderer>().ReadScreen()));
        fmt::print("{}\n", file);
    };
    const Task<bool> reading = game.services.Get<IBookScreens>().ShowBookAsync(Upper(arguments[1]));
    Play(2);
    for (int page = 1; !reading.IsDone(); page++) {
        draw(fmt::format("{:02}.png", page));
        reader->GoOn();
        Play(0.12);
        if (!reading.IsDone())
            draw(fmt::format("{:02}-turns.png", page));
        Play(2);
    }
    return reading.Result() ? 0 : 1;
}
