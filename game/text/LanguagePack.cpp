#include "game/text/LanguagePack.hpp"

#include "engine/base/Text.hpp"
#include "game/text/PseudoLocalization.hpp"

namespace Quillmere {

LanguagePack::LanguagePack(std::string locale, Texts texts) : _locale(std::move(locale)), _texts(std::move(texts))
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

auto LanguagePack::WithPrefix(std::string_view prefix) const -> Texts
{
    Texts found;
    for (auto one = _texts.lower_bound(prefix); one != _texts.end() && one->first.starts_with(prefix); ++one) {
        if (!one->second.empty())
            found.insert(*one);
    }
    return found;
}

} // namespace Quillmere
