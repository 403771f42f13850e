#include "launcher/entrance.h"

namespace zenka::launcher {

Entrance::Entrance(const Ref<NativeExtension>& extension) : extension_(extension) {
    listen(extension, NativeExtension::STATUS, &Entrance::onStatus);
}

void Entrance::downLoad(const std::string& source, const std::string& target, const std::string& fileName,
                        const Reports& reports) {
    download_ = reports;
    call(FunctionNames::DOWN_LOAD, {source, target, fileName});
}

void Entrance::zipDecompression(const std::string& source, const std::string& target, bool deleteSourceZIP,
                                const Reports& reports) {
    unpack_ = reports;
    call(FunctionNames::ZIP_DECOMPRESSION, {source, target, deleteSourceZIP});
}

void Entrance::copyFileFormApplicationDir(const std::string& source, const std::string& target,
                                          const Value::List& nameFilter, const Reports& reports) {
    copy_ = reports;
    call(FunctionNames::COPY_FILE_FORM_APPLICATION_DIRECTORY, {source, target, nameFilter});
}

void Entrance::alertShow(const std::string& title, const std::string& msg, const Value::List& labelList,
                         const Callback<>& okButtonCallBcakFunction, const Callback<>& cancelButtonCallBackFunction) {
    positive_ = okButtonCallBcakFunction;
    negative_ = cancelButtonCallBackFunction;
    isAsking_ = true;
    call(FunctionNames::ALERT_SHOW, {title, msg, labelList});
}

void Entrance::registerNetworkStatusMonitoring(const Callback<>& callBackFun) {
    netLost_ = callBackFun;
    call(FunctionNames::REGISTER_NETWORK_STATUS_MONITORING);
}

// Whoever is told of an end may start the next work of the same kind at once, so its callbacks are taken off before.
void Entrance::onStatus(const std::string& code, const std::string& level) {
    const auto end = [&](Reports& reports) { std::exchange(reports, {}).complete(level); };
    const auto answer = [&](bool yes) {
        isAsking_ = false;
        const Callback<> positive = std::exchange(positive_, {}), negative = std::exchange(negative_, {});
        (yes ? positive : negative)();
    };

    const auto tell = [&](Report report) { report(level); };   // a copy: the call may put others in its place
    if (code == ContextEvent::ZIPDECOMPRESSION_PRGRESS) tell(unpack_.progress);
    else if (code == ContextEvent::ZIPDECOMPRESSION_ERROR) tell(unpack_.error);
    else if (code == ContextEvent::ZIPDECOMPRESSION_COMPLETE) end(unpack_);
    else if (code == ContextEvent::DOWN_PRGRESS) tell(download_.progress);
    else if (code == ContextEvent::DOWN_ERROR) tell(download_.error);
    else if (code == ContextEvent::DOWN_COMPETE) end(download_);
    else if (code == ContextEvent::COPY_FILE_FORM_APPLICATION_DIRECTORY_PROGRESS) tell(copy_.progress);
    else if (code == ContextEvent::COPY_FILE_FORM_APPLICATION_DIRECTORY_ERROR) std::exchange(copy_, {}).error(level);
    else if (code == ContextEvent::COPY_FILE_FORM_APPLICATION_DIRECTORY_COMPLETE) end(copy_);
    else if (code == ContextEvent::ALERT_OK_BUTTON_CLICK) answer(true);
    else if (code == ContextEvent::ALERT_NO_BUTTON_CLICK) answer(false);
    else if (code == ContextEvent::NETWORK_CONNECTION_IS_BROKEN) Callback<>{netLost_}();
}

}   // namespace zenka::launcher
