#include "tests/fuzz/Readers.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>

#include "platform/animation/ClipData.h"
#include "platform/animation/Particles.h"
#include "platform/animation/SkeletonData.h"
#include "platform/assets/Atlas.h"
#include "platform/assets/Picture.h"
#include "platform/audio/Sound.h"
#include "platform/base/Json.h"
#include "platform/base/Utf8.h"
#include "platform/base/Zip.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"
#include "server/HttpServer.h"
#include "tests/support/AnswerTable.h"

using namespace platform;

namespace {

using Data = std::span<const uint8_t>;

std::string_view text(Data data) { return asText(data); }

void must(bool holds) {
  if (!holds) std::abort();
}

// Whatever could be read has to come out the same again.
void json(Data data) {
  auto value = parseJson(text(data));
  if (!value) return;
  std::string written = writeJson(*value);
  auto again = parseJson(written);
  must(again && writeJson(*again) == written);
}

void amf3(Data data) {
  auto value = readAmf3(data);
  if (!value) return;
  Bytes written = writeAmf3(*value);
  auto again = readAmf3(written);
  must(again && writeAmf3(*again) == written);
}

void packet(Data data) {
  if (auto packet = readAmfPacket(data)) must(bool(readAmfPacket(writeAmfPacket(*packet))));
}

void form(Data data) {
  Value variables = readForm(text(data));
  must(readForm(writeForm(variables)) == variables);
  must(upperCase(text(data), "tr").size() <= data.size() * 3);
}

void zlib(Data data) {
  constexpr size_t most = 1 << 20;
  if (auto inflated = inflate(data, most)) must(inflated->size() <= most);
}

void zip(Data data) {
  auto zip = Zip::open({data.begin(), data.end()});
  if (!zip) return;
  for (const std::string& name : zip->names()) (void)zip->read(name);
}

void atlas(Data data) {
  auto texture = std::make_shared<Texture>();
  texture->width = texture->height = 64;
  (void)readAtlas(text(data), texture, "atlas");
  (void)readFont(text(data), Region(texture), "font");
}

void picture(Data data) { (void)readPicture(FileBytes({data.begin(), data.end()}), "picture"); }

void animation(Data data) {
  auto description = parseJson(text(data));
  if (!description) return;
  (void)SkeletonData::read(*description);
  (void)ParticleDefinition::read(*description);
  (void)readClips(*description);
}

void sound(Data data) {
  Sound sound;
  if (!sound.load(FileBytes({data.begin(), data.end()}))) return;
  auto stream = sound.open();
  float samples[512];
  for (int i = 0; stream && i < 100 && stream->read(samples); ++i) continue;
  if (stream) stream->moveTo(sound.length() / 2);
  if (stream) stream->read(samples);
}

// Two requests in one, as from a client that lies about itself: the server answers, or ends the connection.
void server(Data data) {
  static game::AnswerTable table;
  static auto server = std::move(*game::HttpServer::open(table));
  table.set("/form", {{"ok"}});
  table.takeQuestions();
  int client = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in where{};
  where.sin_family = AF_INET;
  where.sin_port = htons(uint16_t(server->port()));
  where.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  must(connect(client, reinterpret_cast<sockaddr*>(&where), sizeof where) == 0);
  (void)!::send(client, data.data(), data.size(), MSG_NOSIGNAL);
  shutdown(client, SHUT_WR);
  char answer[4096];
  do server->poll(1);
  while (recv(client, answer, sizeof answer, MSG_DONTWAIT) != 0 && errno == EAGAIN);
  close(client);
}

constexpr Reader all[] = {{"json", json},   {"amf3", amf3},       {"packet", packet},
                          {"form", form},   {"zlib", zlib},       {"zip", zip},
                          {"atlas", atlas}, {"picture", picture}, {"animation", animation},
                          {"sound", sound}, {"server", server}};

}  // namespace

std::span<const Reader> readers() { return all; }

const Reader* findReader(std::string_view name) {
  auto found = std::ranges::find(all, name, &Reader::name);
  return found == std::end(all) ? nullptr : &*found;
}

// For clang's fuzzer, which is started with a folder of seeds; its name says which reader is meant.
static const Reader* chosen = nullptr;

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
  chosen = findReader(std::filesystem::path((*words)[*count - 1]).filename().string());
  must(chosen != nullptr);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  chosen->read({data, size});
  return 0;
}
