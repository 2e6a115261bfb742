/*
 * Makes services on demand, keeps one object of each, and takes them through start and end. A
 * lookup goes from a key through `_byKey` to a registration, whose function makes the object at
 * first use. That function may look up further services, so those are finished first and stand
 * earlier in `_inOrder`. Build makes the services with entry points ahead of any request; Dispose
 * walks `_inOrder` backwards, so a service still has those it was made from.
 */
#include "engine/services/Services.hpp"

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

static std::string_view NameOf(const TypeInfo& key)
{
    return key.name.substr(0, key.name.size() - 1); // without the pointer's star
}

Services::Services() = default;

Services::~Services()
{
    ReportErrors([this] { Dispose(); });
}

auto Services::Register(Service service) -> Service&
{
    if (_isBuilt)
        throw Errors::InvalidOperation(
            fmt::format("The service {} comes too late: the others have been started.", NameOf(service.key)));
    Service& added = *_services.emplace_back(std::make_unique<Service>(std::move(service)));
    // The offers are emptied first, since Rename takes a service's present keys out of `_byKey`.
    // With a duplicate, it would otherwise erase the other service's entry instead of throwing.
    Rename(added, std::exchange(added.offers, {}));
    return added;
}

void Services::Rename(Service& service, std::vector<Offer> offers)
{
    for (const Offer& offer : service.offers)
        _byKey.erase(offer.key);
    service.offers.clear();
    for (const Offer& offer : offers) {
        if (!_byKey.emplace(offer.key, std::pair(&service, offer)).second)
            throw Errors::DuplicateKey(fmt::format("Two services are found as {}.", NameOf(*offer.key)));
        service.offers.push_back(offer);
    }
}

void Services::Withdraw(const TypeInfo& key)
{
    const auto found = _byKey.find(&key);
    if (found == _byKey.end())
        return;
    Service& service = *found->second.first;
    // `_inOrder` points to the registration of a made service, so dropping that here would leave
    // Dispose a dangling pointer.
    if (service.made)
        throw Errors::InvalidOperation(fmt::format("The service {} is in use already.", NameOf(key)));
    _byKey.erase(found);
    std::erase_if(service.offers, [&](const Offer& offer) { return offer.key == &key; });
    if (service.offers.empty())
        std::erase_if(_services, [&](const auto& other) { return other.get() == &service; });
}

auto Services::Make(Service& service) -> Made
{
    if (_hasEnded)
        throw Errors::InvalidOperation(
            fmt::format("The game ends, so the service {} isn't made any more.", NameOf(service.key)));
    _beingMade.push_back(&service);
    if (std::exchange(service.isBeingMade, true)) {
        std::string names;
        // If X needs A, A needs B and B needs A, `_beingMade` holds X, A, B, A. The search starts
        // the text at the first A, giving "A -> B -> A".
        for (auto other = std::ranges::find(_beingMade, &service); other != _beingMade.end(); ++other)
            names += fmt::format("{}{}", names.empty() ? "" : " -> ", NameOf((*other)->key));
        _beingMade.pop_back();
        throw Errors::InvalidOperation(fmt::format("These services need each other: {}.", names));
    }
    const auto end = [&] {
        _beingMade.pop_back();
        service.isBeingMade = false;
    };
    try {
        Made made = service.make(*this);
        end();
        return made;
    } catch (...) {
        end();
        throw;
    }
}

auto Services::MakeOnce(Service& service) -> Made&
{
    if (!service.made) {
        service.made = Make(service);
        _inOrder.push_back(&service);
    }
    return *service.made;
}

std::shared_ptr<void> Services::Shared(const TypeInfo& key)
{
    const auto found = _byKey.find(&key);
    if (found == _byKey.end())
        throw Errors::NotFound(fmt::format("There is no service {}.", NameOf(key)));
    const auto [service, offer] = found->second;
    const std::shared_ptr<void> object = MakeOnce(*service).object;
    if (service->made && service->made->isAlive && !service->made->isAlive())
        throw Errors::InvalidOperation(fmt::format("The service {} is destroyed.", NameOf(key)));
    // Owns the whole object but points to the base that was asked for. With several bases their
    // addresses can differ, and Get and Share cast this void pointer straight to that type.
    return {object, offer.from(object.get())};
}

void* Services::KeptOrNull(const TypeInfo& key)
{
    const auto found = _byKey.find(&key);
    if (found == _byKey.end())
        return nullptr;
    const auto& made = found->second.first->made;
    // A made service is refused only when its object is destroyed. One not made is refused once
    // the end has begun, so Find then gives null without an error in the log.
    if (made ? made->isAlive && !made->isAlive() : _hasEnded)
        return nullptr;
    try {
        return Shared(key).get();
    } catch (const std::exception& error) {
        Log("").Write(LogLevel::Error, fmt::format("The service {} could not be made: {}", NameOf(key), error.what()),
                      std::current_exception());
        return nullptr;
    }
}

std::vector<const TypeInfo*> Services::Keys() const
{
    std::vector<const TypeInfo*> keys;
    for (const auto& service : _services) {
        for (const Offer& offer : service->offers)
            keys.push_back(offer.key);
    }
    return keys;
}

void Services::Build()
{
    for (std::size_t i = 0; i < _onBuilt.size(); ++i) {
        // The copy keeps the function intact when it adds another and `_onBuilt` moves its
        // storage.
        const Handler<Services&> run = _onBuilt[i]; // may add other functions
        run(*this);
    }

    std::vector<const Made*> started;
    for (std::size_t i = 0; i < _services.size(); ++i) { // making a service may add others
        if (Service& service = *_services[i]; service.hasEntryPoint)
            ReportErrors([&] { started.push_back(&MakeOnce(service)); });
    }
    _isBuilt = true;
    // Those that fail here get neither Tick nor StartAsync, but Dispose still reaches them through
    // `_inOrder`.
    std::erase_if(started, [](const Made* made) {
        bool isReady = !made->initialize;
        ReportErrors([&] {
            if (!isReady)
                made->initialize->Initialize();
            isReady = true;
        });
        return !isReady;
    });
    for (const Made* made : started) {
        if (made->tick)
            _ticks.push_back(FrameLoop::Current().Each(FramePhase::Input, [made] {
                if (!made->isAlive || made->isAlive())
                    made->tick->Tick();
            }));
    }
    for (const Made* made : started) {
        if (made->start)
            ReportErrors([&] { Forget(made->start->StartAsync(FrameLoop::Current().Quitting()), Log("")); });
    }
}

void Services::Dispose()
{
    if (_hasEnded)
        return;
    FrameLoop::Current().EndFlows();
    _hasEnded = true;
    // The tick handlers point into the registrations' `made`, which the loop below resets.
    _ticks.clear();
    std::vector<Made> all; // kept until all are disposed, since Dispose may use other services
    while (!_inOrder.empty()) {
        Service& service = *_inOrder.back();
        _inOrder.pop_back();
        const Made& made = all.emplace_back(std::move(*service.made));
        // From here on, Find gives null for this service and Get throws, while those made before
        // it can still be found.
        service.made.reset();
        if (made.dispose && (!made.isAlive || made.isAlive()))
            ReportErrors([&] { made.dispose->Dispose(); });
    }
    Flows::ThrowAwayAll(); // flows that services began in Dispose
    for (Made& made : all) {
        if (made.destroy)
            made.destroy();
        // Releases each object in turn, as a vector doesn't promise the order in which it destroys
        // its elements.
        made = {};
    }
}

} // namespace Quillmere
