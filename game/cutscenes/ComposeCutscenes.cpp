/*
 * Registers the book's services, then one CutscenePresenter that answers for ICutscenePresenter.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "game/cutscenes/CutscenePresenter.hpp"

namespace Quillmere {

void ComposeCutscenes(Services& services)
{
    ComposeBook(services);
    services.Single<CutscenePresenter>().As<ICutscenePresenter>();
}

} // namespace Quillmere
