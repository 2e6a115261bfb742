/*
 * Turns a creature's state into pictures, in two ways: OldCreatureLook reads the old tables and
 * bitmaps, PackageCreatureLook a sheet with its package. Both first name a Frame, for standing
 * through FrameFor or for an animation through RunOf, and Find makes the Picture when it is first
 * asked for. The place passed to RunTicks counts within the run that RunOf returns, so the two
 * must agree on its order. The gait belongs to the caller; looks only read or advance it.
 */
#include "game/combat/creatures/CreatureLook.hpp"

#include "game/combat/creatures/CreatureAnimations.hpp"
#include "game/log/Logger.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/world/model/rules/EncounterActors.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"

namespace Quillmere {

using enum CreatureAnimationKind;

const CreatureLook::Picture* CreatureLook::Find(Frame frame)
{
    // A failure is stored as well, as an empty entry. Make and its warning therefore run once for
    // a frame, although a figure may ask for a missing picture again and again.
    const auto [place, isNew] = _pictures.try_emplace(frame);
    std::optional<Picture>& picture = place->second;
    if (isNew && (picture = Make(frame)))
        picture->IsMirrored = frame.IsMirrored;
    return picture ? &*picture : nullptr;
}

auto OldCreatureLook::FrameFor(bool isDown, int octant, const CreatureGait& gait) const -> Frame
{
    const CreatureAnimationKind kind = isDown ? Death : Idle;
    const auto [start, frames, isMirrored] = CreatureAnimationResolver::RunAmong(kind, FacesOf(kind).size(), octant);
    // A body lies in the last picture of the fall. Otherwise the gait's counter wraps within the
    // run: with 4 frames from start 8, a gait at 6 shows index 10.
    const int shown = isDown ? frames - 1 : gait.Frame % frames;
    return {.Kind = kind, .Index = start + shown, .IsMirrored = isMirrored};
}

void OldCreatureLook::Advance(CreatureGait& gait, int) const
{
    const auto next = EncounterActorPose::Advance({gait.Frame, gait.Advancing});
    gait = {next.Frame, next.Advancing};
}

int OldCreatureLook::StepsPerCell(int) const
{
    return CreatureAnimationResolver::GaitStepsPerCell;
}

int OldCreatureLook::IdleTicks(const CreatureGait&, int, std::uint32_t roll, bool isFirst) const
{
    const AnimationRule& rule = CreatureAnimationResolver::Rule(*CreatureAnimations::Rules(), Idle);
    return CreatureAnimationResolver::FrameTicks(rule.Duration, roll, isFirst);
}

auto OldCreatureLook::RunOf(CreatureAnimationKind kind, int octant) const -> std::vector<Frame>
{
    const auto [start, frames, isMirrored] = CreatureAnimationResolver::RunAmong(kind, FacesOf(kind).size(), octant);
    std::vector<Frame> run;
    if (kind == Death) { // the pictures of a fall come before that of the body
        const Frame body = FrameFor(true, octant, {});
        // The faces may hold just the body's picture, so the fall is counted back from its bitmap
        // number. With 4 frames and a body at number 11, Before goes 3, 2, 1, 0 and gives pictures
        // 8 to 11. A body numbered below 3 would lead to negative numbers, so the run stays empty.
        const SpriteBMeshFace* const face = FaceOf(Death, body.Index);
        for (int before = frames; face && face->BitmapIndex >= frames - 1 && before-- > 0;) {
            run.push_back(body);
            run.back().Before = before;
        }
        return run;
    }
    for (int i = start; i < start + frames; i++) {
        // Faces that aren't sprites are left out, so a run can be shorter than frames.
        if (FaceOf(kind, i))
            run.push_back({.Kind = kind, .Index = i, .IsMirrored = isMirrored});
    }
    return run;
}

int OldCreatureLook::RunTicks(CreatureAnimationKind kind, int, std::size_t place, std::uint32_t roll) const
{
    const AnimationRule& rule = CreatureAnimationResolver::Rule(*CreatureAnimations::Rules(), kind);
    return CreatureAnimationResolver::FrameTicks(rule.Duration, roll, place == 0);
}

std::span<const std::shared_ptr<const MeshFaceRecord>> OldCreatureLook::FacesOf(CreatureAnimationKind kind) const
{
    if (!_model)
        return {};
    // The rule names the slot, and the mesh with that slot holds the pictures. The result is a
    // view into the model, not a copy, and is empty when there is no model or no such mesh.
    const int slot = CreatureAnimationResolver::Rule(*CreatureAnimations::Rules(), kind).Slot;
    const auto& meshes = _model->Dat.Lods.front().Meshes;
    const auto mesh = std::ranges::find(meshes, slot, &MeshRecord::RuntimeFlagsIndex);
    if (mesh == meshes.end())
        return {};
    return mesh->MeshFaces;
}

const SpriteBMeshFace* OldCreatureLook::FaceOf(CreatureAnimationKind kind, int index) const
{
    const auto faces = FacesOf(kind);
    // cmp_greater_equal compares the signed index with the unsigned size by value. The cast below
    // gives null for a face of another type, so callers need a single check for both cases.
    if (index < 0 || std::cmp_greater_equal(index, faces.size()))
        return nullptr;
    return dynamic_cast<const SpriteBMeshFace*>(faces[index].get());
}

/// The quad in scene units, so that all pictures of a creature have the same measure.
static std::shared_ptr<Mesh> Sized(TblSpriteConverter::Billboard board)
{
    // Scales the corners in the mesh itself, so a mesh may pass through here only once. Depth is
    // set to 0 to keep the picture flat.
    for (MeshVertex& corner : board.Quad->vertices)
        corner.place = {corner.place.x * board.Size.x, corner.place.y * board.Size.y, 0};
    TblSpriteConverter::CoverTurns(*board.Quad, 0);
    return std::move(board.Quad);
}

/// Pictures may have wide clear edges. `shown` is the part of the image on the quad, counted from the bottom.
static Box PaintedPart(const Mesh& quad, const Image& image, const SheetRect& shown)
{
    // The bounds start inside out, so the first painted pixel sets all four. If none is found,
    // left stays at the width and the whole quad counts as painted.
    int left = shown.W, right = 0, bottom = shown.H, top = 0;
    for (int y = 0; y < shown.H; y++) {
        for (int x = 0; x < shown.W; x++) {
            const int column = shown.X + x, row = shown.Y + y;
            // Parts of the rectangle that lie outside the image count as clear, which also keeps
            // the index within the pixels.
            if (column < 0 || row < 0 || column >= image.width || row >= image.height ||
                image.pixels[row * image.width + column].a == 0)
                continue;
            left = std::min(left, x);
            // Right and top are edges behind the last painted pixel. Rows come in rising order, so
            // top needs no max.
            right = std::max(right, x + 1);
            bottom = std::min(bottom, y);
            top = y + 1;
        }
    }
    const Box whole = quad.VertexBounds();
    if (left >= right)
        return whole;
    const auto at = [&](int x, int y) {
        // Maps pixel edges from 0 to W onto the quad from left to right. With a width of 64 and
        // paint in columns 16 to 47, the edges 16 and 48 become -0.5 and 0.5 of the half width, so
        // the box is half as wide as the quad.
        return whole.centre + Vec3{whole.half.x * (2.f * static_cast<float>(x) / static_cast<float>(shown.W) - 1),
                                   whole.half.y * (2.f * static_cast<float>(y) / static_cast<float>(shown.H) - 1)};
    };
    const Vec3 low = at(left, bottom), high = at(right, top);
    return {(low + high) / 2, (high - low) / 2};
}

auto OldCreatureLook::Make(Frame frame) -> std::optional<Picture>
{
    const SpriteBMeshFace* record = FaceOf(frame.Kind, frame.Index);
    const int number = record ? record->BitmapIndex - frame.Before : -1;
    // A picture of the fall uses its own face if the table has one at the matching place. For a
    // body at index 3 with number 11 and Before 2, that is face 1 if its number is 9; otherwise
    // the body's face serves for the measures.
    if (const auto* const own = FaceOf(frame.Kind, frame.Index - frame.Before); own && own->BitmapIndex == number)
        record = own; // pictures of a fall differ in size, and in where the feet are
    const std::string set =
        _files->SetFor(_creature, CreatureAnimationResolver::Rule(*CreatureAnimations::Rules(), frame.Kind).Slot);
    TexturePtr texture;
    if (record && !set.empty())
        texture = _context->LoadSpriteTexture(fmt::format("{}#{}", set, number), frame.Rung);
    if (!texture) {
        // Names the first source that failed, in the order in which they are needed: the face, the
        // set's name, then the bitmap file.
        const std::string lacking = !record       ? "COMBAT.TBL"
                                    : set.empty() ? "BNAMES.DAT"
                                                  : CreatureColorSet::ParseVariantKey(set).first + ".BMX";
        if (_creature != 0) // where an encounter has no enemy, the number is 0
            Logger::For<CreatureLook>().LogWarning(
                "Creature {Creature} isn't seen: {File} has no picture of it for {Action}.", _creature, lacking,
                frame.Kind);
        return std::nullopt;
    }
    // A copy, since the record belongs to the shared table and the next line changes it.
    SpriteBMeshFace face = *record;
    face.VertexIndex = MeshRecord::Static; // the picture stands on the ground
    const auto quad = Sized(TblSpriteConverter::BuildBillboard(_model->Dat, face, texture->Width(), texture->Height()));
    const Image& image = texture->Pixels();
    return Picture{quad, _context->GetSpriteMaterial(texture),
                   PaintedPart(*quad, image, {0, 0, image.width, image.height})};
}

auto PackageCreatureLook::FrameFor(bool isDown, int octant, const CreatureGait& gait) const -> Frame
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, isDown ? Death : Idle, octant);
    // PlayOrder holds places in FrameIndices, not numbers of sheet frames. With indices 8, 9, 10
    // and the order 2, 1, 0, the body is at place 0 and thus frame 8. A standing figure takes its
    // place from the gait and the run's direction instead.
    const int place = isDown ? run.PlayOrder.back()
                             : CreatureAnimationResolver::LoopShown(
                                   gait.Frame, static_cast<int>(run.FrameIndices.size()), run.Direction);
    return {.Kind = isDown ? Death : Idle, .Index = run.FrameIndices[place], .IsMirrored = run.Mirrored};
}

