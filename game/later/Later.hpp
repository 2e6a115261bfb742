#pragma once

#include "engine/services/Services.hpp"

namespace Quillmere {

/// Registers a stand-in for each service that doesn't exist yet.
void ComposeLater(Services& services);

namespace Later {

void ComposePartyScreens(Services& services);

/// Tells the player of something that can't be done yet: "The pack is still to come."
void StillToCome(std::string_view what);

/// An interface that does nothing by itself.
template <class T>
void Idle(Services& services)
{
    services.Single<T>([](Services&) { return std::make_shared<T>(); });
}

/// A class that stands in for an interface.
template <class T, class As>
void Add(Services& services)
{
    services.Single<T>([](Services&) { return std::make_shared<T>(); }).template As<As>();
}

} // namespace Later
} // namespace Quillmere
