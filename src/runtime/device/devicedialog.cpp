#include "runtime/device/devicedialog.h"

#include "runtime/controls/button.h"
#include "runtime/device/program.h"
#include "runtime/display/image.h"
#include "runtime/text/label.h"

namespace zenka {

namespace {

constexpr float WIDTH = 520, MARGIN = 32, BUTTON_WIDTH = 170, BUTTON_HEIGHT = 52;
constexpr Colour PAPER = 0xF6ECD2, EDGE = 0x7A4B24, INK = 0x4A2E18, GOLD = 0xE8B04A, GOLD_EDGE = 0x9A6420;

template <class T> T* put(Display* parent, const Ref<T>& child, float x, float y) {
    child->moveTo(x, y);
    return parent->addChild(child);
}

Ref<Display> board(float width, float height, Colour edge, Colour face, float rim) {
    const auto board = make<Display>();
    put(board, make<Quad>(width, height, edge), 0, 0);
    put(board, make<Quad>(width - 2 * rim, height - 2 * rim, face), rim, rim);
    return board;
}

}   // namespace

DeviceDialog::DeviceDialog(const std::string& title, const std::string& message,
                           const std::vector<std::string>& buttons) {
    const Stage* const screen = program()->loop->overlay;
    const auto across = static_cast<float>(screen->pixelWidth), down = static_cast<float>(screen->pixelHeight);
    addChild(make<Quad>(across, down))->setAlpha(0.6f);

    const auto words = make<Label>("", TextStyle{.size = 22, .colour = INK, .align = Align::CENTER, .lineSpacing = 6});
    words->setLineWidth(WIDTH - 2 * MARGIN);
    words->setText(message);
    const float height = 84 + words->textHeight() + 40 + BUTTON_HEIGHT + MARGIN;

    Display* panel = put(this, board(WIDTH, height, EDGE, PAPER, 4), (across - WIDTH) / 2, (down - height) / 2);
    const auto heading = make<Label>(title, TextStyle{.size = 28, .colour = EDGE, .bold = true});
    put(panel, heading, (WIDTH - heading->width()) / 2, 26);
    put(panel, words, MARGIN, 84);

    const auto count = static_cast<float>(buttons.size());
    const float gap = (WIDTH - count * BUTTON_WIDTH) / (count + 1);
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const Ref<Display> skin = board(BUTTON_WIDTH, BUTTON_HEIGHT, GOLD_EDGE, GOLD, 3);
        const auto caption = make<Label>(buttons[i], TextStyle{.size = 24, .colour = INK, .bold = true});
        put(skin, caption, (BUTTON_WIDTH - caption->width()) / 2, (BUTTON_HEIGHT - caption->height()) / 2);
        Button* button = put(panel, make<Button>(skin), gap + static_cast<float>(i) * (BUTTON_WIDTH + gap),
                             height - MARGIN - BUTTON_HEIGHT);
        button->name = buttons[i];
        listenWith(button, Button::CLICK, boundFor<>(bind(&DeviceDialog::answer, static_cast<int>(i))), false, {});
    }
}

void DeviceDialog::answer(int button) {
    const Ref<DeviceDialog> self = this;   // until it has been heard
    if (parent()) parent()->removeChild(this);
    raise(ANSWER, button);
    dispose();
}

}   // namespace zenka
