#include <fmt/format.h>

#include <algorithm>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/date_time.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"

namespace engine {

namespace {

// A run of one format letter, or text that stands for itself.
struct Piece {
    char letter = 0;
    int count = 0;
    std::string_view text;
};

Piece Take(std::string_view& format, std::string_view letters) {
    const char first = format.front();
    Piece piece;
    std::size_t taken = 1;
    if (letters.find(first) != std::string_view::npos) {
        taken = std::min(format.find_first_not_of(first), format.size());
        piece.letter = first;
        piece.count = static_cast<int>(taken);
    } else if (first == '\'' || first == '"') {
        taken = format.find(first, 1) + 1;
        if (taken == 0) throw FormatError("a quote without its end in a date format");
        piece.text = format.substr(1, taken - 2);
    } else {
        if (first == '\\') taken = std::min<std::size_t>(2, format.size());
        piece.text = format.substr(taken - 1, 1);
    }
    format.remove_prefix(taken);
    return piece;
}

void AddNumber(std::string& text, std::int64_t number, int digits) {
    fmt::format_to(std::back_inserter(text), "{:0{}}", number, digits);
}

void AddFraction(std::string& text, std::int64_t ticks, const Piece& piece) {
    if (piece.count > 7) throw FormatError("a fraction of a second has seven digits");
    std::string digits = fmt::format("{:07}", ticks % TimeSpan::TicksPerSecond).substr(0, piece.count);
    if (piece.letter == 'F') {
        digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty() && text.ends_with('.')) text.pop_back();
    }
    text += digits;
}

// `count`: how often the format repeats the letter z; 3 adds the minutes.
void AddOffset(std::string& text, TimeSpan offset, int count) {
    const TimeSpan size = std::max(offset, TimeSpan::Zero() - offset);
    text += offset < TimeSpan::Zero() ? '-' : '+';
    AddNumber(text, size.Hours(), std::min(count, 2));
    if (count < 3) return;
    text += ':';
    AddNumber(text, size.Minutes(), 2);
}

std::string_view WholeFormat(std::string_view format, const Culture& culture) {
    if (format.empty() || format == "G") return culture.generalDate;
    if (format == "o" || format == "O") return "yyyy-MM-ddTHH:mm:ss.fffffffK";
    if (format == "s") return "yyyy-MM-ddTHH:mm:ss";
    return format;
}

constexpr std::string_view DateLetters = "yMdHhmsfFzKt";

// Reads one text by one format.
class Reader {
public:
    Reader(std::string_view text, std::string_view format) : _text(text), _format(format) {}

    std::optional<DateTime> Read() {
        while (!_format.empty()) {
            const Piece piece = Take(_format, DateLetters);
            // A point before an optional fraction may be missing with it.
            if (piece.text == "." && _format.starts_with('F') && !_text.starts_with('.')) Take(_format, DateLetters);
            else if (piece.letter ? !ReadPart(piece) : !Skip(piece.text)) return {};
        }
        if (!_text.empty()) return {};
        if (_afternoon) _hour = _hour % 12 + (*_afternoon ? 12 : 0);
        try {
            const DateTime date = DateTime(_year, _month, _day, _hour, _minute, _second) + TimeSpan(_fraction);
            return _offset ? (date - *_offset).WithKind(DateKind::Utc) : date;
        } catch (const std::out_of_range&) { return {}; }
    }

private:
    bool Skip(std::string_view expected) {
        if (!_text.starts_with(expected)) return false;
        _text.remove_prefix(expected.size());
        return true;
    }

    bool ReadNumber(int& number, int least, int most) {
        int count = 0;
        for (number = 0; count < most && !_text.empty() && _text.front() >= '0' && _text.front() <= '9'; ++count) {
            number = number * 10 + (_text.front() - '0');
            _text.remove_prefix(1);
        }
        return count >= least;
    }

    bool ReadPart(const Piece& piece) {
        const int least = std::min(piece.count, 2);
        switch (piece.letter) {
            case 'y': {
                const int digits = std::max(piece.count, 2);
                if (!ReadNumber(_year, digits, digits)) return false;
                if (digits == 2) _year += _year < 50 ? 2000 : 1900;
                return true;
            }
            case 'M': return ReadNumber(_month, least, 2);
            case 'd': return ReadNumber(_day, least, 2);
            case 'H':
            case 'h': return ReadNumber(_hour, least, 2);
            case 'm': return ReadNumber(_minute, least, 2);
            case 's': return ReadNumber(_second, least, 2);
            case 'f':
            case 'F': return ReadFraction(piece);
            case 't': return ReadHalfOfDay();
            default: return ReadZone(piece.letter == 'K');
        }
    }

    bool ReadFraction(const Piece& piece) {
        const std::size_t digits = std::min(_text.find_first_not_of("0123456789"), _text.size());
        if (piece.letter == 'f' && digits != static_cast<std::size_t>(piece.count)) return false;
        std::int64_t unit = TimeSpan::TicksPerSecond;
        for (const char digit : _text.substr(0, digits)) _fraction += (digit - '0') * (unit /= 10);
        _text.remove_prefix(digits);
        return true;
    }

