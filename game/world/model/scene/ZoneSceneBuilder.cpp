/*
 * Builds a whole zone from its files as a task that pauses between frames. The tables come first,
 * since they give the colours, the models and the list of tiles. Each placed item then becomes a
 * collision record and, where possible, an object in the scene and a model on the underground map.
 * When all tiles are done, the records move into the collision world, the land is sorted, and sky,
 * ground and fog follow. Required files that are missing end the build with an error; optional
 * ones leave their part out.
 */
#include "game/world/model/scene/ZoneSceneBuilder.hpp"

#include "engine/base/Errors.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/PenImage.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/world/TileFileName.hpp"
#include "game/world/model/rules/FogColor.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/DoorVisuals.hpp"
#include "game/world/model/scene/DungeonAutomapView.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

#include <set>

namespace Quillmere {

namespace {

constexpr float FogDistance = 640; // scene units
// Serves both as a place in the zone's table and as the type of the thing built from it.
constexpr int OpenEdgeShapeId = 181;
constexpr std::chrono::milliseconds LongestWork(8);

} // namespace

/// The neighbours of a tile that don't belong to the zone.
static std::vector<TileResidency::Tile> OpenNeighbours(const ZoneMap& map, int tileX, int tileY)
{
    std::vector<TileResidency::Tile> open;
    for (const int y : {tileY + 1, tileY, tileY - 1}) {
        for (const int x : {tileX - 1, tileX, tileX + 1}) {
            // Tile (0, 0) has no neighbours at -1, so at most (0, 1), (1, 1) and (1, 0) remain.
            // The tile itself passes through the loops too, but drops out because the caller asks
            // only about tiles of the zone.
            if (x >= 0 && y >= 0 && !map.IsTileInZone(x, y))
                open.emplace_back(x, y);
        }
    }
    return open;
}

// The state of a single build. Each call of BuildZoneAsync makes its own, so the counters and
// records start empty and two builds don't mix.
class ZoneSceneBuilder::Build final : public OwnsFlows {
public:
    Build(const Needs& needs, Logger logger, int zone)
        : _needs(needs), _logger(std::move(logger)), _id(fmt::format("Z{:02}", zone)),
          _scene(std::make_shared<ZoneScene>(*needs.World, zone))
    {
    }

    // The order matters: the tiles need the tables, the collision world needs the records of all
    // tiles, and ShowDetail needs both that world and the sorted land.
    Task<std::shared_ptr<ZoneScene>> Run()
    {
        LoadTables();
        for (const std::string& tile : _scene->Tiles)
            co_await AddTile(tile);
        AddOpenEdges();
        // Counted now, because _records is moved away before the last message that needs the
        // number.
        const std::size_t placements = _records.size();
        if (_scene->Automap) {
            _scene->Automap->Initialize(_mapRoot, {_scene->Terrain, _scene->Entities});
            _logger.LogInformation("Zone {Zone} automap: {Mapped} of {Placements} placements have a map model.",
                                   _scene->Number, _mapModelCount, placements);
        }
        _scene->Collision = std::make_shared<ProximityWorld>(std::move(_records), Load<FilterData>("FILTER.DAT"));
        if (_scene->Definition)
            _scene->Collision->EnableAutomapRecording(_needs.Session->AutomapVisits, _scene->Number,
                                                      _scene->Definition->ZoneLocation);
        _logger.LogInformation("Zone {Zone} collision: {Records} of {Placements} placements carry GID polygons.",
                               _scene->Number, _scene->Collision->RecordCount(), placements);
        // Must come before ShowDetail, which goes through Land and would find it empty.
        SortLand();
        _scene->ShowDetail(_needs.Preferences->Current().DetailLevel);
        AddSky();
        TellWhatIsMissing();
        // Gives the scene away, so the build's methods can't be used after this.
        co_return std::move(_scene);
    }

private:
    template <class T>
    std::shared_ptr<const T> Load(const std::string& key) const
    {
        return _needs.Resources->Load<const T>(key);
    }
    // For files that a zone can't do without: throws where Load would return null.
    template <class T>
    std::shared_ptr<const T> Require(const std::string& key) const
    {
        auto record = Load<T>(key);
        if (!record)
            throw Errors::NotFound(fmt::format("Zone {} can't be built without {}.", _scene->Number, key));
        return record;
    }

