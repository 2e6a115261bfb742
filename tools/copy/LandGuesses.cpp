/*
 * Checks how we read the land against the models and encounters of a copy. Houses and Ground go
 * through the models with ForEachModel and count how many fit and how many don't; Walkers does the
 * same with the records of one encounter file. The counts are written side by side, so a wrong
 * reading shows as a large number on the wrong side. Nothing here decides which is right.
 */
#include "engine/base/Numbers.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "game/world/model/meshes/ModelFaces.hpp"
#include "game/world/model/rules/RoamingMovement.hpp"
#include "tools/copy/CopySections.hpp"

namespace Quillmere::Tools {

namespace {

/// Calls `visit` with each model that the zones above ground can show.
void ForEachModel(const IResourceProvider& files, const std::function<void(const ZoneTableEntry&)>& visit)
{
    for (const auto& [name, place] : files.GetDictionary(IResourceProvider::Kind::General)) {
        // Names that don't fit and tables that can't be read both end as null and are skipped. So
        // the numbers speak only of the zones that could be read.
        const auto table = FitsPattern(name, "Z##.TBL") ? CopySections::TryRead<ZoneTable>(files, name) : nullptr;
        if (!table)
            continue;
        ZoneTableExtractor::StampTextureKeys(*table, name, files);
        std::ranges::for_each(table->Entries, visit);
    }
}

/// Whether the ground rises where it is drawn to rise. None for level ground.
std::optional<bool> RisesAsDrawn(const ZoneTableEntry& model)
{
    // Sums for the sign of the covariance between drawn and walked heights. A fixed distance
    // between the two or another scale doesn't matter, only whether they rise together.
    std::int64_t corners = 0, allDrawn = 0, allWalked = 0, products = 0;
    for (const auto& face : ModelFaces::Gather(model.Dat)) {
        for (const Vec3 corner : face.IsRenderable() ? face.Points() : std::vector<Vec3>()) {
            const auto [x, y] = OrvCoordinateConverter::ToOrvXY(corner);
            const auto walked = ProximityMath::HeightOn(model, 0, x, y);
            // A corner where the model gives no height to walk on is left out of every sum, or the
            // sums would speak of different corners.
            if (!walked)
                continue;
            const int drawn = RoundEven(corner.y * OrvCoordinateConverter::WorldScale);
            corners++;
            allDrawn += drawn;
            allWalked += *walked;
            products += std::int64_t{drawn} * *walked;
        }
    }
    // Two corners drawn at 0 and 10 and walked at 0 and 8 give 2 * 80 - 10 * 8 = 80, so they rise
    // alike. Walked at 8 and 0 they give 2 * 0 - 80 = -80. Level ground gives 0, and so does a
    // model without usable corners.
    const std::int64_t alike = corners * products - allDrawn * allWalked;
    return alike == 0 ? std::nullopt : std::optional(alike > 0);
}

} // namespace

std::string CopySections::Houses(const IResourceProvider& files)
{
    int outwards = 0, inwards = 0, upright = 0, toppled = 0;
    ForEachModel(files, [&](const ZoneTableEntry& model) {
        if (model.Dat.EntityType != WorldEntityType::Building)
            return;
        // The corners of the whole house must be gathered before the first face is judged, since
        // each face is compared with all of them.
        std::vector<Vec3> all;
        auto faces = ModelFaces::Gather(model.Dat);
        std::erase_if(faces, [](const auto& face) { return !face.IsRenderable(); });
        for (const auto& face : faces)
            std::ranges::copy(face.Points(), std::back_inserter(all));
        for (const auto& face : faces) {
            const auto corners = face.Points();
            const Vec3 normal = ModelFaces::DirectionOf(ModelFaces::NormalOf(corners));
            // How far a corner lies before the face along its normal; it is negative behind the
            // face.
            const auto depth = [&](Vec3 corner) { return Dot(normal, corner - ModelFaces::CentreOf(corners)); };
            constexpr float hair = 0.05f, steep = 0.3f;
            if (face.Face->CullMode() == FaceCullMode::SingleSided) { // those in niches tell nothing
                // Depths from -2 to 0 mean that the house lies behind the wall, which therefore
                // faces outwards; 0 to 2 means inwards. Depths from -1 to 1 count for neither, and
                // `hair` forgives small unevenness.
                const auto [behind, before] = std::ranges::minmax(all | std::views::transform(depth));
                outwards += before < hair && behind < -hair;
                inwards += behind > -hair && before > hair;
            }
            // A normal with little height belongs to a wall; floors and flat roofs have no
            // upright. The picture stands when corners 0 and 1 are above corners 3 and 2, so this
            // rests on the order in which Points gives them.
            if (face.Face->TextureBitmap && std::abs(normal.y) < steep)
                (corners[0].y > corners[3].y && corners[1].y > corners[2].y ? upright : toppled)++;
        }
    });
    return fmt::format("{} walls can be seen from outside, {} from inside; {} pictures stand upright, {} don't",
                       outwards, inwards, upright, toppled);
}

std::string CopySections::Ground(const IResourceProvider& files)
{
    int pieces = 0, whole = 0, slopes = 0, rising = 0;
    ForEachModel(files, [&](const ZoneTableEntry& model) {
        for (const GidRegion& region : model.Gid.Regions) {
            // A region without edges has no middle, and its count would be a divisor of zero
            // below.
            if (region.Subedges.empty())
                continue;
            int x = 0, y = 0;
            for (const GidSubedge& edge : region.Subedges) {
                x += edge.AnchorX;
                y += edge.AnchorY;
            }
            // The count is made an int because dividing by the unsigned size would turn a negative
            // sum into a huge number. Anchors (0,0), (4,0), (4,4) and (0,4) add up to 8 and 8, so
            // the middle is (2,2).
            const int edges = static_cast<int>(region.Subedges.size());
            pieces++;
            whole += ProximityMath::RegionContains(region, x / edges, y / edges);
        }
        // The condition asks whether there is an answer, not whether it is true: a slope that
        // falls where it is drawn to rise still counts as a slope, and only `rising` stays the
        // same.
        if (const auto rises = model.Gid.IsSloped() ? RisesAsDrawn(model) : std::nullopt) {
            slopes++;
            rising += *rises;
        }
    });
    return fmt::format("{} of {} pieces hold their own middle; {} of {} slanting ones rise as they are drawn", whole,
                       pieces, rising, slopes);
}

std::string CopySections::Walkers(const IResourceProvider& files)
{
    const auto encounters = files.GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    int along = 0, across = 0;
    for (const auto& record : encounters->Records) {
        for (const EnemySlot& enemy : record.Payload.EnemySetup.Slots) {
            if (enemy.MovementPattern != static_cast<int>(RoamingMovement::Pattern::BackAndForth))
                continue;
            const auto step = RoadTravel::AxisOffset(static_cast<std::uint16_t>(enemy.PrimaryRotationZ), 1);
            // The way between the first two points is compared with one step in the enemy's
            // heading by a cross product, which is zero when they are parallel. A way of (0,5) and
            // a step of (0,1) give 0 == 0, so along; a step of (1,0) gives 0 == 5, so across.
            // Looking backwards along the way counts as along, and so do two equal points.
            const std::int64_t x = enemy.AltSpawnX[1] - enemy.AltSpawnX[0], y = enemy.AltSpawnY[1] - enemy.AltSpawnY[0];
            (x * step.Y == y * step.X ? along : across)++;
        }
    }
    return fmt::format("{} who go to and fro look along their way, {} don't", along, across);
}

} // namespace Quillmere::Tools
