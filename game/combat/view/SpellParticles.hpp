#pragma once

#include "engine/base/Random.hpp"

#include <array>
#include <cstdint>
#include <vector>

/// How the sparks of spells fly. Each Step is a frame. Points are hundredths of a scene unit, from the effect's place.
namespace Quillmere::SpellParticles {

struct Point {
    int Across = 0;
    int Depth = 0;
    int Height = 0; // already multiplied by WorldUp::Aspect

    bool operator==(const Point&) const = default;
};

inline constexpr int Count = 25;

/// Sparks that rise together, fall and bounce.
class SparkBurst {
public:
    static constexpr int ShadowPen = 24;

    SparkBurst(int spread, const Dice& rnd);

    /// False when all sparks had gone already.
    bool Step();
    std::vector<Point> Points() const;
    std::vector<Point> Shadows() const;

private:
    struct Spark {
        int x, y, z; // the spark has gone when z is below 0
        int stepX, stepY, stepZ;
    };
    std::array<Spark, Count> _sparks;
};

/// Sparks that circle round a fighter: a vortex that closes in and zaps, or a ring that bursts.
class Orbit {
public:
    static Orbit Vortex(const Dice& rnd);
    static Orbit Blast(const Dice& rnd);

    /// False when the effect is over.
    bool Step();
    std::vector<Point> Points() const;
    /// For the picture: rolls whether one of the near sparks strikes now.
    bool RollZap();
    /// For the rules: rolls which near sparks strike now, and returns their damage.
    int ZapDamage();

private:
    struct Spark {
        int radius;
        std::int16_t angle; // 65536 is a full turn
        int height;

        bool IsShown() const { return radius > 75; }
        bool IsNear() const { return IsShown() && radius < 200; }
    };
    Orbit(const Dice& rnd, int blastRadius) : _rnd(rnd), _blastRadius(blastRadius) {}

    std::array<Spark, Count> _sparks;
    Dice _rnd;
    int _blastRadius; // 0: a vortex
};

/// The damage of a whole vortex, without drawing it.
int FluxZapTotal(const Dice& rnd);

struct Sparkle {
    SpellParticles::Point Point;
    bool IsBright = false;

    bool operator==(const Sparkle&) const = default;
};
/// The sparkles of one frame, at random places.
std::array<Sparkle, 6> Sparkles(const Dice& rnd);

struct BoltPoint {
    int Sideways = 0; // steps of 0.12 scene units
    float Height = 0; // 0 at the bottom, 1 at the top
};
std::vector<BoltPoint> Bolt(const Dice& rnd, int segments);
/// How many bolts strike at once, from 1 to 3.
int BoltCount(const Dice& rnd);

/// An edge of the wire box around a fighter.
struct BoxEdge {
    Point From, To;
    bool IsFront = false;
};
extern const std::array<BoxEdge, 12> BoxEdges;
/// The palette index of an edge's colour. `age` counts frames.
constexpr int BoxColour(int age, bool isFront)
{
    return 208 + age % 7 + isFront;
}

} // namespace Quillmere::SpellParticles
