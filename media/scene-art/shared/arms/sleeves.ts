import { AlphaType } from '@shopify/react-native-skia';
import { DETAIL, SLEEVE } from '@/engine/shared/arms/sheet';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { grain } from '../solids/waxen';

/** Wool, and the stripes in it: how many rows each. */
type Wool = { colour: Colour; stripe: Colour; rows: readonly [plain: number, striped: number] };
const WOOLS: readonly Wool[] = [
  { colour: [112, 158, 116], stripe: [238, 232, 208], rows: [11, 3] },
  { colour: [240, 234, 222], stripe: [62, 84, 132], rows: [5, 4] },
  { colour: [128, 104, 164], stripe: [226, 208, 226], rows: [14, 1] },
];

const HALF = 45;
const CUFF = 42;
const STITCH = { wide: 8.4, high: 7 };
/** Light from the upper left, when the hand points up. */
const [LX, LY, LZ] = [-0.52, -0.42, 0.74];

/** How far the wool stands out: each stitch is a V of two strands. */
function knit(across: number, row: number) {
  let high = 0;
  const column = across - Math.floor(across) - 0.5;
  for (let up = -1; up <= 1; up++) {
    const y = row - Math.floor(row) - 0.5 + up;
    const side = Math.abs(column) - 0.25;
    const d = ((side - 0.2 * y) / 0.27) ** 2 + (y / 0.86) ** 2;
    high = Math.max(high, Math.sqrt(Math.max(0, 1 - d)));
  }
  return high;
}

function woolAt(x: number, y: number) {
  const inCuff = y < CUFF;
  const half = HALF + (inCuff ? 4 * smoothstep(0, 7, y) * smoothstep(CUFF, CUFF - 5, y) : 0) - (inCuff ? 3 * smoothstep(7, 0, y) : 0);
  const u = x / half;
  if (Math.abs(u) >= 1) return;
  const round = Math.asin(u);
  const along = (HALF * round) / STITCH.wide;
  if (!inCuff) return { u, half, high: 1.7 * knit(along, y / STITCH.high) + 2.2 * fold(x, y) };
  // Ribs, each two stitches wide.
  const rib = Math.cos(0.5 * Math.PI * along);
  return { u, half, high: 2.6 * rib * rib + 0.5 * knit(2 * along, y / (0.8 * STITCH.high)) + 3 * Math.sqrt(smoothstep(0, 9, y)) };
}

/** Soft folds where the elbow bends. */
function fold(x: number, y: number) {
  const near = Math.exp(-(((y - 205) / 55) ** 2)) + 0.45 * Math.exp(-(((y - 62) / 20) ** 2));
  return near * (Math.sin(0.21 * y + 0.03 * x + 4 * grain(0.02 * x, 0.02 * y, 1)) + 0.5 * Math.sin(0.37 * y - 0.05 * x));
}

/** A sleeve from its cuff upwards, lit as it is when the hand points up. */
export function paintSleeve(guest: number) {
  const { colour, stripe, rows } = WOOLS[guest];
  const [width, height] = [SLEEVE.width * DETAIL, SLEEVE.height * DETAIL];
  const pixels = new Uint8Array(4 * width * height);
  const fine = 3;
  for (let n = 0; n < width * height; n++) {
    let [r, g, b, cover] = [0, 0, 0, 0];
    for (let sample = 0; sample < fine * fine; sample++) {
      const x = ((n % width) + ((sample % fine) + 0.5) / fine) / DETAIL - SLEEVE.width / 2;
      const y = (Math.floor(n / width) + (Math.floor(sample / fine) + 0.5) / fine) / DETAIL;
      const wool = woolAt(x, y);
      if (!wool) continue;
      cover++;
      const { u, high } = wool;
      const e = 0.4;
      const [right, below] = [(woolAt(x + e, y)?.high ?? 0) - high, (woolAt(x, y + e)?.high ?? 0) - high];
      let [nx, ny, nz] = [u - (0.8 * right) / e, -(0.8 * below) / e, Math.sqrt(1 - u * u)];
      const l = Math.hypot(nx, ny, nz);
      [nx, ny, nz] = [nx / l, ny / l, nz / l];
      const light = clamp((nx * LX + ny * LY + nz * LZ + 0.18) / 1.18, 0, 1);
      const row = Math.floor(y / STITCH.high) % (rows[0] + rows[1]);
      const own = y > CUFF && row >= rows[0] ? stripe : colour;
      // Between the stitches it is dark, and wool has a bright fuzz on its edge.
      const deep = y < CUFF ? smoothstep(0.2, 3.6, high) : smoothstep(-0.3, 1.3, high - 2.2 * fold(x, y));
      const fuzz = 0.1 * smoothstep(0.86, 0.99, Math.abs(u)) + 0.06 * grain(1.4 * x, 1.4 * y, 3);
      const round = 1 - 0.5 * smoothstep(0.1, 1, u) - 0.22 * smoothstep(-0.55, -1, u);
      const lit = (0.34 + 0.9 * light) * (0.6 + 0.4 * deep) * round;
      const tone = mix(lit < 1 ? mix(mix(own, [40, 20, 50], 0.86), own, lit) : mix(own, WHITE, 0.6 * (lit - 1)), WHITE, fuzz);
      const end = 0.35 * smoothstep(8, 0, y);
      const [tr, tg, tb] = mix(tone, BLACK, end);
      [r, g, b] = [r + tr, g + tg, b + tb];
    }
    if (!cover) continue;
    pixels.set([r / cover, g / cover, b / cover, (255 * cover) / (fine * fine)], 4 * n);
  }
  return imageOf(pixels, width, height, AlphaType.Unpremul);
}
