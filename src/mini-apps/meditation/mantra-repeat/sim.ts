import type { PlayArea } from '@/kit/frame/area';

/** Where things stand in the scene. */
export function layoutOf({ width, height }: PlayArea) {
  'worklet';
  const size = Math.min(0.24 * width, 0.12 * height);
  const cy = 0.34 * height;
  return { cx: width / 2, cy, size, cueY: cy + 1.85 * size };
}

/** Where a repetition was counted, and how many seconds ago. */
export type Ripple = { x: number; y: number; age: number };

export type MantraScene = {
  seconds: number;
  /** Since the scene began, with what has come of the present one. */
  breaths: number;
  /** The oldest first. */
  ripples: Ripple[];
  events: 'breathed'[];
};

export const newScene = (): MantraScene => ({ seconds: 0, breaths: 0, ripples: [], events: [] });

const MOST_RIPPLES = 6;
export const RIPPLE_SECONDS = 1.4;

export function addRipple(scene: MantraScene, x: number, y: number) {
  'worklet';
  scene.ripples = [...scene.ripples.slice(1 - MOST_RIPPLES), { x, y, age: 0 }];
}

/** `breaths` is how many there are now. */
export function stepScene(scene: MantraScene, dt: number, breaths: number) {
  'worklet';
  scene.seconds += dt;
  if (Math.floor(breaths) > Math.floor(scene.breaths)) scene.events.push('breathed');
  scene.breaths = breaths;
  for (const ripple of scene.ripples) ripple.age += dt;
  while (scene.ripples[0]?.age >= RIPPLE_SECONDS) scene.ripples.shift();
}
