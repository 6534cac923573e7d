#pragma once

#include "platform/base/Owner.h"

namespace core {

// What is to happen with a remote call's result, and with its failure. Either may be missing.
struct Responder {
  platform::Call<const platform::Value&> result, fault;
};

}  // namespace core
