/*
 * Keeps a picture in a Cairo ARGB32 surface and moves it between files, rendered shots and code
 * that works on single pixels. A pixel is one uint32_t with alpha on top and colours already
 * multiplied by it; eachPixel and savePng undo that to get plain colours. Code that touches the
 * memory directly flushes the surface first and marks it dirty after writing, so that Cairo and
 * the direct access see the same pixels. load and save take names ending in .jpg as JPEG and
 * others as PNG.
 */
#include "drawing/Canvas.h"

#include <jpeglib.h>
#include <png.h>
#include <cstdio>
#include <stdexcept>
#include <vector>

namespace {
// In the format of these surfaces Cairo leaves no gaps between the rows of pixels.
uint32_t* pixelsOf(cairo_surface_t* s) {
  cairo_surface_flush(s);
  return reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(s));
}
}  // namespace

// cairo_create needs s_, so s_ has to stay declared before c_ in the class. The new surface starts
// fully transparent.
Canvas::Canvas(int w, int h) : s_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w, h)), c_(cairo_create(s_)) {}
Canvas::~Canvas() {
  if (c_) cairo_destroy(c_);
  if (s_) cairo_surface_destroy(s_);
}

Canvas::Canvas(const Shot& shot) : Canvas(shot.w, shot.h) {
  // A table of 65536 steps, filled on first use, spares a call of toScreen for each channel of
  // each pixel.
  static const std::vector<float> onScreen = [] {
    std::vector<float> steps(1 << 16);
    for (size_t i = 0; i < steps.size(); ++i) steps[i] = toScreen(float(i) / float(steps.size() - 1));
    return steps;
  }();
  uint32_t* to = pixelsOf(s_);
  // Four floats make one pixel, so rgba must hold exactly w * h * 4 of them.
  for (const float* p = shot.rgba.data(); p < shot.rgba.data() + shot.rgba.size(); p += 4, ++to) {
    const float a = std::min(1.f, p[3]);
    *to = uint32_t(a * 255 + .5f) << 24;
    for (int i = 0; a > 0 && i < 3; ++i) {
      // The colour is divided by alpha for the lookup and multiplied by it again when stored. The
      // loop's a > 0 keeps clear pixels from dividing by zero.
      const float light = clamp01(p[i] / a) * float(onScreen.size() - 1);
      *to |= uint32_t(onScreen[size_t(light + .5f)] * a * 255 + .5f) << (16 - 8 * i);
    }
  }
  cairo_surface_mark_dirty(s_);
}

Canvas Canvas::copy() const {
  Canvas c(w(), h());
  c.paste(*this, 0, 0);
  return c;
}

// Points into this canvas's own memory, row after row without gaps, so it must not outlive the
// canvas.
const uint32_t* Canvas::pixels() const { return pixelsOf(s_); }

void Canvas::eachPixel(const std::function<void(int, int, Px&)>& f) {
  uint32_t* pixel = pixelsOf(s_);
  const int wide = w(), high = h();
  for (int y = 0; y < high; ++y)
    for (int x = 0; x < wide; ++x, ++pixel) {
      float a = (*pixel >> 24) / 255.f;
      // Undoes the alpha and scales to 0..1 in one step: in 0x80800000 alpha is 128/255, so
      // `whole` is 1/128 and red becomes 1.
      const float whole = a > 0 ? 1 / (255.f * a) : 0;
      Px p{(*pixel >> 16 & 255) * whole, (*pixel >> 8 & 255) * whole, (*pixel & 255) * whole, a};
      // The result is stored before the next pixel's turn, so an `f` that looks at neighbours
      // should read them from another canvas, as raised does.
      f(x, y, p);
      a = clamp01(p.a);
      const auto part = [&](float colour) { return uint32_t(clamp01(colour) * a * 255 + .5f); };
      *pixel = uint32_t(a * 255 + .5f) << 24 | part(p.r) << 16 | part(p.g) << 8 | part(p.b);
    }
  cairo_surface_mark_dirty(s_);
}

Canvas Canvas::painted(int w, int h, const std::function<Px(float, float)>& at) {
  Canvas c(w, h);
  // Passes the middle of each pixel in a range of -1 to 1, y downwards: with w = 4, x runs -.75,
  // -.25, .25, .75.
  c.eachPixel([&](int x, int y, Px& p) { p = at((x + .5f) / w * 2 - 1, (y + .5f) / h * 2 - 1); });
  return c;
}

