/** Creatures that have a mouth. */
import { filter, sweep } from './filters.js';
import { keys } from './noise.js';
import { RATE, Sound } from './sound.js';

/**
 * A voice: pitch, loudness and the two hollows of the mouth, each along points in time.
 */
export const voice = (random, seconds, { pitch, loud, first, second, breath = 0.12 }) => {
  const n = Math.round(seconds * RATE);
  const cords = new Float32Array(n);
  const [hertz, level] = [pitch, loud].map((points) => keys(n, points));
  let phase = 0;
  for (let i = 0; i < n; i++) {
    const t = i / RATE;
    const quiver = 1 + 0.008 * Math.sin(2 * Math.PI * 5.3 * t) + 0.004 * Math.sin(2 * Math.PI * 13 * t + 1);
    phase += (hertz[i] * quiver) / RATE;
    let tone = 0;
    for (let part = 1; part <= 14 && part * hertz[i] < 6000; part++) tone += Math.sin(2 * Math.PI * part * phase) / part ** 1.5;
    cords[i] = level[i] * (tone + breath * random.gauss());
  }
  const out = Sound.seconds(seconds);
  for (const [points, force, q] of [
    [first, 1, 3.2],
    [second, 0.42, 4.5],
  ]) {
    out.add(sweep(cords.slice(), 'bandpass', keys(n, points), q), 0, force);
  }
  out.add(filter(cords, 'lowpass', 420, 0.7), 0, 0.3);
  return filter(out, 'lowpass', 4200, 0.6);
};
