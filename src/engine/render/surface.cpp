#include "engine/render/surface.h"

#include <fstream>

#include "engine/device/screen.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// Never destroyed with the globals: when the display server ends, its library exits the process in the middle of a
// call, and closing the window then would wait for ever.
std::unique_ptr<Target>& target = *new std::unique_ptr<Target>;
bool waits = false;

}    // namespace

void OpenSurface(std::unique_ptr<Target> opened) {
    CloseSurface();
    target = std::move(opened);
    FitScreenToSurface();
}

bool IsSurfaceLive() { return target && !target->IsStill(); }

void OpenWindow(const std::string& title, int width, int height, const std::string& icon) {
    CloseSurface();
    OpenSurface(OpenWindowTarget(title, width, height, icon));
    SetVerticalSync(true);
}

void OpenPicture(int width, int height) { OpenSurface(std::make_unique<MemoryTarget>(width, height)); }

void CloseSurface() {
    target.reset();
    waits = false;
}

void BringWindowToFront() {
    if (target) target->ComeToFront();
}

void FitScreenToSurface() {
    if (!target) return;
    const Vec2 size = target->Size();
    if (size.x <= 0 || size.y <= 0) return;
    screen.width = static_cast<int>(size.x);
    screen.height = static_cast<int>(size.y);
    camera.FitScreen(size);
}

void DrawFrame() {
    if (!target) return;
    constexpr int framesBetweenSweeps = 60;
    if (++drawnFrames % framesBetweenSweeps == 0) ForgetUnusedArt();
    target->Clear();
    ScreenPainter painter(*target, camera);
    drawList.Draw(painter);
    target->Finish();
}

void Present() {
    if (target) target->Present();
}

void SetVerticalSync(bool on) { waits = target && target->SetVerticalSync(on); }
bool WillPresentWait() { return waits && target->HasNews(); }

std::shared_ptr<Texture> ReadFrame() {
    const auto texture = Texture::Blank(2, 2);
    if (target) texture->GetPicture().SetOriginal(target->Read());
    return texture;
}

Routine CaptureScreen(std::shared_ptr<Texture> into) {
    co_await EndOfFrame();
    if (target) into->CopyFrom(*ReadFrame());
}

void SavePng(const std::string& path) {
    std::ofstream(path, std::ios::app);    // makes it as readable as other programs' files: ours are private
    files::WriteBytes(path, ReadFrame()->ToPng());
}

}    // namespace engine
