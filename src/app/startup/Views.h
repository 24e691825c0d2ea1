#pragma once

// Registers the components and icons that view files and texts name. Each folder with views needs a line in it.
void RegisterViews();
