#pragma once

#include <deque>

#include "platform/animation/ClipLibrary.h"
#include "platform/base/Owner.h"

namespace platform {

// Makes libraries of clip files, one after the other and a little at each frame.
class ClipLoader : public Owner {
 public:
  using Done = Call<const std::shared_ptr<ClipLibrary>&>;

  // `name` is for the log, `done` gets null when the file can't be used.
  void load(FileBytes file, std::string name, Done done);
  void restore(std::shared_ptr<ClipLibrary> library);  // after a lost graphics context

 private:
  struct Job {
    FileBytes file;
    std::string name;
    Done done;
    std::shared_ptr<ClipLibrary> library;
  };
  void add(Job job);
  void step();
  static Result<bool> work(Job& job);  // true when it's done

  std::deque<Job> _jobs;
};

}  // namespace platform
