/*
 * Answers requests for the camp and for location services by passing a phrase to
 * Later::StillToCome and returning a default-constructed task. ComposeScenes registers both
 * classes under their interfaces, so callers need not know them.
 */
#include "game/later/Later.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationService.hpp"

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
    Add<NoLocationServices, ILocationService>(services);
}

} // namespace Quillmere