void Canvas::paste(const Canvas& o, float x, float y, float scale, float alpha) {
  cairo_save(c_);
  // Moving before scaling keeps x and y in pixels of this canvas, whatever the scale.
  cairo_translate(c_, x, y);
  cairo_scale(c_, scale, scale);
  cairo_set_source_surface(c_, o.s_, 0, 0);
  cairo_pattern_set_filter(cairo_get_source(c_), scale == 1 ? CAIRO_FILTER_GOOD : CAIRO_FILTER_BEST);
  cairo_paint_with_alpha(c_, alpha);
  cairo_restore(c_);
}

void Canvas::grain(float amount, uint32_t seed) {
  eachPixel([&](int x, int y, Px& p) {
    float n = (lattice(x, y, 0, seed) + lattice(x, y, 1, seed) - 1) * amount;
    // One n for all three channels keeps the grain grey. Clear pixels stay clear, since eachPixel
    // multiplies by their alpha.
    p.r += n, p.g += n, p.b += n;
  });
}

namespace {
// Blurs in one direction: each of `n` items, which are the pixels of a row or whole rows, becomes the mean of those up
// to `radius` before and behind it. Items lie `step` bytes apart; each of their `width` bytes is averaged by itself.
void spread(const unsigned char* from, unsigned char* to, int n, int step, int width, int radius) {
  // Divides by multiplying in 24-bit fixed point, with `half` for rounding. The largest sum, 255 *
  // (2 * radius + 1), still fits 32 bits: for radius 1, 765 * 5592405 + 8388608 is just below 2^32
  // and yields 255.
  const uint32_t share = (1u << 24) / uint32_t(2 * radius + 1), half = 1u << 23;
  std::vector<uint32_t> sums(size_t(width), 0);
  uint32_t* sum = sums.data();
  // Items past the end add nothing, yet the divisor stays the same, so the picture fades out at
  // its borders.
  auto add = [&](int i) {
    for (int k = 0; i < n && k < width; ++k) sum[k] += from[i * step + k];
  };
  for (int i = 0; i < radius; ++i) add(i);
  // A running sum: each step adds the item coming into reach and drops the one leaving it, so the
  // cost hardly depends on the radius. `from` and `to` must differ, as old values are needed for
  // the dropping.
  for (int i = 0; i < n; ++i) {
    add(i + radius);
    for (int k = 0; k < width; ++k) to[i * step + k] = static_cast<unsigned char>((sum[k] * share + half) >> 24);
    for (int k = 0; i >= radius && k < width; ++k) sum[k] -= from[(i - radius) * step + k];
  }
}
}  // namespace

void Canvas::blur(int radius) {  // three plain means each way look like a Gaussian blur
  if (radius < 1) return;
  cairo_surface_flush(s_);
  unsigned char* d = cairo_image_surface_get_data(s_);
  const int stride = cairo_image_surface_get_stride(s_), W = w(), H = h();
  std::vector<unsigned char> other(size_t(stride) * H);
  for (int k = 0; k < 3; ++k) {
    // Down the columns first, with whole rows as items, then along each row with pixels of four
    // bytes. Each round ends back in `d`. Averaging bytes works because the colours carry their
    // alpha, so clear pixels bring in no colour.
    spread(d, other.data(), H, stride, W * 4, radius);
    for (int y = 0; y < H; ++y) spread(other.data() + y * stride, d + y * stride, W, 4, 4, radius);
  }
  cairo_surface_mark_dirty(s_);
}

