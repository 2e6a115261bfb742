/*
 * Reads arbitrary bytes as an animation and draws its frames in a scene that has only placeholder
 * services behind it. Play builds everything anew for each input, so nothing in the scene carries
 * over from one input to the next. AddCutScenes adds Play to the target list, with the animations
 * it is given as seeds.
 */
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/records/ImageSet.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "tests/support/SceneFrames.hpp"
#include "tools/fuzz/Fuzz.hpp"
#include "tools/fuzz/Records.hpp"

using namespace Quillmere;

namespace {
/// Returns something for every file: a small picture, a set of eight, grey colours. Sounds and dialogues are missing.
class AnyFile final : public IResourceProviderService {
protected:
    std::shared_ptr<void> Get(const std::string&, const TypeInfo& type) override
    {
        // Stays null for a type that no branch below names, and the caller then gets that null as
        // the answer.
        std::shared_ptr<void> file;
        if (type == TypeOf<PaletteResource>())
            file = std::make_shared<PaletteResource>();
        else if (type == TypeOf<ImageSet>())
            file = std::make_shared<ImageSet>(ImageSet{.Images = std::vector<BmImage>(8)});
        else if (type == TypeOf<IndexedTexture>())
            file = std::make_shared<IndexedTexture>(
                std::make_shared<Texture>("any", Image{9, 7, std::vector<Pixel>(63, {200, 0, 0, 255})}),
                Vec2{0.1f, 0.2f});
        return file;
    }
};

void Play(std::span<const std::byte> data)
{
    // Bounds the work for one input, however many frames the data declares: of 500 frames, those
    // from 0 to 199 are drawn.
    constexpr std::size_t mostFrames = 200;
    Stream stream = Stream::Over(data);
    const auto animation = std::make_shared<const AnimationResource>(TtmExtractor::Extract("G_MISC.TTM", stream));

    Services services;
    services.Put(std::make_shared<Ui::Panel>());
    services.Put<IResourceProviderService>(std::make_shared<AnyFile>());
    services.Put(std::make_shared<IMidiPlaybackManager>());
    services.Put(std::make_shared<IPageCurl>());
    services.Put(std::make_shared<IBookSpreadBackdrop>());
    const SceneFrames scene(services, animation, 160, 120);
    for (std::size_t frame = 0; frame < std::min(animation->Frames.size(), mostFrames); frame++) {
        FrameLoop::Current().Finish(scene.Frames->DrawAsync(frame, [] { return Task<>(); }));
        // Drops what the frame has requested, so that the next one starts with an empty set.
        scene.State->Requests = {};
    }
}
} // namespace

void Fuzz::AddCutScenes(std::vector<Data> animations)
{
    // The 0 keeps a value that the environment already has.
    setenv("GALLIUM_DRIVER", "softpipe", 0); // a driver that compiles no code, which would add up over many games
    AllTargets().push_back({.name = "cut-scenes", .run = Play, .seeds = std::move(animations)});
}
