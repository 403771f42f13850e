// A player with the models of the tasks, joined to the game.
#pragma once

#include "game/common/stagemessageevent.h"
#include "game/common/taskevents.h"
#include "game/player/guidermodel.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/taskservice.h"
#include "game/tasks/taskstartcommand.h"
#include "tests/game/campaign/campaignaccount.h"

namespace zenka {

// Notes what the player is told, and how the marks of the task button change.
class TaskNews : public Object {
public:
    explicit TaskNews(Object* everywhere) {
        listen(everywhere, StageMessageEvent::SEND_MESSAGE, &TaskNews::note);
        listen(everywhere, UserMEvent::ERROR_SERVER, &TaskNews::noteRefusal);
        listen(everywhere, UserMEvent::GET_ITEM, &TaskNews::noteItems);
        listen(everywhere, TaskEvent::FINISH_TASK_BUILD, &TaskNews::noteFinished);
        mark(everywhere, TaskDataEvent::SHOW_TASK_FINISH_ICON, "claimable");
        mark(everywhere, TaskDataEvent::SHOW_TASK_NO_FINISH_ICON, "left");
        mark(everywhere, TaskDataEvent::HIDE_TASK_ALERT_ICON, "none");
    }
    std::string read() { return std::exchange(heard_, ""); }
    std::string marks[2];   // of the main and the daily tasks

private:
    void note(const std::string& text) { heard_ += text + "|"; }
    void noteRefusal(const Value& code) { note("refused " + code.asText()); }
    void noteItems(const std::vector<GotItem>& items) {
        for (const GotItem& item : items) note(item.name + " " + item.count.asText());
    }
    void noteFinished(const std::string& id) { note("finished " + id); }
    void mark(Object* everywhere, const EventName<TaskDataEvent::Tasks>& event, const char* word) {
        listenWith(everywhere, event, boundFor<const TaskDataEvent::Tasks&>(bind(&TaskNews::onMark, word)), true, {});
    }
    void onMark(const std::string& word, TaskDataEvent::Tasks tasks) { marks[tasks] = word; }

    std::string heard_;
};

class TaskAccount : public CampaignAccount {
protected:
    TaskAccount() {
        root->map<GuiderModel>();
        root->map<TaskModel>();
        root->map<TaskService>();
        root->map<EveryDayTaskServer>();
        root->map<EveryDayTaskModel>();
        static constexpr EventName<> START{"start"};
        root->command<TaskStartCommand>(root->here, START);
        root->here->raise(START);
        tasks = root->get<TaskModel>();
        service = root->get<TaskService>();
        news = make<TaskNews>(root->everywhere.get());
    }
    void TearDown() override {
        news = nullptr;
        CampaignAccount::TearDown();
    }
    std::string listed() const {
        std::string ids;
        for (const auto& task : tasks->getAllTaskList()) ids += task->task_id + " ";
        return ids;
    }

    TaskModel* tasks;
    TaskService* service;
    Ref<TaskNews> news;
};

}   // namespace zenka
