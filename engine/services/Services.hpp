#pragma once

#include <boost/pfr/core.hpp>

#include "engine/base/Records.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/services/EntryPoints.hpp"

namespace Quillmere {

/// Keeps one object of each service, and finds it by its type. Each is registered with the services that its
/// constructor takes:
///
///     services.Single<ScreenFade, Ui::Panel, Renderer>().As<IScreenFade>();
///
/// A service is made when it is first needed; the order of registration means nothing. When two need each other, one of
/// them takes a function that fetches the other later.
///
/// A class that needs many services lists them in a record `Needs`, which `Fill` fills:
///
///     services.Single<CursorManager>().As<ICursorManager>();
class Services {
    struct Service;

public:
    /// Says under which types a service is found, in place of its own. Name its own type too to have both.
    template <class T>
    class Added {
    public:
        template <class... Types>
        Added& As()
        {
            _services.Rename(_service, {Offer::Of<T, Types>()...});
            return *this;
        }

    private:
        friend class Services;
        Added(Services& services, Service& service) : _services(services), _service(service) {}

        Services& _services;
        Service& _service;
    };

    Services();
    Services(const Services&) = delete;
    Services& operator=(const Services&) = delete;
    ~Services();

    /// Registers a service by the function that makes it. All users share one object.
    template <class T>
    Added<T> Single(std::function<std::shared_ptr<T>(Services&)> make)
    {
        return Add<T>([make = std::move(make)](Services& services) { return Made::Of(make(services)); });
    }

    /// Makes the object from its `Needs`, if the class has such a record, else from `Parts`.
    template <class T, class... Parts>
    Added<T> Single()
    {
        return Single<T>([]([[maybe_unused]] Services& services) {
            if constexpr (requires { typename T::Needs; })
                return std::make_shared<T>(services.Fill<typename T::Needs>());
            else
                return std::make_shared<T>(services.Share<Parts>()...);
        });
    }

    /// Registers an object that exists already, under these types or else under its own. It replaces services found
    /// under the same types.
    template <class... Types, class T>
    void Put(std::shared_ptr<T> object)
    {
        if constexpr (sizeof...(Types) == 0) {
            Put<T>(std::move(object));
        } else {
            (Withdraw(KeyOf<Types>()), ...);
            const Made made = Made::Of(std::move(object));
            Register(
                {KeyOf<T>(), made.HasEntryPoint(), [made](Services&) { return made; }, {Offer::Of<T, Types>()...}});
        }
    }

    /// A service that is a component. `parts` fills a new, inactive object in the scene; then `construct` gives the
    /// component the services that it needs.
    template <class T>
    Added<T> Component(Scene& scene, Template parts, Handler<T&, Services&> construct = HandOver<T>)
    {
        return Add<T>([&scene, parts = std::move(parts), construct = std::move(construct)](Services& services) {
            SceneObject& object = scene.Instantiate(std::string(TypeOf<T>().name), parts);
            T* const component = object.Find<T>();
            if (!component) {
                scene.Destroy(&object);
                throw Errors::InvalidOperation(fmt::format("The template of {0} makes no {0}.", TypeOf<T>().name));
            }
            const Handle<SceneObject> whole(&object);
            try {
                construct(*component, services);
            } catch (...) {
                scene.Destroy(whole.Get());
                throw;
            }
            Made made = Made::Of(std::static_pointer_cast<T>(component->shared_from_this()));
            made.destroy = [&scene, whole] { scene.Destroy(whole.Get()); };
            return made;
        });
    }

    template <class T>
    static void HandOver([[maybe_unused]] T& component, [[maybe_unused]] Services& services)
    {
        if constexpr (requires { &T::Construct; })
            component.Construct(services.Fill<typename T::Needs>());
    }

    /// Runs in `Build`, before the services with entry points are made, and may add others.
    void OnBuilt(Handler<Services&> run) { _onBuilt.push_back(std::move(run)); }

    /// Throws when the service isn't registered or can't be made.
    template <class T>
    T& Get()
    {
        return *static_cast<T*>(Shared(KeyOf<T>()).get());
    }

    /// Null when the service isn't registered or could not be made; the latter leaves a line in the log.
    template <class T>
    T* Find()
    {
        return static_cast<T*>(KeptOrNull(KeyOf<T>()));
    }

    template <class T>
    std::shared_ptr<T> Share()
    {
        return std::static_pointer_cast<T>(Shared(KeyOf<T>()));
    }

    /// Sets each null std::shared_ptr of a record, also in records inside it, to the service of its type. An empty
    /// function that returns a service will fetch it when called: `T&` as by `Get`, `T*` as by `Find`.
    template <class Record>
    Record Fill(Record record = {})
    {
        boost::pfr::for_each_field(record, [this](auto& field) { this->FillField(field); });
        return record;
    }

