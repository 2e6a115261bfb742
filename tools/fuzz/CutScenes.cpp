#include "engine/base/BinaryReader.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/ResourceCache.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/SceneFrames.hpp"
#include "tools/fuzz/Fuzz.hpp"
#include "tools/fuzz/Records.hpp"

using namespace Quillmere;

/// Has a scene for each command.
static Data AllCommands()
{
    Stream stream = ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResourceStream("G_MISC.TTM");
    return BinaryReader(stream).Bytes(static_cast<std::uint64_t>(stream.Length()));
}

static void Play(std::span<const std::byte> data)
{
    Stream stream = Stream::Over(data);
    const auto animation = std::make_shared<const AnimationResource>(TtmExtractor::Extract("G_MISC.TTM", stream));

    Assets assets;
    assets.locators.push_back(std::make_shared<OrvResourceLocator>(SampleGame()));
    assets.providers.push_back(std::make_shared<OrvResourceProvider>(assets, SampleGame()));
    Services services;
    services.Put(std::make_shared<Ui::Panel>());
    services.Put<IResourceCache>(std::make_shared<ResourceCache>(assets));
    services.Put(std::make_shared<IMidiPlaybackManager>());
    services.Put(std::make_shared<IPageCurl>());
    services.Put(std::make_shared<IBookSpreadBackdrop>());
    const SceneFrames scene(services, animation, 160, 120);
    for (std::size_t frame = 0; frame < std::min<std::size_t>(animation->Frames.size(), 200); frame++) {
        FrameLoop::Current().Finish(scene.Frames->DrawAsync(frame, [] { return Task<>(); }));
        scene.State->Requests = {};
    }
}

void Fuzz::AddCutScenes()
{
    setenv("GALLIUM_DRIVER", "softpipe", 0); // compiles no code, which would add up over many games
    AllTargets().push_back({.name = "cut-scenes", .run = Play, .seeds = {AllCommands()}});
}