void PackageCreatureLook::Advance(CreatureGait& gait, int octant) const
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, Idle, octant);
    // Changes the gait in place. The length and direction are those of the side seen now, so the
    // octant matters here, unlike in the old look.
    CreatureAnimationResolver::AdvanceLoop(gait.Frame, gait.Advancing, static_cast<int>(run.FrameIndices.size()),
                                           run.Direction);
}

int PackageCreatureLook::StepsPerCell(int octant) const
{
    return CreatureAnimationResolver::WalkStepsPerCell(*_sheet.Package, octant);
}

int PackageCreatureLook::IdleTicks(const CreatureGait& gait, int octant, std::uint32_t roll, bool isFirst) const
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, Idle, octant);
    // Finds the place in the same way as FrameFor, so the time belongs to the picture that is on
    // screen.
    const int shown =
        CreatureAnimationResolver::LoopShown(gait.Frame, static_cast<int>(run.FrameIndices.size()), run.Direction);
    return CreatureAnimationResolver::PackageFrameTicks(*_sheet.Package, run, shown, roll, isFirst);
}

auto PackageCreatureLook::RunOf(CreatureAnimationKind kind, int octant) const -> std::vector<Frame>
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, kind, octant);
    std::vector<Frame> frames;
    // One entry for each place in PlayOrder, even if a picture comes up twice, so that RunTicks
    // can use the same numbering.
    for (const int place : run.PlayOrder)
        frames.push_back({.Kind = kind, .Index = run.FrameIndices[place], .IsMirrored = run.Mirrored});
    return frames;
}

