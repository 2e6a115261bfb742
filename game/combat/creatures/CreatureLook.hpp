#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"
#include "game/combat/creatures/CreatureFiles.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

namespace Quillmere {

class Material;
class WorldEntityRenderContext;
struct CreaturePackage;
struct Mesh;

/// The picture of a step, or of standing about, that a figure has reached.
struct CreatureGait {
    int Frame = 0;
    bool Advancing = true;
};

/// How a creature looks in a zone, from each eighth of a turn. Each picture is made once, for all who look like it.
class CreatureLook : public OwnsFlows {
public:
    struct Frame {
        CreatureAnimationKind Kind{}; // idle: standing or walking; death: lying
        int Index = 0;
        int Before = 0; // so many pictures before this one: the creature still falls
        bool IsMirrored = false;
        int Rung = 0; // above 0: the colour of a hit

        auto operator<=>(const Frame&) const = default;
    };
    struct Picture {
        std::shared_ptr<const Mesh> Quad;
        std::shared_ptr<Material> Face;
        Vec3 Size; // a mirrored picture has a negative width
    };

    explicit CreatureLook(std::shared_ptr<WorldEntityRenderContext> context) : _context(std::move(context)) {}
    virtual ~CreatureLook() = default;

    virtual Frame FrameFor(bool isDown, int octant, const CreatureGait& gait) const = 0;
    virtual void Advance(CreatureGait& gait, int octant) const = 0;
    /// How many pictures a walk over one cell takes.
    virtual int StepsPerCell(int octant) const = 0;
    /// For how long an idle picture shows. `roll` decides when that varies; `isFirst` begins anew.
    virtual int IdleTicks(const CreatureGait& gait, int octant, std::uint32_t roll, bool isFirst) const = 0;

    /// The pictures of a blow, a pose or a fall, in their order. May be empty.
    virtual std::vector<Frame> RunOf(CreatureAnimationKind kind, int octant) const = 0;
    /// For how long a picture of such a run shows.
    virtual int RunTicks(CreatureAnimationKind kind, int octant, std::size_t place, std::uint32_t roll) const = 0;

    /// Null when there is no such picture, and while it is made: the figure keeps the one before.
    const Picture* Find(Frame frame);
    /// Waits until the picture is made.
    Task<const Picture*> LoadAsync(Frame frame);

protected:
    virtual Task<std::optional<Picture>> MakeAsync(Frame frame) = 0;

    const std::shared_ptr<WorldEntityRenderContext> _context;

private:
    Task<> KeepAsync(Frame frame);

    std::map<Frame, Task<>> _made;
    std::map<Frame, Picture> _pictures;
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
    Task<std::optional<Picture>> MakeAsync(Frame frame) override;

private:
    const SpriteBMeshFace* FaceOf(CreatureAnimationKind kind, int index) const;

    const std::shared_ptr<const CreatureFiles> _files;
    const int _creature;
    const std::shared_ptr<const ZoneTableEntry> _model;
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
    Task<std::optional<Picture>> MakeAsync(Frame frame) override;

private:
    const Sheet _sheet;
};

} // namespace Quillmere
