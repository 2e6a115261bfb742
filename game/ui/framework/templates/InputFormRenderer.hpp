#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

class GameFontText;
struct InputForm;

/// Shows the lines of an old screen that one types into. The screen keeps texts and carets, and tells each change.
/// Fields count from 0 in the order of the form; changes of any other are ignored.
class InputFormRenderer {
public:
    explicit InputFormRenderer(std::shared_ptr<GameFontText> text) : _text(std::move(text)) {}

    void BuildFields(const InputForm& form, Ui::Element& stage);
    void Clear() { _fields.clear(); }

    void SetText(int index, std::string text);
    /// Places count characters, in either order. Equal ones are a caret.
    void SetSelection(int index, int start, int end);
    /// Shows the caret or the selection.
    void SetActive(int index, bool isActive);

private:
    struct Field {
        std::shared_ptr<Ui::Label> text;
        Ui::ElementPtr selection, caret;
        Ui::TimerPtr blinking;
        int start = 0, end = 0;
        float hidden = 0; // of a text that is longer than its box: what lies before it
        bool isActive = false;
    };

    void Change(int index, const std::function<void(Field&)>& change);
    static void Recompute(Field& field);

    const std::shared_ptr<GameFontText> _text;
    std::vector<std::shared_ptr<Field>> _fields;
};

} // namespace Quillmere
