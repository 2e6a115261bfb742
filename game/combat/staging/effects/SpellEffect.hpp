#pragma once

#include "engine/tasks/Pace.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"

namespace Quillmere {

class BoardFigures;
class IMenuSoundService;

/// One visible effect of a spell or a shot, with the functions that draw it.
///
/// Everything is undone when the effect ends: objects below Root, the flash of the world, held tints, and shaking. The
/// waits throw Cancelled when the fight is left.
class SpellEffect final : public OwnsFlows {
public:
    /// What all effects of a fight share.
    struct Stage {
        std::shared_ptr<const FightBoard> Board;
        Handle<BoardFigures> Figures;
        std::shared_ptr<CreatureSprites> Sprites;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::vector<Rgba> Palette;
        WorldEntityRenderContext::HitRemaps Hits;
        Handle<WorldCamera> Viewer;
        /// Shows the caster raising his hands towards his foe. Ends when they are up.
        std::function<Task<>(CombatantPtr caster, CombatantPtr foe)> PoseAsync;

        /// Null when the fighter isn't drawn.
        CreatureFigure* FigureOf(const CombatantPtr& who) const;
        Rgba Pen(int index) const;    // a colour of Palette; white for an unknown index
        Rgba TintFor(int tint) const; // `tint` is a SpellVisual::Tint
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
    const BoardCell Struck;  // where `To` stood when he was hit
    const std::shared_ptr<const Stage> Use;
    const Handle<SceneObject> Root; // the parent of the effect's objects, in the arena's coordinates

    // Figures and objects. They may be gone after any wait: ask again
    CreatureFigure* FigureOf(const CombatantPtr& who) const { return Use->FigureOf(who); }
    /// Adds a picture of COMBAT.TBL below Root. Null when it can't be drawn.
    Handle<SceneObject> AddPicture(int shape) const;
    /// The middles of cells, as high as `who` stands.
    std::vector<Vec3> PlacesOf(const std::vector<BoardCell>& cells, const CombatantPtr& who) const;
    /// The row of crystals through `Struck`, as high as `To` stands.
    std::vector<Vec3> CrystalsThroughStruck() const;

    Rgba Pen(int index) const { return Use->Pen(index); }
    /// Mixes a colour into a fighter's picture for so many frames, even beyond the end of the effect.
    void Tint(const CombatantPtr& who, Rgba color, double frames) const;
    /// Tints a fighter until the effect ends, and for `framesMore` after that.
    void HoldTint(const CombatantPtr& who, Rgba color, double framesMore);

    // Waits. When one ends late, the next is shorter by as much, so only one task may use them
    /// `count` is in frames of the old game's effects, and may be a fraction.
    Wait Frames(double count);
    Wait Ticks(int count); // ticks of the old machine's timer
    Wait Seconds(double seconds);
    static constexpr double AfterLanding = 0.35; // seconds between a shot's arrival and its effect

    void End();

private:
    const CancelToken _life;
    Pace _pace;
    std::vector<std::function<void()>> _tintsHeld; // each function ends a tint
};

} // namespace Quillmere
