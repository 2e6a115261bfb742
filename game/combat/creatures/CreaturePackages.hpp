#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/records/creatures/CreaturePackage.hpp"

#include <span>

namespace Quillmere {

struct PaletteResource;

/// New pictures that mods bring for creatures. Each package is loaded once, and its faults are told once.
class CreaturePackages final : public OwnsFlows {
public:
    using Package = std::shared_ptr<const CreaturePackage>;

    explicit CreaturePackages(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    /// The creature's own package, or that of the old set from which it is drawn. Null: the creature looks as ever.
    Task<Package> FindAsync(int creatureNumber);

    /// Why a sheet can't be drawn like the old pictures, with the game's pens. Empty when it can.
    static std::string WhyNotAsPens(const IndexedImage* sheet, const PaletteResource* palette);
    /// `palette` is only for a package that DrawsAsPens. Null when the picture can't be read.
    static TexturePtr SheetTexture(const CreaturePackage& package, std::span<const Rgba> palette);

private:
    Task<Package> SearchAsync(int creatureNumber);
    Task<Package> Load(const std::string& id);
    Task<Package> LoadAsync(std::string id);
    /// Null when the old game doesn't have what the package takes from it.
    Task<std::shared_ptr<const IndexedImage>> ComposeAsync(Package package);

    const std::shared_ptr<IResourceProviderService> _resources;
    const Logger _logger{"CreaturePackages"};
    std::map<int, Task<Package>> _byCreature;
    std::map<std::string, Task<Package>> _byId; // in capitals
};

} // namespace Quillmere
