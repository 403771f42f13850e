#include "game/mail/mailmodel.h"

#include "game/common/iremote.h"
#include "game/common/stagemessageevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"
#include "game/resources/timeformat.h"
#include "game/tables/staticinfomanager.h"

#include <algorithm>

namespace zenka {

namespace {

// A thing that the tables lack is enclosed all the same; the letter shows it without a picture.
Ref<ItemVo> enclosed(const std::string& id, const Value& count) {
    const auto item = make<ItemVo>();
    item->itemId = id;
    item->itemCount = count.asUnsigned();
    if (const BaseItemInfo* const info = StaticInfoManager::getInstance()->findBaseItemInfo(id))
        item->itemPic = info->item_pic, item->itemName = info->item_name, item->itemDesc = info->item_des;
    return item;
}

std::string textOr(const Value& text, const char* otherwise) { return text.has() ? text.asText() : _lang(otherwise); }

Ref<MailVo> readMail(const Value& row) {
    const auto mail = make<MailVo>();
    mail->id = row["userMailId"].asText();
    mail->title = textOr(row["title"], "mail_sysMail");
    mail->postName = row["senderName"].has() ? row["senderName"].asText() : "GM";
    mail->content = textOr(row["content"], "mail_noContent");
    mail->date = TimeFormat::dateFormat(row["sendTime"].asNumber());
    mail->phystrength = row["phystrength"].asInt();
    mail->zkOmoney = row["zkOmoney"].asInt();
    mail->reputation = row["reputation"].asInt();
    mail->cprice = row["cprice"].asInt();
    mail->money = row["gold"].asInt();
    for (const auto& [id, count] : row["items"].map()) mail->itemList.push_back(enclosed(id, count));
    const bool hasMoney = mail->phystrength || mail->zkOmoney || mail->reputation || mail->cprice || mail->money;
    mail->type = !hasMoney && mail->itemList.empty() ? 1 : 0;
    mail->read = row["readStatus"] == 1;
    mail->hasGetted = !(row["attachmentStatus"] == 0);
    mail->isSystem = row["typeId"] == 0;
    return mail;
}

double idOf(const MailVo& mail) { return Value(mail.id).asNumber(); }

}   // namespace

void MailModel::updateFromServer() { remote->load(RemoteList::MAIL_GET_DATA, {}, bind(&MailModel::onMails)); }

void MailModel::onMails(const Value& reply) {
    if (!refusal(reply)) {
        mails_.clear();
        for (const Value& row : reply["userMails"].list()) mails_.push_back(readMail(row));
        everywhere->raise(MailDataEvent::MAIL_ISSEND_DATA);
    }
    updateFromLocal();
}

void MailModel::updateFromLocal() {
    std::ranges::stable_partition(mails_, [](const auto& mail) { return !mail->read; });
    everywhere->raise(MailDataEvent::MAIL_DATA_UPDATE);
}

// ---- Reading

void MailModel::read(const std::string& id) {
    if (MailVo* const mail = getMailById(id))
        remote->load(RemoteList::MAIL_READ, {{"userMailId", idOf(*mail)}}, bindToTheEnd(&MailModel::onRead, mail));
}

void MailModel::onRead(const Ref<MailVo>& mail, const Value& reply) {
    if (refusal(reply)) return;
    mail->loaded = mail->read = true;
    everywhere->raise(MailDataEvent::MAIL_READ_COMPLETE);
    everywhere->raise(MailDataEvent::MAIL_STATUS_UPDATE, *mail);
}

// ---- Taking what is enclosed

void MailModel::pickItem(const std::string& id) {
    if (MailVo* const mail = getMailById(id))
        remote->load(RemoteList::MAIL_PICK_ITEM, {{"userMailId", mail->id}}, bindToTheEnd(&MailModel::onPicked, mail));
}

void MailModel::onPicked(const Ref<MailVo>& mail, const Value& reply) {
    if (const Value* const code = refusal(reply))
        return everywhere->raise(MailDataEvent::MAIL_PICK_FAIL, code->asText());
    mail->hasGetted = true;
    const Value reward{{"itembonus", reply["attachmentList"]}};
    constexpr std::pair<const char*, const char*> AMOUNTS[] = {{"phystrength", "physicalVal"},
                                                               {"reputation", "reputation"},
                                                               {"zkOmoney", "zkMoney"},
                                                               {"cprice", "cprice"},
                                                               {"gold", "money"}};
    for (const auto& [field, name] : AMOUNTS)
        if (reply[field].asNumber() > 0) reward.set(name, reply[field]);
    checkModel->insertItemToBag(reward);
    everywhere->raise(MailDataEvent::MAIL_PICK_COMPLETE, *mail);
    everywhere->raise(MailDataEvent::MAIL_STATUS_UPDATE, *mail);
}

void MailModel::pickItemBySelf(const std::string& id, double userId) {
    remote->load(RemoteList::MAIL_PICK_ITEM, {{"userMailId", Value(id).asNumber()}, {"userId", userId}},
                 bindToTheEnd(&MailModel::onPickedBySelf));
}

void MailModel::onPickedBySelf(const Value& reply) {
    if (const Value* const code = refusal(reply))
        return everywhere->raise(MailDataEvent::MAIL_PICK_FAIL, code->asText());
    for (const Value& row : reply["attachmentList"].list()) bagModel->insetItemIntoBag(BackpackModel::makeReward(row));
    if (const double gold = reply["gold"].asNumber(); gold > 0) userModel->updateMenoy(gold);
}

// ---- Deleting

void MailModel::deleteMail(const std::string& id) {
    if (MailVo* const mail = getMailById(id))
        remote->load(RemoteList::MAIL_DELETE, {{"userMailIds", idOf(*mail)}},
                     bindToTheEnd(&MailModel::onDeleted, mail));
}

void MailModel::onDeleted(const Ref<MailVo>& mail, const Value& reply) {
    if (refusal(reply)) return everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("mail_failToRemove"));
    std::erase(mails_, mail);
    everywhere->raise(MailDataEvent::MAIL_DELETE_COMPLETE);
    everywhere->raise(MailDataEvent::MAIL_DATA_UPDATE);
}

void MailModel::deleteAll() {
    std::string ids;
    for (const auto& mail : mails_) ids += (ids.empty() ? "" : ",") + mail->id;
    remote->load(RemoteList::MAIL_DELETE, {{"userMailIds", ids}}, bindToTheEnd(&MailModel::onAllDeleted));
}

void MailModel::onAllDeleted(const Value& reply) {
    if (refusal(reply)) return everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("mail_failToRemoveAll"));
    mails_.clear();
    everywhere->raise(MailDataEvent::MAIL_DELETE_All_COMPLETE);
    everywhere->raise(MailDataEvent::MAIL_DATA_UPDATE);
}

// ---- What is there

MailVo* MailModel::getMailById(const std::string& id) const {
    const auto mail = std::ranges::find(mails_, id, &MailVo::id);
    return mail == mails_.end() ? nullptr : mail->get();
}

void MailModel::deleteLocalMailById(const std::string& id) {
    const Ref<MailVo> mail = getMailById(id);
    if (mail) mails_.erase(std::ranges::find(mails_, mail));
}

int MailModel::readMailNum() const { return static_cast<int>(std::ranges::count_if(mails_, &MailVo::read)); }

}   // namespace zenka