int PackageCreatureLook::RunTicks(CreatureAnimationKind kind, int octant, std::size_t place, std::uint32_t roll) const
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, kind, octant);
    // The time is looked up by the picture's place in the run, but being first depends on the
    // order of play: with the order 2, 1, 0, picture 2 is the first.
    return CreatureAnimationResolver::PackageFrameTicks(*_sheet.Package, run, run.PlayOrder[place], roll, place == 0);
}

auto PackageCreatureLook::Make(Frame frame) -> std::optional<Picture>
{
    const auto& frames = _sheet.Package->Frames;
    const TexturePtr sheet = _context->PackageSheetTexture(_sheet.Package, _sheet.ColorSet, frame.Rung);
    // Here a missing sheet or a frame number outside the package gives no picture, and no line in
    // the log either.
    if (!sheet || frame.Index < 0 || frame.Index >= static_cast<int>(frames.size()))
        return std::nullopt;
    const double worldPerPixel =
        CreatureAnimationResolver::FrameWorldPerSheetPixel(*_sheet.Package, frame.Index, _sheet.WorldPerPixel);
    const auto quad =
        Sized(TblSpriteConverter::BuildBillboard(frames[frame.Index], worldPerPixel, sheet->Width(), sheet->Height()));
    const SheetRect& place = frames[frame.Index].SheetRect;
    // The package counts Y from the top of the sheet, PaintedPart from the bottom. On a sheet 256
    // high, a rectangle at Y 32 with a height of 64 starts at row 160.
    const Box painted =
        PaintedPart(*quad, sheet->Pixels(), {place.X, sheet->Height() - place.Y - place.H, place.W, place.H});
    return Picture{quad, _context->GetSpriteMaterial(sheet), painted};
}

} // namespace Quillmere
