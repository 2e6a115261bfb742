/*
 * Gets the templates' shared services from the service container in one step.
 */
#include "game/ui/framework/templates/TemplateTools.hpp"

#include "engine/services/Services.hpp"

namespace Quillmere {

TemplateTools TemplateTools::Of(Services& services)
{
    return services.Fill<TemplateTools>();
}

} // namespace Quillmere
