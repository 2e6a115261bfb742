#include "engine/services/Services.hpp"

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

Services::Services() = default;

Services::~Services()
{
    Dispose();
}

auto Services::Register(Service service) -> Service&
{
    Service& added = *_services.emplace_back(std::make_unique<Service>(std::move(service)));
    Rename(added, std::exchange(added.offers, {}));
    return added;
}

void Services::Rename(Service& service, std::vector<Offer> offers)
{
    for (const Offer& offer : service.offers)
        _byType.erase(offer.type);
    service.offers.clear();
    for (const Offer& offer : offers) {
        if (!_byType.emplace(offer.type, std::pair(&service, offer)).second)
            throw Errors::DuplicateKey(fmt::format("Two services are found as {}.", offer.type->name));
        service.offers.push_back(offer);
    }
}

void Services::Withdraw(const TypeInfo& type)
{
    const auto found = _byType.find(&type);
    if (found == _byType.end())
        return;
    Service& service = *found->second.first;
    if (service.made)
        throw Errors::InvalidOperation(fmt::format("The service {} is in use already.", type.name));
    _byType.erase(found);
    std::erase_if(service.offers, [&](const Offer& offer) { return offer.type == &type; });
    if (service.offers.empty())
        std::erase_if(_services, [&](const auto& other) { return other.get() == &service; });
}

auto Services::Make(Service& service) -> Made
{
    _beingMade.push_back(&service);
    if (std::exchange(service.isBeingMade, true)) {
        std::string names;
        for (auto other = std::ranges::find(_beingMade, &service); other != _beingMade.end(); ++other)
            names += fmt::format("{}{}", names.empty() ? "" : " -> ", (*other)->type.name);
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

std::shared_ptr<void> Services::Shared(const TypeInfo& type)
{
    const auto found = _byType.find(&type);
    if (found == _byType.end())
        throw Errors::NotFound(fmt::format("There is no service {}.", type.name));
    const auto [service, offer] = found->second;
    const std::shared_ptr<void> object = service->perUse ? Make(*service).object : MakeOnce(*service).object;
    if (service->made && service->made->isAlive && !service->made->isAlive())
        throw Errors::InvalidOperation(fmt::format("The service {} is destroyed.", type.name));
    return {object, offer.from(object.get())};
}

void* Services::Kept(const TypeInfo& type)
{
    const auto found = _byType.find(&type);
    if (found != _byType.end() && found->second.first->perUse)
        throw Errors::InvalidOperation(
            fmt::format("Each user of {} gets a new one, and has to keep it: call Share.", type.name));
    return Shared(type).get();
}

void* Services::KeptOrNull(const TypeInfo& type)
{
    const auto found = _byType.find(&type);
    if (found == _byType.end())
        return nullptr;
    if (const auto& made = found->second.first->made; made && made->isAlive && !made->isAlive())
        return nullptr;
    try {
        return Kept(type);
    } catch (const std::exception& error) {
        Log("").Write(LogLevel::Error, fmt::format("The service {} could not be made: {}", type.name, error.what()),
                      std::current_exception());
        return nullptr;
    }
}

std::vector<const TypeInfo*> Services::Types() const
{
    std::vector<const TypeInfo*> types;
    for (const auto& service : _services) {
        for (const Offer& offer : service->offers)
            types.push_back(offer.type);
    }
    return types;
}

void Services::Build()
{
    for (const auto& run : std::exchange(_onBuilt, {}))
        run(*this);

    std::vector<Made*> started;
    for (const auto& service : _services) {
        if (service->hasEntryPoint)
            started.push_back(&MakeOnce(*service));
    }
    for (const Made* made : started) {
        if (made->initialize)
            made->initialize->Initialize();
    }
    for (const Made* made : started) {
        if (made->tick)
            _ticks.push_back(FrameLoop::Current().Each(FramePhase::Input, [made] {
                if (!made->isAlive || made->isAlive())
                    made->tick->Tick();
            }));
    }
    for (const Made* made : started) {
        if (made->start)
            Forget(made->start->StartAsync(_played.Token()), Log(""));
    }
}

void Services::Dispose()
{
    _played.Cancel();
    _ticks.clear();
    while (!_inOrder.empty()) {
        Service& service = *_inOrder.back();
        _inOrder.pop_back();
        const Made made = std::move(*service.made);
        service.made.reset();
        try {
            if (made.dispose && (!made.isAlive || made.isAlive()))
                made.dispose->Dispose();
        } catch (...) {
            ReportLostError(Log(""), std::current_exception());
        }
        if (made.destroy)
            made.destroy();
    }
}

} // namespace Quillmere
