// One line that rises over the account's screens and goes: what was refused, and why. A new one takes its place.
#pragma once

#include "runtime/display/image.h"
#include "runtime/text/label.h"

namespace zenka::account {

class MainQuote : public Object {
public:
    static void init(Display* root);   // on whose stage it shows
    static void open(const std::string& text);

private:
    void show(const std::string& text);
    void hide();

    Weak<Display> root_;
    Ref<Display> line_;
    Quad* plate_ = nullptr;
    Label* text_ = nullptr;
};

}   // namespace zenka::account
