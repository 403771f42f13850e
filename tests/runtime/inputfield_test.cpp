#include "runtime/controls/button.h"
#include "runtime/device/events.h"
#include "runtime/display/image.h"
#include "runtime/text/keyboard.h"
#include "tests/support/gamefonts.h"
#include "tests/support/scene.h"

#include <SDL.h>

namespace zenka {
namespace {

SDL_Event typed(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    return event;
}

SDL_Event composed(const char* text, int start, int length) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
    event.edit.start = start;
    event.edit.length = length;
    return event;
}

SDL_Event pressed(int key, int modifiers = 0) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    event.key.keysym.mod = static_cast<Uint16>(modifiers);
    return event;
}

const SDL_Event LEFT = pressed(SDLK_LEFT), RIGHT = pressed(SDLK_RIGHT), HOME = pressed(SDLK_HOME);
const SDL_Event BACKSPACE = pressed(SDLK_BACKSPACE), DELETE = pressed(SDLK_DELETE);
const SDL_Event SELECT_LEFT = pressed(SDLK_LEFT, KMOD_LSHIFT), SELECT_HOME = pressed(SDLK_HOME, KMOD_RSHIFT);

class Fields : public Scene {
protected:
    void TearDown() override {
        keyboard = nullptr;
        input = nullptr;
        field = nullptr;
        Scene::TearDown();
    }

    Ref<InputField> focusedField(const InputRules& rules = {}, float width = 100) {
        auto made = make<InputField>(width, TextStyle{}, rules);
        keyboard->focus(made.get());
        return made;
    }
    // The end shows where the caret stands.
    std::string after(const std::vector<SDL_Event>& events) {
        for (const SDL_Event& event : events) give(event);
        give(typed("|"));
        return field->text();
    }
    void give(const SDL_Event& event) { giveEvent(event, *input, 960, 640), input->deliver(); }

    Ref<Input> input = make<Input>(std::vector{stage});
    Ref<Keyboard> keyboard = make<Keyboard>(input, clock);
    Ref<InputField> field;
};

TEST_F(Fields, KeysEditTheText) {
    const struct {
        std::vector<SDL_Event> events;
        const char* expected;
    } CASES[] = {
        {{typed("中😀"), LEFT, LEFT, LEFT, typed("a"), RIGHT}, "a中|😀"},
        {{typed("abc"), HOME, BACKSPACE, DELETE}, "|bc"},
        {{typed("abc"), BACKSPACE, DELETE}, "ab|"},
        {{typed("abcd"), SELECT_LEFT, SELECT_LEFT, typed("x")}, "abx|"},
        {{typed("abcd"), SELECT_LEFT, SELECT_LEFT, BACKSPACE}, "ab|"},
        {{typed("abcd"), LEFT, SELECT_LEFT, SELECT_LEFT, LEFT}, "a|bcd"},
        {{typed("abcd"), LEFT, SELECT_LEFT, SELECT_LEFT, RIGHT}, "abc|d"},
        {{typed("abcd"), SELECT_HOME}, "|"},
        {{typed("a\r\nb\tc")}, "abc|"},
    };
    for (const auto& [events, expected] : CASES) {
        field = focusedField();
        EXPECT_EQ(after(events), expected);
    }
}

TEST_F(Fields, WhatWasCopiedElsewhereIsPastedAsFarAsItFits) {
    SDL_VideoInit("offscreen");
    const SDL_Event paste = pressed(SDLK_v, KMOD_LCTRL), all = pressed(SDLK_a, KMOD_LCTRL);
    field = focusedField({.limit = 8, .allowed = "0-9A-Z|"});
    SDL_SetClipboardText("AB-12\nCD");
    EXPECT_EQ(after({typed("7"), paste}), "7AB12CD|");
    SDL_SetClipboardText(std::string(1'000'000, 'X').c_str());
    EXPECT_EQ(after({all, paste}), "XXXXXXXX");
    SDL_VideoQuit();
}

TEST_F(Fields, AFingerGivesTheFocusSetsTheCaretAndSelects) {
    const auto drag = [&](Point from, Point to) {
        input->press(from), input->move(to), input->lift(to), input->deliver();
    };
    stage->addChild(make<Quad>(960.f, 640.f));
    field = stage->addChild(make<InputField>(100.f));
    field->moveTo(200, 100);
    field->setText("一二三四五");
    drag({219, 105}, {261, 105});
    EXPECT_EQ(after({}), "一|四五");
    drag({500, 500}, {219, 105});
    EXPECT_EQ(after({}), "一|四五") << "a touch elsewhere takes the focus away";

    field = stage->addChild(make<InputField>(50.f));
    field->setText("一二三四五");
    give(typed("六"));
    keyboard->focus(field);   // has scrolled to its end
    drag({0, 5}, {0, 5});
    EXPECT_EQ(after({}), "一二三|四五");
}

