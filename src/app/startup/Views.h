#pragma once

// Makes known what view files and texts may name. Each folder with views has its line here.
void RegisterViews();
