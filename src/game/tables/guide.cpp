#include "game/tables/guide.h"

#include "runtime/files/json.h"

namespace zenka {

void GuiderInfo::importObj(const Value& row) {
    flag = row["flag"].asText();
    step = row["step"].asInt();
    task_id = row["task_id"].asText();
    function_id = row["function_id"].asText();
    guider_name = row["guider_name"].asText();
    if (row["as_code"].has()) code = row["as_code"].asText();
    if (row["as_param"].has()) setParam(row["as_param"].asText());
}

void GuiderInfo::setParam(const std::string& json) {
    param = json;
    try {
        paraObj = readJson(json);
    } catch (const DataError&) {
        throw DataError("[guiderList.csv]的参数JSON解析出错，出错位置[flag:" + flag + "]");
    }
}

void OpenListInfo::importData(const Value& row) {
    id = row["id"].asText();
    levelId = row["levelId"].asInt();
    taskId = row["taskId"].asText();
    comment = row["comment"].asText();
    type = row["type"].asInt();
    belongs = row["belongs"].asInt();
}

}   // namespace zenka
