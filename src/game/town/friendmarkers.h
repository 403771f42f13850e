// What a friend's sky garden shows: he was helped, is at work, was fed. They have no pictures yet.
#pragma once

#include "runtime/text/label.h"

namespace zenka {

class IcoZhuUI : public Display {};

class IcoWorkingUI : public Display {
public:
    Label* text_text = nullptr;
};

class IcoWeiUI : public Display {
public:
    Label* text_text = nullptr;
};

}   // namespace zenka
