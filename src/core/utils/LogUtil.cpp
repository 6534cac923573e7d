#include "core/utils/LogUtil.h"

#include "core/service/ScriptCaller.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Page.h"

using namespace platform;

namespace core {
namespace {

void dumpField(std::string& out, std::string_view name, const Value& value, int depth);

void dumpTo(std::string& out, const Value& value, int depth) {
  if (value.isUndefined())
    out += "null\n";
  else if (value.isBoolean() || value.isNumber() || value.isText())
    out += ObjectUtil::toString(value) + "\n";
  else {
    Value held = value.kind() == Value::Kind::object ? value.object<Object>()->plain() : value;
    out += "object {\n";
    for (const auto& [name, field] : held.entries()) dumpField(out, name, field, depth);
    for (size_t i = 0; i < held.items().size(); ++i) dumpField(out, std::to_string(i), held[int(i)], depth);
    out.append(size_t(depth) * 4, ' ') += "}\n";
  }
}

void dumpField(std::string& out, std::string_view name, const Value& value, int depth) {
  if (name == "dump") return;
  out.append(size_t(depth + 1) * 4, ' ').append(name) += ": ";
  dumpTo(out, value, depth + 1);
}

}  // namespace

std::string LogUtil::dump(const Value& val, int ident) {
  std::string out;
  dumpTo(out, val, ident);
  return out;
}

void LogUtil::writeLine(const std::vector<Value>& arguments) {
  std::string line;
  for (const Value& argument : arguments) {
    if (&argument != &arguments.front()) line += ",";
    line += ObjectUtil::toString(argument);
  }
  if (ENABLE_DEBUG_CONSOLE_LOGGING) platform::log(Level::info, "game", line);
  if (ENABLE_CHROME_CONSOLE_LOGGING && machine().page) machine().page->call("console.log", {line});
}

void LogUtil::logRemotely(const Value& logObj, std::string_view userId, bool isMobile) {
  if (REMOTE_LOGGING_ENDPOINT.empty()) return;
  std::string json = writeJson(logObj);
  for (const std::string& filter : REMOTE_ERRORS_FILTER)
    if (!filter.empty() && json.find(filter) != json.npos) return;
  Value variables =
      Value::map({{"log", json}, {"userId", userId}, {"platform", DisplayUtil::getPlatform(isMobile)}});
  ScriptCaller::call(REMOTE_LOGGING_ENDPOINT, {}, {}, variables);
}

}  // namespace core
