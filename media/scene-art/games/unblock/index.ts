import type { SkCanvas } from '@shopify/react-native-skia';
import { DRAWER } from '@/engine/games/unblock/drawer';
import { BLOCK, BOX, CELLS, DRAWER_BOX, KINDS, LOOKS, SHEET, TURNED, TURNS, WALL, WAY_OUT } from '@/engine/games/unblock/looks';
import { smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { block, carve, ink, LEAN, type Skin, timber, together } from '../../shared/solids/wood';

const { thick, high, foot } = WALL;
const far = CELLS + thick;
const ROUND = 0.055;
const GAP = [WAY_OUT - 0.02, WAY_OUT + 1.02];

const wall = (x0: number, y0: number, x1: number, y1: number) => block([x0, y0, -foot], [x1, y1, high], ROUND);
const floor = block([-thick, -thick, -foot], [far, far, 0], 0.03);
const back = [wall(-thick, -thick, far, 0), wall(-thick, -thick, 0, GAP[0]), wall(CELLS, -thick, far, GAP[0])];
const front = [wall(-thick, CELLS, far, far), wall(-thick, GAP[1], 0, far), wall(CELLS, GAP[1], far, far)];
const whole = together(floor, ...back, ...front);

const frame = timber(ink('#B5754E'), ink('#7E4527'), 0.16, 3.1);
const upright = timber(ink('#B5754E'), ink('#7E4527'), 0.16, 7.7);
const bed = timber(ink('#DDA268'), ink('#B67B47'), 0.1, 5.3, 0.75);
const boxSkin: Skin = (x, y, z, up) => {
  if (x > 0 && x < CELLS && y > 0 && y < CELLS && z < 0.02) return bed(x, y, z, up);
  const side = (x < 0.01 || x > CELLS - 0.01) && y > 0 && y < CELLS;
  return side ? upright(y, x, z, up) : frame(x, y, z, up);
};

const box = (seen: typeof whole) => ({
  width: Math.round(BOX.width * BOX.detail),
  height: Math.round(BOX.height * BOX.detail),
  quality: 74,
  draw: (canvas: SkCanvas) => canvas.drawImage(carve({ ...BOX, top: high + 0.01, seen, all: whole, skin: boxSkin }), 0, 0),
});

const paint = timber(ink('#DE332E'), ink('#C42525'), 1, 1.3, 0.35);
/** Lacquer on wood: the window lies in it, wherever the block goes. */
const lacquered =
  (long: number): Skin =>
  (x, y, z, up) => {
    const [r, g, b, shine] = paint(x, y, z, up);
    // Two panes, soft: lacquer is brushed on.
    const [u, v] = [x + 0.42 * y, y + 0.05 * x];
    const pane = smoothstep(0.3, 0.42, u) * smoothstep(long - 0.5, long - 0.68, u) * smoothstep(0.17, 0.25, v) * smoothstep(0.6, 0.4, v);
    const bar = smoothstep(0.01, 0.05, Math.abs(u - 0.52 * (long - 0.16)));
    const light = 0.15 * pane * bar * smoothstep(0.9, 1, up) * (1.25 - 0.4 * u);
    return [r + light * (1 - r), g + light * (1 - g), b + light * (1 - b), shine];
  };
const RED = lacquered(2);
const woods = (n: number) => timber(ink('#F4E1AF'), ink('#D9B877'), 0.2, 2.9 + 3.7 * n, 0.8);

const cell = { width: 3 + 2 * SHEET.side, height: 3 + SHEET.up + SHEET.down };
const blocks = {
  width: Math.round(KINDS.length * cell.width * SHEET.detail),
  height: Math.round(LOOKS * cell.height * SHEET.detail),
  quality: 80,
  draw(canvas: SkCanvas) {
    KINDS.forEach(({ long, upright: stands, red }, kind) => {
      for (let look = 0; look < LOOKS; look++) {
        if (red && look) continue;
        const [wide, deep] = stands ? [1, long] : [long, 1];
        const solid = block([BLOCK.gap, BLOCK.gap, 0], [wide - BLOCK.gap, deep - BLOCK.gap, BLOCK.high], BLOCK.round);
        const wood = red ? RED : woods(2 * kind + look);
        const sight = {
          x: -SHEET.side,
          y: -SHEET.up,
          width: wide + 2 * SHEET.side,
          height: deep + SHEET.up + SHEET.down,
          detail: SHEET.detail,
        };
        const skin: Skin = (x, y, z, up) => (stands ? wood(y, x, z, up) : wood(x, y, z, up));
        const image = carve({ ...sight, top: BLOCK.high + 0.01, bottom: -0.01, seen: solid, skin });
        canvas.drawImage(image, Math.round(kind * cell.width * SHEET.detail), Math.round(look * cell.height * SHEET.detail));
      }
    });
  },
};

const turned = {
  width: TURNS * Math.round(TURNED.side * TURNED.detail),
  height: Math.round(TURNED.side * TURNED.detail),
  quality: 78,
  draw(canvas: SkCanvas) {
    const solid = block([-0.965, -0.465, 0], [0.965, 0.465, BLOCK.high], BLOCK.round);
    for (let turn = 0; turn < TURNS; turn++) {
      const [c, s] = [Math.cos((Math.PI * turn) / TURNS), Math.sin((Math.PI * turn) / TURNS)];
      const half = TURNED.side / 2;
      const image = carve({
        x: -half,
        y: -half - (LEAN * BLOCK.high) / 2,
        width: TURNED.side,
        height: TURNED.side,
        detail: TURNED.detail,
        top: BLOCK.high + 0.01,
        bottom: -0.01,
        seen: (x, y, z) => solid(x * c + y * s, y * c - x * s, z),
        skin: (x, y, z, up) => paint(x * c + y * s, y * c - x * s, z, up),
      });
      canvas.drawImage(image, turn * Math.round(TURNED.side * TURNED.detail), 0);
    }
  },
};

const side = 0.28;
const [left, top] = [DRAWER.x, DRAWER.y];
const [right, low] = [left + DRAWER.width, top + DRAWER.height];
const panel = (x0: number, y0: number, x1: number, y1: number) => block([x0, y0, -0.2], [x1, y1, DRAWER.deep], 0.05);
const nearPanel = panel(left - side, low, right + side, low + side);
const drawerWhole = together(
  block([left - side, top - side, -0.2], [right + side, low + side, 0], 0.02),
  panel(left - side, top - side, right + side, top),
  panel(left - side, top, left, low),
  panel(right, top, right + side, low),
  nearPanel,
);
const oak = timber(ink('#C08A5B'), ink('#8A5530'), 0.14, 2.2);
const drawerSkin: Skin = (x, y, z, up) => {
  if (z < 0.03 && x > left && x < right && y > top && y < low) {
    // Felt has a nap, and is worn where blocks have slid.
    const nap = 0.9 + 0.2 * noise(60 * x, 60 * y) + 0.1 * noise(1.3 * x, 0.8 * y);
    return [0.2 * nap, 0.34 * nap, 0.56 * nap, 0];
  }
  const upright = (x < left || x > right) && y > top && y < low;
  return upright ? oak(y, x, z, up) : oak(x, y, z, up);
};
const drawer = (seen: typeof whole) => ({
  width: Math.round(DRAWER_BOX.width * DRAWER_BOX.detail),
  height: Math.round(DRAWER_BOX.height * DRAWER_BOX.detail),
  quality: 70,
  draw: (canvas: SkCanvas) =>
    canvas.drawImage(carve({ ...DRAWER_BOX, top: DRAWER.deep + 0.01, bottom: -0.3, seen, all: drawerWhole, skin: drawerSkin }), 0, 0),
});

export const pictures = {
  'unblock-box': box(whole),
  'unblock-front': box(together(...front)),
  'unblock-blocks': blocks,
  'unblock-turned': turned,
  'unblock-drawer': drawer(drawerWhole),
  'unblock-rim': drawer(nearPanel),
};
