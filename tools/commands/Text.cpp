/*
 * Prints one text of the game in a chosen language, filled in with values from the command line.
 * The arguments are sorted into a key, values and a language, then the embedded texts are
 * translated by the matching pack and the template is formatted. An unknown language or key
 * throws.
 */
#include "engine/base/Errors.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStringCatalog.hpp"
#include "game/text/UiTemplates.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

static const LanguagePack& PackOf(std::string_view language)
{
    for (const auto& pack : {LanguagePack::English(), LanguagePack::Pseudo()}) {
        if (pack->Locale() == language)
            return *pack;
    }
    throw Errors::NotFound(fmt::format("There is no language \"{}\"; try \"qps\".", language));
}

COMMAND(Text, "text", "KEY [NAME=VALUE ...] [--language qps]",
        "writes a text of the game, such as money_prose case=both s=1 r=2")
{
    std::string key;
    std::string language = "en";
    TextArguments values;
    // A key without a colon gets a prefix, so money_prose becomes port:template:money_prose. A
    // second key, or --language as the last word, is wrong use.
    for (std::size_t i = 0; i < arguments.size(); i++) {
        const std::string& argument = arguments[i];
        // Tested first, so a word with '=' is a value even if it begins with dashes. Only the
        // first '=' splits: a=b=c gives a the value b=c.
        if (const std::size_t equals = argument.find('='); equals != argument.npos)
            values.push_back({argument.substr(0, equals), argument.substr(equals + 1)});
        else if (argument == "--language" && i + 1 < arguments.size())
            language = arguments[++i];
        else if (key.empty() && !argument.starts_with('-'))
            key = argument.find(':') != argument.npos ? argument : "port:template:" + argument;
        else
            throw Tools::WrongUse();
    }
    if (key.empty())
        throw Tools::WrongUse();

    const UiStringCatalog texts = UiStringCatalog::Embedded()->TranslatedBy(PackOf(language));
    if (!texts.TryGet(key))
        throw Errors::NotFound(fmt::format("There is no text \"{}\".", key));
    fmt::print("{}\n", UiTemplates::Format(texts, key, values));
    return 0;
}