namespace {
// Closes itself.
struct File {
  File(const std::string& path, const char* mode) : stream(std::fopen(path.c_str(), mode)) {
    // A constructor that throws gets no destructor call, so fclose never sees a null stream.
    if (!stream) throw std::runtime_error((*mode == 'r' ? "cannot read " : "cannot write ") + path);
  }
  ~File() { std::fclose(stream); }
  FILE* const stream;
};

Canvas loadJpeg(const std::string& path) {
  const File file(path, "rb");
  jpeg_decompress_struct j{};
  jpeg_error_mgr errors{};
  j.err = jpeg_std_error(&errors);
  // The output size is known only after jpeg_start_decompress, so the canvas is made after it.
  jpeg_create_decompress(&j), jpeg_stdio_src(&j, file.stream), jpeg_read_header(&j, TRUE), jpeg_start_decompress(&j);
  Canvas c(int(j.output_width), int(j.output_height));
  uint32_t* to = pixelsOf(c.surface());
  std::vector<unsigned char> row(j.output_width * 3);
  for (unsigned y = 0; y < j.output_height; ++y) {
    JSAMPROW line = row.data();
    jpeg_read_scanlines(&j, &line, 1);
    for (unsigned x = 0; x < j.output_width; ++x)
      *to++ = 0xff000000u | row[x * 3] << 16 | row[x * 3 + 1] << 8 | row[x * 3 + 2];
  }
  cairo_surface_mark_dirty(c.surface());
  jpeg_finish_decompress(&j), jpeg_destroy_decompress(&j);
  return c;
}

void saveJpeg(const std::string& path, const uint32_t* pixels, int w, int h) {
  const File file(path, "wb");
  jpeg_compress_struct j{};
  jpeg_error_mgr errors{};
  j.err = jpeg_std_error(&errors);
  jpeg_create_compress(&j), jpeg_stdio_dest(&j, file.stream);
  j.image_width = unsigned(w), j.image_height = unsigned(h), j.input_components = 3, j.in_color_space = JCS_RGB;
  // The defaults depend on in_color_space and overwrite quality and sampling, so they go between
  // the two.
  jpeg_set_defaults(&j), jpeg_set_quality(&j, 88, TRUE);
  // Without this the colour would be stored at half the resolution in each direction.
  j.comp_info[0].h_samp_factor = j.comp_info[0].v_samp_factor = 1;
  jpeg_start_compress(&j, TRUE);
  std::vector<unsigned char> row;
  for (int y = 0; y < h; ++y) {
    // Alpha is dropped and the multiplied colours are stored as they are, so clear parts turn
    // black.
    row.clear();
    for (int x = 0; x < w; ++x, ++pixels)
      for (int shift : {16, 8, 0}) row.push_back(*pixels >> shift & 255);
    JSAMPROW line = row.data();
    jpeg_write_scanlines(&j, &line, 1);
  }
  jpeg_finish_compress(&j), jpeg_destroy_compress(&j);
}

void savePng(const std::string& path, const uint32_t* pixels, int w, int h) {
  std::vector<unsigned char> bytes;
  bytes.reserve(size_t(w) * h * 4);
  for (const uint32_t* p = pixels; p < pixels + size_t(w) * h; ++p) {
    const uint32_t a = *p >> 24;
    // PNG wants plain colours: red 64 at alpha 128 becomes (64 * 255 + 64) / 128 = 128. a / 2
    // rounds, and alpha 0 gives black instead of a division by zero.
    for (int shift : {16, 8, 0}) bytes.push_back(a ? std::min(255u, ((*p >> shift & 255) * 255 + a / 2) / a) : 0);
    bytes.push_back(a);
  }
  png_image picture{};
  picture.version = PNG_IMAGE_VERSION, picture.format = PNG_FORMAT_RGBA;
  picture.width = uint32_t(w), picture.height = uint32_t(h);
  if (!png_image_write_to_file(&picture, path.c_str(), false, bytes.data(), 0, nullptr))
    throw std::runtime_error("cannot write " + path + ": " + picture.message);
}
}  // namespace

Canvas Canvas::load(const std::string& path) {
  if (path.ends_with(".jpg")) return loadJpeg(path);
  cairo_surface_t* s = cairo_image_surface_create_from_png(path.c_str());
  // On failure Cairo returns a surface with an error status, not null. It is destroyed before the
  // throw, so it doesn't leak.
  const bool isRead = cairo_surface_status(s) == CAIRO_STATUS_SUCCESS;
  Canvas c(cairo_image_surface_get_width(s), cairo_image_surface_get_height(s));
  // Painting brings PNGs that Cairo loads in another format, such as those without alpha, into
  // ARGB32.
  if (isRead) cairo_set_source_surface(c, s, 0, 0), cairo_paint(c);
  cairo_surface_destroy(s);
  if (!isRead) throw std::runtime_error("cannot read " + path);
  return c;
}

// The ending is compared exactly, so .jpeg or .JPG is written as PNG.
void Canvas::save(const std::string& path) const {
  (path.ends_with(".jpg") ? saveJpeg : savePng)(path, pixels(), w(), h());
}