    /// Runs the `OnBuilt` functions in order, makes the services with entry points, initializes all, then starts all.
    /// One that fails is reported and left out. From then on no service can be added.
    void Build();
    /// Ends all flows (see FrameLoop::EndFlows), disposes the services, then drops them, the last made first. No
    /// service is made any more. Must not be called inside a flow or a frame. The destructor does it too.
    void Dispose();

    /// The keys of all types under which something is found, in order of registration.
    std::vector<const TypeInfo*> Keys() const;
    /// Makes the service that is registered under a key, as `Share` does.
    std::shared_ptr<void> Shared(const TypeInfo& key);

private:
    /// The type of T*, so that T need only be declared.
    template <class T>
    static const TypeInfo& KeyOf()
    {
        return TypeOf<std::remove_const_t<T>*>();
    }

    struct Made {
        std::shared_ptr<void> object;
        std::function<bool()> isAlive;
        std::function<void()> destroy;
        IInitialize* initialize = nullptr;
        IStartAsync* start = nullptr;
        ITick* tick = nullptr;
        IDispose* dispose = nullptr;

        bool HasEntryPoint() const { return initialize || start || tick || dispose; }

        template <class T>
        static Made Of(std::shared_ptr<T> object)
        {
            if (!object)
                throw Errors::InvalidOperation(fmt::format("No {} was made.", TypeOf<T>().name));
            Made made;
            if constexpr (std::is_base_of_v<Destroyable, T>)
                made.isAlive = [service = object.get()] { return service->IsAlive(); };
            made.initialize = EntryPoint<IInitialize>(*object);
            made.start = EntryPoint<IStartAsync>(*object);
            made.tick = EntryPoint<ITick>(*object);
            made.dispose = EntryPoint<IDispose>(*object);
            made.object = std::move(object);
            return made;
        }

        template <class I, class T>
        static I* EntryPoint(T& service)
        {
            if constexpr (std::is_base_of_v<I, T>)
                return &service;
            else if constexpr (std::is_polymorphic_v<T>) // found by an interface: only the object knows
                return dynamic_cast<I*>(&service);
            else
                return nullptr;
        }
    };

    /// A type under which a service is found.
    struct Offer {
        const TypeInfo* key;
        void* (*from)(void* service);

        template <class T, class As>
        static Offer Of()
        {
            static_assert(std::is_base_of_v<As, T>, "A service is found under its own type or a base of it.");
            return {&KeyOf<As>(), [](void* service) -> void* { return static_cast<As*>(static_cast<T*>(service)); }};
        }
    };

    struct Service {
        const TypeInfo& key;
        bool hasEntryPoint;
        std::function<Made(Services&)> make;
        std::vector<Offer> offers;
        std::optional<Made> made;
        bool isBeingMade = false;
    };

    template <class T>
    static constexpr bool HasEntryPoint = std::is_base_of_v<IInitialize, T> || std::is_base_of_v<IStartAsync, T> ||
                                          std::is_base_of_v<ITick, T> || std::is_base_of_v<IDispose, T>;

    template <class T>
    Added<T> Add(std::function<Made(Services&)> make)
    {
        static_assert(!std::is_abstract_v<T>,
                      "Behind an interface nobody sees the service's entry points: register the "
                      "class, and say .As<Interface>().");
        return {*this, Register({KeyOf<T>(), HasEntryPoint<T>, std::move(make), {Offer::Of<T, T>()}})};
    }

    template <class Field>
    void FillField(Field& field)
    {
        static_assert(
            !std::is_const_v<Field> && !std::is_pointer_v<Field> && !requires { field.lock(); },
            "A service comes into a std::shared_ptr that isn't const.");
        if constexpr (std::is_aggregate_v<Field>)
            field = Fill(std::move(field));
    }
    template <class T>
    void FillField(std::shared_ptr<T>& service)
    {
        if (!service)
            service = Share<T>();
    }
    template <class T>
    void FillField(std::function<std::shared_ptr<T>()>& ask)
    {
        if (!ask)
            ask = [this] { return Share<T>(); };
    }
    template <class T>
    void FillField(std::function<T&()>& ask)
    {
        if (!ask)
            ask = [this]() -> T& { return Get<T>(); };
    }
    template <class T>
    void FillField(std::function<T*()>& ask)
    {
        if (!ask)
            ask = [this] { return Find<T>(); };
    }

    Service& Register(Service service);
    void Withdraw(const TypeInfo& key);
    void Rename(Service& service, std::vector<Offer> offers);
    Made Make(Service& service);
    Made& MakeOnce(Service& service);
    void* KeptOrNull(const TypeInfo& key);

    std::vector<std::unique_ptr<Service>> _services;
    std::map<const TypeInfo*, std::pair<Service*, Offer>> _byKey;
    std::vector<Service*> _beingMade;
    std::vector<Service*> _inOrder; // services in the order in which they were made
    std::vector<Handler<Services&>> _onBuilt;
    std::vector<Connection> _ticks;
    bool _isBuilt = false;
    bool _hasEnded = false;
};

} // namespace Quillmere
