/*
 * Puts two fighters into an arena and saves a strip of eight pictures for each effect. Show owns
 * the scene, and its constructor prepares the arena and the camera once; the effects then run one
 * after another on this same scene. Each must therefore leave it at rest: Play lets its effect run
 * to the end, and Keep takes the lasting one off the fighter again.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "tools/dev/Canvas.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/Duel.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;

namespace {

/// Shows all effects of spells on two fighters.
class Show {
public:
    Show(const std::string& folder, Path out) : _visit(folder, "1", 0, 12), _out(std::move(out))
    {
        FrameLoop::Current().Finish(_arena.ShowArenaAsync(_duel.Board));
        LookAt((_duel.Board->PlaceOf(_duel.Member->Cell) + _duel.Board->PlaceOf(_duel.Foe->Cell)) * 0.5f);
    }

    void Play(const SpellVisual& visual)
    {
        Play(ToText(visual.Kind), [&] {
            _arena.PlaySpellVisual(visual, _duel.Member, _duel.Foe);
            // The arena tells the end of a visual only by no longer being busy; this turns that
            // into a task.
            return Task<>(Until([this] { return !_arena.IsBusy(); }));
        });
    }

    /// Shows how a trapped chest explodes.
    void Explode()
    {
        const auto [x, y] = _duel.Board->Placement().CentreOf({3, 5});
        Play("ChestExplosion",
             [&] { return _arena.PlayChestExplosionAsync(static_cast<int>(x), static_cast<int>(y)); });
    }

    void Keep(LingeringVisualKind kind)
    {
        const auto& spells = _duel.Fight->State.Files->Spells.Spells;
        const auto spell = std::ranges::find_if(
            spells, [&](const auto& each) { return SpellVisuals::Lingering(each.second).Kind == kind; });
        // A copy without such a spell is no error; the strip is just left out.
        if (spell == spells.end()) {
            fmt::print("No spell of this copy shows {}.\n", ToText(kind));
            return;
        }
        ActiveSpellEffectPool& effects = _duel.Fight->State.Encounter.Effects;
        effects.Register(*_duel.Foe, spell->first, 1, 5);
        Draw(fmt::format("Lasting{}", ToText(kind)), 60);
        // Without this, the effect could still show in the strips that follow.
        effects.ClearActor(*_duel.Foe);
    }

private:
    /// Turns the camera so that it sees both, and the air over them.
    void LookAt(Vec3 middle)
    {
        constexpr float around = 5, up = 2.5f;
        Camera lens = _visit.World().Camera()->Lens();
        const Vec3 way = middle + Vec3{0, up, 0} - lens.position;
        lens.rotation = Quaternion::Looking(way);
        lens.aspect = 1;
        // Takes in 5 units to either side of the point looked at: from 10 units away, 2 *
        // atan(0.5) is about 53 degrees. The aspect of 1 fits the square pictures.
        lens.fieldOfView = 2 * std::atan(around / Length(way)) * 180 / std::numbers::pi_v<float>;
        _visit.World().Camera()->SetLens(lens);
    }

    static void Frame() { FrameLoop::Current().Frame(1.0 / 60); }

    /// Plays an effect twice: first to find out how long it takes.
    void Play(const std::string& name, const std::function<Task<>()>& begin)
    {
        const auto play = [&] {
            // Both runs start from the same seed, so that chance takes the same course and the
            // frames counted in the first fit the second.
            EngineRandom() = Random(1);
            return begin();
        };
        const Task<> first = play();
        int frames = 0;
        for (; !first.IsDone(); frames++)
            Frame();
        const Task<> second = play();
        Draw(name, frames);
        // Draw stops short of the end, so the rest is played here before another effect begins.
        FrameLoop::Current().Finish(second);
    }

    /// Draws moments at equal distances, in two rows.
    void Draw(const std::string& name, int frames)
    {
        constexpr int columns = 4, moments = 2 * columns, size = 390, step = size + 4;
        Tools::Canvas strip(columns * step - 4, 2 * step - 4, {0, 0, 0, 255});
        for (int moment = 0, frame = 0; moment < moments; moment++) {
            // Aims at the middle of eight equal spans: for 60 frames, the pictures come after 3,
            // 11, 18 and so on up to 56.
            for (; frame < (moment * 2 + 1) * frames / (moments * 2); frame++)
                Frame();
            strip.Draw(_visit.Picture(size, size), moment % columns * step, moment / columns * step);
        }
        WriteFile(_out / (name + ".png"), EncodePng(strip.Result()));
        fmt::print("{}.png: {:.1f} seconds\n", name, frames / 60.0);
    }

    // Must stay first: _arena and _duel are made from it, and members are made in the order of
    // their declaration.
    Tools::ZoneVisit _visit;
    const Path _out;
    IArena& _arena = _visit.Needs().Get<IArena>();
    const Tools::Duel _duel{_visit.Needs()};
};

} // namespace

COMMAND(Effects, "effects", "FOLDER OUT", "lets two fighters show what spells look like, and draws a strip of each")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    std::filesystem::create_directories(arguments[1]);
    Show show(arguments[0], arguments[1]);
    for (const SpellVisual& visual : Tools::Duel::Visuals())
        show.Play(visual);
    show.Explode();
    for (const auto kind : {LingeringVisualKind::Lightning, LingeringVisualKind::WireBox, LingeringVisualKind::Sparkle,
                            LingeringVisualKind::Halo})
        show.Keep(kind);
    return 0;
}