    void LoadTables();
    WorldEntityRenderContext::HitRemaps LoadHitRemaps() const;
    Task<> AddTile(std::string name);
    void AddThing(const WorldItem& item, TileResidency::Tile tile, int indexInTile,
                  const WorldEntityBuilder::Parents& parents, const Handle<SceneObject>& mapParent);
    void AddOpenEdges();
    void AddGroundBeyond(Rgba color, Rgba mapColor);
    void AddHorizon(const std::shared_ptr<const ImageSet>& set);
    void TellWhatIsMissing() const;
    void AddSky();
    void SortLand();
    void RememberForMap(SceneObject& branch);

    const Needs& _needs; // the builder keeps them, and waits for the build
    const Logger _logger;
    const std::string _id;
    std::shared_ptr<ZoneScene> _scene;
    // Starts with the build, so the time that the tables take already counts towards the first
    // pause.
    std::chrono::steady_clock::time_point _lastFrame = std::chrono::steady_clock::now();

    std::shared_ptr<const ZoneMap> _map;
    std::shared_ptr<const ZoneAppearance> _appearance;
    std::map<std::string, std::shared_ptr<const ZoneTableEntry>, std::less<>> _entries; // by key
    std::shared_ptr<WorldModelLoader> _mapModels; // models for the map of an underground zone
    Handle<SceneObject> _mapRoot;
    int _mapModelCount = 0;
    int _farThings = 0, _unknownThings = 0; // left out
    std::vector<ProximityRecord> _records;
};

void ZoneSceneBuilder::Build::LoadTables()
{
    const int zone = _scene->Number;
    const auto table = Require<ZoneTable>(_id + ".TBL");
    const auto palette = Require<PaletteResource>(_id + ".PAL");
    // Loaded before the needs are filled in, because Underground() reads it and says false while
    // it is null.
    _scene->Definition = Load<ZoneDefinition>(_id + "DEF.DAT");
    _appearance = Load<ZoneAppearance>(_id + ".DAT");

    WorldEntityRenderContext::Needs needs{.Palette = PaletteColors::ToEngineColors(palette->Colors),
                                          .Pens = TerrainPenTextures::LoadAll(*_needs.Assets, zone),
                                          .Detect = Require<DetectData>("DETECT.DAT"),
                                          .Underground = _scene->Underground(),
                                          .Hits = LoadHitRemaps(),
                                          .Resources = _needs.Resources};
    if (_appearance) {
        const auto pens = _appearance->ToPenTable();
        // The pens repeat over the palette: with a table of 16, colour 20 takes pen 4. A pen
        // beyond the palette leaves the colour as it is.
        for (std::size_t i = 0; i < needs.Palette.size(); i++) {
            const std::size_t pen = pens[i % pens.size()];
            needs.MapPalette.push_back(needs.Palette[pen < needs.Palette.size() ? pen : i]);
        }
    }
    _scene->Context = std::make_shared<WorldEntityRenderContext>(std::move(needs));
    _scene->Models = std::make_shared<WorldModelLoader>(table, _scene->Context);
    // These pointers share ownership of the table. If two entries have the same key, the later one
    // wins.
    for (const ZoneTableEntry& entry : table->Entries)
        _entries[entry.Key] = std::shared_ptr<const ZoneTableEntry>(table, &entry);

    if (_scene->Underground()) {
        // _mapModels, _mapRoot and Automap are set together or not at all. AddThing relies on this
        // when it tests only the first and then uses the last.
        if (const auto mapTable = Load<ZoneTable>(_id + "M.TBL")) {
            _mapModels = std::make_shared<WorldModelLoader>(mapTable, _scene->Context);
            _mapRoot = &_needs.World->Create("Automap", _scene->Root.Get());
            _scene->Automap = &_scene->Root->Add<DungeonAutomapView>();
        }
    }
    _map = Load<ZoneMap>(_id + "MAP.DAT");
    // Not an error: the list of tiles stays empty, so the zone is built without any placed things
    // or open edges.
    if (!_map) {
        _logger.LogWarning("No zone map {Map} found, cannot determine WLD tiles", _id + "MAP.DAT");
        return;
    }
    for (int y = 0; y < ZoneMap::Height; y++) {
        for (int x = 0; x < ZoneMap::Width; x++) {
            // Tile x 5, y 11 of zone 1 becomes "T010511".
            if (_map->IsTileInZone(x, y))
                _scene->Tiles.push_back(fmt::format("T{:02}{:02}{:02}", zone, x, y));
        }
    }
    _logger.LogDebug("Zone map {Map} has {Count} WLD tiles", _id + "MAP.DAT", _scene->Tiles.size());
}

WorldEntityRenderContext::HitRemaps ZoneSceneBuilder::Build::LoadHitRemaps() const
{
    // Starts with the empty map 0, so RED is 1, GREEN 2, WHITE 3 and BLUE 4. A missing file still
    // adds an empty map, as otherwise the colours after it would move down by one. Of each file
    // only the first mapping is used.
    WorldEntityRenderContext::HitRemaps remaps(1);
    for (const char* const name : {"RED", "GREEN", "WHITE", "BLUE"}) {
        const auto remap = Load<RemapResource>(fmt::format("{}.RMP", name));
        if (!remap)
            _logger.LogWarning("No {Name}.RMP: a hit in that colour is drawn untinted", name);
        remaps.push_back(remap && !remap->Mappings.empty() ? remap->Mappings.begin()->second
                                                           : std::map<std::uint8_t, std::uint8_t>());
    }
    return remaps;
}

// The name is taken by value, so that the task has its own copy while it waits for the next frame.
Task<> ZoneSceneBuilder::Build::AddTile(std::string name)
{
    const auto file = Require<WorldTile>(name + ".WLD");
    // Makes one object with the tile's name under the given parent. It is called for the terrain,
    // the entities and, if there is one, the map.
    const auto group = [&](const Handle<SceneObject>& parent) { return &_needs.World->Create(name, parent.Get()); };
    const auto place =
        TileFileName::Parse(name); // a mod's file may still hold the place of the tile that it was copied from
    const TileResidency::Tile tile{place.X, place.Y};
    const WorldEntityBuilder::Parents parents{group(_scene->Terrain), group(_scene->Entities)};
    const Handle<SceneObject> mapParent = _mapRoot ? group(_mapRoot) : nullptr;
    _scene->Residency.Register(tile, {parents.Terrain, parents.Entities});
    _farThings += file->DiscardedItems;
    int indexInTile = 0;
    for (const WorldItem& item : file->Items) {
        // The index goes up for unknown items too, so it stays the item's place in the file's
        // list, whatever is left out.
        AddThing(item, tile, indexInTile++, parents, mapParent);
        // Tested after each item, so a single slow one can exceed the limit. The clock belongs to
        // the build and not to the tile: three tiles of 3 milliseconds each add up to a pause.
        if (std::chrono::steady_clock::now() - _lastFrame > LongestWork) { // keeps the window responsive
            co_await NextUpdate();
            _lastFrame = std::chrono::steady_clock::now();
        }
    }
}

void ZoneSceneBuilder::Build::AddThing(const WorldItem& item, TileResidency::Tile tile, int indexInTile,
                                       const WorldEntityBuilder::Parents& parents, const Handle<SceneObject>& mapParent)
{
    const auto known = _entries.find(item.EntityKey);
    // Only counted here; TellWhatIsMissing reports all of them in one message.
    if (known == _entries.end()) {
        _unknownThings++;
        return;
    }
    const auto [x, y, z] = Position3DInt{static_cast<int>(item.Position.X), static_cast<int>(item.Position.Y),
                                         static_cast<int>(item.Position.Z)};
    WorldEntityBuilder::Placed placed{.Entry = known->second,
                                      .TypeId = item.TypeId,
                                      .Position = OrvCoordinateConverter::ConvertPosition(item.Position),
                                      .Rotation = OrvCoordinateConverter::ConvertRotation(item.Rotation),
                                      .RotationZ = item.Rotation.Z};
    const bool isDoor = placed.Entry->Behavior == "door";
    if (isDoor) {
        // The session may hold another shape for the door at this spot. It replaces the entry
        // before the record is made, so that collision, picture and map agree. If the table lacks
        // that shape, the door keeps its own.
        if (const auto shape = DoorVisuals::ShapeAt(*_needs.Session, _scene->Number, x, y)) {
            if (const auto entry = _scene->Models->EntryOf(*shape)) {
                placed.Entry = entry;
                placed.TypeId = *shape;
            }
        }
    }
    // Added before the thing is built and whether or not that succeeds, so a placement without an
    // object still takes part in collision.
    _records.push_back({.Entry = placed.Entry,
                        .X = x,
                        .Y = y,
                        .ZBase = z,
                        .Angle = item.Rotation.Z,
                        .TileX = static_cast<std::uint8_t>(tile.first),
                        .TileY = static_cast<std::uint8_t>(tile.second),
                        .IndexInTile = indexInTile});
    const auto built = WorldEntityBuilder::Build(placed, parents, _scene->Context, _scene->Models);
    if (isDoor && built)
        DoorVisuals::ShowAtRest(*built);
    // Looks up the type after a door's change of shape. An entry named "null" stands for things
    // that the map leaves out.
    const auto mapEntry = _mapModels ? _mapModels->EntryAt(placed.TypeId) : nullptr;
    if (!mapEntry || mapEntry->Name == "null")
        return;
    // The same placement is used again with the map's entry. The record above holds its own
    // pointer and isn't affected.
    placed.Entry = mapEntry;
    const auto model = WorldEntityBuilder::Build(placed, {mapParent, mapParent}, _scene->Context, _mapModels);
    if (!model)
        return;
    _scene->Automap->Add(tile.first, tile.second, indexInTile, &model->Object());
    _mapModelCount++;
}

void ZoneSceneBuilder::Build::AddOpenEdges()
{
    const auto filler = _scene->Models->EntryAt(OpenEdgeShapeId);
    // Edges are drawn only if the map, the filler's entry and the definition exist and the
    // definition's flag asks for them.
    if (!_map || !filler || !_scene->Definition || !Has(_scene->Definition->Flags, ZoneFlags::DrawEdgeObjects))
        return;
    // An open tile can border several tiles of the zone. The set keeps it once, so that it gets
    // one filler and not a pile of them.
    std::set<TileResidency::Tile> edges;
    for (int x = 0; x < ZoneMap::Width; x++) {
        for (int y = 0; y < ZoneMap::Height; y++) {
            if (_map->IsTileInZone(x, y)) {
                const auto open = OpenNeighbours(*_map, x, y);
                edges.insert(open.begin(), open.end());
            }
        }
    }
    for (const auto& tile : edges) {
        const auto centre = [](int index) {
            // Half a tile from the corner, so the filler stands in the middle.
            return static_cast<int>(WorldPlacement::CornerOf(index, 0)) + WorldPlacement::TileSize / 2;
        };
        SceneObject& group =
            _needs.World->Create(fmt::format("Open{:02}{:02}", tile.first, tile.second), _scene->Terrain.Get());
        _scene->Add({.Entry = filler,
                     .TypeId = OpenEdgeShapeId,
                     .Position = OrvCoordinateConverter::ConvertPosition(centre(tile.first), centre(tile.second), 0)},
                    &group);
        _scene->Residency.Register(tile, {&group});
        // Like patches of ground, the fillers are seen on the map alone.
        RememberForMap(group);
    }
}

void ZoneSceneBuilder::Build::RememberForMap(SceneObject& branch)
{
    for (MeshRenderer* const shown : branch.FindAll<MeshRenderer>(true)) {
        // Hidden until ZoneEnvironment turns the renderers in MapOnly on for a map. This uses the
        // renderer's own switch, apart from the object's active state that ShowDetail sets.
        shown->shown = false;
        _scene->Environment->MapOnly.push_back(shown);
    }
}

/// Patches of ground show on maps only.
void ZoneSceneBuilder::Build::SortLand()
{
    for (WorldEntity* const thing : _scene->Root->FindAll<WorldEntity>(true)) {
        if (thing->Type() != WorldEntityType::GroundPatch) {
            // Ground patches stay out of Land, so ShowDetail never touches them.
            _scene->Land.push_back(thing);
            continue;
        }
        RememberForMap(thing->Object());
    }
}

/// Lets the land seem to go on beyond its last tile.
void ZoneSceneBuilder::Build::AddGroundBeyond(Rgba color, Rgba mapColor)
{
    constexpr float end = 50'000; // scene units: beyond the last tile of any zone
    const auto ground = std::make_shared<Mesh>();
    ground->name = "GroundBeyond";
    // The corners go round the square, so triangles 0-1-2 and 0-2-3 share a diagonal and fill it.
    // Each corner carries the colour for travelling and the one for the map.
    for (const auto& [x, z] : {std::pair(-end, -end), {-end, end}, {end, end}, {end, -end}})
        ground->vertices.push_back({.place = {x, 0, z}, .color = ToPixel(color), .mapColor = ToPixel(mapColor)});
    ground->indices = {0, 1, 2, 0, 2, 3};
    ground->parts = {{0, 6}};
    ground->MeasureBounds();
    SceneObject& object = _needs.World->Create(ground->name, _scene->Root.Get());
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = ground;
    shown.materials = _scene->Context->MaterialsFor({{.Pen = TerrainPen::Ground}});
    // The square lies at height 0 and also runs under the zone's own tiles, which have to cover
    // it.
    shown.paintLayer = MeshRenderer::BeneathAll;
    shown.castsShadow = false;
}

void ZoneSceneBuilder::Build::AddHorizon(const std::shared_ptr<const ImageSet>& set)
{
    if (!set) {
        _logger.LogDebug("No horizon BMX {Addr} for zone {Zone}", _id + "H.BMX", _id);
        return;
    }
    ReadOrLeaveOut(_id, "its hills", [&] {
        const std::vector<Rgba>& palette = _scene->Context->Palette();
        const std::vector<BmImage>& hills = set->Images;
        const auto canBeSeen = [](const BmImage& image) { return !image.BitMapData.empty(); };
        // The first picture with pixels fills in for the empty ones, so number and order of the
        // panels stay: empty, A, B becomes A, A, B. If all are empty, there are no panels.
        const auto standIn = std::ranges::find_if(hills, canBeSeen); // for those that can't be read
        std::vector<TexturePtr> panels;
        for (auto hill = hills.begin(); standIn != hills.end() && hill != hills.end(); ++hill)
            panels.push_back(ImageConverter::ConvertToTexture(canBeSeen(*hill) ? *hill : *standIn, palette,
                                                              ImageConverter::PenZero::Opaque));
        // The object is made only after all pictures are converted, so an error in one of them
        // leaves no half-made horizon in the scene.
        auto& horizon = _needs.World->Create("Horizon", _scene->Sky.Get()).Add<HorizonRenderer>();
        horizon.Initialize(panels);
        _scene->Environment->Horizon = &horizon;
        // Replaces the sky colour that AddSky took from the definition, so the horizon must be
        // added after that.
        _scene->Environment->SkyColor =
            _appearance ? PaletteColors::ResolvePen(palette, _appearance->SkyPen) : horizon.PanelSkyColor;
    });
}

void ZoneSceneBuilder::Build::TellWhatIsMissing() const
{
    if (_farThings > 0)
        LeaveOut(_id, fmt::format("{} of its things", _farThings), "They lie far from their tiles.");
    if (_unknownThings > 0)
        LeaveOut(_id, fmt::format("{} of its things", _unknownThings), "Its table doesn't have them.");
}

void ZoneSceneBuilder::Build::AddSky()
{
    const std::vector<Rgba>& palette = _scene->Context->Palette();
    const auto colorOf = [&](int pen) { return PaletteColors::ResolvePen(palette, pen); };
    ZoneEnvironment& environment = *_scene->Environment;
    const ZoneDefinition* const zone = _scene->Definition.get();
    if (zone) {
        // A first choice for the sky, which stays if no horizon is added.
        environment.SkyColor = colorOf(zone->SkyColor);
        environment.GroundColor = colorOf(zone->GroundColor);
    }
    // Set before AddGroundBeyond, which takes this colour for the map. Without the appearance it
    // stays black.
    if (_appearance)
        environment.MapFillColor = colorOf(_appearance->GroundPen);
    if (!_scene->Underground())
        AddGroundBeyond(colorOf(static_cast<int>(TerrainPen::Ground)), environment.MapFillColor);

    // A zone without a definition can have a horizon too; only the flag forbids it.
    if (!zone || !Has(zone->Flags, ZoneFlags::NoHorizon))
        AddHorizon(Load<ImageSet>(_id + "H.BMX"));
    const auto fogRemap = Load<RemapResource>(_id + ".RMP");
    if (!fogRemap)
        _logger.LogWarning("No RMP fog data for {Zone}, using defaults", _id);
    ZoneEnvironment::Fog fog{.Color = FogColorOf(fogRemap.get(), palette), .MaxDistance = FogDistance};
    if (zone) {
        const auto [near, far] = ZoneFog::Range(*zone);
        // The range is in world units, and the fog is measured in scene units.
        fog.SpriteStart = static_cast<float>(near) / OrvCoordinateConverter::WorldScale;
        fog.SpriteEnd = static_cast<float>(far) / OrvCoordinateConverter::WorldScale;
        // Above ground, flat pictures stay visible at least as far as the land: an end of 400
        // becomes 640, while 800 stays. Underground the zone's own range holds.
        if (!zone->IsUnderground())
            fog.SpriteEnd = std::max(fog.SpriteEnd, FogDistance);
    }
    environment.SetFog(fog);
}

Task<std::shared_ptr<ZoneScene>> ZoneSceneBuilder::BuildZoneAsync(int zone)
{
    _logger.LogInformation("Building zone {Zone} scene...", zone);
    const std::string id = fmt::format("Z{:02}", zone);
    try {
        // Held here until Run is over, since the running task uses its members. If Run throws, the
        // unfinished scene goes with it, and its destructor takes the objects out of the world.
        const auto build = std::make_shared<Build>(_needs, _logger, zone);
        auto scene = co_await build->Run();
        _logger.LogInformation("Zone {Zone} built: {Tiles} tiles, entities parent has {Children} tile groups", id,
                               scene->Tiles.size(), scene->Entities->Children().size());
        co_return scene;
    } catch (const Error&) {
        // Logged here because the zone is known, then passed on: the caller still has to deal with
        // the failure.
        _logger.LogError(std::current_exception(), "Failed to build zone {Zone}", id);
        throw;
    }
}

} // namespace Quillmere
