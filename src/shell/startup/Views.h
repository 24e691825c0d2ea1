#pragma once

// Makes known what view files may name, and the samples of views. Each folder with views has its line here.
void RegisterViews();
