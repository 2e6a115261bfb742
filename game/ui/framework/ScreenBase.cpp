/*
 * Shows and hides a screen by switching its scene object on and off. ShowAsync activates the
 * object, which opens the ScreenDocument, and AppearAsync then builds the content at opacity 0 and
 * fades it in. HideAsync fades it out and deactivates the object. The document's IsInUse is false
 * during both fades.
 */
#include "game/ui/framework/ScreenBase.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IScreenPart.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

ScreenDocument& ScreenBase::Document() const
{
    if (auto* const document = Object().Find<ScreenDocument>())
        return *document;
    throw Errors::InvalidOperation(fmt::format("The screen \"{}\" has no ScreenDocument.", Object().name));
}

CancelToken ScreenBase::Left() const
{
    return Document().Left();
}

ScreenPtr ScreenBase::Self()
{
    return std::static_pointer_cast<ScreenBase>(shared_from_this());
}

Ui::ElementPtr ScreenBase::Root() const
{
    if (const Ui::ElementPtr root = Document().Root())
        return root;
    throw Errors::InvalidOperation(
        fmt::format("The screen \"{}\" is hidden: nothing can be drawn on it.", Object().name));
}

Ui::ElementPtr ScreenBase::Stage() const
{
    return CanonicalStage::GetOrCreate(Root());
}

UserInterfaceLoader& ScreenBase::OldTemplate() const
{
    if (auto* const places = Object().Find<UserInterfaceLoader>())
        return *places;
    throw Errors::InvalidOperation(fmt::format("The screen \"{}\" has no old template.", Object().name));
}

Task<> ScreenBase::ShowAsync(bool fade)
{
    Life().ThrowIfCancelled();
    if (Object().IsActiveSelf())
        co_return;
    OnBeforeShow();
    Object().SetActive(true);
    const Task<> shown = AppearAsync(fade);
    // Ended waits without throwing, so a screen that failed to appear is switched off again before
    // the last line passes the error on. The object may be gone after the wait, hence IsAlive.
    co_await shown.Ended();
    if (shown.Status() != TaskStatus::Succeeded && IsAlive())
        Object().SetActive(false);
    co_await shown;
}

Task<> ScreenBase::AppearAsync(bool fade)
{
    for (IScreenPart* const part : Object().FindAll<IScreenPart>())
        part->Build();
    Document().TakeEveryClick();
    Document().IsInUse = false;
    Root()->Style().Opacity(0);
    BuildWhileHidden();
    // Without a fade this goes from 1 to 1: no frame passes, and the opacity of 0 set above is
    // replaced at once.
    co_await Document().FadeAsync(fade ? 0 : 1, 1);
    Document().IsInUse = true;
    OnAfterShow();
}

Task<> ScreenBase::HideAsync(bool fade)
{
    if (!IsAlive() || !Object().IsActiveSelf())
        co_return;
    Document().IsInUse = false;
    // An error in OnBeforeHide must not get out here, or the screen would stay active with its
    // input blocked.
    ReportErrors([this] { OnBeforeHide(); });
    co_await Document().FadeAsync(1, fade ? 0 : 1);
    Object().SetActive(false);
}

} // namespace Quillmere
