/*
 * Opens a chapter's book in a headless game and draws it page by page, until the reading task is
 * done. The book pushes its input layer to Reader, which keeps the layer's callback, and the
 * command calls that to turn each page. The task's result becomes the exit status.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
/// Stands in for the reader, and turns the pages.
struct Reader final : IInputLayerStack {
    Connection Push(ActionLayer layer) override
    {
        // A new layer replaces the one before. GoOn is empty until the first Push, and calling it
        // then would throw.
        GoOn = layer.OnActivate;
        return {};
    }
    std::function<void()> GoOn;
};
} // namespace

COMMAND(Book, "book", "FOLDER NAME.BOK OUT [WIDTH HEIGHT [old]]",
        "draws all pages of a chapter's book and how they turn, in drawn or in old letters")
{
    if (arguments.size() < 3 || arguments.size() == 4 || arguments.size() > 6)
        throw Tools::WrongUse();
    const bool hasSize = arguments.size() > 3;
    const int width = hasSize ? ParseInt(arguments[3]) : 1600, height = hasSize ? ParseInt(arguments[4]) : 1200;
    GameOptions::Enhanced.Set(true);
    // Only the number of arguments counts: a sixth one, whatever it says, turns the drawn letters
    // off.
    EnhancedFeature::BookFont.Set(arguments.size() < 6);
    const auto reader = std::make_shared<Reader>();
    HeadlessGame game([&](Services& s) { s.Put<IInputLayerStack>(reader); }, width, height, arguments[0]);

    std::filesystem::create_directories(arguments[2]);
    const auto draw = [&](const std::string& file) {
        WriteFile(Path(arguments[2]) / file, EncodePng(game.Picture()));
        fmt::print("{}\n", file);
    };
    const Task<bool> reading = game.services.Get<IBookScreens>().ShowBookAsync(Upper(arguments[1]));
    game.Play(2);
    for (int page = 1; !reading.IsDone(); page++) {
        draw(fmt::format("{:02}.png", page));
        reader->GoOn();
        game.Play(0.12);
        // If this call to GoOn ended the reading, there is no turning page left to draw.
        if (!reading.IsDone())
            draw(fmt::format("{:02}-turns.png", page));
        game.Play(2);
    }
    return reading.Result() ? 0 : 1;
}
