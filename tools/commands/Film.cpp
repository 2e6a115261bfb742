/*
 * Writes the frames of a cut-scene as numbered pictures and prints a line about each. The command
 * picks a script from an animator record, the script processor names one scene after another, and
 * Film walks through the frames of those that are shown. Drawing a frame leaves requests for
 * sounds and words in the scene's state; they are taken out, described and, for words, carried out
 * before the screen is read.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/cutscenes/ScriptProcessor.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SceneFrames.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
template <class T>
std::shared_ptr<const T> Load(Services& services, const std::string& key)
{
    // A missing resource ends in an error here, so callers can use the pointer without a test.
    const auto resource = services.Get<IResourceProviderService>().Load<const T>(key);
    return resource ? resource : throw Errors::NotFound("There is no " + key);
}

std::string Describe(const CutsceneDialogRequest& request)
{
    // The book is looked at first, so a request with both a book and an entry is described by its
    // book alone.
    if (!request.Book.empty())
        return "  book " + request.Book;
    return request.Entry ? fmt::format("  \"{}\"{}", request.Entry->Text, request.WaitForInput ? " (waits)" : "")
                         : "  the words go";
}

// Both parameters are taken by value, so the coroutine still owns them after it is suspended at
// co_await.
Task<> Show(std::shared_ptr<IDialogManager> dialogs, CutsceneDialogRequest request)
{
    if (!request.Entry)
        dialogs->ClearDialog();
    else {
        // DisplayEntry is given only the entry, so the palette has to be active before it.
        dialogs->SetActivePalette(request.Palette);
        co_await dialogs->DisplayEntry(request.Entry);
    }
}

/// Draws the frames of an animation, one after the other and without their waits.
class Film {
public:
    Film(Services& services, const std::string& animation, int width, int height, Path folder)
        : _services(services), _folder(std::move(folder)),
          _scene(services, Load<AnimationResource>(services, animation), width, height)
    {
    }

    void Play(int scene)
    {
        constexpr int longest = 1000; // frames; some scenes never end
        int played = 0;
        // The count starts anew for each scene, so a scene without an end gives 1000 pictures and
        // the next one still gets its turn.
        for (auto frame = _scene.Frames->FirstOf(scene); frame && played < longest;
             frame = _scene.Frames->Next(), played++)
            Draw(scene, *frame);
        // Words from the last frame would otherwise still be up when the next scene starts.
        _services.Get<IDialogManager>().ClearDialog();
    }

private:
    void Draw(int scene, std::size_t frame)
    {
        std::string asked;
        FrameLoop& loop = FrameLoop::Current();
        loop.Finish(_scene.Frames->DrawAsync(frame, [&]() -> Task<> {
            // The exchange empties the list while taking it, so a sound is reported with one frame
            // only and not again with the next.
            for (const auto& sound : std::exchange(_scene.State->Requests.Audio, {}))
                asked += fmt::format("  sound {} ({})", sound->Id, sound->Name);
            // The loop runs over its own list, so requests that arrive during the co_await can't
            // disturb it.
            for (const auto& request : std::exchange(_scene.State->Requests.Dialogs, {})) {
                asked += Describe(request);
                co_await Show(_services.Share<IDialogManager>(), request);
            }
        }));
        // The loop advances by the same step for each frame; how long the frame would really hold
        // is only printed.
        loop.Frame(0.1);
        const double ticks = CutsceneTiming::FrameHoldSeconds(_scene.State->FramesDuration) / GameTick::SecondsPerTick;
        // The number goes up here and is used again for the file below, so the line and its
        // picture agree. It belongs to the film and runs on from scene to scene, starting with
        // 0001.png.
        fmt::print("{:04}.png  scene {}  {:.0f} ticks{}\n", ++_drawn, scene, ticks, asked);
        WriteFile(_folder / fmt::format("{:04}.png", _drawn), EncodePng(_services.Get<Renderer>().ReadScreen()));
    }

    // Only a reference, so the services must outlive the film; the command declares the game first
    // for that.
    Services& _services;
    const Path _folder;
    SceneFrames _scene;
    int _drawn = 0;
};
} // namespace

COMMAND(Film, "film", "FOLDER NAME OUT [SCRIPT [CHAPTER [WIDTH HEIGHT]]]",
        "draws each frame of a cut-scene, and says how long it shows, what sounds and what is said")
{
    // Six arguments would be a width without a height. Refusing them lets the code below read both
    // as soon as there are more than five.
    if (arguments.size() < 3 || arguments.size() == 6 || arguments.size() > 7)
        throw Tools::WrongUse();
    const int chapter = arguments.size() > 4 ? ParseInt(arguments[4]) : 1;
    const bool hasSize = arguments.size() > 5;
    const int width = hasSize ? ParseInt(arguments[5]) : 1600, height = hasSize ? ParseInt(arguments[6]) : 1200;
    HeadlessGame game({}, width, height, arguments[0]);
    const auto animator = Load<AnimatorResource>(game.services, Upper(arguments[1]) + ".ADS");
    // A script goes by its tag in any case, or by its number as plainly written: 7 finds the
    // seventh id, 07 doesn't. Without SCRIPT the first one is taken, and an empty list gives
    // end(), which the test below catches.
    const auto script = arguments.size() > 3
                            ? std::ranges::find_if(animator->Animations,
                                                   [&](const auto& known) {
                                                       return SameIgnoringCase(known.Tag, arguments[3]) ||
                                                              std::to_string(known.Id) == arguments[3];
                                                   })
                            : animator->Animations.begin();
    if (script == animator->Animations.end() || animator->ResourceFiles.empty())
        throw Errors::NotFound(fmt::format("{} has no such script.", arguments[1]));

    std::filesystem::create_directories(arguments[2]);
    Film film(game.services, animator->ResourceFiles.front().Name, width, height, arguments[2]);
    ScriptProcessor scenes(script->Script, chapter);
    std::set<int> played;
    while (const auto scene = scenes.Next(played)) {
        if (scenes.IsShown(*scene))
            film.Play(*scene);
        // Hidden scenes count as played too, since Next chooses by this set.
        played.insert(*scene);
    }
    return 0;
}
