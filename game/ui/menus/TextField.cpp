/*
 * Edits a line of text held as code points, so the limit and the positions count these and not
 * UTF-8 bytes. Typing and deleting both go through Cut, which leaves the caret where the removed
 * range began.
 */
#include "game/ui/menus/TextField.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

std::string TextField::Text() const
{
    return Utf8(_text);
}

void TextField::SetText(std::string_view text)
{
    _text = CodePoints(text).substr(0, static_cast<std::size_t>(_longest));
    SelectAll();
}

void TextField::SelectAll()
{
    _from = 0;
    _to = Length();
}

void TextField::Cut(int from, int to)
{
    _text.erase(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from));
    _from = _to = from;
}

void TextField::Type(char32_t letter)
{
    // Selected letters don't count, as they will be replaced: at a limit of 8, a full text refuses
    // a letter at the caret but takes it when one is selected.
    if (Length() - (End() - Start()) >= _longest)
        return;
    Cut(Start(), End());
    _text.insert(static_cast<std::size_t>(_from), 1, letter);
    _from = _to = _from + 1;
}

void TextField::Edit(EditKey key)
{
    const int start = Start(), end = End();
    const bool isCaret = start == end;
    switch (key) {
    case EditKey::Backspace:
        return Cut(isCaret ? std::max(0, start - 1) : start, end);
    case EditKey::Delete:
        return Cut(start, isCaret ? std::min(Length(), end + 1) : end);
    case EditKey::Left:
        // With a selection, Left just collapses it to its start, without a further step.
        _from = _to = isCaret ? std::max(0, start - 1) : start;
        return;
    case EditKey::Right:
        _from = _to = isCaret ? std::min(Length(), end + 1) : end;
        return;
    case EditKey::Home:
        _from = _to = 0;
        return;
    case EditKey::End:
        _from = _to = Length();
        return;
    }
}

} // namespace Quillmere
