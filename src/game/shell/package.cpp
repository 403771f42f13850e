// What the launcher finds in the game package.
#include "game/shell/stringmobilezenka.h"

#include "runtimebuild.h"

extern "C" {
extern const zenka::GamePackage gamePackage;
const zenka::GamePackage gamePackage{.runtimeBuild = zenka::RUNTIME_BUILD, .makeRoot = [] {
                                         return zenka::Ref<zenka::Display>(zenka::make<zenka::StringMobileZenka>());
                                     }};
}
