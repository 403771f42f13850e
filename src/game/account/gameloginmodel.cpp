#include "game/account/gameloginmodel.h"

#include "runtime/device/program.h"
#include "runtime/files/json.h"

#include <cmath>

namespace zenka::account {

namespace {

constexpr int UNREADABLE = -1;

Value read(const std::string& text) {
    try {
        return readJson(text);
    } catch (const DataError&) {
        return {};
    }
}

// A reply without a code is none.
int codeOf(const Value& reply) {
    const double code = reply["code"].asNumber();
    return std::isnan(code) ? UNREADABLE : toInt(code);
}

// "userId=7&time=...": the text up to a further "=" counts.
std::string valueIn(std::string_view key, std::string_view wanted) {
    std::string found;
    while (!key.empty()) {
        const std::string_view pair = key.substr(0, key.find('&'));
        key.remove_prefix(std::min(pair.size() + 1, key.size()));
        const auto middle = std::min(pair.find('='), pair.size());
        if (pair.substr(0, middle) != wanted) continue;
        const std::string_view value = pair.substr(std::min(middle + 1, pair.size()));
        found = value.substr(0, value.find('='));
    }
    return found;
}

}   // namespace

GameLoginModel* GameLoginModel::GetInstance() { return program()->only<GameLoginModel>(); }

void GameLoginModel::onNoReply() {
    refuse("服务器请求失败！");
}   // the cause may name the address, and that holds the password

// An account of one's own

void GameLoginModel::registerUser(const std::string& userName, const std::string& password) {
    registering_ = {userName, password};
    loader_->load(loginConfig.getRegisterURL(userName, password), bind(&GameLoginModel::onRegister),
                  bind(&GameLoginModel::onNoReply));
}

void GameLoginModel::onRegister(const std::string& text) {
    const Value reply = read(text);
    const LoginUser user = std::exchange(registering_, {});
    switch (codeOf(reply)) {
    case 0: break;
    case 1: return refuse("该用户名已存在！");
    case 2: return refuse("用户名不合法！");
    case 3: return refuse("该平台不能注册");
    case 4: return refuse("签名验证错误");
    case 999: return refuse("后台出现异常");
    case UNREADABLE: return refuse("注册失败！");
    default: return refuse("");
    }
    loginResultData->sessCode = reply["user"]["sessCode"].asText();
    loginResultData->saveUserData(user.userName, user.passwrod);
    raise(GameLoginDataEvent::REGISTER_COMPLETE, text);
}

void GameLoginModel::selfServerLogin(const std::string& userName, const std::string& password) {
    loginResultData->saveUserData(userName, password);
    loader_->load(loginConfig.getPlatformLoginURL(userName, password), bind(&GameLoginModel::onLogin),
                  bind(&GameLoginModel::onNoReply));
}

// Both kinds of account

void GameLoginModel::platformLogin(const std::string& url, const Value& variables) {
    loader_->load(url, bind(&GameLoginModel::onLogin), bind(&GameLoginModel::onNoReply), variables);
}

void GameLoginModel::onLogin(const std::string& text) {
    const Value reply = read(text);
    switch (codeOf(reply)) {
    case 0: signIn(reply); return raise(GameLoginDataEvent::PLATFROM_LOGIN_COMPLETE, reply);
    case 1: loginResultData->saveUserData("", ""); return refuse("用户名不存在！");
    case 2:
    case 3: loginResultData->saveUserData("", ""); return refuse("密码不正确！");
    case UNREADABLE: return refuse("登录失败！");
    default: return refuse("");
    }
}

void GameLoginModel::signIn(const Value& reply) {
    LoginResultData& result = *loginResultData;
    const Value user = reply["user"], servers = reply["servers"];
    result.sessCode = user["sessCode"].asText();
    result.saveToLocal("userName", user["username"].asText());

    result.serverList.clear();
    for (const Value& row : servers.list()) {
        result.serverList.push_back(make<ServerVO>());
        result.serverList.back()->update(row);
    }
    result.selectServerVO = result.serverList.empty() ? nullptr : result.serverList.front();

    // An account that has been nowhere yet comes with an empty text.
    const std::string text = user["playedSid"].asText();
    if (text.size() < 2) return;
    const Value played = read(text);
    result.playedSid.clear();
    for (const Value& id : played.list()) result.playedSid.push_back(id.asInt());
    result.selectServerVO = result.playedSid.empty() ? nullptr : result.findServerVO(result.playedSid.front());
}

void GameLoginModel::leaveAccount() {
    loader_->reset();
    loginResultData->serverList.clear();
    loginResultData->selectServerVO = nullptr;
    loginResultData->playedSid.clear();
}

void GameLoginModel::serverLogin(IPlatformRun* runner) {
    const LoginResultData& result = *loginResultData;
    serverId_ = result.selectServerVO->serverID;
    loader_->load(loginConfig.getLoginServerURL(result.userName(), serverId_, result.sessCode, runner),
                  bind(&GameLoginModel::onServerLogin), bind(&GameLoginModel::onNoReply));
}

void GameLoginModel::onServerLogin(const std::string& text) {
    const ServerVO* const chosen = loginResultData->selectServerVO;
    if (!chosen || chosen->serverID != serverId_) return;   // the player has changed his mind meanwhile

    const Value reply = read(text);
    if (codeOf(reply) != 0) {
        refuse(chosen->isOpen ? "服务器登陆失败！" : "服务器登陆失败！这个区现在没开，换一个区。");
        return raise(GameLoginDataEvent::SERVER_REFUSED);
    }

    const std::string key = reply["k"].asText();
    loginResultData->setUserID(valueIn(key, "userId"));
    loginResultData->time = valueIn(key, "time");
    loginResultData->sign = valueIn(key, "sign");
    loginResultData->code = 0;
    reply.set("serverId", serverId_);
    raise(GameLoginDataEvent::SERVER_LOGIN_COMPLETE, reply);
}

}   // namespace zenka::account
