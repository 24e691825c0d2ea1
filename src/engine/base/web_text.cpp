/*
 * Encodes and decodes the texts of web forms, looks up HTML entities and takes addresses apart.
 * The functions keep no state and work on bytes, so UTF-8 passes through the encoder byte by byte.
 * Decoding is lenient and leaves a malformed escape as it stands, while parsing an address is
 * strict and gives up at the first part that doesn't fit.
 */
#include "engine/base/web_text.h"

#include <algorithm>
#include <charconv>
#include <iterator>

#include "engine/base/text.h"

namespace engine {

namespace {

// HtmlEntity searches this by halves, so the order must be that of the bytes: capitals come before
// small letters, "Zeta" before "aacute". An entry in the wrong place may not be found, or may hide
// others.
constexpr std::pair<std::string_view, const char*> Entities[] = {
    // sorted by name
    {"AElig", "Æ"},       {"Aacute", "Á"},    {"Acirc", "Â"},    {"Agrave", "À"},  {"Alpha", "Α"},
    {"Aring", "Å"},       {"Atilde", "Ã"},    {"Auml", "Ä"},     {"Beta", "Β"},    {"Ccedil", "Ç"},
    {"Chi", "Χ"},         {"Dagger", "‡"},    {"Delta", "Δ"},    {"ETH", "Ð"},     {"Eacute", "É"},
    {"Ecirc", "Ê"},       {"Egrave", "È"},    {"Epsilon", "Ε"},  {"Eta", "Η"},     {"Euml", "Ë"},
    {"Gamma", "Γ"},       {"Iacute", "Í"},    {"Icirc", "Î"},    {"Igrave", "Ì"},  {"Iota", "Ι"},
    {"Iuml", "Ï"},        {"Kappa", "Κ"},     {"Lambda", "Λ"},   {"Mu", "Μ"},      {"Ntilde", "Ñ"},
    {"Nu", "Ν"},          {"OElig", "Œ"},     {"Oacute", "Ó"},   {"Ocirc", "Ô"},   {"Ograve", "Ò"},
    {"Omega", "Ω"},       {"Omicron", "Ο"},   {"Oslash", "Ø"},   {"Otilde", "Õ"},  {"Ouml", "Ö"},
    {"Phi", "Φ"},         {"Pi", "Π"},        {"Prime", "″"},    {"Psi", "Ψ"},     {"Rho", "Ρ"},
    {"Scaron", "Š"},      {"Sigma", "Σ"},     {"THORN", "Þ"},    {"Tau", "Τ"},     {"Theta", "Θ"},
    {"Uacute", "Ú"},      {"Ucirc", "Û"},     {"Ugrave", "Ù"},   {"Upsilon", "Υ"}, {"Uuml", "Ü"},
    {"Xi", "Ξ"},          {"Yacute", "Ý"},    {"Yuml", "Ÿ"},     {"Zeta", "Ζ"},    {"aacute", "á"},
    {"acirc", "â"},       {"acute", "´"},     {"aelig", "æ"},    {"agrave", "à"},  {"alefsym", "ℵ"},
    {"alpha", "α"},       {"amp", "&"},       {"and", "∧"},      {"ang", "∠"},     {"aring", "å"},
    {"asymp", "≈"},       {"atilde", "ã"},    {"auml", "ä"},     {"bdquo", "„"},   {"beta", "β"},
    {"brvbar", "¦"},      {"bull", "•"},      {"cap", "∩"},      {"ccedil", "ç"},  {"cedil", "¸"},
    {"cent", "¢"},        {"chi", "χ"},       {"circ", "ˆ"},     {"clubs", "♣"},   {"cong", "≅"},
    {"copy", "©"},        {"crarr", "↵"},     {"cup", "∪"},      {"curren", "¤"},  {"dArr", "⇓"},
    {"dagger", "†"},      {"darr", "↓"},      {"deg", "°"},      {"delta", "δ"},   {"diams", "♦"},
    {"divide", "÷"},      {"eacute", "é"},    {"ecirc", "ê"},    {"egrave", "è"},  {"empty", "∅"},
    {"emsp", "\u2003"},   {"ensp", "\u2002"}, {"epsilon", "ε"},  {"equiv", "≡"},   {"eta", "η"},
    {"eth", "ð"},         {"euml", "ë"},      {"euro", "€"},     {"exist", "∃"},   {"fnof", "ƒ"},
    {"forall", "∀"},      {"frac12", "½"},    {"frac14", "¼"},   {"frac34", "¾"},  {"frasl", "⁄"},
    {"gamma", "γ"},       {"ge", "≥"},        {"gt", ">"},       {"hArr", "⇔"},    {"harr", "↔"},
    {"hearts", "♥"},      {"hellip", "…"},    {"iacute", "í"},   {"icirc", "î"},   {"iexcl", "¡"},
    {"igrave", "ì"},      {"image", "ℑ"},     {"infin", "∞"},    {"int", "∫"},     {"iota", "ι"},
    {"iquest", "¿"},      {"isin", "∈"},      {"iuml", "ï"},     {"kappa", "κ"},   {"lArr", "⇐"},
    {"lambda", "λ"},      {"lang", "〈"},     {"laquo", "«"},    {"larr", "←"},    {"lceil", "⌈"},
    {"ldquo", "“"},       {"le", "≤"},        {"lfloor", "⌊"},   {"lowast", "∗"},  {"loz", "◊"},
    {"lrm", "\u200e"},    {"lsaquo", "‹"},    {"lsquo", "‘"},    {"lt", "<"},      {"macr", "¯"},
    {"mdash", "—"},       {"micro", "µ"},     {"middot", "·"},   {"minus", "−"},   {"mu", "μ"},
    {"nabla", "∇"},       {"nbsp", "\u00a0"}, {"ndash", "–"},    {"ne", "≠"},      {"ni", "∋"},
    {"not", "¬"},         {"notin", "∉"},     {"nsub", "⊄"},     {"ntilde", "ñ"},  {"nu", "ν"},
    {"oacute", "ó"},      {"ocirc", "ô"},     {"oelig", "œ"},    {"ograve", "ò"},  {"oline", "‾"},
    {"omega", "ω"},       {"omicron", "ο"},   {"oplus", "⊕"},    {"or", "∨"},      {"ordf", "ª"},
    {"ordm", "º"},        {"oslash", "ø"},    {"otilde", "õ"},   {"otimes", "⊗"},  {"ouml", "ö"},
    {"para", "¶"},        {"part", "∂"},      {"permil", "‰"},   {"perp", "⊥"},    {"phi", "φ"},
    {"pi", "π"},          {"piv", "ϖ"},       {"plusmn", "±"},   {"pound", "£"},   {"prime", "′"},
    {"prod", "∏"},        {"prop", "∝"},      {"psi", "ψ"},      {"quot", "\""},   {"rArr", "⇒"},
    {"radic", "√"},       {"rang", "〉"},     {"raquo", "»"},    {"rarr", "→"},    {"rceil", "⌉"},
    {"rdquo", "”"},       {"real", "ℜ"},      {"reg", "®"},      {"rfloor", "⌋"},  {"rho", "ρ"},
    {"rlm", "\u200f"},    {"rsaquo", "›"},    {"rsquo", "’"},    {"sbquo", "‚"},   {"scaron", "š"},
    {"sdot", "⋅"},        {"sect", "§"},      {"shy", "\u00ad"}, {"sigma", "σ"},   {"sigmaf", "ς"},
    {"sim", "∼"},         {"spades", "♠"},    {"sub", "⊂"},      {"sube", "⊆"},    {"sum", "∑"},
    {"sup", "⊃"},         {"sup1", "¹"},      {"sup2", "²"},     {"sup3", "³"},    {"supe", "⊇"},
    {"szlig", "ß"},       {"tau", "τ"},       {"there4", "∴"},   {"theta", "θ"},   {"thetasym", "ϑ"},
    {"thinsp", "\u2009"}, {"thorn", "þ"},     {"tilde", "˜"},    {"times", "×"},   {"trade", "™"},
    {"uArr", "⇑"},        {"uacute", "ú"},    {"uarr", "↑"},     {"ucirc", "û"},   {"ugrave", "ù"},
    {"uml", "¨"},         {"upsih", "ϒ"},     {"upsilon", "υ"},  {"uuml", "ü"},    {"weierp", "℘"},
    {"xi", "ξ"},          {"yacute", "ý"},    {"yen", "¥"},      {"yuml", "ÿ"},    {"zeta", "ζ"},
    {"zwj", "\u200d"},    {"zwnj", "\u200c"},
};

// ASCII only, whatever the locale; bytes of longer UTF-8 characters are no letters here.
bool IsLetter(char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

// None when there aren't so many hexadecimal digits.
std::optional<char32_t> HexNumber(std::string_view text, std::size_t start, std::size_t digits) {
    // Keeps from_chars within the view.
    if (start + digits > text.size()) return {};
    unsigned number = 0;
    const char *first = text.data() + start, *last = first + digits;
    const auto [end, error] = std::from_chars(first, last, number, 16);
    // All digits must have been read: "4g" stops after the 4 and gives none.
    return error == std::errc() && end == last ? std::optional<char32_t>(number) : std::nullopt;
}

}    // namespace

std::string FormEncode(std::string_view text, bool upperCase) {
    const char* digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
    std::string encoded;
    // Works on bytes: "é" is C3 A9 in UTF-8 and becomes "%C3%A9". The & 15 is needed where char is
    // signed, since shifting a negative one keeps its sign bits.
    for (const char c : text) {
        if (IsLetter(c) || (c >= '0' && c <= '9') || std::string_view("-_.!*()").find(c) != std::string_view::npos)
            encoded += c;
        else if (c == ' ') encoded += '+';
        else (encoded += '%') += {digits[c >> 4 & 15], digits[c & 15]};
    }
    return encoded;
}

// Names and values are encoded before they are joined, so a & or = inside them can't be taken for
// a separator: a = "1 2" and b = "&" give "a=1+2&b=%26". An empty list gives an empty text.
std::string EncodeForm(const std::vector<std::pair<std::string, std::string>>& fields) {
    std::string form;
    for (const auto& [name, value] : fields)
        form += (form.empty() ? "" : "&") + FormEncode(name) + "=" + FormEncode(value);
    return form;
}

// Tries %XX first, then %uXXXX; they can't be confused, as "u" is no hexadecimal digit. A % that
// begins neither is kept, so "5%" stays "5%". Pass false for plusIsBlank where a + stands for
// itself.
std::string PercentDecode(std::string_view text, bool plusIsBlank) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '+' && plusIsBlank) decoded += ' ';
        else if (text[i] != '%') decoded += text[i];
        else if (const auto byte = HexNumber(text, i + 1, 2)) decoded += static_cast<char>(*byte), i += 2;
        else if (text.substr(i + 1, 1) == "u" && HexNumber(text, i + 2, 4)) {
            // The whole run of %uXXXX is collected before it is converted, because a character
            // beyond U+FFFF comes as two units: "%uD83D%uDE00" is the single character U+1F600,
            // and neither half could be converted alone.
            std::u16string units;    // two may make one character
            for (; text.substr(i, 2) == "%u" && HexNumber(text, i + 2, 4); i += 6)
                units += static_cast<char16_t>(*HexNumber(text, i + 2, 4));
            decoded += FromUtf16(units);
            // The inner loop stopped at the first character after the run; the outer loop's ++i
            // would skip it.
            --i;
        } else decoded += '%';
    }
    return decoded;
}