TEST_F(Fields, WhatIsBeingComposedIsNoTextYetAndItsKeysAreNotTheFields) {
    const struct {
        std::vector<SDL_Event> events;
        const char* expected;
    } CASES[] = {
        {{typed("ab"), LEFT, composed("ni", 0, 2), BACKSPACE, LEFT, typed("你")}, "a你|b"},
        {{typed("ab"), composed("ni", 2, -1), composed("", 0, 0), BACKSPACE}, "a|"},
        {{typed("ab"), SELECT_LEFT, composed("n", -1, -1), composed("", -1, -1)}, "a|"},
        {{composed("ni'hao", 99, 99)}, "|"},
    };
    for (const auto& [events, expected] : CASES) {
        field = focusedField();
        EXPECT_EQ(after(events), expected);
    }
}

TEST_F(Fields, ATapBesideWhatIsBeingComposedOnlyEndsThat) {
    const auto button = stage->addChild(make<Button>(make<Quad>(100.f, 50.f)));
    const auto ear = make<Ear>();
    ear->hear(button, Button::CLICK, "click");
    const auto tap = [&] { input->press({9, 9}), input->lift({9, 9}), input->deliver(); };
    field = focusedField();
    for (const SDL_Event& event : {typed("灯笼"), composed("hui", 0, 3)}) give(event);
    tap();
    EXPECT_EQ(field->text(), "灯笼hui");
    EXPECT_EQ(ear->heard, "");
    tap();
    EXPECT_EQ(ear->heard, "click");
}

TEST_F(Fields, EnterIsForTheFieldOnceAndForTheInputMethodWhileItComposes) {
    field = focusedField();
    const auto ear = make<Ear>();
    ear->hear(field, InputField::ENTER, "enter");
    SDL_Event enter = pressed(SDLK_RETURN);
    for (const SDL_Event& event : {composed("ni", 0, 2), enter, typed("你")}) give(event);
    EXPECT_EQ(ear->heard, "");
    for (enter.key.repeat = 0; enter.key.repeat < 3; ++enter.key.repeat) give(enter);
    EXPECT_EQ(ear->heard, "enter");
    input->lockTouches(field);
    give(pressed(SDLK_RETURN));
    EXPECT_EQ(ear->heard, "enter") << "what he has sent is on its way";
}

TEST_F(Fields, SystemsTellInSeveralWaysThatTheCaretIsAtTheEndOfWhatIsComposed) {
    field = focusedField();
    give(typed("nihao"));
    const float end = field->caretSpot().x;
    for (const auto& [start, length] : {std::pair{5, 0}, {0, 5}, {2, 3}, {5, -1}, {-1, -1}}) {
        field = focusedField();
        give(composed("nihao", start, length));
        EXPECT_EQ(field->caretSpot().x, end) << start << " " << length;
    }
    field = focusedField();
    SDL_Event extended{};
    extended.editExt = {SDL_TEXTEDITING_EXT, 0, 0, SDL_strdup("nihao"), 5, 0};
    give(extended);
    EXPECT_EQ(field->caretSpot().x, end);
}

TEST_F(Fields, LimitAndPatternBindThePlayerAndNotTheProgram) {
    const struct {
        std::size_t limit;
        const char *allowed, *before, *typed, *expected;
    } CASES[] = {
        {3, "", "", "一二三四", "一二三"},
        {3, "", "一", "a😀", "一a"},
        {3, "", "一二三四五", "六", "一二三四五"},
        {0, "0-9a-zA-Z一-龥", "", "码 A-7，é?", "码A7"},
        {0, "a-", "", "a-b", "a-"},
        {6, "0-9", "请输入兑换码", "1", "请输入兑换码"},
    };
    for (const auto& [limit, allowed, before, keys, expected] : CASES) {
        field = focusedField({.limit = limit, .allowed = allowed});
        field->setText(before);
        give(typed(keys));
        EXPECT_EQ(field->text(), expected);
    }
    field->selectAll();
    give(typed("1234567"));
    EXPECT_EQ(field->text(), "123456") << "what is replaced makes room";
}

