#pragma once

#include "engine/tasks/Pace.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/world/fights/FightBoard.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"

namespace Quillmere {

class BoardFigures;
class IMenuSoundService;

/// One effect of a spell or a shot, while it is seen, with all that it may use of the arena.
///
/// All that the effect has put up goes when its flow has ended, however that was: the things below Root, the flash of
/// the world, held tints, the shaking of From and To. A fighter who has sunk into the ground stands on it when the
/// board is drawn next. The waits throw Cancelled when the fight is left.
class SpellEffect final : public OwnsFlows {
public:
    /// What all effects of a fight share.
    struct Stage {
        std::shared_ptr<const FightBoard> Board;
        Handle<BoardFigures> Figures;
        std::shared_ptr<CreatureSprites> Sprites;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::vector<Rgba> Palette;                // the zone's
        WorldEntityRenderContext::HitRemaps Hits; // the zone's
        Handle<WorldCamera> Viewer;
        /// See BoardDeeds.
        std::function<Task<>(CombatantPtr caster, CombatantPtr foe)> PoseAsync;

        /// Standing or lying. Null when he can't be seen.
        CreatureFigure* FigureOf(const CombatantPtr& who) const;
        Rgba Pen(int index) const;    // white when the zone lacks it
        Rgba TintFor(int tint) const; // by SpellVisual::Tint
    };

    SpellEffect(std::shared_ptr<const Stage> stage, Handle<SceneObject> root, SpellVisual visual, CombatantPtr from,
                CombatantPtr to, BoardCell struck)
        : Visual(std::move(visual)), From(std::move(from)), To(std::move(to)), Struck(struck), Use(std::move(stage)),
          Root(std::move(root)), _life(Root->Life())
    {
    }

    const SpellVisual Visual;
    const CombatantPtr From; // may be null
    const CombatantPtr To;   // null: the effect is on the cells of Visual
    const BoardCell Struck;  // where `To` stood then
    const std::shared_ptr<const Stage> Use;
    const Handle<SceneObject> Root; // for what the effect puts up, in the arena's coordinates

    // Fighters and things. They may be gone after any wait: ask again
    /// Standing or lying. Null when he can't be seen.
    CreatureFigure* FigureOf(const CombatantPtr& who) const { return Use->FigureOf(who); }
    /// The height of the picture, in the scene.
    static float HeightOf(const CreatureFigure& figure);
    /// Adds a picture of COMBAT.TBL below Root. None when this copy lacks it.
    Task<Handle<SceneObject>> AddPictureAsync(int shape) const;
    /// The middles of cells, as high as `who` stands.
    std::vector<Vec3> PlacesOf(const std::vector<BoardCell>& cells, const CombatantPtr& who) const;
    /// The crystals in a row through `Struck`, as high as `To` stands.
    std::vector<Vec3> CrystalsThroughStruck() const;

    // Colours
    Rgba Pen(int index) const { return Use->Pen(index); }
    /// Pulls a fighter towards a colour for so many frames, also beyond the end of the effect.
    void Tint(const CombatantPtr& who, Rgba color, double frames) const;
    /// Tints a fighter until the effect has ended and for so many frames more, or to the next tint.
    void HoldTint(const CombatantPtr& who, Rgba color, double framesMore);

    // Time. A hold takes off what the one before was too long, so don't mix those of flows that run side by side
    /// Frames of the old machine's effects. Parts of one count, too.
    Wait Frames(double count);
    Wait Ticks(int count); // of the old machine's timer
    Wait Seconds(double seconds);
    static constexpr double AfterLanding = 0.35; // seconds from a shot's end to what it does

    /// Takes away all that the effect has put up.
    void End();

private:
    const CancelToken _life;
    Pace _pace;
    std::vector<std::function<void()>> _tintsHeld; // each call ends one
};

} // namespace Quillmere
