/*
 * Swaps one room's animation for the next without a gap. ShowAsync turns script numbers into tags,
 * starts the new cutscene as a flow of its own, waits until that gives way or ends, and only then
 * cancels the token that held the previous picture. End releases the current picture and bars
 * later ones.
 */
#include "game/locations/LocationPicture.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/locations/GdsSceneRules.hpp"

namespace Quillmere {

std::vector<std::string> LocationPicture::TagsOf(const AnimatorResource* scripts, int script) const
{
    if (!scripts || script < 1)
        return {};
    if (const auto tag = GdsSceneRules::AnimationTagFor(*scripts, script))
        return {*tag};
    _logger.LogWarning("LocationScenePlayer: {Resource} has no script with id {Id}.", scripts->Id, script);
    return {};
}

Task<bool> LocationPicture::ShowAsync(std::shared_ptr<const GdsScene> scene, int script,
                                      CutsceneTags::Interruption interrupt)
{
    const bool isHere = _scene == scene;
    if (isHere && script == _script)
        co_return true;
    const auto scripts = _resources->Load<const AnimatorResource>(scene->AnimationResource + ".ADS");
    const bool isWayIn = script == scene->EntryAnimationTag && script == scene->IdleAnimationTag; // plays only once
    const auto wayIn = TagsOf(scripts.get(), scene->EntryAnimationTag);
    const auto asked = TagsOf(scripts.get(), isWayIn ? 0 : script);
    // Missing scripts are no refusal: the picture then plays without tags. With scripts loaded, a
    // room already shown refuses an unknown number above 0, and a new room refuses only when
    // neither its way in nor the script asked for is found.
    const bool hasNone = scripts && asked.empty() && (isHere ? script > 0 && !isWayIn : wayIn.empty());
    if (hasNone || _hasEnded)
        co_return false;

    CancelSource before = std::exchange(_shown, CancelSource());
    // Shared, because the cutscene runs on its own and its callback may outlive this flow.
    const auto hasGivenWay = std::make_shared<bool>(false);
    CutsceneTags tags{
        .Name = scene->AnimationResource,
        .Backdrop = "DIALOG.SCX",
        .HoldUntil = _shown.Token(),
        .OnGivenWay = [hasGivenWay] { *hasGivenWay = true; },
        .Interrupt = std::move(interrupt),
    };
    // With entry 1 and idle 2, asking a new room for script 3 puts both 1 and 3 in Tags, while
    // asking for 2 puts 1 in Tags and 2 in Life.
    auto& last = script == scene->IdleAnimationTag ? tags.Life : tags.Tags;
    if (isHere)
        tags.Seen = wayIn;
    else if (script == scene->EntryAnimationTag)
        last = wayIn;
    else
        tags.Tags = wayIn;
    std::ranges::copy(asked, std::back_inserter(last));
    const Task<bool> play = _cutscenes->PlayCutsceneTagsAsync(std::move(tags));
    Forget(play, _logger);
    co_await Until([=] { return *hasGivenWay || play.IsDone(); });
    before.Cancel();
    _scene = scene;
    _script = script;
    co_return true;
}

void LocationPicture::End()
{
    _hasEnded = true;
    _shown.Cancel();
}

} // namespace Quillmere