// Takes the bare name, without & and ;, and heeds case: "Dagger" and "dagger" differ.
const char* HtmlEntity(std::string_view name) {
    const auto entity = std::lower_bound(std::begin(Entities), std::end(Entities), name,
                                         [](const auto& each, std::string_view name) { return each.first < name; });
    // lower_bound gives the first name not below the wanted one, which may be another or the end.
    return entity != std::end(Entities) && entity->first == name ? entity->second : nullptr;
}

// Narrows `text` step by step: fragment and query come off the end, the scheme off the front, then
// the path, the user and the port, until the host is left. Each step relies on the ones before it,
// so their order matters.
std::optional<Uri> Uri::Parse(std::string_view text, std::string* reason) {
    const auto refuse = [reason](const char* why) {
        if (reason) *reason = why;
        return std::nullopt;
    };
    text = Trim(text);
    if (text.empty()) return refuse("The address is empty.");
    // The cast keeps bytes from 128 up, parts of UTF-8 characters, from counting as negative and
    // so as control characters.
    if (std::any_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < ' ' || c == 127; }))
        return refuse("The address holds a control character.");

    Uri uri;
    uri.text = text;
    const auto cut = [&text](std::string_view mark) {    // takes what stands behind the mark off the text
        // Without the mark, `at` is the text's length: the text stays whole and the rest is empty.
        const std::size_t at = std::min(text.find(mark), text.size());
        const std::string_view rest = text.substr(std::min(at + mark.size(), text.size()));
        text = text.substr(0, at);
        return rest;
    };
    // The fragment goes first since it may hold a ? of its own: "a?b#c?d" has the query "b" and
    // the fragment "c?d".
    uri.fragment = cut("#");
    uri.query = cut("?");

    const std::size_t colon = text.find(':');
    const std::string_view scheme = text.substr(0, colon);
    // A colon after a slash belongs to the path, so "a/b:c" is relative and "a:b" is absolute.
    uri.isAbsolute = colon != std::string_view::npos && scheme.find('/') == std::string_view::npos;
    if (!uri.isAbsolute) {
        uri.path = text;
        return uri;
    }
    const auto fitsScheme = [](char c) {
        return IsLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
    };
    if (scheme.empty() || !IsLetter(scheme.front()) || !std::all_of(scheme.begin(), scheme.end(), fitsScheme))
        return refuse("The address has no valid scheme.");
    uri.scheme = ToLower(scheme);
    text.remove_prefix(colon + 1);
    // Without // there is no host, and all that follows the colon is the path, as in "mailto:".
    if (!text.starts_with("//")) {
        uri.path = text;
        return uri;
    }
    text.remove_prefix(2);
    const std::size_t slash = std::min(text.find('/'), text.size());
    // The path keeps its leading slash, and is empty when there is none.
    uri.path = text.substr(slash);
    text = text.substr(0, slash);
    // Without an @, rfind gives npos, and npos + 1 is 0: nothing is removed.
    text.remove_prefix(text.rfind('@') + 1);    // a user's name and password
    // A host in brackets holds colons itself, so the search for the port's colon begins at the
    // closing bracket.
    const std::size_t end = text.starts_with('[') ? text.find(']') : 0;
    if (end == std::string_view::npos) return refuse("The address has no valid host.");
    if (const std::size_t mark = text.find(':', end); mark != std::string_view::npos) {
        const std::string_view port = text.substr(mark + 1);
        // An empty port, as in "host:", is accepted and leaves -1. "80x" is refused because
        // reading stops before the end, "-5" and "70000" by the range.
        const auto [rest, error] = std::from_chars(port.data(), port.data() + port.size(), uri.port);
        if (!port.empty() &&
            (error != std::errc() || rest != port.data() + port.size() || uri.port < 0 || uri.port > 65535))
            return refuse("The address has no valid port.");
        text = text.substr(0, mark);
    }
    const bool needsHost = uri.scheme == "http" || uri.scheme == "https" || uri.scheme == "ws" || uri.scheme == "wss";
    if ((text.empty() && needsHost) || text.find_first_of(" \\<>\"") != std::string_view::npos)
        return refuse("The address has no valid host.");
    uri.host = ToLower(text);
    return uri;
}

}    // namespace engine
