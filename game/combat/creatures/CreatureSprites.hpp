#pragma once

#include "game/combat/creatures/CreatureFigure.hpp"
#include "game/combat/creatures/CreatureFiles.hpp"
#include "game/combat/creatures/CreaturePackages.hpp"
#include "game/world/fights/IEncounters.hpp"

#include <set>

namespace Quillmere {

class IResourceProviderService;
class WorldEntityRenderContext;
class WorldModelLoader;
class WorldRuntime;

/// Draws the zone's creatures, the fighters and the dead, and things on a fight's board.
class CreatureSprites {
public:
    struct Needs {
        std::shared_ptr<IResourceProviderService> Resources;
        std::function<WorldRuntime&()> World;
    };
    explicit CreatureSprites(Needs needs) : _needs(std::move(needs)), _packages(_needs.Resources) {}

    /// Adds the creatures that wait in the zone. The player can click on them.
    void Build(const PlacedActors& actors, const Handle<SceneObject>& parent);
    /// Moves roaming creatures by a step. `actors` is the parent that Build got.
    void Step(SceneObject& actors, const std::function<bool(int x, int y)>& isRoadAt);

    struct Figure {
        std::string Name;
        int Creature = 0;
        Vec3 Place;
        std::uint16_t Heading = 0;
        bool IsDown = false;
    };
    /// Null when the creature can't be drawn.
    Handle<CreatureFigure> Add(const Figure& figure, SceneObject& parent);
    /// Adds a missile or a thing on a board, by its place in COMBAT.TBL. Null when it can't be drawn.
    Handle<SceneObject> AddThing(int thing, SceneObject& parent);

private:
    Handle<CreatureFigure> Draw(const Figure& figure, SceneObject& parent);

    using LookPtr = std::shared_ptr<CreatureLook>;
    struct OfZone {
        std::shared_ptr<WorldEntityRenderContext> Context;
        std::shared_ptr<const CreatureFiles> Files;
        std::shared_ptr<WorldModelLoader> Models;
        int Number = 0;
        std::map<int, LookPtr> Looks; // by creature
    };

    /// Null without a zone, or when the game folder lacks the creatures' files.
    OfZone* Open();
    LookPtr LookOf(OfZone& zone, int creature);
    LookPtr PackageLookOf(const OfZone& zone, int creature);
    /// The name of a picture, such as "FIGS.BMX#7". `number` counts through FIGS.BMX, then on through the zone's own
    /// files. Empty when they have fewer pictures.
    std::string PictureOf(int zone, int number);
    std::vector<double> OldPixelSizes(const CreatureFiles& files, int creature);
    void NoteUndrawable(const CreaturePackages::Package& package, std::string_view why);

    const Needs _needs;
    const Logger _logger = Logger::For<CreatureSprites>();
    CreaturePackages _packages;
    std::set<CreaturePackages::Package> _undrawable;
    std::optional<OfZone> _zone;
};

} // namespace Quillmere
