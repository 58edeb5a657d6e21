// Draws what nodes show, with as few calls to the graphics card as it can. Before a node draws, the brush is set to the
// node's own space, colour and opacity, so it draws in design units.
#pragma once
#include <vector>

#include "engine/Geometry.h"
#include "engine/Pictures.h"

struct SDL_Renderer;
struct SDL_Vertex;

class Painter {
 public:
  struct Brush {
    Transform transform;  // to pixels of the window, from its upper left corner
    float r = 1, g = 1, b = 1, opacity = 1;
    float glows = 0;      // from 0, which covers what lies beneath, to 1, which adds its light to that
    bool lights = false;  // brightens what lies beneath, and can't be seen itself
    void dye(Color tint, int opacity255);
  };
  Brush brush;

  explicit Painter(SDL_Renderer* renderer);
  ~Painter();

  void draw(const Picture& picture, Rect to);
  // Draws only a part of the picture, given in its pixels from its upper left corner.
  void draw(const Picture& picture, Rect part, Rect to);
  void fill(Rect area, Color color);

  // Until endClip(), nothing is drawn outside the area.
  void startClip(Rect area);
  void endClip();
  // Until endStencil(), all is drawn on a separate sheet. Then only what the stencil's alpha covers reaches the stage.
  void startStencil();
  void endStencil(const Picture& stencil, Rect to);

  void startFrame(Transform toPixels, int width, int height);
  void endFrame();

 private:
  struct Clip {
    float left, top, right, bottom;
  };
  void quad(const Texture& texture, Rect part, Rect to);
  void flush();
  void useClip();
  void startSheet();
  void endSheet(int blendMode);

  SDL_Renderer* renderer_;
  std::shared_ptr<Texture> white_;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> corners_;
  const Texture* texture_ = nullptr;  // of the vertices, as is `lights_`
  bool lights_ = false;
  std::vector<Clip> clips_;
  std::vector<SDL_Texture*> sheets_, spare_;
  int width_ = 0, height_ = 0;
};
