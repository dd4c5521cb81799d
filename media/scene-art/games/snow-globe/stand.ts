import { AlphaType, type SkCanvas } from '@shopify/react-native-skia';
import { GLASS, GLOBE, KEY, LEAN, STAND } from '@/engine/games/snow-globe/looks';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { imageOf } from '../../pixels';
import { cast, cone, type Distance, type Look, marchImage } from '../../shared/solids/cast';
import { shaded, type Three } from './house';

const [LX, LY, LZ] = [-0.52, 0.72, -0.46];
const FOOT = -138;

const snow: Distance = (x, y, z) => {
  const r = Math.sqrt(x * x + z * z);
  const drift = 2.6 * (noise(x * 0.022 + 20, z * 0.022 + 20) - 0.5) + 0.7 * (noise(x * 0.09 + 50, z * 0.09 + 30) - 0.5);
  return cone(r, y - drift, -46, 0, 152, 152, 21) * 0.9;
};
const wooden = (r: number, y: number) =>
  Math.min(cone(r, y, -112, -36, 150, 138, 9), cone(r, y, FOOT, -104, 166, 152, 7), cone(r, y, -116, -108, 155, 155, 3));
const wood: Distance = (x, y, z) => wooden(Math.sqrt(x * x + z * z), y);
const table: Distance = (x, y, z) => cone(Math.sqrt(x * x + z * z), y, FOOT - 46, FOOT, 292, 292, 15);
const foot: Distance = (x, y, z) => Math.min(snow(x, y, z), wood(x, y, z));

const grain = (x: number, y: number, z: number): Three => {
  const turn = Math.atan2(x, -z);
  const rings = noise(turn * 5 + 30, y * 0.12 + 20) * 0.6 + noise(turn * 9 + 3, y * 0.55 + 60) * 0.4;
  return [0.6 + 0.07 * rings, 0.345 + 0.055 * rings, 0.225 + 0.035 * rings];
};

const look: Look = (x, y, z, nx, ny, nz) => {
  const [s, w, t] = [snow(x, y, z), wood(x, y, z), table(x, y, z)];
  const [dy, dz] = [-LEAN, Math.sqrt(1 - LEAN * LEAN)];
  const facing = 2 * (dy * ny + dz * nz);
  const [bx, by, bz] = [-facing * nx, dy - facing * ny, dz - facing * nz];
  const shine = Math.max(0, bx * LX + by * LY + bz * LZ);
  if (s < Math.min(w, t)) {
    const c = shaded([0.885, 0.9, 0.94], nx, ny, nz, 1);
    const low = 1 - 0.16 * smoothstep(-14, -40, y);
    return [c[0] * low, c[1] * low, c[2] * low, 1];
  }
  if (w < t) {
    const open = clamp(0.4 + Math.min(foot(x + 10 * nx, y + 10 * ny + 5, z + 10 * nz), 100) / 14, 0.42, 1);
    const c = shaded(grain(x, y, z), nx, ny, nz, open);
    const gloss = 0.2 * shine ** 18 + 0.05 * shine ** 3;
    // the key's own shadow
    const key = z < 0 ? 0.5 * Math.exp(-(((x - 5) / 27) ** 4) - ((y + 75) / 10) ** 2) : 0;
    const low = (1 - 0.4 * smoothstep(FOOT + 16, FOOT, y)) * (1 - key);
    return [c[0] * low + gloss, c[1] * low + gloss, c[2] * low + gloss, 1];
  }
  const r = Math.sqrt(x * x + z * z);
  let c: Three = [0.66, 0.645, 0.9];
  const lit = 0.56 + 0.5 * Math.max(0, nx * LX + ny * LY + nz * LZ);
  c = [c[0] * lit, c[1] * lit, c[2] * (lit + 0.04)];
  if (ny > 0.2) {
    // the shadow of the globe is pale: light goes through it
    const ball = (px: number, py: number, pz: number) => Math.hypot(px, py - GLOBE.up, pz) - GLOBE.radius;
    const open = smoothstep(0, 0.2, cast(foot, x, y + 2, z, LX, LY, LZ, 700, 0.4).open);
    const glass = smoothstep(0, 0.12, cast(ball, x, y + 2, z, LX, LY, LZ, 900, 0.4).open);
    const shade = (0.62 + 0.38 * open) * (0.86 + 0.14 * glass) * (1 - 0.42 * Math.exp(-Math.max(0, r - 166) / 9));
    c = [c[0] * shade, c[1] * shade, c[2] * (0.25 + 0.75 * shade)];
  }
  // the glaze mirrors the foot
  const hit = ny > 0.3 ? cast(foot, x, y + 2, z, bx, by, bz, 400, 0.3) : undefined;
  const glaze = 0.14 + 0.4 * (1 + facing / 2) ** 4;
  const seen: Three = hit?.met ? (hit.y > -38 ? [0.8, 0.8, 0.9] : [0.5, 0.3, 0.24]) : [0.8, 0.8, 0.98];
  const gloss = 0.3 * shine ** 40;
  return [c[0] + (seen[0] - c[0]) * glaze + gloss, c[1] + (seen[1] - c[1]) * glaze + gloss, c[2] + (seen[2] - c[2]) * glaze + gloss, 1];
};

