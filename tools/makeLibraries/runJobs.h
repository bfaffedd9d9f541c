#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

struct JobsReport {
    std::vector<std::string> made;    ///< names of the jobs that ran
    std::vector<std::string> errors;  ///< one message for each job that failed
};

/// Brings the output folder up to date, on all cores: runs the jobs whose sources have changed, removes files that no
/// job makes any more, and writes the lists of libraries and their versions. The same sources give the same bytes and
/// versions. A job that fails leaves its earlier output in place and doesn't stop the others.
JobsReport runJobs(const std::vector<Job>& jobs, const std::filesystem::path& folder);

}  // namespace game::tools
