import { device } from '@/platform/device';
import { engine } from '@/platform/engine';
import { onForegroundChange } from '@/platform/foreground';
import { readDev } from './dev';

let started = false;

/** Starts the game engine, once in a process. Throws when it does not start; the next call tries again. */
export function startEngine() {
  if (started) return;
  const [driver, method] = readDev().renderer === 'vulkan' ? ['vulkan', 'mobile'] : ['opengl3', 'gl_compatibility'];
  const options = [
    ['--main-pack', 'res://ombri.pck'],
    ['--display-driver', 'embedded'],
    ['--rendering-driver', driver],
    ['--rendering-method', method],
  ];
  engine.start(options.flat());
  started = true;
  onForegroundChange((state) => {
    if (state !== 'inactive') engine.background(state === 'background');
  });
}

/** Starts the game engine ahead of the first game. If it fails, that game tries again. */
export function bootGodot() {
  try {
    startEngine();
  } catch {}
}

const HIGH_TIER_MEMORY = 7 * 2 ** 30;

export const deviceTier = () => ((device.totalMemory ?? 0) >= HIGH_TIER_MEMORY ? 'high' : 'low');
