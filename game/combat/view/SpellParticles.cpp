/*
 * Moves the sparks, sparkles and bolts of spells frame by frame with whole numbers and dice, and
 * returns points for the picture. SparkBurst and Orbit hold state: the caller creates one, calls
 * Step for each frame until it returns false, and reads Points in between. The vortex also serves
 * the rules, as FluxZapTotal runs one to its end without a picture and adds up its strikes.
 */
#include "game/combat/view/SpellParticles.hpp"

#include "engine/base/Numbers.hpp"

#include <algorithm>
#include <numbers>

namespace Quillmere::SpellParticles {

namespace {

// Both ends can come up, since rnd(n) rolls from 0 to n - 1.
int Between(const Dice& rnd, int low, int high)
{
    return low + rnd(high - low + 1);
}

int Stretched(int height)
{
    return height * 6 / 5;
}

} // namespace

SparkBurst::SparkBurst(int spread, const Dice& rnd)
{
    // Keeps the dice from being asked for a number out of none. A spread of 10 gives sideways
    // steps from -5 to 4.
    spread = std::max(spread, 1);
    for (Spark& spark : _sparks) {
        spark = {.z = 250};
        spark.stepX = rnd(spread) - (spread >> 1);
        spark.stepY = rnd(spread) - (spread >> 1);
        spark.stepZ = Between(rnd, 10, 69);
    }
}

bool SparkBurst::Step()
{
    bool anyLeft = false;
    for (Spark& spark : _sparks) {
        if (spark.z < 0)
            continue;
        anyLeft = true;
        spark.x += spark.stepX;
        spark.y += spark.stepY;
        spark.z += spark.stepZ;
        // The pull downwards. It comes after the move, so the landing test below sees the speed
        // already lowered.
        spark.stepZ -= 6;
        if (spark.z > 0)
            continue;
        // A spark that lands at -80 starts up again at 40, while one at -60 is gone. Halving the
        // speed makes the bounces die out.
        const bool bounces = spark.stepZ < -71;
        spark.z = bounces ? 0 : -1;
        if (bounces)
            spark.stepZ = -spark.stepZ >> 1;
    }
    return anyLeft;
}

std::vector<Point> SparkBurst::Points() const
{
    std::vector<Point> points;
    for (const Spark& spark : _sparks) {
        if (spark.z >= 0)
            points.push_back({spark.x, spark.y, Stretched(spark.z)});
    }
    return points;
}

std::vector<Point> SparkBurst::Shadows() const
{
    // Keeps the order of Points, so a shadow has the index of its spark.
    std::vector<Point> shadows = Points();
    for (Point& shadow : shadows)
        shadow.Height = 0;
    return shadows;
}

Orbit Orbit::Vortex(const Dice& rnd)
{
    Orbit orbit(rnd, 0);
    int angle = 0;
    for (Spark& spark : orbit._sparks) {
        spark.radius = Between(rnd, 250, 399);
        // Angles add up, so the sparks spread round the circle. Their sum can pass 32767 and is
        // then wrapped to the negative half.
        angle += rnd(&spark == orbit._sparks.data() ? 1600 : 4000);
        spark.angle = Wrap<std::int16_t>(angle);
        spark.height = rnd(355);
    }
    return orbit;
}

Orbit Orbit::Blast(const Dice& rnd)
{
    Orbit orbit(rnd, 1);
    int angle = 0;
    for (Spark& spark : orbit._sparks) {
        angle += rnd(&spark == orbit._sparks.data() ? 1600 : 4000);
        // A radius of 76 is the smallest that IsShown accepts.
        spark = {.radius = 76, .angle = Wrap<std::int16_t>(angle), .height = 300};
    }
    return orbit;
}

bool Orbit::Step()
{
    if (_blastRadius > 0) {
        // The radius doubles from 1 to 1024 in ten steps, and the eleventh returns false.
        if (_blastRadius > 599)
            return false;
        _blastRadius *= 2;
        for (Spark& spark : _sparks)
            spark.radius = _blastRadius + 75;
        return true;
    }
    bool anyMoved = false;
    for (Spark& spark : _sparks) {
        const int turn = Between(_rnd, 1300, 1599); // sparks that are gone roll, too
        if (!spark.IsShown())
            continue;
        anyMoved = true;
        spark.radius -= Between(_rnd, 1, 5);
        // Far sparks turn backwards and near ones forwards: at radius 390 the turn is -940 to
        // -641, at radius 100 it is 3700 to 3999.
        spark.angle = Wrap<std::int16_t>(spark.angle + turn - 16 * spark.radius + 4000);
        spark.height = std::clamp(spark.height - _rnd(40) + 20, 100, 350);
    }
    return anyMoved;
}

std::vector<Point> Orbit::Points() const
{
    std::vector<Point> points;
    for (const Spark& spark : _sparks) {
        if (!spark.IsShown())
            continue;
        // An angle of 16384 is a quarter turn, which puts the spark fully into the depth.
        const double angle = spark.angle * 2 * std::numbers::pi / 65536;
        points.push_back({Truncate(std::cos(angle) * spark.radius), Truncate(std::sin(angle) * spark.radius),
                          Stretched(spark.height)});
    }
    return points;
}

bool Orbit::RollZap()
{
    // Stops rolling at the first strike, so the number of rolls varies.
    return std::ranges::any_of(_sparks, [&](const Spark& spark) { return spark.IsNear() && _rnd(50) == 0; });
}

int Orbit::ZapDamage()
{
    int damage = 0;
    for (const int side : {1, -1}) { // one half of the circle, then the other
        for (const Spark& spark : _sparks) {
            // The sign of the angle tells the half. A strike does 2 to 5 damage.
            if (spark.angle * side > 0 && spark.IsNear() && _rnd(50) == 0)
                damage += _rnd(4) + 2;
        }
    }
    return damage;
}

int FluxZapTotal(const Dice& rnd)
{
    Orbit vortex = Orbit::Vortex(rnd);
    int damage = 0;
    // Ends because each step takes 1 to 5 off the radius of a spark still shown. The roll after
    // the last step adds nothing, as no spark is near then.
    for (bool goesOn = true; goesOn;) {
        goesOn = vortex.Step();
        damage += vortex.ZapDamage();
    }
    return damage;
}

std::array<Sparkle, 6> Sparkles(const Dice& rnd)
{
    std::array<Sparkle, 6> sparkles;
    for (Sparkle& sparkle : sparkles) {
        sparkle.Point.Across = rnd(300) - 150;
        sparkle.Point.Depth = rnd(150);
        sparkle.Point.Height = Stretched(rnd(350));
        sparkle.IsBright = rnd(4) == 0;
    }
    return sparkles;
}

std::vector<BoltPoint> Bolt(const Dice& rnd, int segments)
{
    // The foot strays less than the other points: -2 to 3 steps against -9 to 10.
    std::vector<BoltPoint> bolt{{3 - rnd(6), 0}};
    for (int i = 1; i <= segments; i++)
        bolt.push_back({10 - rnd(20), static_cast<float>(i) / static_cast<float>(segments)});
    return bolt;
}

int BoltCount(const Dice& rnd)
{
    const int first = rnd(2);
    // One or three bolts come up in a quarter of the cases each, two in half of them.
    return first + rnd(2) + 1;
}

const std::array<BoxEdge, 12> BoxEdges = [] {
    constexpr Point corners[] = {{-140, 140, 0},    {140, 140, 0},   {140, 140, 400}, {-140, 140, 400},
                                 {-140, -140, 400}, {-140, -140, 0}, {140, -140, 0},  {140, -140, 400}};
    // The order counts: the last six pairs become the front edges.
    constexpr int pairs[][2] = {{6, 1}, {2, 7}, {0, 5}, {3, 4}, {0, 1}, {0, 3},
                                {2, 3}, {2, 1}, {4, 5}, {4, 7}, {6, 7}, {6, 5}};
    std::array<BoxEdge, 12> edges;
    for (std::size_t i = 0; i < edges.size(); i++)
        edges[i] = {corners[pairs[i][0]], corners[pairs[i][1]], i > 5};
    return edges;
}();

} // namespace Quillmere::SpellParticles
