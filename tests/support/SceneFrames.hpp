/*
 * Builds a cut-scene's view, state and frame processor from the given services and makes the view
 * visible, so that a test can step through the animation itself. The view goes into the state, and
 * the state into the processor, so what a frame does can be looked up in either of the first two.
 */
#pragma once

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/cutscenes/CutSceneView.hpp"
#include "game/cutscenes/CutsceneFrameProcessor.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

/// The frames of an animation, to be drawn by hand and without their waits.
struct SceneFrames {
    // The first colours come from OPTIONS.PAL, so the resources among the services must have that
    // file, whatever the animation is.
    SceneFrames(Services& services, std::shared_ptr<const AnimationResource> animation, int width, int height)
        : View(std::make_shared<CutSceneView>(services.Get<Ui::Panel>(), width, height)),
          State(std::make_shared<CutsceneState>(
              CutsceneState::Needs{
                  .View = View,
                  .Resources = services.Share<IResourceProviderService>(),
                  .Music = services.Share<IMidiPlaybackManager>(),
                  .Pages = services.Share<IPageCurl>(),
                  .Backdrop = services.Share<IBookSpreadBackdrop>(),
              },
              PaletteColors::ToEngineColors(
                  services.Get<IResourceProviderService>().Load<const PaletteResource>("OPTIONS.PAL")->Colors))),
          Frames(std::make_shared<CutsceneFrameProcessor>(std::move(animation), State))
    {
        State->IsHurried = true;
        View->Show();
    }

    // Members are initialised in the order of their declaration, so View must stay above State and
    // State above Frames.
    const std::shared_ptr<CutSceneView> View;
    const std::shared_ptr<CutsceneState> State;
    const std::shared_ptr<CutsceneFrameProcessor> Frames;
};

} // namespace Quillmere
