/*
 * Compares the text keys in assets/texts with the quoted words in the code and data, in both
 * directions: a key that code asks for must exist, and a key that exists must be asked for
 * somewhere. Files are searched as plain text, not parsed. The folders are relative, so the tests
 * must run from the project's root.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/text.h"
#include "engine/storage/files.h"

using namespace engine;

namespace {

std::string AllFilesIn(const std::string& folder) {
    std::string all;
    // The line break keeps the end of one file from running into the start of the next.
    for (const std::string& file : files::ListFiles(folder)) all += files::ReadText(file) + '\n';
    for (const std::string& below : files::ListDirectories(folder)) all += AllFilesIn(below);
    return all;
}

class EveryText : public testing::Test {
protected:
    EveryText() {
        // A key is a whole line that starts in the first column; indented lines, blank ones and
        // those starting with # are passed over.
        for (const std::string& file : files::ListFiles("assets/texts"))
            if (file.ends_with(".txt"))
                for (const std::string& line : files::ReadLines(file))
                    if (line.find_first_of(" \t#") != 0 && !line.empty()) keys.insert(line);
    }

    // "kicked_" or "loyalty_card_{0}", to which code adds a number.
    static std::string_view StartOfNumbered(std::string_view word) {
        // "kicked_" comes back whole, "loyalty_card_{0}" as "loyalty_card_", and a word without a
        // number as an empty text.
        if (word.ends_with('_')) return word;
        return word.ends_with("_{0}") ? word.substr(0, word.size() - 3) : "";
    }
    bool Has(const std::string& word) const {
        if (keys.contains(word)) return true;
        const std::string start(StartOfNumbered(word));
        // The keys are sorted, so one lookup finds the first that is not below "kicked_0", such as
        // "kicked_1". It must still begin with "kicked_", or it belongs to the next family. An
        // empty start is refused, since every key begins with it.
        const auto first = keys.lower_bound(start + '0');
        return !start.empty() && first != keys.end() && first->starts_with(start);
    }

    std::set<std::string> keys;
};

// What stands between the parentheses that open at `begin`, in quotes.
std::vector<std::string> WordsInCall(std::string_view code, std::size_t begin) {
    std::vector<std::string> words;
    // `begin` must be the opening parenthesis itself, which raises this to 1; the call ends where
    // it is back at 0.
    int depth = 0;
    for (std::size_t i = begin; i < code.size(); ++i) {
        // Jumps over the quoted text, so that a parenthesis inside it does not count.
        if (code[i] == '"') {
            const std::size_t end = code.find('"', i + 1);
            words.emplace_back(code.substr(i + 1, end - i - 1));
            i = end;
        }
        if (code[i] == '(') ++depth;
        if (code[i] == ')' && --depth == 0) break;
    }
    return words;
}

TEST_F(EveryText, ThatTheCodeAsksForIsThere) {
    const std::string code = AllFilesIn("src");
    int count = 0;
    for (const std::string_view call : {"Localized(", "SetKey("})
        for (std::size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1))
            for (const std::string& word : WordsInCall(code, at + call.size() - 1)) {
                // No key, but a value for the text.
                if (word.find('_') == word.npos || word.find(' ') != word.npos) continue;
                ++count;
                EXPECT_TRUE(Has(word)) << word;
            }
    // If the folder or the two names changed, the loop would find nothing and pass; this catches
    // it.
    EXPECT_GT(count, 100);
}

// A text that nobody asks for is a screen's that got lost, or that asks for another by mistake.
TEST_F(EveryText, IsAskedFor) {
    std::string all;
    for (const char* folder : {"src", "standin", "assets/views", "assets/data"}) all += AllFilesIn(folder);
    std::set<std::string, std::less<>> words;
    // Splitting at commas as well lets a list such as "first_key,second_key" ask for both.
    for (const std::string& quoted : Split(all, "\""))
        for (const std::string& word : Split(quoted, ",")) words.emplace(Trim(word));
    for (const std::string& key : keys) {
        // "kicked_12" gives "kicked_", so code that adds the number counts as asking for it. A key
        // without a digit stays whole.
        const std::string start = key.substr(0, key.find_first_of("0123456789"));
        EXPECT_TRUE(words.contains(key) || words.contains(start) || words.contains(start + "{0}")) << key;
    }
}

}    // namespace
