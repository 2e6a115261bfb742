#include "game/cutscenes/CutscenePresenter.hpp"

#include "engine/base/Text.hpp"
#include "engine/platform/IWindow.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/CutSceneView.hpp"
#include "game/cutscenes/CutsceneScreen.hpp"
#include "game/cutscenes/ScriptProcessor.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"

namespace Quillmere {

namespace {
/// Returns false when the player was left. That cancels `play`, but not the caller.
Task<bool> ToItsEnd(std::shared_ptr<CutscenePlayer> player, std::function<Task<>()> play)
{
    const Task<> run = play();
    co_await run.Ended();
    if (run.Status() == TaskStatus::Cancelled && player->IsLeft())
        co_return false;
    co_await run;
    co_return true;
}
} // namespace

CutscenePresenter::CutscenePresenter(Needs needs) : _needs(std::move(needs)), _view(std::make_shared<CutsceneScreen>())
{
}

auto CutscenePresenter::Begin(const std::string& name, CutscenePlayer::Kind kind, std::string_view caller) -> Cutscene
{
    auto animator = _needs.Resources->Load<const AnimatorResource>(name + ".ADS");
    std::shared_ptr<const AnimationResource> animation;
    if (!animator || animator->ResourceFiles.empty()) {
        _logger.LogError("Failed to load animator resource for cutscene {CutsceneName}", name);
    } else {
        const std::string file = animator->ResourceFiles.front().Name;
        animation = _needs.Resources->Load<const AnimationResource>(file);
        if (!animation)
            _logger.LogError("Failed to load animation resource {FileName}", file);
    }
    if (!animation && kind != CutscenePlayer::Kind::Held) {
        _logger.LogError("{Caller}: LoadCutsceneResource returned null for '{CutsceneName}'. Aborting.", caller, name);
        return {};
    }
    if (!animator)
        animator = std::make_shared<const AnimatorResource>();
    if (!animation)
        animation = std::make_shared<const AnimationResource>();
    _logger.LogDebug("{Caller}: Cutscene '{CutsceneName}' loaded successfully.", caller, name);
    const auto palette = _needs.Resources->Load<const PaletteResource>("OPTIONS.PAL");
    const auto state = std::make_shared<CutsceneState>(
        CutsceneState::Needs{
            .View = std::make_shared<CutSceneView>(*_needs.Panel, _needs.Window->Width(), _needs.Window->Height()),
            .Resources = _needs.Resources,
            .Music = _needs.Play.Music,
            .Pages = _needs.Play.Pages,
            .Backdrop = _needs.Backdrop,
        },
        PaletteColors::ToEngineColors(palette ? palette->Colors : PaletteResource().Colors));
    const auto player = std::make_shared<CutscenePlayer>(_needs.Play, kind, animation, state);
    if (const auto previous = std::exchange(_latest, player).lock())
        previous->Next = player;
    _logger.LogDebug("{Caller}: state and player ready; pre-processing frames.", caller);
    return {animator, player};
}

Task<bool> CutscenePresenter::PlayCutsceneAsync(std::string name, bool attractMode)
{
    using enum CutscenePlayer::Kind;
    constexpr std::size_t first = 0;
    _logger.LogDebug("PlayCutsceneAsync: Loading cutscene '{CutsceneName}' with animation number {AnimationNumber}.",
                     name, first);
    const Cutscene cutscene = Begin(name, attractMode ? Attract : Whole, "PlayCutsceneAsync");
    if (!cutscene.Player || cutscene.Scripts->Animations.empty())
        co_return false;
    _logger.LogDebug("PlayCutsceneAsync: AnimatorScript for animation number {AnimationNumber} obtained.", first);
    const bool isWhole = co_await ToItsEnd(cutscene.Player, [&] {
        return PlayScriptAsync(cutscene.Player, cutscene.Scripts->Animations[first].Script,
                               std::make_shared<std::set<int>>(), false);
    });
    co_return isWhole || !attractMode;
}

Task<> CutscenePresenter::PlayScriptAsync(std::shared_ptr<CutscenePlayer> player, std::string script,
                                          std::shared_ptr<std::set<int>> played, bool isByTag) const
{
    const Logger steps = isByTag ? Logger() : _logger;
    steps.LogDebug("PlayCutsceneAsync: Processing script with ScriptProcessor.");
    ScriptProcessor scenes(script, _needs.Session->IsActive() ? _needs.Session->Progress.Chapter : 1);
    steps.LogDebug("PlayCutsceneAsync: ScriptProcessor finished. Starting command execution loop.");
    while (const auto scene = scenes.Next(*played)) {
        steps.LogDebug("PlayCutsceneAsync: Executing command: Action={Action}, SceneNumber={SceneNumber}.",
                       scenes.Action(), *scene);
        if (scenes.IsShown(*scene)) {
            const auto first = player->FirstOf(*scene);
            if (!first) {
                _logger.LogError(
                    isByTag ? "PlayCutsceneTagsAsync: SceneNumber {SceneNumber} not found in frame tags. Skipping."
                            : "PlayCutsceneAsync: SceneNumber {SceneNumber} not found in tags. Skipping command.",
                    *scene);
                continue;
            }
            co_await PlaySceneAsync(player, *scene, *first, steps);
        }
        played->insert(*scene);
    }
    steps.LogDebug("PlayCutsceneAsync: Command execution loop finished.");
}

Task<> CutscenePresenter::PlaySceneAsync(std::shared_ptr<CutscenePlayer> player, int scene, std::size_t first,
                                         Logger steps) const
{
    steps.LogDebug("PlayCutsceneAsync: Start frame for scene {SceneNumber} is {StartFrame}.", scene, first);
    steps.LogDebug("PlayCutsceneAsync: Calling player.PlayCutScene for scene {SceneNumber} from frame {StartFrame}.",
                   scene, first);
    constexpr std::string_view returned =
        "PlayCutsceneAsync: player.PlayCutScene for scene {SceneNumber} returned {NotCancelled}.";
    try {
        co_await player->PlaySceneAsync(first);
    } catch (const Errors::Cancelled&) {
        steps.LogDebug(returned, scene, false);
        steps.LogInformation(
            "PlayCutsceneAsync: Cutscene playback cancelled for scene {SceneNumber}. Exiting playback loop.", scene);
        throw;
    }
    steps.LogDebug(returned, scene, true);
}

Task<bool> CutscenePresenter::PlayCutsceneTagsAsync(CutsceneTags play)
{
    using enum CutscenePlayer::Kind;
    const Cutscene cutscene = Begin(play.Name, play.HoldUntil ? Held : Whole, "PlayCutsceneTagsAsync");
    if (!cutscene.Player)
        co_return false;
    if (!play.Backdrop.empty() && !cutscene.Player->State().ShowScreen(play.Backdrop))
        _logger.LogError("Backdrop {Backdrop} did not load.", play.Backdrop);
    const auto played = std::make_shared<std::set<int>>();
    const auto run = [&](std::vector<std::string> tags) -> Task<> {
        for (const std::string& tag : tags) {
            const auto& scripts = cutscene.Scripts->Animations;
            const auto script = std::ranges::find_if(
                scripts, [&](const AnimatorScript& known) { return SameIgnoringCase(known.Tag, tag); });
            if (script != scripts.end())
                co_await PlayScriptAsync(cutscene.Player, script->Script, played, true);
            else
                _logger.LogError("PlayCutsceneTagsAsync: ADS tag '{Tag}' not found in '{CutsceneName}'. Skipping.", tag,
                                 play.Name);
        }
    };
    co_await ToItsEnd(cutscene.Player, [&] { return cutscene.Player->PlayTagsAsync(play, run); });
    co_return true;
}

std::optional<SlotPicture> CutscenePresenter::TryGetSlotResources(int slot) const
{
    const auto player = _latest.lock();
    const std::string image = player ? player->State().Pictures.FileIn(slot) : "";
    return image.empty() ? std::nullopt : std::optional(SlotPicture{image, player->State().PaletteFiles[slot]});
}

void CutscenePresenter::Cancel()
{
    if (const auto player = _latest.lock())
        player->Cancel();
}

} // namespace Quillmere
