/*
 * Prepares faces that lie in nearly the same plane, so that later ones show over earlier ones. Cut
 * groups the faces by plane and makes each a Member, flattened onto the group's Sheet. In list
 * order, a later face cuts its outline out of earlier ones where Cuts allows it, and otherwise
 * gets a higher Rank than the overlapping faces it is seen with. Lifter brings the remaining
 * pieces back into space. Faces that aren't compared in a group keep their default rank and get no
 * pieces, except that outlines go above everything.
 */
#include "game/world/model/meshes/CoplanarCuts.hpp"

#include "game/world/model/rules/ConvexClip.hpp"

#include <map>

namespace Quillmere {

using namespace ModelFaces;
using ConvexClip::Point;
using ConvexClip::Polygon;

namespace {

// A dot product of 0.995 allows about 5.7 degrees between two normals.
constexpr float NormalDotTolerance = 0.995f;
constexpr float GroupDistance = 0.1f;       // scene units
constexpr float CutPlaneTolerance = 0.005f; // scene units
constexpr double OnEdge = 1e-10;            // squared distance

struct Plane {
    Vec3 normal;
    float distance = 0;

    float FarthestOf(const std::vector<Vec3>& corners) const
    {
        float farthest = 0;
        for (const Vec3 corner : corners)
            farthest = std::max(farthest, std::abs(Dot(normal, corner) - distance));
        return farthest;
    }
};

/// Turns normals so that both sides of a plane have the same one.
Vec3 Canonical(Vec3 normal)
{
    const float x = std::abs(normal.x), y = std::abs(normal.y), z = std::abs(normal.z);
    // The largest component decides the sign: (0, -1, 0) becomes (0, 1, 0), so faces looking up
    // and down from one plane fall into the same group.
    const float dominant = x >= y && x >= z ? normal.x : y >= z ? normal.y : normal.z;
    return dominant < 0 ? normal * -1.f : normal;
}

struct Member {
    std::size_t index = 0; // place in the list of faces
    int frame = Still;     // of an animation, which shows one at a time
    std::vector<Vec3> corners;
    Polygon outline;
    Plane own;
    bool facesUp = true; // in the direction of the sheet's normal
    bool isConvex = false;
    bool isDoubleSided = false;
    bool isTextured = false;

    static constexpr int Still = -1;

    bool Covers(const Member& earlier) const
    {
        // A double-sided face hides what lies below it from both sides. A one-sided face hides
        // only a one-sided one that looks the same way; a hole in a double-sided face would show
        // from behind.
        if (isDoubleSided)
            return true;
        return !earlier.isDoubleSided && facesUp == earlier.facesUp;
    }
    bool CanBeCut() const { return frame == Still && isConvex && !isTextured; }
    bool Cuts(const Member& earlier) const
    {
        // The distance is measured to the earlier face's own plane, and more strictly than for the
        // group: parallel faces 0.05 units apart share a group, but neither cuts the other.
        return earlier.CanBeCut() && frame == Still && isConvex && Covers(earlier) &&
               earlier.own.FarthestOf(corners) <= CutPlaneTolerance;
    }
    /// Whether both are seen at once, from the same side.
    bool IsSeenWith(const Member& other) const
    {
        // Two different frames of an animation are never seen together, but a still face is seen
        // with each of them.
        const bool isSameMoment = frame == Still || other.frame == Still || frame == other.frame;
        return isSameMoment && (isDoubleSided || other.isDoubleSided || facesUp == other.facesUp);
    }
};

/// A plane with two axes, on which the faces of a group are cut as flat polygons.
struct Sheet {
    Vec3 u, v, normal;

