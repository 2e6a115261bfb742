#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/creatures/CreatureFiles.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

#include <span>

namespace Quillmere {

class Material;
class WorldEntityRenderContext;
struct CreaturePackage;
struct Mesh;

/// How far a figure is in the loop of pictures for standing and walking.
struct CreatureGait {
    int Frame = 0;
    bool Advancing = true;
};

/// The pictures of a kind of creature, from eight sides, the octants. Each is made once for all creatures of the kind.
class CreatureLook {
public:
    struct Frame {
        CreatureAnimationKind Kind{}; // Idle for standing and walking, Death for bodies
        int Index = 0;
        int Before = 0; // in a fall: how many pictures before the body's
        bool IsMirrored = false;
        int Rung = 0; // which of the colours that show a hit; 0: the creature's own

        auto operator<=>(const Frame&) const = default;
    };
    struct Picture {
        std::shared_ptr<const Mesh> Quad;
        std::shared_ptr<Material> Face;
        Box Painted; // the part of the quad where something is painted
        bool IsMirrored = false;
    };

    explicit CreatureLook(std::shared_ptr<WorldEntityRenderContext> context) : _context(std::move(context)) {}
    virtual ~CreatureLook() = default;

    virtual Frame FrameFor(bool isDown, int octant, const CreatureGait& gait) const = 0;
    virtual void Advance(CreatureGait& gait, int octant) const = 0;
    /// How many pictures a walk over one cell takes.
    virtual int StepsPerCell(int octant) const = 0;
    /// How long an idle picture shows, in frames of GameOptions::ArenaFramesPerSecond. `roll` is a random number for
    /// times that vary. `isFirst` is true for the picture with which the animation begins.
    virtual int IdleTicks(const CreatureGait& gait, int octant, std::uint32_t roll, bool isFirst) const = 0;

    /// The pictures of a blow, a pose or a fall. Empty when the creature has none.
    virtual std::vector<Frame> RunOf(CreatureAnimationKind kind, int octant) const = 0;
    /// How long the picture at `place` in RunOf shows, in frames of GameOptions::ArenaFramesPerSecond.
    virtual int RunTicks(CreatureAnimationKind kind, int octant, std::size_t place, std::uint32_t roll) const = 0;

    /// Makes the picture when it is first asked for. Null when there is none.
    const Picture* Find(Frame frame);

protected:
    virtual std::optional<Picture> Make(Frame frame) = 0;

    const std::shared_ptr<WorldEntityRenderContext> _context;

private:
    std::map<Frame, std::optional<Picture>> _pictures;
};

class OldCreatureLook final : public CreatureLook {
public:
    OldCreatureLook(std::shared_ptr<const CreatureFiles> files, int creature,
                    std::shared_ptr<WorldEntityRenderContext> context)
        : CreatureLook(std::move(context)), _files(std::move(files)), _creature(creature),
          _model(_files->ModelOf(creature))
    {
    }

    Frame FrameFor(bool isDown, int octant, const CreatureGait& gait) const override;
    void Advance(CreatureGait& gait, int octant) const override;
    int StepsPerCell(int octant) const override;
    int IdleTicks(const CreatureGait& gait, int octant, std::uint32_t roll, bool isFirst) const override;
    std::vector<Frame> RunOf(CreatureAnimationKind kind, int octant) const override;
    int RunTicks(CreatureAnimationKind kind, int octant, std::size_t place, std::uint32_t roll) const override;

protected:
    std::optional<Picture> Make(Frame frame) override;

private:
    std::span<const std::shared_ptr<const MeshFaceRecord>> FacesOf(CreatureAnimationKind kind) const;
    const SpriteBMeshFace* FaceOf(CreatureAnimationKind kind, int index) const;

    const std::shared_ptr<const CreatureFiles> _files;
    const int _creature;
    const std::shared_ptr<const ZoneTableEntry> _model; // may be null
};

class PackageCreatureLook final : public CreatureLook {
public:
    struct Sheet {
        std::shared_ptr<const CreaturePackage> Package;
        int ColorSet = -1;
        double WorldPerPixel = 0;
    };
    PackageCreatureLook(Sheet sheet, std::shared_ptr<WorldEntityRenderContext> context)
        : CreatureLook(std::move(context)), _sheet(std::move(sheet))
    {
    }

    Frame FrameFor(bool isDown, int octant, const CreatureGait& gait) const override;
    void Advance(CreatureGait& gait, int octant) const override;
    int StepsPerCell(int octant) const override;
    int IdleTicks(const CreatureGait& gait, int octant, std::uint32_t roll, bool isFirst) const override;
    std::vector<Frame> RunOf(CreatureAnimationKind kind, int octant) const override;
    int RunTicks(CreatureAnimationKind kind, int octant, std::size_t place, std::uint32_t roll) const override;

protected:
    std::optional<Picture> Make(Frame frame) override;

private:
    const Sheet _sheet;
};

} // namespace Quillmere
