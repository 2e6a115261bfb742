/*
 * Turns a mod's alias file into a map from name to target: Read finds the file and limits its
 * size, Parse handles the JSON, and targets that lead out of the folder are dropped last.
 */
#include "game/content/mods/ModAliases.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "game/content/mods/ModRules.hpp"

namespace Quillmere {

auto ModAliases::Parse(std::string_view json) -> std::optional<Aliases>
{
    try {
        const Json document = Json::Parse(json);
        Aliases aliases;
        for (const auto& [name, target] : document.Members())
            aliases.insert_or_assign(name, target.AsString());
        return aliases;
    } catch (const Errors::Serialization&) {
        // One target that isn't a text voids the whole file, not just its entry.
        return {};
    }
}

auto ModAliases::Read(const Path& folder) -> Aliases
{
    const Path file = folder / FileName;
    std::error_code unknown;
    if (!std::filesystem::exists(file, unknown))
        return {};
    Aliases aliases = Parse(ReadText(file, ZipLimits().TextBytes)).value_or(Aliases());
    std::erase_if(aliases, [](const auto& alias) { return ModRules::IsUnsafePath(alias.second); });
    return aliases;
}

} // namespace Quillmere
