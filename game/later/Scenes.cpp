#include "game/later/Later.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationService.hpp"
#include "game/locations/IPuzzleService.hpp"

namespace Quillmere {

namespace {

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
    Add<NoCamp, ICampMenu>(services);
    Add<NoPuzzles, IPuzzleService>(services);
    Add<NoLocationServices, ILocationService>(services);
}

} // namespace Quillmere
