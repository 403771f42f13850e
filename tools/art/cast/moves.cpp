#include "tools/art/cast/moves.h"

#include "tools/art/kit/recipe.h"
#include "tools/art/kit/uses.h"

#include <stdexcept>

namespace art::moves {
namespace {

constexpr const char* FILES[] = {"art/moves/ways.txt", "art/moves/heroes.txt", "art/moves/monsters.txt"};

using Moves = std::map<std::string, Move>;   // "meiying attack"

bool isFrame(const std::string& token) { return token.find_first_not_of("0123456789.") == std::string::npos; }

void readHead(Move& move, const std::string& token) {   // what stands before the first frame
    const size_t equals = token.find('=');
    const std::string name = token.substr(0, equals);
    const std::string value = equals == std::string::npos ? "" : token.substr(equals + 1);
    if (name == "hits") move.hits = numbersIn(value);
    else if (name == "grip") move.grip = numberOf(value);
    else if (name == "like") move.like = value;
    else throw std::runtime_error("'" + token + "' stands before the first frame");
}

void readToken(Move& move, const std::string& token) {
    if (isFrame(token)) move.keys.push_back({numberOf(token), false, {}});
    else if (move.keys.empty()) readHead(move, token);
    else if (token == "rest") move.keys.back().fromRest = true;
    else move.keys.back().changes.push_back(changeOf(token));
}

void readMoves(const std::string& path, Moves& moves) {
    Move* move = nullptr;
    readTable(path, [&](const Line& line, const std::string&) {
        size_t next = 0;
        if (!isFrame(line[0])) {   // otherwise the move before goes on
            if (line.size() < 2) throw std::runtime_error("a move begins with who and what");
            move = &(moves[line[0] + " " + line[1]] = {});
            next = 2;
        }
        if (!move) throw std::runtime_error("a frame without a move");
        for (; next < line.size(); ++next) readToken(*move, line[next]);
    });
}

const Moves& allMoves() {
    static const Moves all = [] {
        Moves moves;
        for (const char* file : FILES) readMoves(file, moves);
        return moves;
    }();
    return all;
}

// How a moment becomes the next one, t from 0 to 1.
using Passage = Moment (*)(const Moment& before, const Moment& next, double t, bool blow);

Moment evenly(const Moment& before, const Moment& next, double t, bool) { return mix(before, next, smooth(t)); }

Moment leaping(const Moment& before, const Moment& next, double t, bool blow) {
    if (!blow) return mix(before, next, 1 - (1 - t) * (1 - t));
    Moment m = mix(before, next, t * t * t);   // stays back until the last moment
    m.pose.strike = m.ring = 0;
    return m;
}

Moment follow(const Move& move, const Moment& rest, double frame, double frames, Passage passage) {
    double from = 0;
    Moment before = rest;
    for (const Key& key : move.keys) {
        Moment next = key.fromRest ? rest : before;
        const bool blow = move.strikesAt(key.frame);
        next.pose.strike = blow ? 1 : 0;
        next.ring = 0;
        apply(key.changes, next, rest);
        if (frame == key.frame) return next;
        if (frame < key.frame) return passage(before, next, (frame - from) / (key.frame - from), blow);
        from = key.frame;
        before = next;
    }
    if (from >= frames) return before;

    comeHomeTheShortWay(before, rest);
    Moment m = mix(before, rest, smooth(clamp01((frame - from) / (frames - from))));
    m.ring = 0;
    m.free = before.free;
    return m;
}

}   // namespace

Change changeOf(const std::string& token) {
    const size_t equals = token.find('=');
    if (equals == std::string::npos || equals == 0)
        throw std::runtime_error("'" + token + "' is neither a frame nor a word with a value");
    const bool added = token[equals - 1] == '+';
    return {numberCalled(token.substr(0, equals - added)), numberOf(token.substr(equals + 1)), added};
}

void apply(const std::vector<Change>& changes, Moment& m, const Moment& rest) {
    for (const Change& change : changes)
        change.number.in(m) = change.added ? change.number.in(rest) + change.value : change.value;
}

const Move* moveOf(const std::string& who, const std::string& kind) {
    for (const char* file : FILES) noteUse(file, who);
    const auto found = allMoves().find(who + " " + kind);
    return found == allMoves().end() ? nullptr : &found->second;
}

std::set<int> numbersIn(const std::string& text) {
    std::set<int> all;
    for (const std::string& one : split(text, ','))
        if (!one.empty()) all.insert(int(numberOf(one)));
    return all;
}

Moment momentAt(const Move& move, const Moment& rest, double frame, double frames) {
    return follow(move, rest, frame, frames, leaping);
}

Moment evenMomentAt(const Move& move, const Moment& rest, double t) { return follow(move, rest, t, 1, evenly); }

}   // namespace art::moves
