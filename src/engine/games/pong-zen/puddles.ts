/** Rain on your half of the table. A ball that falls into it stays there. */
export type Puddle = { x: number; z: number; size: number /** From 1 to 0. */; wet: number };

export function newPuddles(): Puddle[] {
  'worklet';
  return [
    { x: -40, z: 72, size: 21, wet: 1 },
    { x: 8, z: 92, size: 17, wet: 1 },
    { x: 44, z: 66, size: 20, wet: 1 },
    { x: -6, z: 50, size: 14, wet: 1 },
  ];
}

/** Whether a ball would stay there. */
export function isWet(puddles: readonly Puddle[], x: number, z: number) {
  'worklet';
  return puddles.some(
    (puddle) => puddle.wet > 0.25 && Math.hypot(puddle.x - x, (puddle.z - z) * 0.9) < puddle.size * Math.sqrt(puddle.wet),
  );
}

/** Wipes with a bat that has moved so far; tells whether anything was wet there. */
export function wipe(puddles: readonly Puddle[], x: number, z: number, moved: number) {
  'worklet';
  let wet = false;
  for (const puddle of puddles) {
    if (puddle.wet === 0 || Math.hypot(puddle.x - x, puddle.z - z) > puddle.size + 14) continue;
    wet = true;
    puddle.wet = Math.max(0, puddle.wet - moved / 150);
    if (puddle.wet < 0.12) puddle.wet = 0;
  }
  return wet;
}
