// Asks above everything the game draws, whatever it is doing: whether to leave it, or to try the network again.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class ExitPanel;

class ExitModule : public Object {
public:
    ExitModule();

    // An empty message asks whether to leave. The single label "确定" shows that button alone, anything else both.
    // While a panel is shown, nothing happens.
    void showPanel(const std::string& message, const std::vector<std::string>& labels = {}, const Callback<>& onOk = {},
                   const Callback<>& onCancel = {});

protected:
    ~ExitModule() override;
    void onDispose() override;

private:
    void answer(const Callback<>& call);
    void onOk() { answer(onOk_); }
    void onCancel() { answer(onCancel_); }

    Ref<ExitPanel> panel_;
    Callback<> onOk_, onCancel_;
};

}   // namespace zenka