/** The table and the foot are two pictures: the globe rocks when it is shaken. */
const standing = (things: Distance) => ({
  width: STAND.width * STAND.detail,
  height: STAND.height * STAND.detail,
  quality: 82,
  draw: (canvas: SkCanvas) => canvas.drawImage(marchImage(STAND, LEAN, things, look), 0, 0),
});
export const tableTop = standing(table);
export const base = standing(foot);

/** A window with a cross in it, where a ray that the glass throws back meets the room. */
function windowAt(bx: number, by: number, bz: number, turn: number, up: number, wide: number, high: number) {
  const across = (Math.atan2(bx, -bz) - turn) / wide;
  const over = (Math.asin(clamp(by, -1, 1)) - up) / high;
  const inside = smoothstep(1.06, 0.94, Math.abs(across)) * smoothstep(1.06, 0.94, Math.abs(over));
  return inside * smoothstep(0.03, 0.075, Math.abs(across)) * smoothstep(0.03, 0.075, Math.abs(over));
}

/** What the glass adds: a bright rim, and the window of the room. */
export const glass = {
  width: GLASS.width * GLASS.detail,
  height: GLASS.height * GLASS.detail,
  quality: 84,
  draw(canvas: SkCanvas) {
    const [columns, rows] = [GLASS.width * GLASS.detail, GLASS.height * GLASS.detail];
    const bytes = new Uint8Array(4 * columns * rows);
    const middle = -GLOBE.up * Math.sqrt(1 - LEAN * LEAN);
    for (let n = 0; n < columns * rows; n++) {
      const x = (GLASS.x + ((n % columns) + 0.5) / GLASS.detail) / GLOBE.radius;
      const y = (GLASS.y + (Math.floor(n / columns) + 0.5) / GLASS.detail - middle) / GLOBE.radius;
      const far = Math.hypot(x, y);
      const nz = Math.sqrt(Math.max(0, 1 - far * far));
      // Below the snow the glass is hidden.
      const high = GLOBE.up + GLOBE.radius * (nz * LEAN - y * Math.sqrt(1 - LEAN * LEAN));
      const cover = clamp((1 - far) * GLOBE.radius * GLASS.detail + 0.5, 0, 1) * smoothstep(0, 4, high);
      if (cover === 0) continue;
      const [bx, by, bz] = [2 * nz * x, -2 * nz * y, 1 - 2 * nz * nz];
      const rim = (1 - nz) ** 2.5;
      const light = 0.5 + 0.5 * clamp(-0.6 * x - 0.75 * y, -1, 1);
      const pane = windowAt(bx, by, bz, -1.02, 0.86, 0.34, 0.3);
      const soft = smoothstep(0.62, 0.93, far) * smoothstep(1, 0.95, far) * smoothstep(0.2, 0.9, light);
      const bright = 0.48 * pane * (0.75 + 0.25 * light) + (0.26 + 0.5 * light) * rim + 0.14 * soft;
      const shade = 0.2 * rim * (1 - light) + 0.05 * smoothstep(0.5, 1, far);
      // in a few steps, which pack well and cannot be seen
      const alpha = Math.round(85 * clamp(bright + shade, 0, 1) * cover) / 85;
      const white = bright / Math.max(0.001, bright + shade);
      const ink = [0.25 + 0.75 * white, 0.25 + 0.75 * white, 0.5 + 0.5 * white];
      for (let c = 0; c < 3; c++) bytes[4 * n + c] = 255 * ink[c] * alpha;
      bytes[4 * n + 3] = 255 * alpha;
    }
    canvas.drawImage(imageOf(bytes, columns, rows, AlphaType.Premul), 0, 0);
  },
};

/** Two brass wings on a short stem, from the front. */
const keyShape: Distance = (x, y, z) => {
  const side = Math.abs(x) - 17;
  const ring = Math.hypot(Math.hypot(side * 0.92, y) - 8.6, z) - 3.1;
  const bar = Math.hypot(Math.max(Math.abs(x) - 9, 0), y, z) - 3.2;
  const stem = Math.max(Math.hypot(x, y) - 6.4, Math.abs(z) - 5);
  // they flow into each other
  return -1.6 * Math.log(Math.exp(-ring / 1.6) + Math.exp(-bar / 1.6) + Math.exp(-stem / 1.6)) * 0.8;
};
const keyLook: Look = (_x, _y, _z, nx, ny, nz) => {
  const c = shaded([0.98, 0.76, 0.4], nx, ny, nz, 1);
  const gloss = 0.5 * Math.max(0, nx * -0.36 + ny * 0.5 + nz * -0.79) ** 20;
  return [c[0] + gloss, c[1] + gloss, c[2] + 0.8 * gloss, 1];
};
export const key = {
  width: KEY.width * KEY.detail,
  height: KEY.height * KEY.detail,
  quality: 84,
  draw: (canvas: SkCanvas) => canvas.drawImage(marchImage(KEY, 0, keyShape, keyLook), 0, 0),
};
