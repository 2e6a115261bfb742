#include "game/later/Later.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/ILocationService.hpp"
#include "game/locations/IPuzzleService.hpp"

namespace Quillmere {

namespace {

class NoPlaces final : public ILocationScenePlayer {
public:
    Task<> RunAsync(int scene, int letter, std::function<void()> leaving) override
    {
        Later::StillToCome(fmt::format("Place {}{}", scene, static_cast<char>('A' + letter - 1)));
        if (leaving)
            leaving();
        return {};
    }
    void Abandon() override {}
    bool IsOpen() const override { return false; }
    bool IsRaisedOver() const override { return false; }
    Task<> RevealAsync() override { return {}; }
    void Cover() override {}
};

class NoCamp final : public ICampMenu {
public:
    Task<> OpenAsync() override
    {
        Later::StillToCome("The camp");
        return {};
    }
};

class NoPuzzles final : public IPuzzleService {
public:
    Task<bool> RunAsync(int puzzle, std::function<Task<>()>) override
    {
        Later::StillToCome(fmt::format("Riddle {}", puzzle));
        return Start([] { return false; });
    }
};

class NoLocationServices final : public ILocationService {
public:
    Task<> RunAsync(std::shared_ptr<ILocationPlace>) override
    {
        Later::StillToCome("What this place offers");
        return {};
    }
};

} // namespace

void Later::ComposeScenes(Services& services)
{
    Add<NoPlaces, ILocationScenePlayer>(services);
    Add<NoCamp, ICampMenu>(services);
    Add<NoPuzzles, IPuzzleService>(services);
    Add<NoLocationServices, ILocationService>(services);
}

} // namespace Quillmere
