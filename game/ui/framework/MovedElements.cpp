/*
 * Takes elements out of their parents into new boxes and can undo it. Move keeps a record of
 * place, inline style and picking for each element, and RestoreAll works through the records from
 * the last to the first. HasAll changes nothing, so a caller can ask it before the first Move.
 */
#include "game/ui/framework/MovedElements.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"

namespace Quillmere {

bool MovedElements::HasAll(std::string_view who, const Ui::Element& documentRoot,
                           std::span<const std::string_view> names)
{
    const auto missing = std::ranges::find_if(names, [&](std::string_view name) { return !documentRoot.Find(name); });
    if (missing == names.end())
        return true;
    Log("").Write(LogLevel::Warning,
                  fmt::format("{}: REQ element '{}' missing; keeping the faithful layout.", who, *missing));
    return false;
}

void MovedElements::Move(const Ui::ElementPtr& element, const Ui::ElementPtr& into, std::string_view cls,
                         bool clearSize)
{
    if (!element->Parent())
        throw Errors::InvalidOperation(fmt::format("The element '{}' stands nowhere.", element->Name()));
    Ui::InlineStyle& style = element->Style();
    // Parent and index must be read before Add changes them. Background, translate, scale and
    // picking are kept too, though Move leaves them alone: changes made to them in the box are
    // undone as well.
    _saved.push_back({element, element->Parent()->weak_from_this(), element->Index(), std::string(cls),
                      style.Position(), style.Left(), style.Top(), style.Width(), style.Height(),
                      style.BackgroundImage(), style.Translate(), style.Scale(), element->PickMode()});
    style.Position(Ui::Unset).Left(Ui::Unset).Top(Ui::Unset);
    if (clearSize)
        style.Width(Ui::Unset).Height(Ui::Unset);
    element->SetClass(cls);
    into->Add(element);
}

void MovedElements::RestoreAll()
{
    const std::vector<Saved> all = std::exchange(_saved, {});
    // The last moved goes back first, since its index was taken after the earlier ones had left.
    // If A and B stood at 0 and 1, both were saved with 0. B goes in at 0, then A at 0 before it;
    // the other way round they would swap.
    for (auto saved = all.rbegin(); saved != all.rend(); ++saved) {
        Ui::Element& element = *saved->Element;
        element.SetClass(saved->Class, false);
        element.Style()
            .Position(saved->Position)
            .Left(saved->Left)
            .Top(saved->Top)
            .Width(saved->Width)
            .Height(saved->Height)
            .BackgroundImage(saved->Background)
            .Translate(saved->Translate)
            .Scale(saved->Scale);
        element.SetPicking(saved->Picking);
        if (const Ui::ElementPtr parent = saved->Parent.lock())
            parent->Insert(saved->Index, saved->Element);
        else
            element.Remove();
    }
}

} // namespace Quillmere
