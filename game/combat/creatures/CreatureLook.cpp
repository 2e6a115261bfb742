#include "game/combat/creatures/CreatureLook.hpp"

#include "game/combat/creatures/CreatureAnimations.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/world/model/rules/EncounterActors.hpp"

namespace Quillmere {

using enum CreatureAnimationKind;

// ---- What is kept

const CreatureLook::Picture* CreatureLook::Find(Frame frame)
{
    if (!_made.contains(frame))
        _made.emplace(frame, KeepAsync(frame));
    const auto found = _pictures.find(frame);
    return found == _pictures.end() ? nullptr : &found->second;
}

Task<const CreatureLook::Picture*> CreatureLook::LoadAsync(Frame frame)
{
    Find(frame);
    co_await Task<>(_made.at(frame));
    co_return Find(frame);
}

Task<> CreatureLook::KeepAsync(Frame frame)
{
    auto picture = co_await MakeAsync(frame);
    if (!picture)
        co_return;
    if (frame.IsMirrored)
        picture->Size.x = -picture->Size.x;
    _pictures.emplace(frame, std::move(*picture));
}

// ---- Old pictures

static int KindOf(bool isDown)
{
    return isDown ? EncounterActorPose::DownedKind : EncounterActorPose::WalkingKind;
}

auto OldCreatureLook::FrameFor(bool isDown, int octant, const CreatureGait& gait) const -> Frame
{
    const auto column = EncounterActorPose::SpriteColumn(*CreatureAnimations::Rules(), KindOf(isDown), octant);
    return {.IsDown = isDown, .Index = column.Index + (isDown ? 0 : gait.Frame), .IsMirrored = column.Mirrored};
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

auto OldCreatureLook::MakeAsync(Frame frame) -> Task<std::optional<Picture>>
{
    const auto& meshes = _model->Dat.Lods.front().Meshes;
    const auto mesh = std::ranges::find(meshes, EncounterActorPose::FlagsSlotFor(KindOf(frame.IsDown)),
                                        &MeshRecord::RuntimeFlagsIndex);
    const auto index = static_cast<std::size_t>(frame.Index);
    if (mesh == meshes.end() || index >= mesh->MeshFaces.size())
        co_return std::nullopt;
    const auto* const record = dynamic_cast<const SpriteBMeshFace*>(mesh->MeshFaces[index].get());
    if (!record)
        co_return std::nullopt;
    SpriteBMeshFace face = *record;
    face.VertexIndex = MeshRecord::Static; // it stands on the ground
    const TexturePtr texture =
        co_await _context->LoadSpriteTextureAsync(fmt::format("{}#{}", _set, face.BitmapIndex), frame.Rung);
    if (!texture)
        co_return std::nullopt;
    const auto board = TblSpriteConverter::BuildBillboard(_model->Dat, face, texture->Width(), texture->Height());
    co_return Picture{_context->GetQuad(board.Quad, 0), _context->GetSpriteMaterial(texture), board.Size};
}

// ---- Packages

auto PackageCreatureLook::FrameFor(bool isDown, int octant, const CreatureGait& gait) const -> Frame
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, isDown ? Death : Idle, octant);
    const int place = isDown ? run.PlayOrder.back()
                             : CreatureAnimationResolver::LoopShown(
                                   gait.Frame, static_cast<int>(run.FrameIndices.size()), run.Direction);
    return {.IsDown = isDown, .Index = run.FrameIndices[static_cast<std::size_t>(place)], .IsMirrored = run.Mirrored};
}

void PackageCreatureLook::Advance(CreatureGait& gait, int octant) const
{
    const PackageRun& run = CreatureAnimationResolver::RunFor(*_sheet.Package, Idle, octant);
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
    const int shown =
        CreatureAnimationResolver::LoopShown(gait.Frame, static_cast<int>(run.FrameIndices.size()), run.Direction);
    return CreatureAnimationResolver::PackageFrameTicks(*_sheet.Package, run, shown, roll, isFirst);
}

auto PackageCreatureLook::MakeAsync(Frame frame) -> Task<std::optional<Picture>>
{
    const auto& frames = _sheet.Package->Frames;
    const TexturePtr sheet = co_await _context->PackageSheetTextureAsync(_sheet.Package, _sheet.ColorSet, frame.Rung);
    if (!sheet || frame.Index < 0 || frame.Index >= static_cast<int>(frames.size()))
        co_return std::nullopt;
    const double worldPerPixel =
        CreatureAnimationResolver::FrameWorldPerSheetPixel(*_sheet.Package, frame.Index, _sheet.WorldPerPixel);
    auto board = TblSpriteConverter::BuildBillboard(frames[static_cast<std::size_t>(frame.Index)], worldPerPixel,
                                                    sheet->Width(), sheet->Height());
    co_return Picture{std::move(board.Quad), _context->GetSpriteMaterial(sheet), board.Size};
}

} // namespace Quillmere
