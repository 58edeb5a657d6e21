// Everything that screens are made of, to be looked at by those who make them: frames, alerts, hints, toasts, tabs, the
// spinner and the curtain. `./run --product develop --gallery` opens it.
#pragma once
#include <functional>
#include <vector>

#include "ui/BaseView.h"

class GalleryView : public BaseView {
 public:
  GalleryView();

 private:
  struct Sample {
    const char* name;
    std::function<void()> show;
  };
  static std::vector<Sample> samples();
};

void showGallery();
