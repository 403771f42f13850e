// soundkit OUT [NAME...]: renders all recipes, or the named ones, as WAV files into OUT.
#include "tools/sound/effects.h"
#include "tools/sound/score.h"

#include <atomic>
#include <cstdio>
#include <fstream>
#include <functional>
#include <mutex>
#include <set>
#include <thread>

namespace fs = std::filesystem;

namespace {

struct Job {
    std::string name;
    std::function<Stereo()> render;
};

void writeNumber(std::ostream& out, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.put(char(value >> (8 * i)));
}

void writeWav(const fs::path& file, const Stereo& mix) {
    const auto bytes = uint32_t(mix.left.size() * 4);
    std::ofstream out(file, std::ios::binary);
    out << "RIFF", writeNumber(out, 36 + bytes, 4);
    out << "WAVEfmt ", writeNumber(out, 16, 4), writeNumber(out, 1, 2), writeNumber(out, 2, 2);
    writeNumber(out, SAMPLE_RATE, 4), writeNumber(out, SAMPLE_RATE * 4, 4), writeNumber(out, 4, 2),
        writeNumber(out, 16, 2);
    out << "data", writeNumber(out, bytes, 4);
    for (size_t i = 0; i < mix.left.size(); ++i)
        for (const float sample : {mix.left[i], mix.right[i]})
            writeNumber(out, uint16_t(int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767))), 2);
    if (!out) throw std::runtime_error("cannot write " + file.string());
}

std::vector<Job> allJobs() {
    std::vector<Job> jobs;
    for (const auto& entry : fs::directory_iterator("sounds/music"))
        jobs.push_back({entry.path().stem(), [file = entry.path()] { return perform(readScore(file)); }});
    for (const Effect& effect : readEffects("sounds/effects.txt"))
        jobs.push_back({effect.name, [effect] { return perform(effect); }});
    return jobs;
}

std::string describe(const std::string& name, const Stereo& mix) {
    double power = 0, peak = 0;
    for (const Samples* side : {&mix.left, &mix.right})
        for (const float sample : *side) power += sample * sample, peak = std::max(peak, std::abs(double(sample)));
    char line[120];
    std::snprintf(line, sizeof line, "%-20s %6.2f s  %6.1f dB RMS  %5.1f dB peak\n", name.c_str(),
                  double(mix.left.size()) / SAMPLE_RATE, toDecibels(std::sqrt(power / (2.0 * mix.left.size()))),
                  toDecibels(peak));
    return line;
}

}   // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("soundkit OUT [NAME...]"), 2;
    const fs::path out = words[1];
    const std::set<std::string> wanted(words + 2, words + count);
    fs::create_directories(out);

    std::vector<Job> jobs = allJobs();
    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    std::mutex printing;
    const auto work = [&] {
        for (size_t i; (i = next++) < jobs.size();) {
            const Job& job = jobs[i];
            if (!wanted.empty() && !wanted.contains(job.name)) continue;
            std::string line;
            try {
                const Stereo mix = job.render();
                writeWav(out / (job.name + ".wav"), mix);
                line = describe(job.name, mix);
            } catch (const std::exception& mistake) {
                line = job.name + ": " + mistake.what() + "\n";
                failed = true;
            }
            const std::lock_guard lock(printing);
            std::fputs(line.c_str(), stdout);
        }
    };
    std::vector<std::jthread> hands;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) hands.emplace_back(work);
    hands.clear();
    return failed;
}
