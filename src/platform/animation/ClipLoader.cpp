#include "platform/animation/ClipLoader.h"

#include "platform/Machine.h"
#include "platform/base/Log.h"

namespace platform {

void ClipLoader::load(FileBytes file, std::string name, Done done) {
  add({std::move(file), std::move(name), std::move(done), nullptr});
}

void ClipLoader::restore(std::shared_ptr<ClipLibrary> library) {
  if (library->restore()) add({.library = std::move(library)});
}

void ClipLoader::add(Job job) {
  _jobs.push_back(std::move(job));
  if (_jobs.size() == 1) machine().clock.after(0, {*this, [this] { step(); }});
}

void ClipLoader::step() {
  auto ended = work(_jobs.front());
  Job job;
  if (!ended || *ended) {
    job = std::move(_jobs.front());
    _jobs.pop_front();
  }
  if (!_jobs.empty()) machine().clock.after(0, {*this, [this] { step(); }});
  if (!ended) {
    log(Level::warning, "assets", ended.error());
    job.library = nullptr;
  }
  job.done(job.library);
}

Result<bool> ClipLoader::work(Job& job) {
  if (job.library) return job.library->load(pixelsAFrame());
  auto library = ClipLibrary::open(job.file, job.name);
  if (!library) return Error{library.error()};
  job.library = std::move(*library);
  return false;
}

}  // namespace platform
