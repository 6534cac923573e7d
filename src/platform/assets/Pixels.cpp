#include "platform/assets/Pixels.h"

#include <jpeglib.h>
#include <png.h>

#include <algorithm>

#include "platform/base/ByteReader.h"
#include "platform/render/Renderer.h"

// Both libraries report an error by a function that must not return: ours throws.

namespace platform {
namespace {

Pixels roomFor(size_t width, size_t height) {
  if (width < 1 || height < 1 || width > largestTexture || height > largestTexture)
    throw Error{"a picture has 1 to 4096 pixels a side"};
  return {int(width), int(height), Bytes(width * height * 4)};
}

class PngReader {
 public:
  explicit PngReader(std::span<const uint8_t> file) : _file(file) {
    auto fail = [](png_structp, png_const_charp text) { throw Error{text}; };
    _png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, [](png_structp, png_const_charp) {});
    if (_png) _info = png_create_info_struct(_png);
    if (!_info) throw Error{"out of memory"};
    png_set_read_fn(_png, &_file, [](png_structp png, png_bytep to, size_t size) {
      auto bytes = static_cast<ByteReader*>(png_get_io_ptr(png))->take(size);
      std::copy(bytes.begin(), bytes.end(), to);
    });
  }
  ~PngReader() { png_destroy_read_struct(&_png, &_info, nullptr); }
  PngReader(const PngReader&) = delete;
  PngReader& operator=(const PngReader&) = delete;

  Pixels read() {
    png_read_info(_png, _info);
    Pixels pixels = roomFor(png_get_image_width(_png, _info), png_get_image_height(_png, _info));
    png_set_expand(_png);
    png_set_scale_16(_png);
    png_set_gray_to_rgb(_png);
    png_set_add_alpha(_png, 0xFF, PNG_FILLER_AFTER);
    int passes = png_set_interlace_handling(_png);
    png_read_update_info(_png, _info);
    for (; passes--;)
      for (size_t row = 0; row < size_t(pixels.height); ++row)
        png_read_row(_png, &pixels.bytes[row * size_t(pixels.width) * 4], nullptr);
    return pixels;
  }

 private:
  ByteReader _file;
  png_structp _png = nullptr;
  png_infop _info = nullptr;
};

class JpgReader {
 public:
  explicit JpgReader(std::span<const uint8_t> file) {
    _jpg.err = jpeg_std_error(&_errors);
    _errors.error_exit = [](j_common_ptr jpg) {
      char text[JMSG_LENGTH_MAX];
      jpg->err->format_message(jpg, text);
      throw Error{text};
    };
    _errors.output_message = [](j_common_ptr) {};
    jpeg_create_decompress(&_jpg);
    _progress.progress_monitor = [](j_common_ptr jpg) {
      if (reinterpret_cast<j_decompress_ptr>(jpg)->input_scan_number > mostScans)
        throw Error{"too many scans"};
    };
    _jpg.progress = &_progress;
    jpeg_mem_src(&_jpg, file.data(), static_cast<unsigned long>(file.size()));
  }
  ~JpgReader() { jpeg_destroy_decompress(&_jpg); }
  JpgReader(const JpgReader&) = delete;
  JpgReader& operator=(const JpgReader&) = delete;

  Pixels read() {
    jpeg_read_header(&_jpg, TRUE);
    Pixels pixels = roomFor(_jpg.image_width, _jpg.image_height);
    _jpg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&_jpg);
    while (_jpg.output_scanline < _jpg.output_height) {
      JSAMPROW row = &pixels.bytes[size_t(_jpg.output_scanline) * size_t(pixels.width) * 4];
      jpeg_read_scanlines(&_jpg, &row, 1);
    }
    return pixels;
  }

 private:
  static constexpr int mostScans = 100;  // a small file can ask for thousands, each over the whole picture
  jpeg_decompress_struct _jpg{};
  jpeg_error_mgr _errors{};
  jpeg_progress_mgr _progress{};
};

}  // namespace

Result<Pixels> decodePng(std::span<const uint8_t> file) {
  try {
    return PngReader(file).read();
  } catch (const Error& error) {
    return error;
  }
}

Result<Pixels> decodeJpg(std::span<const uint8_t> file) {
  try {
    return JpgReader(file).read();
  } catch (const Error& error) {
    return error;
  }
}

}  // namespace platform
