#include <SDL.h>
#include <SDL_image.h>

#include <cstdio>
#include <cstring>

// Opens a window with the table's cloth.
int main(int count, char** arguments) {
    const char* screenshot = count == 3 && !std::strcmp(arguments[1], "--screenshot") ? arguments[2] : nullptr;
    if (screenshot) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return std::fprintf(stderr, "%s\n", SDL_GetError()), 1;
    SDL_Surface* cloth = IMG_Load("assets/art/table/surface.svg");
    if (!cloth) return std::fprintf(stderr, "%s\n", IMG_GetError()), 1;
    if (screenshot) return IMG_SavePNG(cloth, screenshot) ? 1 : 0;
    SDL_Window* window = SDL_CreateWindow("Okey", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, 1280, 720, 0);
    SDL_BlitScaled(cloth, nullptr, SDL_GetWindowSurface(window), nullptr);
    SDL_UpdateWindowSurface(window);
    for (SDL_Event event; SDL_WaitEvent(&event) && event.type != SDL_QUIT;) continue;
    SDL_Quit();
}
