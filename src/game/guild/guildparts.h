// What the guild's windows share.
#pragma once

#include "game/common/sys.h"
#include "game/guild/guildmodel.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/text/inputfield.h"

namespace zenka {

inline constexpr const char* GUILD_ATLAS = "new_conference_gpu";

// Raised by the lists of the guild's pages: what was chosen in one of their rows.
struct ConferenceModulerEvent : MyEvent {
    static constexpr EventName<GuildVO&> CHOOSE_CON{"choose_con"};
    static constexpr EventName<GuildApplicationVO&, bool> CHOOSE_DEAL{"choose_deal"};   // true: he is turned away
    static constexpr EventName<GuildMemberVO&> CHOOSE_PARTER{"choose_partner"};
};

// A field that says what to do with it until somebody does.
class HintedField : public InputField {
public:
    static constexpr const char* HINT = "点击输入";

    explicit HintedField(float width, std::size_t limit = 8);
    std::string written() const { return text() == HINT ? "" : text(); }

private:
    void onFocus();
    void onFocusLeft();
};

// Words in the middle of a column.
inline layout::Part column(float middle, float y, float width, int size = 22) {
    return layout::label({middle - width / 2, y, width}, {.size = size, .align = Align::CENTER, .outline = 2})
        .untouchable();
}

template <class View> class GuildMediator : public Mediator<View> {
protected:
    // Whoever is expelled while a window of his guild is open sees it go.
    GuildMediator() {
        this->listen(this->everywhere, GuildEvent::Faction_State_Change, &GuildMediator::onGuildChanged);
    }

    virtual void close() {}
    void ask(const std::string& question, const Callback<>& onOk) {
        question_ = AlertModule::getInstance()->showAlert(question, {.labels = {"确定", "取消"}, .onOk = onOk});
    }
    int guildId() const { return guildModel->myGuildData ? guildModel->myGuildData->guildId : 0; }   // 0: none

    Inject<GuildModel> guildModel;

private:
    void onGuildChanged() {
        if (guildModel->myGuildData) return;
        if (AlertPanel* const asked = question_.get()) asked->hideView1();
        close();
    }

    Weak<AlertPanel> question_;
};

}   // namespace zenka