    explicit Sheet(Vec3 normal) : normal(normal)
    {
        // The helper axis changes when the normal is close to the Y axis, because the cross
        // product of parallel vectors is zero.
        u = DirectionOf(Cross(normal, std::abs(normal.y) < 0.9f ? Vec3{0, 1, 0} : Vec3{1, 0, 0}));
        v = Cross(normal, u);
    }
    Point Flat(Vec3 p) const { return {Dot(u, p), Dot(v, p)}; }
};

// Points into a Member, which must outlive it. Point i of `flat` belongs to corner i of `corners`.
struct Outline {
    const Polygon* flat;
    const std::vector<Vec3>* corners;
};

/// Where a point lies on an edge, from 0 to 1; none when it isn't on the edge's line.
std::optional<double> PlaceOnEdge(Point p, Point a, Point b)
{
    const double dx = b.x - a.x, dy = b.y - a.y, length2 = dx * dx + dy * dy;
    if (length2 < 1e-12)
        return {};
    // From (0, 0) to (4, 0), the point (1, 0) gives 4 / 16 = 0.25. A point on the line beyond an
    // end gives less than 0 or more than 1, so callers check the range.
    const double t = ((p.x - a.x) * dx + (p.y - a.y) * dy) / length2;
    const double offX = a.x + dx * t - p.x, offY = a.y + dy * t - p.y;
    return offX * offX + offY * offY < OnEdge ? std::optional(t) : std::nullopt;
}

/// Brings the flat pieces of a face back into space. So that no cracks open, an edge gets a corner wherever another
/// outline touches it, and points on known edges lie exactly there.
class Lifter {
public:
    Lifter(const Sheet& sheet, std::vector<Outline> outlines, const std::vector<Polygon>& pieces)
        : _sheet(sheet), _outlines(std::move(outlines)), _pieces(pieces)
    {
        const std::vector<Vec3>& own = *_outlines.front().corners;
        Vec3 normal;
        // The sum over all edges gives the normal without relying on three chosen corners, which
        // may lie on one line.
        for (std::size_t i = 0; i < own.size(); i++)
            normal = normal + Cross(own[i], own[(i + 1) % own.size()]);
        _normal = DirectionOf(normal);
        _distance = Dot(_normal, CentreOf(own));
    }

    std::vector<Vec3> Lift(const Polygon& piece, bool facesUp) const
    {
        std::vector<Vec3> lifted;
        for (const Point p : WithJunctions(piece))
            lifted.push_back(Place(p));
        if (!facesUp)
            std::ranges::reverse(lifted);
        return lifted;
    }

private:
    Polygon WithJunctions(const Polygon& piece) const
    {
        Polygon all;
        for (std::size_t i = 0; i < piece.size(); i++) {
            const Point a = piece[i], b = piece[(i + 1) % piece.size()];
            all.push_back(a);
            const double length = std::hypot(b.x - a.x, b.y - a.y);
            if (length < 1e-6)
                continue;
            // Sorted by place on the edge, so that new corners come in order. From (0, 0) to (4,
            // 0), touches at (3, 0), (1, 0) and (1, 0) again add (1, 0) and then (3, 0), once
            // each.
            std::multimap<double, Point> between;
            const auto look = [&](const Polygon& points) {
                for (const Point p : points) {
                    const auto t = PlaceOnEdge(p, a, b);
                    // Leaves out points at the edge's ends, among them the piece's own corners,
                    // since the piece is in `_pieces` too.
                    if (t && *t > 1e-5 / length && *t < 1 - 1e-5 / length)
                        between.emplace(*t, p);
                }
            };
            for (const Outline& outline : _outlines)
                look(*outline.flat);
            for (const Polygon& other : _pieces)
                look(other);
            for (const auto& [t, p] : between) {
                if (std::abs(all.back().x - p.x) + std::abs(all.back().y - p.y) > 1e-5)
                    all.push_back(p);
            }
        }
        return all;
    }

