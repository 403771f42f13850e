// The launcher's whole view of the device: one function for each of the device's own, and the reports that come back
// go to whoever asked last.
#pragma once

#include "runtime/device/nativeextension.h"

namespace zenka::launcher {

struct FunctionNames {
    static constexpr const char* DOWN_LOAD = "DownLoad";
    static constexpr const char* ZIP_DECOMPRESSION = "ZipDecompression";
    static constexpr const char* VIBRATE = "VibrateFunction";
    static constexpr const char* SEND_NOTIFICATION = "SendNotification";
    static constexpr const char* CANCEL_NOTIFICATION = "Cancel_Notification";
    static constexpr const char* NETWORK_STATE = "NetworkState";
    static constexpr const char* REGISTER_NETWORK_STATUS_MONITORING = "RegisterNetworkStatusMonitoring";
    static constexpr const char* IS_EXTERNAL_STORAGE_WRITABLE = "ISExternalStorageWritable";
    static constexpr const char* External_Storage_Writable_Path = "ExternalStorageWritablePath";
    static constexpr const char* INSTALL_APP = "InstallApp";
    static constexpr const char* COPY_FILE = "CopyFile";
    static constexpr const char* COPY_FILE_FORM_APPLICATION_DIRECTORY = "CopyFileFormApplicationDirectory";
    static constexpr const char* REMOVE_FILE = "RemoveFile";
    static constexpr const char* ALERT_SHOW = "AlertShow";
    static constexpr const char* APK_VERSION = "APK_VERSION";
};

struct ContextEvent {
    static constexpr const char* ZIPDECOMPRESSION_PRGRESS = "ZIPDECOMPRESSION_PRGRESS";
    static constexpr const char* ZIPDECOMPRESSION_ERROR = "ZIPDECOMPRESSION_ERROR";
    static constexpr const char* ZIPDECOMPRESSION_COMPLETE = "ZIPDECOMPRESSION_COMPLETE";
    static constexpr const char* DOWN_PRGRESS = "DOWN_PRGRESS";
    static constexpr const char* DOWN_ERROR = "DOWN_ERROR";
    static constexpr const char* DOWN_COMPETE = "DOWN_COMPETE";
    static constexpr const char* ALERT_OK_BUTTON_CLICK = "OnClcikPositiveButton";
    static constexpr const char* ALERT_NO_BUTTON_CLICK = "OnClcikNegativeButton";
    static constexpr const char* NETWORK_CONNECTION_IS_BROKEN = "NETWORK_CONNECTION_IS_BROKEN";
    static constexpr const char* COPY_FILE_FORM_APPLICATION_DIRECTORY_COMPLETE =
        "COPY_FILE_FORM_APPLICATION_DIRECTORY_COMPLETE";
    static constexpr const char* COPY_FILE_FORM_APPLICATION_DIRECTORY_PROGRESS =
        "COPY_FILE_FORM_APPLICATION_DIRECTORY_PROGRESS";
    static constexpr const char* COPY_FILE_FORM_APPLICATION_DIRECTORY_ERROR =
        "COPY_FILE_FORM_APPLICATION_DIRECTORY_ERROR";
};

using Report = Callback<const std::string&>;
struct Reports {
    Report complete = {}, progress = {}, error = {};   // progress brings a share from 0 to 1, the error a message
};

class Entrance : public Object {
public:
    static constexpr const char* EXTENSION_ID = "com.velko.androidANE.VelkoANEExtension";

    explicit Entrance(const Ref<NativeExtension>& extension);

    void downLoad(const std::string& source, const std::string& target, const std::string& fileName,
                  const Reports& reports = {});
    void zipDecompression(const std::string& source, const std::string& target, bool deleteSourceZIP = false,
                          const Reports& reports = {});
    void copyFileFormApplicationDir(const std::string& source, const std::string& target, const Value::List& nameFilter,
                                    const Reports& reports);
    void copyFile(const std::string& source, const std::string& target) {
        call(FunctionNames::COPY_FILE, {source, target});
    }
    void removeFile(const std::string& target) { call(FunctionNames::REMOVE_FILE, {target}); }
    void installApp(const std::string& path) { call(FunctionNames::INSTALL_APP, {path}); }

    // The first label is the positive button, the second the negative one.
    void alertShow(const std::string& title, const std::string& msg, const Value::List& labelList,
                   const Callback<>& okButtonCallBcakFunction = {},
                   const Callback<>& cancelButtonCallBackFunction = {});
    bool isAsking() const { return isAsking_; }   // a dialog waits for its answer

    int networkState() { return call(FunctionNames::NETWORK_STATE).asInt(); }
    void registerNetworkStatusMonitoring(const Callback<>& callBackFun);
    bool isExternalStorageWritable() { return call(FunctionNames::IS_EXTERNAL_STORAGE_WRITABLE).asFlag(); }
    Value ExternalStorageWritablePath() { return call(FunctionNames::External_Storage_Writable_Path); }
    Value apkVersion() { return call(FunctionNames::APK_VERSION); }

    void vibrate(int duration) { call(FunctionNames::VIBRATE, {duration}); }
    void sendNotification(int msgID, double time, const std::string& title, const std::string& msg, int iconID) {
        call(FunctionNames::SEND_NOTIFICATION, {msgID, time, title, msg, iconID});
    }
    void cancelNotification(int msgID) { call(FunctionNames::CANCEL_NOTIFICATION, {msgID}); }

private:
    Value call(const char* function, const Value::List& arguments = {}) {
        return extension_->call(function, arguments);
    }
    void onStatus(const std::string& code, const std::string& level);

    const Ref<NativeExtension> extension_;
    Reports unpack_, download_, copy_;
    Callback<> positive_, negative_, netLost_;
    bool isAsking_ = false;
};

}   // namespace zenka::launcher
