/*
 * Opens a document for one dialogue page, sizes its stage, and takes down everything the page
 * holds when it is removed.
 */
#include "game/dialogue/overlay/OverlayPage.hpp"

#include "engine/ui/Panel.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/CanonicalStage.hpp"

namespace Quillmere {

OverlayPage::OverlayPage(Ui::Panel& panel, float order, const DesignFrame& frame, DialogPage what)
    : What(std::move(what)), _document(panel.Open("OrvDialog", order)),
      _stage(CanonicalStage::GetOrCreate(_document, frame)), _size{Canonical::Width, Canonical::Height}
{
    // Without a usable frame the canonical size stays.
    if (frame.Width > 0 && frame.Height > 0)
        _size = {static_cast<float>(frame.Width), static_cast<float>(frame.Height)};
    Whole.emplace(*_stage, _size, "OrvDialogPage");
}

void OverlayPage::Remove()
{
    // The destructor calls this again, so each step must bear being repeated.
    _document->Remove();
    CameraTurn.End();
    World = nullptr;
    RemoveBeneath();
}

void OverlayPage::RemoveBeneath()
{
    // The list is emptied before its pages are removed, so a second call finds nothing left to do.
    for (const auto& page : std::exchange(Beneath, {}))
        page->Remove();
}

void OverlayPage::LetClicksThrough() const
{
    for (const Ui::ElementPtr& element : _document->FindAll([](const Ui::Element&) { return true; }))
        element->SetPicking(Ui::Picking::Ignore);
}

} // namespace Quillmere
