// The player's mailbox: letters with what is enclosed. The mail window shows it.
#pragma once

#include "game/common/myevent.h"
#include "game/player/bagitems.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class CheckModel;
class IRemote;
class UserModel;

class MailVo : public Record {
public:
    std::string id, title, postName, content;
    std::string date;   // when it was sent, in the device's zone
    int type = 0;       // 1: nothing is enclosed
    int phystrength = 0, zkOmoney = 0, reputation = 0, cprice = 0, money = 0;   // enclosed
    std::vector<Ref<ItemVo>> itemList;                                          // enclosed
    bool read = false;
    bool loaded = false;   // the server knows that it was read
    bool isSystem = false;
    bool hasGetted = false;   // what was enclosed has been taken
    bool hasItem() const { return !hasGetted; }
    FIELDS(MailVo, Record, id, title, postName, content, date, type, phystrength, zkOmoney, reputation, cprice, money,
           read, loaded, isSystem, hasGetted)
};

struct MailDataEvent : MyEvent {
    static constexpr EventName<> MAIL_DATA_UPDATE{"dateUpdate"};
    static constexpr EventName<MailVo&> MAIL_STATUS_UPDATE{"mailStatusUpdate"};
    static constexpr EventName<> MAIL_READ_COMPLETE{"readComplete"};
    static constexpr EventName<MailVo&> MAIL_PICK_COMPLETE{"pickComplete"};
    static constexpr EventName<> MAIL_DELETE_COMPLETE{"deleteComplete"};
    static constexpr EventName<> MAIL_DELETE_All_COMPLETE{"deleteAllComplete"};
    static constexpr EventName<std::string> MAIL_PICK_FAIL{"mailPickFail"};   // the server's error code
    static constexpr EventName<> MAIL_ISSEND_DATA{"mailissenddata"};
    static constexpr EventName<> MAIL_OTHER_MODULE_SEND_UPDATE{
        "mail_other_module_send_update"};   // a chest has sent its contents here
};

class MailModel : public Model {
public:
    using Mails = std::vector<Ref<MailVo>>;

    void updateFromServer();
    void updateFromLocal();   // unread ones first
    void read(const std::string& id);
    void pickItem(const std::string& id);
    void pickItemBySelf(const std::string& id,
                        double userId);   // for others than the mail window: things and gold only
    void deleteMail(const std::string& id);
    void deleteAll();

    const Mails& mailList() const { return mails_; }
    MailVo* getMailById(const std::string& id) const;
    void deleteLocalMailById(const std::string& id);
    int totalMailNum() const { return static_cast<int>(mails_.size()); }
    int readMailNum() const;
    int unReadList() const { return totalMailNum() - readMailNum(); }

private:
    void onMails(const Value& reply);
    void onRead(const Ref<MailVo>& mail, const Value& reply);
    void onPicked(const Ref<MailVo>& mail, const Value& reply);
    void onPickedBySelf(const Value& reply);
    void onDeleted(const Ref<MailVo>& mail, const Value& reply);
    void onAllDeleted(const Value& reply);

    Mails mails_;
    Inject<IRemote> remote;
    Inject<CheckModel> checkModel;
    Inject<BackpackModel> bagModel;
    Inject<UserModel> userModel;
};

}   // namespace zenka
