#pragma once

#include "game/ui/framework/IScreenInput.hpp"

namespace Quillmere {

/// A line of text that the player edits, with its selection. An empty selection is the caret.
class TextField {
public:
    explicit TextField(int longest) : _longest(longest) {}

    std::string Text() const;
    /// Cuts a text that is too long, and selects it all.
    void SetText(std::string_view text);
    void SelectAll();
    int Start() const { return std::min(_from, _to); }
    int End() const { return std::max(_from, _to); }

    /// Replaces the selection by the letter, unless the text would get too long.
    void Type(char32_t letter);
    void Edit(EditKey key);

private:
    int Length() const { return static_cast<int>(_text.size()); }
    void Cut(int from, int to);

    int _longest;
    std::u32string _text;
    int _from = 0, _to = 0;
};

} // namespace Quillmere
