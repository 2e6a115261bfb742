#include "game/locations/LocationPicture.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/locations/GdsSceneRules.hpp"

namespace Quillmere {

Task<std::vector<std::string>> LocationPicture::TagsOf(std::shared_ptr<const GdsScene> scene, int script) const
{
    std::vector<std::string> tags;
    const auto scripts = co_await _resources->GetOrLoadAsync<const AnimatorResource>(scene->AnimationResource + ".ADS");
    if (!scripts)
        co_return tags;
    for (const int id : {scene->EntryAnimationTag, script}) {
        if (const auto tag = GdsSceneRules::AnimationTagFor(*scripts, id)) {
            tags.push_back(*tag);
        } else if (id > 0) {
            _logger.LogWarning("LocationScenePlayer: {Resource} has no script with id {Id}.", scripts->Id, id);
            if (id == script && scene == _scene)
                co_return {}; // the room keeps its picture
        }
    }
    co_return tags;
}

Task<bool> LocationPicture::ShowAsync(std::shared_ptr<const GdsScene> scene, int script)
{
    if (_scene == scene && (script < 1 || script == _script))
        co_return true;
    std::vector<std::string> tags = co_await TagsOf(scene, script);
    if (tags.empty() || _hasEnded)
        co_return false;

    CancelSource before = std::exchange(_shown, CancelSource());
    const auto isHeld = std::make_shared<bool>(false);
    const Task<bool> play = _cutscenes->PlayCutsceneTagsAsync({
        .Name = scene->AnimationResource,
        .Tags = std::move(tags),
        .Backdrop = "DIALOG.SCX",
        .HoldUntil = _shown.Token(),
        .OnHeld = [isHeld] { *isHeld = true; },
    });
    Forget(play, _logger);
    co_await Until([=] { return *isHeld || play.IsDone(); });
    before.Cancel();
    _scene = *isHeld ? scene : nullptr;
    _script = script;
    co_return *isHeld;
}

void LocationPicture::End()
{
    _hasEnded = true;
    _shown.Cancel();
}

} // namespace Quillmere
