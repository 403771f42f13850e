#include "runtime/device/devicedialog.h"

#include "runtime/controls/button.h"
#include "runtime/device/installedatlas.h"
#include "runtime/device/program.h"
#include "runtime/display/image.h"
#include "runtime/text/keyboard.h"
#include "runtime/text/label.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr float WIDTH = 540, MARGIN = 48, HEAD_WIDTH = 300, HEAD_HEIGHT = 66, BUTTON_WIDTH = 180, BUTTON_HEIGHT = 64;
constexpr float MESSAGE_Y = 74, MESSAGE_HEIGHT = 76, BOTTOM = 40;
constexpr Point SCREEN{960, 640};   // for which it is laid out; on others it is larger or smaller, as the game is
constexpr Colour CREAM = 0xFFF3D6, GOLD = 0xFFE2A0, LACQUER = 0x5A1418, NIGHT = 0x0E2A33;

template <class T> T* put(Display* parent, const Ref<T>& child, float x, float y) {
    child->moveTo(x, y);
    return parent->addChild(child);
}

// One of the installed pictures at this size. An installation that lacks them has to ask, too.
Ref<Display> face(const Atlas* pictures, const char* name, float width, float height, Colour otherwise) {
    Texture* const texture = pictures ? pictures->texture(name) : nullptr;
    if (!texture) return make<Quad>(width, height, otherwise);
    const auto stretched = make<NineSlice>(texture);
    stretched->setWidth(width), stretched->setHeight(height);
    return stretched;
}

void write(Display* on, const std::string& text, int size, Colour colour, Colour edge, float width, float height) {
    const auto words = make<Label>(
        text, TextStyle{.font = "title", .size = size, .colour = colour, .outline = 2, .outlineColour = edge});
    put(on, words, (width - words->width()) / 2, (height - words->height()) / 2);
}

}   // namespace

DeviceDialog::DeviceDialog(const std::string& title, const std::string& message,
                           const std::vector<std::string>& buttons)
    : last_(static_cast<int>(buttons.size()) - 1), pictures_(installedAtlas("dialog")) {
    Stage* const screen = program()->loop->overlay;
    listen(screen, Input::KEY, &DeviceDialog::onKey);
    program()->loop->keyboard->focus(nullptr);   // or he would go on writing behind it
    const Point pixels{static_cast<float>(screen->pixelWidth), static_cast<float>(screen->pixelHeight)};
    setScale(std::min(pixels.x / SCREEN.x, pixels.y / SCREEN.y));
    const float across = pixels.x / scaleX(), down = pixels.y / scaleY();
    addChild(make<Quad>(across, down))->setAlpha(0.6f);

    const auto words =
        make<Label>("", TextStyle{.size = 24, .colour = CREAM, .align = Align::CENTER, .lineSpacing = 6});
    words->setLineWidth(WIDTH - 2 * MARGIN);
    words->setText(message);
    const float room = std::max(MESSAGE_HEIGHT, words->textHeight());
    const float buttonsY = MESSAGE_Y + room + 24, height = buttonsY + BUTTON_HEIGHT + BOTTOM;

    Display* const panel = put(this, make<Display>(), (across - WIDTH) / 2, (down - height) / 2);
    panel->addChild(face(pictures_, "board", WIDTH, height, NIGHT));
    Display* const head = put(panel, make<Display>(), (WIDTH - HEAD_WIDTH) / 2, -HEAD_HEIGHT / 2 + 6);
    head->addChild(face(pictures_, "head", HEAD_WIDTH, HEAD_HEIGHT, LACQUER));
    write(head, title, 28, GOLD, LACQUER, HEAD_WIDTH, HEAD_HEIGHT);
    put(panel, words, MARGIN, MESSAGE_Y + (room - words->textHeight()) / 2);

    const auto count = static_cast<float>(buttons.size());
    const float gap = (WIDTH - count * BUTTON_WIDTH) / (count + 1);
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const auto skin = make<Display>();
        const Colour edge = i == 0 ? LACQUER : NIGHT;
        skin->addChild(face(pictures_, i == 0 ? "first" : "second", BUTTON_WIDTH, BUTTON_HEIGHT, edge));
        write(skin, buttons[i], 24, CREAM, edge, BUTTON_WIDTH, BUTTON_HEIGHT);
        Button* button = put(panel, make<Button>(skin), gap + static_cast<float>(i) * (BUTTON_WIDTH + gap), buttonsY);
        button->name = buttons[i];
        listenWith(button, Button::CLICK, boundFor<>(bind(&DeviceDialog::answer, static_cast<int>(i))), false, {});
    }
}

void DeviceDialog::onKey(KeyPress& key) {
    const bool isAbove = parent() && parent()->children().back() == this;
    if (key.code != Input::ESCAPE || key.taken || !escapes || !isAbove) return;
    key.taken = true;
    answer(last_);
}

void DeviceDialog::answer(int button) {
    const Ref<DeviceDialog> self = this;   // until it has been heard
    if (parent()) parent()->removeChild(this);
    raise(ANSWER, button);
    dispose();
}

}   // namespace zenka
