#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

class GameFontText;
struct InputForm;

/// Draws the input fields of an old screen. The screen itself keeps their texts and carets, and reports each change
/// here. Fields count from 0 in the order of the form; other numbers are ignored.
class InputFormRenderer {
public:
    explicit InputFormRenderer(std::shared_ptr<GameFontText> text) : _text(std::move(text)) {}

    void BuildFields(const InputForm& form, Ui::Element& stage);
    void Clear() { _fields.clear(); }

    void SetText(int index, std::string text);
    /// `start` and `end` count characters, in either order. If they are equal, a caret is shown.
    void SetSelection(int index, int start, int end);
    void SetActive(int index, bool isActive);

private:
    struct Field {
        std::shared_ptr<Ui::Label> text;
        Ui::ElementPtr selection, caret;
        Ui::TimerPtr blinking;
        int start = 0, end = 0;
        float hidden = 0; // the width of the text that has been scrolled out at the left
        bool isActive = false;
    };

    void Change(int index, const std::function<void(Field&)>& change);
    static void Recompute(Field& field);

    const std::shared_ptr<GameFontText> _text;
    std::vector<std::shared_ptr<Field>> _fields;
};

} // namespace Quillmere
