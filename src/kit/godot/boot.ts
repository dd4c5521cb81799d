import { AppState } from 'react-native';
import { device } from '@/platform/device';
import { engine } from '@/platform/engine';
import { readDev } from './dev';

let started = false;

/** Starts the game engine, once in a process. Throws when it does not start; the next call tries again. */
export function startEngine() {
  if (started) return;
  const [driver, method] = readDev().renderer === 'vulkan' ? ['vulkan', 'mobile'] : ['opengl3', 'gl_compatibility'];
  engine.start([
    ...['--main-pack', 'res://ombri.pck'],
    ...['--display-driver', 'embedded'],
    ...['--rendering-driver', driver],
    ...['--rendering-method', method],
  ]);
  started = true;
  AppState.addEventListener('change', (state) => {
    if (state === 'background' || state === 'active') engine.background(state === 'background');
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
