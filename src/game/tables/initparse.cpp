#include "game/tables/initparse.h"

#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/tables/shops.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {
constexpr double PAUSE_SECONDS = 0.03;   // seconds
}

void InitParse::run() {
    readConfig();
    goOn();
}

void InitParse::readConfig() {
    const pugi::xml_document document = files->config();
    const pugi::xml_node root = document.document_element(), badge = root.child("glints");
    const auto number = [](const pugi::xml_node& parent, const char* name) {
        return toInt(readNumber(parent.child_value(name)));
    };

    const auto glint = make<GlintCofing>();
    glint->isopen = number(badge, "isopen");
    glint->openglintUrl = badge.child_value("openglintUrl");
    glint->xufeiglintUrl = badge.child_value("xufeiglintUrl");
    glint->openYaerglintUrl = badge.child_value("openYaerglintUrl");

    StaticInfoManager* store = StaticInfoManager::getInstance();
    store->glintCofing = glint;
    store->isOpenZenka = number(root, "isOpenZenka");
    store->appID = number(root, "appID");
    store->bugBackBitmapURL = root.child_value("bugBackBitmapURL");
    store->bugBackMsgURL = root.child_value("bugBackMsgURL");

    ZenkaConfig* config = ZenkaConfig::getInstance();
    config->quanPingOpen = number(root, "quanPingOpen");
    config->RogerMadeHecheng = number(root, "RogerMadeHecheng");
    config->RogerMadeXianQian = number(root, "RogerMadeXianQian");
    config->medalOpen = number(root, "medalOpen");
}

void InitParse::goOn() {
    const auto steps = tableSteps();
    while (next_ < steps.size()) {
        const TableStep& step = steps[next_++];
        try {
            read(step, *StaticInfoManager::getInstance());
        } catch (const std::exception& error) {
            everywhere->raise(FAILED, std::string(step.table) + ": " + error.what());
            throw;
        }
        if (step.after == TableStep::PAUSE) {
            program()->loop->timers->after(PAUSE_SECONDS, bindToTheEnd(&InitParse::goOn));
            return;
        }
    }
    here->raise(InitEvent::INIT_USER_LOGIN);
}

void InitParseDataByASCommand::read(const TableStep& step, StaticInfoManager& store) {
    step.compiled(step.file, store);
}

void InitParseCommand::read(const TableStep& step, StaticInfoManager& store) {
    const auto text = files->text(step.localText);
    if (!text) throw DataError("the table's text is not loaded");
    step.file(store, Table(step.table, *text));
}

}   // namespace zenka
