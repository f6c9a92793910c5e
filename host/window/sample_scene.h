#pragma once

class Scene;

// A little of everything that the engine draws: texts, a button, a list, a mask and an animation.
Scene* makeSampleScene();