    Vec3 Place(Point p) const
    {
        for (const auto& [flat, corners] : _outlines) {
            for (std::size_t i = 0; i < flat->size(); i++) {
                const std::size_t next = (i + 1) % flat->size();
                const auto t = PlaceOnEdge(p, (*flat)[i], (*flat)[next]);
                // A point on a known edge is interpolated in space between that edge's corners.
                // The face's own outline is tried first, so its border stays where it was.
                if (t && *t >= 0 && *t <= 1)
                    return (*corners)[i] + ((*corners)[next] - (*corners)[i]) * static_cast<float>(*t);
            }
        }
        // Elsewhere the point moves along the sheet's normal until it meets the face's own plane.
        // If both normals are equal and the plane's distance is 5, the slant is 1 and the point
        // moves by 5. A slant of 0 can't be divided by, so the point then stays on the sheet.
        const Vec3 onSheet = _sheet.u * static_cast<float>(p.x) + _sheet.v * static_cast<float>(p.y);
        const float slant = Dot(_normal, _sheet.normal);
        return slant == 0 ? onSheet : onSheet + _sheet.normal * ((_distance - Dot(_normal, onSheet)) / slant);
    }

    const Sheet& _sheet;
    std::vector<Outline> _outlines; // the face's own first, then those that cut it
    const std::vector<Polygon>& _pieces;
    Vec3 _normal;
    float _distance = 0;
};

Member MemberOf(const GatheredFace& face, std::size_t index, const Sheet& sheet)
{
    Member member{.index = index, .corners = face.Points()};
    if (face.RuntimeFlags != MeshRecord::Static)
        member.frame = face.Frame;
    const Vec3 normal = NormalOf(member.corners);
    for (const Vec3 corner : member.corners)
        member.outline.push_back(sheet.Flat(corner));
    member.own.normal = DirectionOf(normal);
    member.own.distance = Dot(member.own.normal, CentreOf(member.corners));
    member.facesUp = Dot(normal, sheet.normal) >= 0;
    member.isConvex = ConvexClip::IsConvex(member.outline);
    member.isDoubleSided = face.Face->CullMode() == FaceCullMode::DoubleSided;
    member.isTextured = face.Face->TextureBitmap.has_value();
    return member;
}

// None means that nothing was cut off and the face stays whole; an empty list means that later
// faces cover it fully. Each later face cuts what the ones before it have left.
std::optional<CoplanarCuts::Pieces> CutByLater(const Sheet& sheet, std::span<const Member> members, std::size_t k)
{
    const Member& cut = members[k];
    std::vector<Polygon> pieces{cut.outline};
    std::vector<Outline> outlines{{&cut.outline, &cut.corners}};
    for (const Member& later : members.subspan(k + 1)) {
        if (!later.Cuts(cut))
            continue;
        bool hasCut = false;
        std::vector<Polygon> left;
        for (const Polygon& piece : pieces) {
            auto parts = ConvexClip::Subtract(piece, later.outline);
            hasCut |= parts.size() != 1 || parts.front() != piece;
            std::ranges::move(parts, std::back_inserter(left));
        }
        pieces = std::move(left);
        // Only outlines that cut something can have made new edges, so only they are needed for
        // lifting.
        if (hasCut)
            outlines.push_back({&later.outline, &later.corners});
    }
    if (outlines.size() < 2)
        return {};
    const Lifter lifter(sheet, std::move(outlines), pieces);
    CoplanarCuts::Pieces lifted;
    for (const Polygon& piece : pieces)
        lifted.push_back(lifter.Lift(piece, cut.facesUp));
    return lifted;
}

/// How high a face is painted: above each earlier one that it overlaps and doesn't cut.
int RankOf(const Member& face, std::span<const Member> earlier, const std::vector<CoplanarCuts::PaintedFace>& painted)
{
    int rank = 0;
    for (const Member& below : earlier) {
        // If the overlapping faces below have ranks 0 and 2, this one gets 3. A face that it cuts
        // is open there and doesn't raise the rank.
        const int next = painted[below.index].Rank + 1;
        if (next > rank && face.IsSeenWith(below) && !face.Cuts(below) &&
            ConvexClip::Overlaps(below.outline, face.outline))
            rank = next;
    }
    return rank;
}

void Count(const Sheet& sheet, const std::vector<Member>& members,
           const std::vector<CoplanarCuts::PaintedFace>& painted, CoplanarCuts::Overlaps& overlaps)
{
    std::vector<std::vector<Polygon>> left; // what is left of each member
    for (const Member& member : members) {
        auto& flat = left.emplace_back();
        // A face without pieces counts with its full outline, one with an empty list counts with
        // nothing.
        for (const auto& piece : painted[member.index].Pieces.value_or(CoplanarCuts::Pieces{member.corners})) {
            for (Polygon& outline = flat.emplace_back(); const Vec3 corner : piece)
                outline.push_back(sheet.Flat(corner));
        }
    }
    for (std::size_t later = 1; later < members.size(); later++) {
        for (std::size_t k = 0; k < later; k++) {
            if (!members[later].IsSeenWith(members[k]))
                continue;
            overlaps.Before += ConvexClip::Overlaps(members[k].outline, members[later].outline);
            overlaps.After += std::ranges::any_of(left[k], [&](const Polygon& a) {
                return std::ranges::any_of(left[later], [&](const Polygon& b) { return ConvexClip::Overlaps(a, b); });
            });
        }
    }
}

} // namespace

auto CoplanarCuts::Cut(const std::vector<GatheredFace>& faces, Overlaps* overlaps) -> std::vector<PaintedFace>
{
    std::vector<PaintedFace> painted(faces.size());
    if (faces.empty())
        return painted;
    std::vector<Plane> planes;
    std::vector<std::vector<std::size_t>> members; // the faces in each plane
    for (std::size_t i = 0; i < faces.size(); i++) {
        if (!faces[i].IsRenderable() || faces[i].IsOutline())
            continue;
        const std::vector<Vec3> corners = faces[i].Points();
        const Vec3 normal = NormalOf(corners);
        if (Dot(normal, normal) < 1e-12f)
            continue;
        const Vec3 direction = Canonical(DirectionOf(normal));
        // The first plane that fits is taken, and a plane stays as its first face set it, so the
        // order of the faces can change the groups.
        auto plane = std::ranges::find_if(planes, [&](const Plane& known) {
            return Dot(direction, known.normal) >= NormalDotTolerance && known.FarthestOf(corners) <= GroupDistance;
        });
        if (plane == planes.end()) {
            plane = planes.insert(plane, {direction, Dot(direction, CentreOf(corners))});
            members.emplace_back();
        }
        members[plane - planes.begin()].push_back(i);
    }
    for (std::size_t group = 0; group < planes.size(); group++) {
        // A single face has nothing to be compared with. In larger groups faces are compared in
        // pairs, so the work grows with the square of their number.
        if (members[group].size() < 2 || members[group].size() > MostFacesAPlane)
            continue;
        const Sheet sheet(planes[group].normal);
        std::vector<Member> inPlane;
        for (const std::size_t index : members[group])
            inPlane.push_back(MemberOf(faces[index], index, sheet));
        // Must go upwards, because RankOf reads the ranks already set for the faces before k.
        for (std::size_t k = 0; k < inPlane.size(); k++) {
            PaintedFace& face = painted[inPlane[k].index];
            face.Rank = RankOf(inPlane[k], std::span(inPlane).first(k), painted);
            if (inPlane[k].CanBeCut())
                face.Pieces = CutByLater(sheet, inPlane, k);
        }
        if (overlaps)
            Count(sheet, inPlane, painted, *overlaps);
    }
    // The maximum needs at least one element, which the early return for an empty list ensures.
    // With 3 as the highest rank, outlines get 4.
    const int aboveAll = 1 + std::ranges::max(painted, {}, &PaintedFace::Rank).Rank;
    for (std::size_t i = 0; i < faces.size(); i++) {
        if (faces[i].IsOutline())
            painted[i].Rank = aboveAll;
    }
    return painted;
}

} // namespace Quillmere
