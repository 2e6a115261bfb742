/*
 * Builds a map screen that carries the party's icon and an exit button, and keeps a faded showing
 * on view for a minimum time. Marker and the presence of OnExit are read in BuildWhileHiddenAsync,
 * so set both before that runs. A primary click on the exit calls OnExit, while a secondary click
 * opens a help dialogue.
 */
#include "game/ui/travel/FullMapView.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

constexpr int Exit = 1;

void FullMapView::Construct(std::shared_ptr<IResourceProviderService> resources,
                            std::shared_ptr<IDialogManager> dialogs)
{
    _resources = std::move(resources);
    _dialogs = std::move(dialogs);
}

/// It stays long enough to be looked at.
Task<> FullMapView::ShowAsync(bool fade)
{
    constexpr double hold = 1.5;
    // Fixed before the base call, so the time that ScreenBase::ShowAsync takes counts towards the
    // hold: after a fade of 0.5 seconds, one second of waiting is left.
    const double end = FrameLoop::Current().Now().seconds + hold;
    co_await ScreenBase::ShowAsync(fade);
    if (fade)
        co_await Until([end] { return FrameLoop::Current().Now().seconds >= end; });
}

Task<> FullMapView::BuildWhileHiddenAsync()
{
    Object().Find<UserInterfaceLoader>()->SetEntryState(Exit, OnExit != nullptr, OnExit != nullptr);
    if (!Marker.Visible)
        return {};
    const auto icon = std::make_shared<ArchiveImage>(_resources, fmt::format("FMAP_ICN.BMX#{}", Marker.IconIndex));
    icon->SetName("party-marker");
    icon->SetPicking(Ui::Picking::Ignore);
    // The percentages place the icon's corner, and the shift by -50 percent on both axes then
    // centres it on that point.
    icon->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Percent(Marker.XPercent))
        .Top(Ui::Percent(Marker.YPercent))
        .Translate(Ui::Percent(-50), Ui::Percent(-50));
    CanonicalStage::GetOrCreate(Root())->Add(icon);
    return {};
}

void FullMapView::PrimaryAction(int actionId)
{
    if (actionId == Exit && OnExit)
        OnExit();
}

Task<> FullMapView::SecondaryAction(int actionId)
{
    constexpr int help = 128;
    if (actionId == Exit)
        co_await _dialogs->ShowById(help);
}

} // namespace Quillmere
