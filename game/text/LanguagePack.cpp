/*
 * Looks up translations by key and writes them into the texts of game records. A text from the
 * pack comes first, then the transform if the pack has one, and otherwise the English stays. The
 * two built-in packs are made once and shared, so other code can recognise them by their pointers.
 */
#include "game/text/LanguagePack.hpp"

#include "engine/base/Text.hpp"
#include "game/text/PseudoLocalization.hpp"
#include "game/text/TextSlots.hpp"

namespace Quillmere {

LanguagePack::LanguagePack(std::string locale, Texts texts, std::map<char32_t, int> capitals,
                           std::optional<std::set<char32_t>> added)
    : _locale(std::move(locale)), _texts(std::move(texts)), _capitals(std::move(capitals)), _added(std::move(added))
{
    for (auto& [key, text] : _texts)
        text = Composed(text); // some systems write an accent behind its letter
}

const std::shared_ptr<const LanguagePack>& LanguagePack::English()
{
    static const auto english = std::make_shared<const LanguagePack>("en", Texts());
    return english;
}

const std::shared_ptr<const LanguagePack>& LanguagePack::Pseudo()
{
    static const std::shared_ptr<const LanguagePack> pseudo = [] {
        const auto pack = std::make_shared<LanguagePack>(std::string(PseudoLocalization::Locale), Texts());
        pack->_transform = PseudoLocalization::Of;
        return pack;
    }();
    return pseudo;
}

const std::string* LanguagePack::TryGet(std::string_view key) const
{
    const auto found = _texts.find(key);
    return found != _texts.end() && !found->second.empty() ? &found->second : nullptr;
}

std::optional<std::string> LanguagePack::TryTranslate(std::string_view key, std::string_view english) const
{
    if (const std::string* text = TryGet(key))
        return *text;
    if (!_transform || english.empty())
        return {};
    return _transform(english);
}

void LanguagePack::Apply(const Asset& record, std::string_view resourceId, const Texts& old) const
{
    // With neither texts nor a transform, as in the English pack, no slot could change.
    if (_texts.empty() && !_transform)
        return;
    TextSlots::ForEach(record, resourceId, _capitals, [&](const TextSlot& slot) {
        // A key that `old` doesn't have is translated; only a known text that differs is left
        // alone.
        const auto before = old.find(slot.Key);
        if (before != old.end() && before->second != slot.Text)
            return;
        if (const auto text = TryTranslate(slot.Key, slot.Text))
            slot.Write(*text);
    });
}

std::u32string LanguagePack::Characters() const
{
    // The set drops repeats and sorts, so the result runs in the order of code points.
    std::set<char32_t> letters;
    if (_transform)
        letters.insert(PseudoLocalization::Letters().begin(), PseudoLocalization::Letters().end());
    for (const auto& [key, text] : _texts) {
        for (const char32_t letter : CodePoints(text))
            letters.insert(letter);
    }
    return {letters.begin(), letters.end()};
}

auto LanguagePack::WithPrefix(std::string_view prefix) const -> Texts
{
    Texts found;
    // Keys are sorted, so those with the prefix stand together and the loop can stop at the first
    // other one.
    for (auto one = _texts.lower_bound(prefix); one != _texts.end() && one->first.starts_with(prefix); ++one) {
        if (!one->second.empty())
            found.insert(*one);
    }
    return found;
}

} // namespace Quillmere
