/*
 * Keeps one layout of the fight's panels for the whole process and fills it from
 * combatpanels.json. Install replaces all of it, so columns from an earlier file don't linger. A
 * missing file or one that can't be read gives the defaults, while a column with an unusable unit
 * loses only its own value.
 */
#include "game/combat/view/CombatPanelLayout.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/RefusedLayout.hpp"

#include <boost/mp11/algorithm.hpp>

namespace Quillmere {

CombatPanelLayout& CombatPanelLayout::Current()
{
    static constinit ProcessWide<CombatPanelLayout> current;
    return *current;
}

void CombatPanelLayout::Install(std::shared_ptr<IResourceProviderService> resources)
{
    const auto text = resources->Load<const std::string>("combatpanels.json");
    Current() = text ? Read(*text) : CombatPanelLayout();
}

CombatPanelLayout CombatPanelLayout::Read(std::string_view json)
{
    const CombatPanelLayout defaults;
    CombatPanelLayout layout;
    try {
        ReadInto(layout, Json::Parse(json));
    } catch (const Error& error) {
        Log("").Write(LogLevel::Warning, fmt::format("combatpanels.json skipped: {}", error.what()));
        // Reading may have filled some columns before it failed, so the untouched defaults are
        // returned and not `layout`.
        return defaults;
    }
    // Goes through the described public members, so a new column is checked as soon as it is
    // described. Each must be a LayoutLength.
    boost::mp11::mp_for_each<boost::describe::describe_members<CombatPanelLayout, boost::describe::mod_public>>(
        [&](auto column) {
            LayoutLength& length = layout.*column.pointer;
            if (length.Unit == LayoutLengthUnit::Px)
                return;
            // Reports the refused text first, since the next step overwrites it.
            RefuseUnresolvable(fmt::format("combatpanels.json {}", column.name), length.ToText(),
                               "the original's column is kept");
            length = defaults.*column.pointer;
        });
    return layout;
}

} // namespace Quillmere
