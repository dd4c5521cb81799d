import { BUCKLED, LIP, REACH } from '@/engine/games/pop-it/looks';
import type { Colour } from '@/kit/numbers/colour';
import { LIGHT, silicone } from './light';

const TALL = 0.74;

/** The height of a dome that stands out, by the distance from its middle. */
const cap = (r: number) => (r >= 1 ? 0 : TALL * (1 - r ** 2.3) ** 0.62);

/** Pushed, a dome does not sink: its middle turns inside out, and the fold runs outwards until all has snapped through. */
function heightOf(buckled: number) {
  const fold = 2 * cap(buckled);
  return (x: number, y: number) => {
    const r = Math.hypot(x, y);
    const lip = 0.1 * Math.exp(-(((r - 1.1) / 0.075) ** 2));
    const out = cap(r);
    if (r >= 1 || buckled === 0) return out + lip;
    const within = fold - out;
    const soft = 0.1 * (1 - buckled) + 0.01;
    const near = Math.max(0, 1 - Math.abs(out - within) / soft);
    return Math.min(out, within) - 0.25 * soft * near * near + lip;
  };
}

/** How much of the light, and how much of the sky, reaches a place. */
function seen(height: (x: number, y: number) => number, x: number, y: number) {
  const from = height(x, y) + 0.01;
  const slope = LIGHT[2] / Math.hypot(LIGHT[0], LIGHT[1]);
  const [wayX, wayY] = [LIGHT[0], LIGHT[1]].map((way) => way / Math.hypot(LIGHT[0], LIGHT[1]));
  let lit = 1;
  for (let far = 0.05; far < 1.9; far += 0.05) {
    const above = from + far * slope * 0.9 - height(x + wayX * far, y + wayY * far);
    lit = Math.min(lit, 0.5 + above / (0.6 * far + 0.02));
  }
  let open = 0;
  for (let way = 0; way < 12; way++) {
    const angle = (2 * Math.PI * (way + 0.5)) / 12;
    let steep = 0;
    for (const far of [0.08, 0.2, 0.4, 0.7]) {
      steep = Math.max(steep, (height(x + far * Math.cos(angle), y + far * Math.sin(angle)) - from) / far);
    }
    open += 1 / (1 + steep * steep) / 12;
  }
  return { lit: Math.max(0, Math.min(1, lit)), open };
}

/** All domes, a row for each colour and a column for each state. Around its lip each melts away into the board. */
export function paintDomes(colours: readonly Colour[], side: number) {
  const [width, height] = [BUCKLED.length * side, colours.length * side];
  const pixels = new Uint8Array(4 * width * height);
  BUCKLED.forEach((buckled, state) => {
    const heightAt = heightOf(buckled);
    for (let row = 0; row < side; row++) {
      for (let column = 0; column < side; column++) {
        const x = ((column + 0.5) / side - 0.5) * 2 * REACH;
        const y = ((row + 0.5) / side - 0.5) * 2 * REACH;
        const fine = 0.014;
        const dx = (heightAt(x + fine, y) - heightAt(x - fine, y)) / (2 * fine);
        const dy = (heightAt(x, y + fine) - heightAt(x, y - fine)) / (2 * fine);
        const light = seen(heightAt, x, y);
        const melted = Math.max(0, Math.min(1, (Math.hypot(x, y) - LIP) / (0.98 * REACH - LIP)));
        colours.forEach((colour, n) => {
          const at = 4 * ((n * side + row) * width + state * side + column);
          silicone(colour, { dx, dy, ...light }).forEach((channel, i) => {
            pixels[at + i] = 255 * channel;
          });
          pixels[at + 3] = 255 * (1 - melted);
        });
      }
    }
  });
  return { pixels, width, height };
}
