import { AlphaType, type SkCanvas } from '@shopify/react-native-skia';
import { LEANS, MARBLE, OVER, ROWS } from '@/engine/games/peg-solitaire/looks';
import { fill } from '@/kit/canvas/brush';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { imageOf } from '../../pixels';

// A marble has one ring. Wherever it rolls, its look is told by how far the ring's axis leans; its light stays where the window is.

const CREAM: Colour = [250, 236, 206];
const SEA: Colour = [92, 142, 136];
const ROSE: Colour = [242, 128, 124];
const GOLD: Colour = [226, 164, 44];

type Look = (x: number, y: number, z: number) => readonly [red: number, green: number, blue: number, cover: number];

/** Each point of a ball, from its left to its right; beyond its edge z is less than 0. */
function ball(look: Look, reach = 1) {
  const { side, detail, radius } = MARBLE;
  const [r, fine] = [radius * detail * reach, 4];
  const pixels = new Uint8Array(4 * side * side);
  for (let at = 0; at < side * side; at++) {
    const sum = [0, 0, 0, 0];
    for (let k = 0; k < fine * fine; k++) {
      const x = ((at % side) + ((k % fine) + 0.5) / fine - side / 2) / r;
      const y = (Math.floor(at / side) + (Math.floor(k / fine) + 0.5) / fine - side / 2) / r;
      const far = x * x + y * y;
      if (far >= 1) continue;
      const [red, green, blue, cover] = look(x, y, Math.sqrt(1 - far));
      sum[0] += red * cover;
      sum[1] += green * cover;
      sum[2] += blue * cover;
      sum[3] += cover;
    }
    for (let c = 0; c < 4; c++) pixels[4 * at + c] = clamp((c < 3 ? sum[c] : 255 * sum[3]) / fine ** 2, 0, 255);
  }
  return imageOf(pixels, side, side, AlphaType.Premul);
}

const ringed =
  (lean: number, body: Colour, ring: Colour): Look =>
  (x, y, z) => {
    const up = Math.abs(x * Math.sin(lean) + z * Math.cos(lean));
    const band = smoothstep(0.13, 0.09, up) + 0.7 * smoothstep(0.03, 0.012, Math.abs(up - 0.2));
    // clouds in the glass are the same all round its axis
    const cloud = 0.94 + 0.08 * noise(7 * up, 3);
    const [r, g, b] = mix(body, ring, clamp(band, 0, 1) * 0.9);
    return [r * cloud, g * cloud, b * cloud, 1];
  };

/** What the window does to all of them: a pane, a soft dark side, and light that has gone through and comes out below. */
const light: Look = (x, y, z) => {
  const [lx, ly, lz] = [-0.48, -0.56, 0.68];
  const facing = x * lx + y * ly + z * lz;
  const edge = (1 - z) ** 2.4;
  const dark = clamp(0.6 * smoothstep(0.5, -0.75, facing) + 0.34 * edge, 0, 0.72);
  const through = 0.34 * smoothstep(0.5, 0.95, 0.5 * x + 0.6 * y + 0.62 * z) * smoothstep(0.1, 0.6, Math.hypot(x, y));
  const [u, v] = [x + 0.36 + 0.2 * (y + 0.4), y + 0.42 - 0.16 * (x + 0.36)];
  const bend = 0.16 + 0.05 * (u + v);
  const pane =
    smoothstep(bend, bend - 0.04, Math.abs(u)) *
    smoothstep(bend, bend - 0.04, Math.abs(v)) *
    (1 - 0.5 * smoothstep(0.025, 0.01, Math.abs(u)));
  const haze = 0.2 * Math.exp(-5 * ((x + 0.36) ** 2 + (y + 0.42) ** 2));
  const white = clamp(0.92 * pane + haze + through + 0.14 * edge * smoothstep(0.2, -0.6, y), 0, 1);
  const cover = 1 - (1 - dark) * (1 - white);
  const share = cover > 0 ? white / cover : 0;
  return [60 + 195 * share, 30 + 222 * share, 34 + 206 * share, cover];
};

const grey: Look = (x, y, z) => [150, 146, 140, 0.62 * smoothstep(0, 0.3, z) + 0.2 * noise(4 * x, 4 * y)];

/** What is dark in a hollow, for those that turn with the disc: their light does not. */
const hollow: Look = (x, y, z) => {
  const low = 0.6 * x + 0.8 * y;
  const rim = smoothstep(0.35, 1, low) * smoothstep(0.75, 0.35, z);
  const tone = clamp(0.16 + 0.2 * (low + 0.4) + 0.7 * rim, 0, 1);
  return [34 + 120 * tone, 16 + 72 * tone, 12 + 48 * tone, smoothstep(0, 0.26, z)];
};

export function paintMarbles(canvas: SkCanvas) {
  const { side } = MARBLE;
  for (let n = 0; n < LEANS; n++) {
    const lean = (n / (LEANS - 1)) * (Math.PI / 2);
    canvas.drawImage(ball(ringed(lean, CREAM, SEA)), n * side, 0);
    canvas.drawImage(ball(ringed(lean, ROSE, CREAM)), n * side, side);
    canvas.drawImage(ball(ringed(lean, CREAM, GOLD)), n * side, 2 * side);
  }
  canvas.drawImage(ball(light), OVER.light * side, ROWS * side);
  canvas.drawCircle((OVER.shade + 0.5) * side, (ROWS + 0.5) * side, 0.37 * side, fill([26, 8, 8], 0.78, 6));
  canvas.drawCircle((OVER.faint + 0.5) * side, (ROWS + 0.5) * side, 0.3 * side, fill([26, 8, 8], 0.34, 9));
  canvas.drawImage(ball(grey), OVER.dull * side, ROWS * side);
  canvas.drawImage(ball(hollow, 0.95), OVER.hollow * side, ROWS * side);
}
