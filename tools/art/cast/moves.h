// How somebody moves, told in a few key moments by the files in art/moves/. A move begins with who and what, the
// frames of its blows, and what he holds with both hands; then come frames, each with what changes there:
//   meiying attack hits=5,7 grip=14
//     3 lean=-0.2 arm=-0.9 hold=1.5
//     5 lean=0.3 arm=1.3
// A frame that goes on with `rest` forgets the moment before it. From the last frame the figure finds home alone.
#pragma once
#include "tools/art/cast/moment.h"

#include <set>
#include <string>
#include <vector>

namespace art::moves {

struct Change {   // arm=0.3, or arm+=0.3: from how he holds himself at rest
    Number number;
    double value;
    bool added;
};
Change changeOf(const std::string& token);
void apply(const std::vector<Change>& changes, Moment& m, const Moment& rest);

struct Key {
    double frame;
    bool fromRest;
    std::vector<Change> changes;
};
struct Move {
    std::set<int> hits;   // the frames in which he strikes
    double grip = 0;      // how far up the shaft the far hand holds
    std::string like;     // begins as another move of the same kind
    std::vector<Key> keys;
    bool strikesAt(double frame) const { return hits.count(int(frame)) && frame == int(frame); }
};

const Move* moveOf(const std::string& who, const std::string& kind);   // nullptr: he has none of his own
std::set<int> numbersIn(const std::string& text);                      // "5,7"

// A blow on the battle map: into it the figure leaps, out of it, it comes to rest slowly.
Moment momentAt(const Move& move, const Moment& rest, double frame, double frames);
// The same keys with an even pace, for moves that are told from 0 to 1.
Moment evenMomentAt(const Move& move, const Moment& rest, double t);

}   // namespace art::moves
