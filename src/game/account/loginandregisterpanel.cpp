/*
 * Builds the account form and checks what is typed before it leaves. Name and password lie on the
 * board itself and serve both modes, while login_ and register_ hold what differs, and show()
 * makes one of those two visible. A click on sign-in or confirm trims the input, answers the first
 * broken rule through MainQuote, and otherwise raises an event with the LoginUser. The two boxes
 * save their choice in GameLoginModel when they change, without waiting for a sign-in.
 */
#include "game/account/loginandregisterpanel.h"

#include "game/account/gameloginmodel.h"
#include "game/account/mainquote.h"
#include "game/account/res.h"
#include "runtime/text/utf8.h"

namespace zenka::account {

namespace {

// Stands in the name field as ordinary text. With two letters it is below SHORTEST_NAME, so a hint
// left in place is refused like a short name.
constexpr const char* NO_NAME_YET = "账户";
// PASSWORD is both the field's limit and the least accepted, so a password has exactly six
// letters. A space at either end uses up one of the six and is then trimmed away.
constexpr std::size_t SHORTEST_NAME = 3, LONGEST_NAME = 12, PASSWORD = 6;   // letters

constexpr float ROWS_Y = 92, ROW_HEIGHT = 62, LABEL_X = 62, FIELD_X = 192, FIELD_EDGE = 18, SECOND_BOX_X = 360;
constexpr float BUTTONS_Y = 294, BUTTONS_GAP = 100;
constexpr float LOGO_ABOVE = 0.6f, BOARD_BELOW = 0.54f;   // of the logo's height

}   // namespace

LoginAndRegisterPanel::LoginAndRegisterPanel() {
    board_ = addChild(make<Display>());
    Image* const back = board_->addChild(RES::image("SmallWindowBG.png"));
    Image* const logo = board_->addChild(RES::image("GameLogo.png"));
    // The logo sticks out above the board. If it is 100 high, it starts at -60 in a board that
    // lies at 54, so its top is at -6 in this panel.
    logo->moveTo((back->width() - logo->width()) / 2, -LOGO_ABOVE * logo->height());
    board_->setY(BOARD_BELOW * logo->height());
    login_ = board_->addChild(make<Display>());
    register_ = board_->addChild(make<Display>());

    // Being on board_, these two fields keep their text when the mode changes. Only the
    // confirmation belongs to register_.
    userName_ = addRow(board_, 0, "UserNameImageLabel.png", NO_NAME_YET, {.limit = LONGEST_NAME});
    password_ = addRow(board_, 1, "UserPasswrodImageLabel.png", "", {.limit = PASSWORD, .masked = true});
    confirm_ = addRow(register_, 2, "ConfirmPasswrodImageLabel.png", "", {.limit = PASSWORD, .masked = true});
    userName_->name = "userName", password_->name = "passwrod", confirm_->name = "confirm";
    listen(userName_, InputField::FOCUS_IN, &LoginAndRegisterPanel::onFocus);
    listen(userName_, InputField::FOCUS_OUT, &LoginAndRegisterPanel::onFocusLeft);

    remember_ = addBox(FIELD_X, "remember", "记住账户");
    auto_ = addBox(SECOND_BOX_X, "auto", "自动登录");
    listen(remember_, CheckBox::CHANGE, &LoginAndRegisterPanel::onRemember);
    listen(auto_, CheckBox::CHANGE, &LoginAndRegisterPanel::onAuto);

    Button* const toRegister = addButton(login_, 0, "RegisterButtonLabel");
    // Centres two buttons of equal width with the gap between them, which is why the first is made
    // at 0 and moved once its width is known. On a board of 600 with buttons of 150, left is 100
    // and right is 350.
    const float left = (back->width() - 2 * toRegister->width() - BUTTONS_GAP) / 2,
                right = left + toRegister->width() + BUTTONS_GAP;
    toRegister->setX(left);
    listen(toRegister, Button::CLICK, &LoginAndRegisterPanel::onRegister);
    listen(addButton(login_, right, "LoginButtonLabel"), Button::CLICK, &LoginAndRegisterPanel::onLogin);
    listen(addButton(register_, left, "RetrunButtoLabel"), Button::CLICK, &LoginAndRegisterPanel::onReturn);
    listen(addButton(register_, right, "confirmButtonLabel"), Button::CLICK, &LoginAndRegisterPanel::onConfirm);
    show(false);
}

InputField* LoginAndRegisterPanel::addRow(Display* parent, int row, const char* label, const std::string& text,
                                          const InputRules& rules) {
    // Row 2 starts at 92 + 2 * 62 = 216.
    const float top = ROWS_Y + static_cast<float>(row) * ROW_HEIGHT;
    Image* const back = parent->addChild(RES::image("TextBAG.png"));
    Image* const word = parent->addChild(RES::image(label));
    InputField* const field = parent->addChild(getTextField(text, back->width() - 2 * FIELD_EDGE, rules));
    back->moveTo(FIELD_X, top);
    word->moveTo(LABEL_X, top + (back->height() - word->height()) / 2);
    field->moveTo(FIELD_X + FIELD_EDGE, top + (back->height() - field->height()) / 2);
    return field;
}

CheckBox* LoginAndRegisterPanel::addBox(float x, const char* name, const char* text) {
    constexpr float GAP = 8;
    // The boxes take the height of row 2, where register_ has its confirmation. They don't collide
    // because the two modes are never visible together.
    const float top = ROWS_Y + 2 * ROW_HEIGHT;
    CheckBox* const box = login_->addChild(make<CheckBox>());
    Label* const words = login_->addChild(getLabel(text, WHITE, 22));
    box->name = name;
    box->moveTo(x, top);
    words->moveTo(x + CheckBox::SIZE + GAP, top + (CheckBox::SIZE - words->height()) / 2);
    return box;
}

Button* LoginAndRegisterPanel::addButton(Display* parent, float x, const char* label) {
    Button* const button = parent->addChild(make<Button>("RedButtonBG", label));
    button->moveTo(x, BUTTONS_Y);
    return button;
}

void LoginAndRegisterPanel::show(bool toRegister, bool rememberTicked, bool autoTicked) {
    remember_->setSelected(rememberTicked);
    auto_->setSelected(autoTicked);
    login_->setVisible(!toRegister);
    register_->setVisible(toRegister);
    // For signing in, the password stays, so whoever has just registered need not type it again.
    if (!toRegister) return;
    password_->setText("");
    confirm_->setText("");
}

// Nobody wants to delete the hint first.
void LoginAndRegisterPanel::onFocus() {
    // The hint is known by its text alone, so this comparison must use the same constant that
    // onFocusLeft puts back.
    if (userName_->text() == NO_NAME_YET) userName_->setText("");
}

void LoginAndRegisterPanel::onFocusLeft() {
    if (userName_->text().empty()) userName_->setText(NO_NAME_YET);
}

void LoginAndRegisterPanel::onRemember() { GameLoginModel::GetInstance()->setRememberUserName(remember_->selected()); }
void LoginAndRegisterPanel::onAuto() { GameLoginModel::GetInstance()->setAutoLogin(auto_->selected()); }

LoginUser LoginAndRegisterPanel::typed() const {
    return {std::string(trim(userName_->text())), std::string(trim(password_->text()))};
}

void LoginAndRegisterPanel::onLogin() {
    const LoginUser user = typed();
    // One complaint at a time: MainQuote has a single line, and a second message would replace the
    // first.
    if (unitCount(user.userName) < SHORTEST_NAME) return MainQuote::open("用户名长度不能小于3位！");
    if (unitCount(user.passwrod) < PASSWORD) return MainQuote::open("密码长度不能少于6位！");
    raiseUp(GameLoginEvent::PLATFROM_LOGIN, user);
}

void LoginAndRegisterPanel::onConfirm() {
    const LoginUser user = typed();
    if (unitCount(user.userName) < SHORTEST_NAME) return MainQuote::open("用户名长度不能小于3位！");
    // The confirmation is trimmed like the password in typed(), or a stray space would make equal
    // passwords differ.
    if (user.passwrod != trim(confirm_->text())) return MainQuote::open("两次输入的密码不同！");
    if (unitCount(user.passwrod) < PASSWORD) return MainQuote::open("密码长度不能少于6位！");
    raiseUp(GameLoginEvent::REGISTER, user);
}

}   // namespace zenka::account