    bool ReadHalfOfDay() {
        _afternoon = _text.starts_with('P') || _text.starts_with('p');
        if (!*_afternoon && !_text.starts_with('A') && !_text.starts_with('a')) return false;
        _text.remove_prefix(1);
        return Skip("M") || Skip("m") || true;
    }

    bool ReadZone(bool mayBeMissing) {
        if (Skip("Z") || Skip("z")) return _offset = TimeSpan::Zero(), true;
        const bool isWest = _text.starts_with('-');
        if (!isWest && !_text.starts_with('+')) return mayBeMissing;
        _text.remove_prefix(1);
        int hours = 0, minutes = 0;
        if (!ReadNumber(hours, 1, 2)) return false;
        const bool needsMinutes = Skip(":");
        if (!ReadNumber(minutes, needsMinutes ? 2 : 0, 2) || hours > 14 || minutes > 59) return false;
        const int size = hours * 60 + minutes;
        _offset = TimeSpan((isWest ? -size : size) * 60 * TimeSpan::TicksPerSecond);
        return true;
    }

    std::string_view _text, _format;
    int _year = 1, _month = 1, _day = 1, _hour = 0, _minute = 0, _second = 0;
    std::int64_t _fraction = 0;
    std::optional<bool> _afternoon;
    std::optional<TimeSpan> _offset;
};

}    // namespace

std::string TimeSpan::ToText(std::string_view format) const {
    const std::uint64_t size = _ticks < 0 ? 0 - static_cast<std::uint64_t>(_ticks) : _ticks;
    const auto part = [size](std::uint64_t seconds) {
        return static_cast<std::int64_t>(size / (seconds * TicksPerSecond));
    };
    std::string text;
    if (format.empty()) {
        if (_ticks < 0) text += '-';
        if (part(86400)) text += std::to_string(part(86400)) + '.';
        format = size % TicksPerSecond ? "hh:mm:ss.fffffff" : "hh:mm:ss";
    }
    while (!format.empty()) {
        const Piece piece = Take(format, "dhmsfF");
        switch (piece.letter) {
            case 'd': AddNumber(text, part(86400), piece.count); break;
            case 'h': AddNumber(text, part(3600) % 24, piece.count); break;
            case 'm': AddNumber(text, part(60) % 60, piece.count); break;
            case 's': AddNumber(text, part(1) % 60, piece.count); break;
            case 'f':
            case 'F': AddFraction(text, static_cast<std::int64_t>(size % TicksPerSecond), piece); break;
            default: text += piece.text;
        }
    }
    return text;
}

std::string DateTime::ToText(std::string_view format, const Culture& culture) const {
    format = WholeFormat(format, culture);
    const auto offset = [this] { return _kind == DateKind::Utc ? TimeSpan::Zero() : clock.ZoneOffset(ToUtc()); };
    std::string text;
    while (!format.empty()) {
        const Piece piece = Take(format, DateLetters);
        const int digits = std::min(piece.count, 2);
        switch (piece.letter) {
            case 'y': AddNumber(text, piece.count > 2 ? Year() : Year() % 100, piece.count); break;
            case 'M': AddNumber(text, Month(), digits); break;
            case 'd': AddNumber(text, Day(), digits); break;
            case 'H': AddNumber(text, Hour(), digits); break;
            case 'h': AddNumber(text, (Hour() + 11) % 12 + 1, digits); break;
            case 'm': AddNumber(text, Minute(), digits); break;
            case 's': AddNumber(text, Second(), digits); break;
            case 'f':
            case 'F': AddFraction(text, _ticks, piece); break;
            case 'z': AddOffset(text, offset(), piece.count); break;
            case 'K':
                if (_kind == DateKind::Utc) text += 'Z';
                if (_kind == DateKind::Local) AddOffset(text, offset(), 3);
                break;
            case 't': text += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, digits); break;
            default: text += piece.text;
        }
    }
    return text;
}

std::optional<DateTime> DateTime::ParseExact(std::string_view text, std::string_view format) {
    return Reader(text, WholeFormat(format, Culture::Invariant())).Read();
}

std::optional<DateTime> DateTime::Parse(std::string_view text, const Culture& culture) {
    text = Trim(text);
    const std::string_view general = culture.generalDate;
    const std::string_view forms[] = {general,
                                      general.substr(0, general.find(' ')),
                                      "yyyy-M-dTH:m:s.FFFFFFFK",
                                      "yyyy-M-d H:m:s.FFFFFFFK",
                                      "yyyy-M-d H:m:s.FFFFFFF K",
                                      "yyyy-M-dTH:mK",
                                      "yyyy-M-d H:mK",
                                      "yyyy-M-dK",
                                      "yyyyMMddTHHmmss.FFFFFFFK",
                                      "yyyyMMdd HH:mm:ss.FFFFFFFK",
                                      "yyyyMMdd-HH.mm.ss.fff",
                                      "yyyyMMdd",
                                      "M/d/yyyy H:m:s",
                                      "M/d/yyyy h:m:s tt",
                                      "M/d/yyyy H:m",
                                      "M/d/yyyy",
                                      "d-M-yyyy H:m:s",
                                      "d-M-yyyy"};
    for (const std::string_view form : forms)
        if (const auto date = ParseExact(text, form)) return date;
    return {};
}

}    // namespace engine
