/*
 * Turns the triggers of one chapter into flat outlines in the scene and tallies them by kind.
 * Build makes one root object, loads the tiles by name and has Draw add a child with a line for
 * each trigger, so hiding the root hides the outlines together. Draw also keeps the tally, from
 * which the total and the summary text are worked out.
 */
#include "game/world/triggers/WorldTriggerOverlay.hpp"

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

Rgba WorldTriggerOverlay::ColorFor(TileEventType type)
{
    // Indexed by the number of the TileEventType, so the rows must keep the order of that enum.
    static constexpr std::array<Rgba, 12> kinds{{
        {0.55f, 0.55f, 0.55f, 1}, // a building
        {1, 0.15f, 0.15f, 1},     // a fight
        {1, 0.55f, 0.1f, 1},
        {0.2f, 0.9f, 1, 1}, // words
        {0.2f, 1, 0.35f, 1},
        {1, 0.95f, 0.25f, 1},
        {1, 0.35f, 0.9f, 1},    // a town
        {0.75f, 0, 0.25f, 1},   // a trap
        {0.3f, 0.5f, 1, 1},     // another zone
        {0.4f, 0.35f, 0.3f, 1}, // flags
        {0.6f, 0.85f, 0.5f, 1},
        {1, 1, 1, 1}, // no way through
    }};
    // Kinds past the end of the table share its last colour: type 14 becomes index 11.
    return kinds[std::min(static_cast<std::size_t>(type), kinds.size() - 1)];
}

WorldTriggerOverlay WorldTriggerOverlay::Build(const Handle<SceneObject>& parent, const std::vector<std::string>& tiles,
                                               int chapter, float height,
                                               const std::shared_ptr<IResourceProviderService>& resources)
{
    WorldTriggerOverlay overlay;
    overlay._chapter = chapter;
    overlay._root = &parent->In().Create("TriggerOverlay", parent.Get());
    for (const std::string& tile : tiles) {
        const auto triggers = TriggersFor(LoadTile(*resources, tile + ".DAT", "Trigger overlay"), chapter);
        // Null stands for a tile that didn't load as well as for one without triggers in this
        // chapter, so neither is counted below.
        if (!triggers)
            continue;
        overlay._tiles++;
        const auto place = TileFileName::Parse(tile);
        for (const TileEventTrigger& trigger : *triggers)
            overlay.Draw(trigger, {place.X, place.Y}, height);
    }
    Logger::For<WorldTriggerOverlay>().LogInformation(
        "Trigger overlay: zone chapter {Chapter}, {Triggers} trigger(s) across {Chunks} chunk(s).", chapter,
        overlay.Count(), overlay._tiles);
    return overlay;
}

void WorldTriggerOverlay::Draw(const TileEventTrigger& trigger, GridPlace tile, float height)
{
    static const auto material = std::make_shared<Material>(FindShader("Engine/Overlay"));
    constexpr float worldUnits = 100;
    const auto corner = [](int tileAt, int cell) {
        return static_cast<float>(WorldPlacement::CornerOf(tileAt, cell)) / worldUnits;
    };
    // The end cell belongs to the box, hence the + 1: StartX 2 and EndX 4 span three cells, from
    // corner 2 to corner 5.
    const float left = corner(tile.X, trigger.StartX), right = corner(tile.X, trigger.EndX + 1);
    const float near = corner(tile.Y, trigger.StartY), far = corner(tile.Y, trigger.EndY + 1);
    auto& line = _root->In()
                     .Create(fmt::format("{}_{}", ToText(trigger.Type), trigger.EntryNumber), _root.Get())
                     .Add<LineRenderer>();
    // The corners go round the box in order, and the closed line joins the last to the first.
    // Height takes the middle coordinate, so the tile's Y becomes depth.
    line.points = {{left, height, near}, {right, height, near}, {right, height, far}, {left, height, far}};
    line.inWorld = true;
    line.closed = true;
    line.width = 2.5f;
    const Rgba color = ColorFor(trigger.Type);
    // Dims the colour but not its alpha: the red of a fight that acts once goes from 1 to 0.55.
    const float share = trigger.FireOnce != 0 ? 0.55f : 1;
    line.color = {color.r * share, color.g * share, color.b * share, 1};
    line.material = material;
    // The first trigger of a kind adds a pair with 0, which is then raised to 1. The kinds thus
    // stand in the order in which they were first met.
    const auto known = std::ranges::find(_counts, trigger.Type, &std::pair<TileEventType, int>::first);
    (known == _counts.end() ? _counts.emplace_back(trigger.Type, 0) : *known).second++;
}

void WorldTriggerOverlay::SetVisible(bool visible)
{
    // An overlay that Build didn't make has no root.
    if (_root)
        _root->SetActive(visible);
}

int WorldTriggerOverlay::Count() const
{
    int all = 0;
    for (const auto& [kind, count] : _counts)
        all += count;
    return all;
}

std::string WorldTriggerOverlay::Summary() const
{
    const int all = Count();
    if (all == 0)
        return fmt::format("Triggers: none in chapter {}", _chapter);
    return fmt::format("Triggers: {} in {} chunk(s), chapter {}", all, _tiles, _chapter);
}

} // namespace Quillmere
