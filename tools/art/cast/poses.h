// What everybody can do: stand, walk, strike, be beaten. t runs from 0 to 1. The poses themselves are text, in
// art/moves/stances.txt and ways.txt: a new way to strike is a few lines there.
#pragma once
#include "tools/art/cast/pose.h"

#include <string>

namespace art {
struct Figure;

Pose restOf(const Figure& f);   // how he holds himself when nothing happens

Pose stand(double t, const Pose& rest = {});
Pose walk(double t, const Pose& rest = {});
Pose attack(const std::string& way, double t, const Pose& rest = {});   // swing, thrust, shoot, cast, ram

// People fall backwards, beasts roll onto their back, heavy things settle.
std::string fallOf(const Figure& f);
Pose die(double t, const Pose& rest = {}, const std::string& fall = "backwards");

}   // namespace art
