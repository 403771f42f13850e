// What the launcher finds in the game package.
#include "game/shell/stringmobilezenka.h"

extern "C" {
extern const zenka::GamePackage gamePackage;
const zenka::GamePackage gamePackage{
    .runtimeBuild = "1",
    .makeRoot = [] { return zenka::Ref<zenka::Display>(zenka::make<zenka::StringMobileZenka>()); }};
}
