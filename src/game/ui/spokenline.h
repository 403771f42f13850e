// What somebody says in a story, in lines of about the same length that end behind a mark: no word is torn apart.
#pragma once

#include "runtime/text/label.h"

namespace zenka {

void speak(Label* label, std::string_view markup, float width);

}   // namespace zenka
