#pragma once

#include <string>
#include <vector>

#include "platform/assets/Font.h"
#include "platform/display/Node.h"

namespace platform {

enum class Align : uint8_t { left, centre, right };
enum class VAlign : uint8_t { top, centre, bottom };

// A glow round the letters, or their shadow when it has a distance.
struct TextEffect {
  uint32_t colour = 0;
  double alpha = 1, blur = 3, strength = 1;
  double distance = 0, angle = 45;  // degrees
  friend bool operator==(const TextEffect&, const TextEffect&) = default;
};

struct TextFormat {
  std::string font;
  double size = 12;
  uint32_t colour = 0;
  bool bold = false, italic = false, underline = false, kerning = true;
  Align hAlign = Align::centre;
  VAlign vAlign = VAlign::centre;
  std::vector<TextEffect> effects;  // drawn in this order, under the letters
  friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

// A text in a box. Its width and height are the box's, and leave its scale alone. The text is laid out when a
// size is read or the field is drawn, so that sizes are right at once.
class TextField : public Node {
 public:
  enum class Fit : uint8_t {
    box,   // the text keeps to its box: it wraps, and shrinks when `shrink` is set
    down,  // the box grows downwards with the text, which wraps
    both   // the box follows the text in both directions, which doesn't wrap
  };

  TextField(double width, double height, std::string text = {}, TextFormat format = {});

  const std::string& text() const { return _text; }
  void text(std::string utf8);
  const TextFormat& format() const { return _format; }
  void format(TextFormat format);
  void fit(Fit fit) { _fit = fit, _laid = false; }
  void shrink(bool on) { _shrink = on, _laid = false; }  // on at first; never enlarges
  Fit fit() const { return _fit; }
  bool shrink() const { return _shrink; }

  using Node::height;
  using Node::width;
  double width() const override;
  double height() const override;
  void width(double value) override;
  void height(double value) override;
  Goal goal(std::string_view property, double value) override;

  double shownSize() const;  // of the letters, after shrinking
  int lines() const;
  double pen() const;  // where the next letter would stand, in the field's own units

  bool border = false;

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  struct Letter {
    const Glyph* glyph;
    double x, y;  // the pen and the line's top
  };
  struct Line {
    size_t first, count;
    double width;
  };
  void lay() const;
  bool breakLines(double size, double limit) const;  // false: a word is wider than the limit
  void drawLetters(Painter& painter, const Matrix& matrix, const Painter::Ink& ink, Point offset) const;

  std::string _text;
  TextFormat _format;
  mutable double _width, _height;
  Fit _fit = Fit::box;
  bool _shrink = true;

  mutable bool _laid = false;
  mutable double _laidWidth = 0, _laidHeight = 0;  // the box at that time: tweens change it directly
  mutable std::shared_ptr<const Font> _font;
  mutable std::vector<Letter> _letters;
  mutable std::vector<Line> _lines;
  mutable double _size = 0, _pen = 0;
};

}  // namespace platform