// A search field's hint goes when the player comes, and comes back when he leaves the field empty.
struct Hint : Object {
    explicit Hint(InputField* field) : field(field) {
        field->setText(TEXT);
        listen(field, InputField::FOCUS_IN, &Hint::clear);
        listen(field, InputField::FOCUS_OUT, &Hint::putBack);
    }
    void clear() {
        if (field->text() == TEXT) field->setText("");
    }
    void putBack() {
        if (field->text().empty()) field->setText(TEXT);
    }

    static constexpr const char* TEXT = "点击输入";
    InputField* field;
};

TEST_F(Fields, OnlyTheFieldWithTheFocusHearsTheKeyboard) {
    field = make<InputField>(100.0f);
    const auto other = make<InputField>(100.0f);
    const auto hint = make<Hint>(field.get()), otherHint = make<Hint>(other.get());

    give(typed("a"));
    keyboard->focus(field.get());
    EXPECT_EQ(field->text(), "");
    const auto ear = make<Ear>();
    ear->hear(stage, Input::KEY, "key");
    give(LEFT);
    EXPECT_EQ(ear->heard, "");
    give(pressed(SDLK_ESCAPE));
    EXPECT_EQ(ear->heard, "key key") << "escape, then back, is for the game";
    for (const SDL_Event& event : {composed("ni", 2, 0), pressed(SDLK_ESCAPE), composed("", 0, 0)}) give(event);
    EXPECT_EQ(ear->heard, "key key") << "it only ended the composing";
    keyboard->focus(other.get());
    give(typed("b"));
    EXPECT_EQ(field->text(), Hint::TEXT);
    EXPECT_EQ(other->text(), "b");
    EXPECT_TRUE(SDL_IsTextInputActive());

    const auto window = stage->addChild(make<Display>());
    window->addChild(other);
    window->removeFromParent();
    give(typed("c"));
    EXPECT_EQ(other->text(), "b") << "its window is closed";
    EXPECT_EQ(keyboard->focused(), nullptr);
    EXPECT_FALSE(SDL_IsTextInputActive()) << "a phone's keyboard would stay open";
}

TEST_F(Fields, AKeyThatIsHeldDownGoesOnInTheFieldButClosesOnlyOneWindow) {
    const auto ear = make<Ear>();
    ear->hear(stage, Input::KEY, "key");
    field = focusedField();
    field->setText("abcd");
    for (const int key : {SDLK_BACKSPACE, SDLK_ESCAPE}) {
        SDL_Event event = pressed(key);
        for (event.key.repeat = 0; event.key.repeat < 3; ++event.key.repeat) give(event);
    }
    EXPECT_EQ(field->text(), "a");
    EXPECT_EQ(ear->heard, "key key") << "escape, then back, once";
}

TEST_F(Fields, TheCaretStaysInTheFieldAndNothingIsDrawnOutside) {
    constexpr float WIDTH = 83, SCALE = 4.0f / 3;
    GlyphPages pages;
    field = focusedField({}, WIDTH);
    const auto check = [&] {
        EXPECT_GE(field->caretSpot().x, 0);
        EXPECT_LT(field->caretSpot().x, WIDTH);
        for (const TextQuad& quad : field->quads(pages, SCALE)) {
            EXPECT_GE(quad.left, 0);
            EXPECT_LE(quad.right, WIDTH + 0.5f / SCALE);
        }
    };
    const auto repeat = [&](int times, const SDL_Event& event) {
        for (int i = 0; i < times; ++i) {
            give(event);
            check();
        }
    };
    repeat(12, typed("中a"));
    repeat(9, LEFT);
    repeat(5, SELECT_LEFT);
    repeat(1, composed("zhong'guo'ren", 13, -1));
    repeat(3, typed("人"));
    repeat(30, RIGHT);
    EXPECT_GT(field->caretSpot().x, 80);
    repeat(40, BACKSPACE);
    EXPECT_EQ(field->caretSpot().x, 0);
}

TEST_F(Fields, AMaskedFieldShowsNothingOfItsTextNotEvenItsWidth) {
    GlyphPages pages;
    std::vector<std::vector<float>> looks;
    for (const char* password : {"iiii11", "WWWW一一"}) {
        field = focusedField({.masked = true});
        give(typed(password));
        auto& look = looks.emplace_back();
        for (const TextQuad& quad : field->quads(pages, 1))
            look.insert(look.end(), {quad.left, quad.right, float(quad.x), float(quad.y)});
    }
    EXPECT_EQ(looks[0], looks[1]);
}

}   // namespace
}   // namespace zenka
