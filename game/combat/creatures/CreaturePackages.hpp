#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/records/creatures/CreaturePackage.hpp"

#include <span>

namespace Quillmere {

struct PaletteResource;

/// Loads the packages in which mods bring new pictures for creatures. Each package's faults are logged once.
class CreaturePackages {
public:
    using Package = std::shared_ptr<const CreaturePackage>;

    explicit CreaturePackages(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    /// The package for a creature, or else for the old picture set that it uses. Null when there is neither.
    Package Find(int creatureNumber);

    /// Why a sheet of pictures can't use the game's palette. Empty when it can.
    static std::string WhyNotAsPens(const IndexedImage* sheet, const PaletteResource* palette);
    /// `palette` must be empty unless the package UsesOldPalette. Null when the picture can't be read.
    static TexturePtr SheetTexture(const CreaturePackage& package, std::span<const Rgba> palette);

private:
    Package Search(int creatureNumber);
    Package Load(const std::string& id);
    Package Read(const std::string& id);
    /// Null when an old picture is missing.
    std::shared_ptr<const IndexedImage> Compose(const CreaturePackage& package);

    const std::shared_ptr<IResourceProviderService> _resources;
    const Logger _logger{"CreaturePackages"};
    std::map<int, Package> _byCreature;
    std::map<std::string, Package> _byId; // the keys are in capitals
};

} // namespace Quillmere
