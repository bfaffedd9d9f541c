/*
 * Rebuilds what is out of date, judged by comparing a stamp of each job's sources with the record
 * of the run before. Jobs run in parallel and share no results; what concerns several of them
 * follows when all have finished. Then the new records are put together, files that have no owner
 * any more are removed, and the lists are written from the records alone, so jobs that were
 * skipped appear in them too.
 */
#include "tools/makeLibraries/runJobs.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "platform/base/Json.h"
#include "platform/util/Md5Extension.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/parallelFor.h"

namespace game::tools {

namespace {

/// Has a record for each job: {"stamp": of its sources, "files": [...], "libraries": {PATH: {"entry", "version"}}}.
constexpr const char* RECORDS = "built.json";
constexpr const char* VERSIONS = "static_files.json";
constexpr const char* PACKED_VERSIONS = "Embed/static_files.json";
constexpr const char* PACKED_INDEX = "Embed/embed_resources.json";

/// The tool counts as a source, since another version of it may make other output.
std::string stampOf(const Job& job) {
    // Sizes and times stand for the contents, so touching a source is enough to run the job again.
    // A source that doesn't exist makes these calls throw, which runJobs reports as the job's
    // error.
    const auto timeOf = [](const fs::path& file) { return fs::last_write_time(file).time_since_epoch().count(); };
    std::string stamp = fmt::format("{}", timeOf("/proc/self/exe"));
    for (const fs::path& source : job.sources) {
        stamp += fmt::format("|{}:{}:{}", source.string(), fs::file_size(source), timeOf(source));
    }
    return Md5Extension::encode(stamp);
}

// The files are only checked for existence: a deleted one brings the job back, an edited one
// doesn't.
bool isUpToDate(const Value& record, std::string_view stamp, const fs::path& folder) {
    return record["stamp"].asString() == stamp && std::ranges::all_of(record["files"].items(), [&](const Value& file) {
               return fs::exists(folder / file.asString());
           });
}

std::string versionOf(const FileMap& files) {
    std::string digests;
    for (const auto& [path, content] : files) {
        digests += Md5Extension::encode(asText(content));
    }
    return Md5Extension::encode(digests).substr(0, 8);
}

/// Returns the job's record.
Value runJob(const Job& job, std::string_view stamp, const fs::path& folder) {
    Output output;
    // Nothing is written until the job has made all its output, so a job that throws here leaves
    // the earlier files untouched.
    job.make(output);
    FileMap files = std::move(output.resources);
    Value libraries = Value::map();
    for (auto& [path, library] : output.libraries) {
        // The version has to be computed before the merge below, which moves the entries out of
        // library.files.
        libraries.set(path, Value::map({{"entry", library.entry}, {"version", versionOf(library.files)}}));
        files.merge(library.files);
    }
    Value paths = Value::list();
    for (const auto& [path, content] : files) {
        writeFile(folder / path, content);
        paths.append(path);
    }
    return Value::map({{"stamp", stamp}, {"files", paths}, {"libraries", libraries}});
}

std::set<std::string> filesOf(const Value& records) {
    std::set<std::string> files;
    for (const auto& [name, record] : records.entries()) {
        for (const Value& file : record["files"].items()) {
            files.insert(file.asString());
        }
    }
    return files;
}

void removeLeftovers(const Value& before, const Value& now, const fs::path& folder) {
    const std::set<std::string> wanted = filesOf(now);
    for (const std::string& file : filesOf(before)) {
        if (!wanted.contains(file)) {
            fs::remove(folder / file);
        }
    }
}

/// The list of versions is a library itself: the game starts with it when there is no server.
void writeLists(const Value& records, const fs::path& folder) {
    // The index names the list of versions as an entry of its own, while the list has no version
    // for itself.
    Value index = Value::map({{VERSIONS, Value::map({{"type", "file"}, {"resource_path", "static_files"}})}});
    Value versions = Value::map();
    for (const auto& [name, record] : records.entries()) {
        for (const auto& [path, library] : record["libraries"].entries()) {
            index.set(path, library["entry"]);
            versions.set(path, library["version"]);
        }
    }
    writeFile(folder / PACKED_INDEX, asBytes(writeJson(index, JsonStyle::Indented)));
    writeFile(folder / PACKED_VERSIONS, asBytes(writeJson(versions, JsonStyle::Indented)));
    writeFile(folder / VERSIONS, asBytes(writeJson(versions)));
    // Written last: if one of the other lists can't be written, the old records remain, and the
    // next run still finds the changed jobs out of date.
    writeFile(folder / RECORDS, asBytes(writeJson(records, JsonStyle::Indented)));
}

bool hasLists(const fs::path& folder) {
    return fs::exists(folder / PACKED_INDEX) && fs::exists(folder / PACKED_VERSIONS) && fs::exists(folder / VERSIONS);
}

}  // namespace

JobsReport runJobs(const std::vector<Job>& jobs, const fs::path& folder) {
    // Records that can't be parsed count as none.
    const Value before =
        fs::exists(folder / RECORDS) ? readJson(asText(readFile(folder / RECORDS))).value_or(Value()) : Value();

    struct Result {
        Value record;  // null when the job didn't run or failed
        std::string error;
    };
    // Sized in advance, so that each thread writes only to the slot of its own job and no lock is
    // needed.
    std::vector<Result> results(jobs.size());
    parallelFor(jobs.size(), [&](size_t i) {
        try {
            const std::string stamp = stampOf(jobs[i]);
            if (!isUpToDate(before[jobs[i].name], stamp, folder)) {
                results[i].record = runJob(jobs[i], stamp, folder);
            }
        } catch (const std::exception& error) {
            results[i].error = fmt::format("{}: {}", jobs[i].name, error.what());
        }
    });

    JobsReport report;
    Value now = Value::map();
    for (size_t i = 0; i < jobs.size(); ++i) {
        const bool hasRun = !results[i].record.isNull();
        // A failed job keeps its old record. Its files therefore still count as wanted, and the
        // old stamp makes the next run try it again. Jobs that are no longer in the list drop out
        // here, which turns their files into leftovers.
        now.set(jobs[i].name, hasRun ? results[i].record : before[jobs[i].name]);
        if (hasRun) {
            report.made.push_back(jobs[i].name);
        } else if (!results[i].error.empty()) {
            report.errors.push_back(results[i].error);
        }
    }
    if (now != before || !hasLists(folder)) {
        // Compares the files of all jobs together, so a file that has moved from one job to
        // another is kept.
        removeLeftovers(before, now, folder);
        writeLists(now, folder);
    }
    return report;
}

}  // namespace game::tools
