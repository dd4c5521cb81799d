import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, type Sprites } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { CHINA, paintChina } from './china';
import { drawGlass, drawTumbler, freeGlass, type GlassArt, paintGlass } from './glassArt';
import { BASIN, CUP, CUP_LIES, CUP_STANDS, FAT_DETAIL, LEAN, LOST, PLATE, RISE, SPONGE, SPOON } from './looks';
import { drawPan, freePan, type PanArt, paintPan } from './panArt';
import type { Place } from './place';
import { CUP_SHADER, PLATE_SHADER, WATER_SHADER } from './shader';
import {
  ASIDE,
  COLS,
  COMES,
  type Food,
  foodOn,
  type Kept,
  LIFT,
  lostIn,
  ORDER,
  PIECES,
  racked,
  type Soil,
  slotAt,
  soilsOf,
  type World,
} from './sim';
import { wareOf } from './ware';

const MODES = {
  light: {
    wall: ['#C4E6D1', '#B2DAC3', '#9FCBB3'],
    top: ['#CDEBD8', '#BBE0CB', '#A2CDB6'],
    ink: '#1C4A3C',
    pane: 0.42,
    share: [1, 1, 1],
    lit: 1,
  },
  dark: {
    wall: ['#1F3F3A', '#17312F', '#0F2324'],
    top: ['#2B514A', '#21423E', '#152E2E'],
    ink: '#04100F',
    pane: 0.07,
    share: [0.52, 0.6, 0.66],
    lit: 0.28,
  },
} as const;

export type DishArt = {
  room: Still;
  basin: Still;
  rail: Still;
  sponge: Still;
  lost: Still;
  /** Dirty plates of the stack that waits. */
  dirty: Record<Food, Still>;
  cup: Still;
  /** Upside down, in the rack. */
  cupStands: Still;
  glass: GlassArt;
  tea: SkPaint;
  plug: Still;
  ringStill: Still;
  /** The painted plates of this stack: from above, and as they stand in the rack. */
  china: SkShader[];
  rack: Still[];
  pan: PanArt;
  bubbles: SkShader;
  fat: SkShader;
  skin: SkPaint;
  water: SkPaint;
  pictures: SkPaint;
  over: SkPaint;
  shade: SkPaint;
  froth: Sprites;
  lit: number;
  pixels: number;
};

function paintRoom({ width, height, x, y, scale, rack }: Place, dark: boolean) {
  const { wall, top, ink, pane } = MODES[dark ? 'dark' : 'light'];
  const edge = rack + 74 * scale;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      const place = { x: 0.1 * width, y: rack - 150 * scale, scale: 0.9 * scale };
      drawWall(canvas, { width, height: edge }, { wall, pane: '#FFFFFF', shine: 0.5 * pane }, place);
      // the worktop, and its round front edge far behind
      canvas.drawRect(Skia.XYWHRect(0, edge, width, height), across([0, edge], [0.5 * width, height], evenly(top)));
      canvas.drawRect(Skia.XYWHRect(-20, edge - 9 * scale, width + 40, 9 * scale), fill(ink, 0.2, 5));
      canvas.drawRect(Skia.XYWHRect(0, edge, width, 2.4 * scale), fill('#FFFFFF', 0.9 * pane, 0.8));
      const glow = around([x - 120 * scale, y - 60 * scale], 420 * scale, [
        [0, '#FFFFFF', 0.55 * pane],
        [1, '#FFFFFF', 0],
      ]);
      canvas.drawRect(Skia.XYWHRect(0, edge, width, height), glow);
    },
    1,
  );
}

const SLOTS = 8;

/** A rod of white wood between two ends, with pegs for the plates. */
function paintRail(ink: string) {
  return paintStill([-206, -62, 412, 120], (canvas) => {
    canvas.drawPath(shape('M-192 40 H196 V52 H-188Z'), fill(ink, 0.4, 6));
    const wood = (y: number, high: number) =>
      across(
        [0, y],
        [0, y + high],
        [
          [0, '#FFFFFF'],
          [0.35, '#F3F6EE'],
          [0.8, '#C7D9CC'],
          [1, '#9DBBAA'],
        ],
      );
    for (let n = 0; n <= SLOTS; n++) {
      const x = slotAt(n) - 23;
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - 1, 4, 8, 36), 4, 4), fill(ink, 0.22, 2));
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(x - 3.5, 2, 7, 38), 3.5, 3.5),
        across(
          [x - 3.5, 0],
          [x + 3.5, 0],
          [
            [0, '#FFFFFF'],
            [0.5, '#E6F0E6'],
            [1, '#A3C0B0'],
          ],
        ),
      );
    }
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-196, 32, 392, 15), 7.5, 7.5), wood(32, 15));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-190, 35, 372, 2.4), 1.2, 1.2), fill('#FFFFFF', 0.9));
  });
}

/** A clean plate as it stands in the rack, turned away a little. */
function paintStanding(china: SkImage): Still {
  return paintStill([-32, -56, 68, 112], (canvas) => {
    canvas.drawOval(oval(4, 2, 27, 51), fill('#1C4A3C', 0.34, 3));
    canvas.drawOval(oval(2.6, 0.6, 27, 50), fill('#86A9B4'));
    canvas.save();
    canvas.clipPath(
      Skia.PathBuilder.Make()
        .addOval(oval(0, 0, 27, 50))
        .detach(),
      1,
      true,
    );
    const whole = Skia.XYWHRect(0, 0, CHINA, CHINA);
    canvas.drawImageRectOptions(china, whole, oval(0, 0, 27, 50), FilterMode.Linear, MipmapMode.Linear);
    canvas.drawPaint(
      across(
        [-20, -34],
        [22, 34],
        [
          [0, '#FFFFFF', 0.5],
          [0.3, '#FFFFFF', 0.04],
          [0.6, '#1B5A86', 0.03],
          [1, '#1C4A5C', 0.36],
        ],
      ),
    );
    canvas.restore();
    canvas.drawOval(oval(0, 0, 26.4, 49.4), line('#FFFFFF', 1, 0.65));
  });
}

/** Where it lies thin, and where thick. */
const SAUCE: Record<Soil, readonly [thin: readonly number[], thick: readonly number[]]> = {
  fat: [
    [0.98, 0.8, 0.42],
    [0.8, 0.44, 0.13],
  ],
  berries: [
    [0.93, 0.42, 0.6],
    [0.6, 0.07, 0.29],
  ],
  egg: [
    [1, 0.9, 0.52],
    [0.97, 0.7, 0.1],
  ],
  chocolate: [
    [0.56, 0.34, 0.22],
    [0.33, 0.17, 0.1],
  ],
  tea: [
    [0.83, 0.6, 0.36],
    [0.47, 0.25, 0.12],
  ],
  milk: [
    [1, 0.8, 0.82],
    [0.8, 0.46, 0.55],
  ],
};
const HEAPS: Record<Food, readonly [string, string, string]> = {
  fat: ['#F0B65A', '#D98A34', '#C2702A'],
  berries: ['#D9588C', '#A92A60', '#7E1745'],
  egg: ['#FFE27A', '#F6BE2E', '#DD9A1C'],
  chocolate: ['#8A5A3C', '#5F3722', '#432414'],
};

/** From the side and above, as it lies in the stack. */
function paintDirty(soil: Food) {
  return paintStill([-76, -58, 152, 120], (canvas) => {
    canvas.drawOval(oval(5, 9, 62, 47), fill('#1C4A3C', 0.34, 4));
    canvas.drawOval(oval(0, 5, 66, 50), fill('#5E93A8'));
    const rim = across([-60, -40], [60, 50], evenly(['#4E9CC4', '#2B7BA8', '#1F658F']));
    canvas.drawOval(oval(0, 0, 66, 50), rim);
    canvas.drawOval(oval(0, 0, 65, 49), line('#A9D4E6', 1.2, 0.9));
    const well = across([-40, -30], [44, 36], evenly(['#BFD3D2', '#EEF3EE', '#FFFFFF']));
    canvas.drawOval(oval(0, 2, 46, 34), well);
    canvas.drawPath(
      shape('M-36 2 C-40 -18 -14 -27 6 -25 C20 -30 40 -16 37 0 C42 16 22 28 6 25 C-10 33 -36 22 -36 2Z'),
      across([-30, -20], [30, 26], evenly(HEAPS[soil])),
    );
    canvas.drawPath(shape('M-24 -6 C-22 -16 -8 -19 2 -18'), line('#FFE9B8', 3, 0.8, 0.6));
    canvas.drawPath(shape('M14 12 q8 -2 10 -9'), line('#FFE9B8', 2, 0.5, 0.6));
  });
}

/** Of blue rubber, as it lies in the drain. */
const paintPlug = () =>
  paintStill([-26, -22, 52, 46], (canvas) => {
    canvas.drawOval(oval(2, 5, 21, 17), fill('#0E3A44', 0.3, 2));
    canvas.drawOval(oval(0, 3, 20, 16), fill('#1F5F86'));
    canvas.drawOval(oval(0, 0, 20, 16), across([-16, -12], [16, 12], evenly(['#6DB3D6', '#3A8DB8', '#2A769F'])));
    canvas.drawOval(oval(0, 0, 13, 10), line('#BFE2F0', 1.2, 0.7));
    canvas.drawCircle(0, -1, 3.2, fill('#E8F0F0'));
  });

const paintRing = () =>
  paintStill([-18, -18, 36, 36], (canvas) => {
    canvas.drawOval(oval(2, 4, 12, 11), line('#0E3A44', 4, 0.3, 1.5));
    canvas.drawOval(oval(0, 0, 12, 11), line('#8FA9AC', 4.4));
    canvas.drawOval(oval(-0.4, -0.6, 12, 11), line('#F2FAFA', 2));
  });

const LUMP = 0;
const DROP = 1;
const GREASY = 2;
const BUBBLE = 3;
const BERRY = 4;
const EGG = 5;
const CRUMB = 6;
const MILK = 7;
const DROPS_OF: Record<Soil, number> = { fat: GREASY, berries: BERRY, egg: EGG, chocolate: CRUMB, tea: CRUMB, milk: MILK };
/** Light and dark, for each kind of drop. */
const BEADS_OF: Record<number, readonly [string, string]> = {
  [DROP]: ['#FFFFFF', '#8FC4CC'],
  [GREASY]: ['#F6CE78', '#B9782A'],
  [BERRY]: ['#E86A9C', '#8A1C4C'],
  [EGG]: ['#FFE88C', '#D99A1E'],
  [CRUMB]: ['#8A5A3C', '#3A1E10'],
  [MILK]: ['#FFD3D6', '#D98A9A'],
};

function paintFroth(canvas: SkCanvas, kind: number) {
  if (kind === LUMP) {
    const ball = around([-7, -13], 47, [
      [0, '#FFFFFF'],
      [0.5, '#FDFEFD'],
      [0.8, '#E4F1EC'],
      [1, '#BEDDD4'],
    ]);
    canvas.drawCircle(0, 0, 30, ball);
  } else if (kind === BUBBLE) {
    const skin = around([0, 0], 30, [
      [0, '#FFFFFF', 0.04],
      [0.7, '#C9F2F0', 0.1],
      [0.86, '#F2B9E6', 0.34],
      [0.94, '#A8F0DE', 0.66],
      [1, '#FFFFFF', 0.85],
    ]);
    canvas.drawCircle(0, 0, 29, skin);
    canvas.drawPath(shape('M-17 -11 q4 -8 12 -10 l2 7 q-6 2 -8 7Z'), fill('#FFFFFF', 0.92));
    canvas.drawPath(shape('M10 15 q6 -3 8 -9 l-4 -1 q-2 5 -6 7Z'), fill('#FFFFFF', 0.6));
  } else {
    const [light, dark] = BEADS_OF[kind];
    const bead = around([-8, -10], 34, [
      [0, '#FFFFFF'],
      [0.3, light],
      [1, dark],
    ]);
    canvas.drawCircle(0, 0, 24, bead);
  }
}

const texture = (image: SkImage, tile: TileMode) => image.makeShaderOptions(tile, tile, FilterMode.Linear, MipmapMode.None);

const PICTURES = ['dish-basin', 'dish-sponge', 'dish-fat', 'dish-pan', 'foam-bubbles', 'dish-cup', 'dish-cup-stands'] as const;

export async function paintDish(place: Place, { dark, pixelRatio: pixels }: Looks, { stack }: Kept): Promise<DishArt> {
  const lost = lostIn(stack);
  const names = [...PICTURES, lost ? 'dish-lost' : 'dish-spoon'] as const;
  const [basin, sponge, fat, pan, bubbles, cup, cupStands, found] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const china = Array.from({ length: PIECES }, (_, n) => paintChina(stack, n));
  const { share, lit, ink } = MODES[dark ? 'dark' : 'light'];
  const filtered = () => {
    const paint = newPaint();
    if (dark) paint.setColorFilter(colourShare(share[0], share[1], share[2]));
    return paint;
  };
  const framed = (image: SkImage, { x, y, width, height }: typeof BASIN) => stillOf(image, [-x, -y, width, height]);
  // those that are no spoon lie side by side in one picture
  const wide = found.width() / 3;
  const froth = newSprites(8, [-32, -32, 64, 64], 120, paintFroth);
  if (dark) froth.dots.paint.setColorFilter(colourShare(share[0] + 0.08, share[1] + 0.08, share[2] + 0.08));
  return {
    room: paintRoom(place, dark),
    basin: framed(basin, BASIN),
    rail: paintRail(ink),
    sponge: framed(sponge, SPONGE),
    lost: lost ? { ...framed(found, LOST), whole: Skia.XYWHRect((lost - 1) * wide, 0, wide, found.height()) } : framed(found, SPOON),
    dirty: { fat: paintDirty('fat'), berries: paintDirty('berries'), egg: paintDirty('egg'), chocolate: paintDirty('chocolate') },
    cup: framed(cup, CUP_LIES),
    cupStands: framed(cupStands, CUP_STANDS),
    glass: paintGlass(),
    tea: fill(dark ? '#4A3222' : '#7A4A2A', 0.92),
    plug: paintPlug(),
    ringStill: paintRing(),
    china: china.map((image) => texture(image, TileMode.Clamp)),
    rack: china.map(paintStanding),
    pan: paintPan(pan, dark),
    bubbles: texture(bubbles, TileMode.Repeat),
    fat: texture(fat, TileMode.Repeat),
    skin: newPaint(),
    water: newPaint(),
    pictures: filtered(),
    over: newPaint(),
    shade: softLight(ink),
    froth,
    lit,
    pixels,
  };
}

function drawFroth(canvas: SkCanvas, { lumps, level }: World, { froth }: DishArt, front: boolean) {
  'worklet';
  // From the back to the front, in eight rows: that is order enough.
  for (let row = 0; row < 8; row++) {
    for (const { turn, out, size } of lumps) {
      const y = Math.sin(turn);
      if (y > 0.1 !== front || clamp(Math.floor(4 * y + 4), 0, 7) !== row) continue;
      putSprite(froth, LUMP, out * Math.cos(turn), LEAN * out * y + 4 + 30 * (1 - level) - 0.5 * size, size / 30);
    }
  }
  drawSprites(canvas, froth);
}

/** A plate, or the inside of a cup. */
function drawChina(canvas: SkCanvas, { coat, angle, tip, clean, at, stack, place }: World, art: DishArt, lies = true) {
  'worklet';
  const { skin, shade, bubbles, fat, lit, pixels, pictures } = art;
  const china = art.china[racked(at)];
  if (!china) return;
  const cup = wareOf(stack, racked(at)) === 'cup';
  if (cup) {
    // it rocks on its foot
    canvas.translate(0, CUP.y);
    canvas.rotate(20 * tip.x, 0, 40);
    canvas.scale(1, 1 + 0.12 * tip.y);
    drawStill(canvas, art.cup, pictures);
  }
  canvas.save();
  canvas.scale(1, LEAN);
  if (lies && !cup) drawLight(canvas, 9, 22, PLATE * 1.22, 0.9, shade);
  canvas.restore();
  const soil = showCells(coat.cells, COLS, COLS);
  if (!soil) return;
  const sizes = [CHINA, COLS, FAT_DETAIL, 1 / (PLATE * place.scale * pixels)];
  const shine = clean > 0 ? -1.4 + 2.4 * clean : -9;
  const [well, rim] = soilsOf(stack, racked(at));
  const sauces = [...SAUCE[well][0], ...SAUCE[well][1], ...SAUCE[rim][0], ...SAUCE[rim][1]];
  const uniforms = [...sizes, Math.cos(angle), Math.sin(angle), 0.9 * tip.x, 0.9 * tip.y, shine, lit, ...sauces];
  const shader = (cup ? CUP_SHADER : PLATE_SHADER).makeShaderWithChildren(uniforms, [china, soil, bubbles, fat]);
  skin.setShader(shader);
  canvas.save();
  if (cup) {
    canvas.scale(CUP.radius, CUP.radius);
    canvas.drawRect({ x: -1, y: -1.2, width: 2, height: 1.7 }, skin);
  } else {
    canvas.translate(0, -8);
    canvas.scale(PLATE, PLATE);
    canvas.drawRect({ x: -1.01, y: -1.01, width: 2.02, height: 2.02 }, skin);
  }
  canvas.restore();
  skin.setShader(null);
  shader.dispose();
  soil.dispose();
}

function drawPiece(canvas: SkCanvas, world: World, art: DishArt, lies = true) {
  'worklet';
  if (wareOf(world.stack, racked(world.at)) === 'glass') drawGlass(canvas, world, art.glass, art.fat, art.bubbles, art.pictures, art.lit);
  else drawChina(canvas, world, art, lies);
}

/** A clean piece in the rack, around (0, 0). */
function drawRacked(canvas: SkCanvas, stack: number, n: number, x: number, { rack, cupStands, glass, pictures }: DishArt) {
  'worklet';
  const ware = wareOf(stack, n);
  if (ware === 'plate') drawStamp(canvas, rack[n], x, -15, 1, pictures);
  else if (ware === 'cup') drawStamp(canvas, cupStands, x - 3, 26, 1, pictures);
  else drawTumbler(canvas, glass, x, 1, 0.27, pictures, -1);
}

/** Where the cups and the glass wait, behind the sink. */
const WAITS: readonly (readonly [x: number, y: number])[] = [
  [-176, -130],
  [168, -150],
  [-128, -158],
  [118, -168],
];

const waitsAt = (stack: number, n: number) => {
  'worklet';
  let before = 0;
  for (let one = 0; one < n; one++) if (wareOf(stack, one) !== 'plate') before++;
  return WAITS[before];
};

/** Plates wait in a pile, those that come last at its bottom; what would topple stands behind the sink. */
function drawWaiting(canvas: SkCanvas, { stack, place, at, bare }: World, art: DishArt) {
  'worklet';
  const { x, y, scale, home } = place;
  const { pictures, glass, cup, tea, shade } = art;
  const inSink = !bare && ORDER[at] !== 'pan';
  const next = racked(at) + (inSink ? 1 : 0);
  let pile = 0;
  for (let n = PIECES - 1; n >= next; n--) {
    const ware = wareOf(stack, n);
    if (ware === 'plate') {
      const lean = 3 * Math.sin(2.4 * pile);
      drawStamp(
        canvas,
        art.dirty[foodOn(stack, n)[0]],
        x - 132 * scale + lean * scale,
        home.y + (2 - 8 * pile) * scale,
        scale,
        pictures,
        40 * Math.sin(5 * pile) * 0.08,
      );
      pile++;
      continue;
    }
    const [wx, wy] = waitsAt(stack, n);
    if (ware === 'cup') {
      drawStamp(canvas, cup, x + wx * scale, y + wy * scale, 0.21 * scale, pictures);
      canvas.drawOval({ x: x + (wx - 12) * scale, y: y + (wy - 10) * scale, width: 24 * scale, height: 17 * scale }, tea);
    } else {
      drawLight(canvas, x + (wx + 6) * scale, y + (wy + 24) * scale, 22 * scale, 0.5, shade);
      drawStamp(canvas, glass.dull, x + wx * scale, y + wy * scale, 0.24 * scale, pictures);
      drawTumbler(canvas, glass, x + wx * scale, y + wy * scale, 0.24 * scale, pictures);
    }
  }
}

const BEADS = 22;

/** The chain hangs from its ring to the plug; pulled, it brings the plug along. */
function drawChain(canvas: SkCanvas, { ring, drained }: World, { froth, plug, ringStill, pictures }: DishArt) {
  'worklet';
  const [x, y] = [ring.x, LEAN * ring.y];
  const up = drained < 0 ? 0 : Math.min(1, 4 * drained);
  const [px, py] = [lerp(0, x - 6, up), lerp(38, y + 74, up)];
  // it lies on the floor: the water over it takes half of its colour
  pictures.setAlphaf(0.42 + 0.58 * up);
  drawStamp(canvas, plug, px, py, 1, pictures);
  pictures.setAlphaf(1);
  for (let n = 1; n < BEADS; n++) {
    const t = n / BEADS;
    const sag = (1 - up) * 26 * Math.sin(Math.PI * t) * (ring.held < 0 ? 1 : 0.3);
    putSprite(froth, DROP, lerp(px, x, t), lerp(py, y, t) + sag, 0.11);
  }
  drawSprites(canvas, froth);
  drawStamp(canvas, ringStill, x, y, 1, pictures);
}

function drawWater(canvas: SkCanvas, { level, drained }: World, art: DishArt) {
  'worklet';
  if (level <= 0.004) return;
  const { water, lit } = art;
  const wide = 26 + 146 * Math.sqrt(level);
  const whirl = drained < 0 ? 0 : smoothstep(0, 2.4, drained);
  const shader = WATER_SHADER.makeShader([wide, whirl, Math.max(0, drained) * 2.1, lit]);
  water.setShader(shader);
  canvas.save();
  canvas.translate(0, 20 * (1 - level) + 6);
  canvas.drawRect({ x: -wide - 1, y: -wide - 1, width: 2 * wide + 2, height: 2 * wide + 2 }, water);
  canvas.restore();
  water.setShader(null);
  shader.dispose();
}

/** The pan stands beside the sink, at first to soak. */
const ASIDE_AT = { x: 6, size: 0.3 };

/** In the end they are put away, and make room for what is said. */
const putAway = ({ drained, place }: World) => {
  'worklet';
  return 170 * place.scale * smoothstep(9.2, 10.3, drained);
};

function drawAside(canvas: SkCanvas, world: World, art: DishArt) {
  'worklet';
  const { pan, at, aside, place } = world;
  const inSink = at < ORDER.length && ORDER[at] === 'pan';
  if (at < 2 || (inSink && aside < 0)) return;
  const t = inSink ? smoothstep(0, ASIDE, aside) : 1;
  const { x, y, scale, home } = place;
  const size = scale * lerp(1, ASIDE_AT.size, t);
  canvas.save();
  canvas.translate(x + ASIDE_AT.x * scale * t, lerp(y, home.y - 6 * scale, t) - 70 * scale * Math.sin(Math.PI * t) + putAway(world));
  canvas.scale(size, size);
  drawPan(canvas, pan, art.pan);
  canvas.restore();
}

export function drawDish(canvas: SkCanvas, world: World, _area: unknown, art: DishArt) {
  'worklet';
  const { room, basin, rail, sponge, pictures, over, shade, froth } = art;
  const { drained, hands, drops, bubbles, place, at, came } = world;
  const { x, y, scale } = place;
  const frying = at < ORDER.length && ORDER[at] === 'pan';
  const standing = racked(at);
  const ware = wareOf(world.stack, standing);
  drawStill(canvas, room, over);
  canvas.save();
  canvas.translate(x, place.rack);
  canvas.scale(scale, scale);
  for (let n = 0; n < standing; n++) drawRacked(canvas, world.stack, n, slotAt(n), art);
  drawStill(canvas, rail, pictures);
  canvas.restore();

  drawWaiting(canvas, world, art);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawStill(canvas, basin, pictures);
  drawWater(canvas, world, art);
  if (drained >= 0) {
    const { turn, out, lie } = world.lost;
    const low = 30 * (1 - world.level);
    drawFroth(canvas, world, art, false);
    canvas.save();
    canvas.translate(out * Math.cos(turn), LEAN * out * Math.sin(turn) + low);
    canvas.scale(1, LEAN);
    // a duck stays upright, and rocks
    drawStamp(canvas, art.lost, 0, 0, 1, pictures, lostIn(world.stack) === 1 ? 14 * Math.sin(2 * (lie - 0.4)) : (180 * lie) / Math.PI);
    canvas.restore();
    drawFroth(canvas, world, art, true);
  } else {
    drawFroth(canvas, world, art, false);
    if (!world.bare && world.lifted < 0 && world.aside < 0) {
      // it comes from the stack, and goes under a little when it lands
      const t = smoothstep(0, COMES, came);
      const dips = came > COMES ? 5 * Math.exp(-5 * (came - COMES)) * Math.sin(14 * (came - COMES)) : 0;
      canvas.save();
      const [fromX, fromY] = frying || ware === 'plate' ? [-132, (place.home.y - y) / scale] : waitsAt(world.stack, standing);
      canvas.translate((frying ? 0 : fromX) * (1 - t), fromY * (1 - t) - 60 * Math.sin(Math.PI * t) + dips);
      const size = lerp(frying ? ASIDE_AT.size : ware === 'plate' ? 0.44 : 0.24, 1, t);
      canvas.scale(size, size);
      if (frying) drawPan(canvas, world.pan, art.pan);
      else drawPiece(canvas, world, art, t === 1);
      canvas.restore();
    }
    drawFroth(canvas, world, art, true);
  }
  if (world.bare && drained < 1) drawChain(canvas, world, art);
  if (world.lifted >= 0 && world.lifted < LIFT) {
    const t = smoothstep(0, LIFT, world.lifted);
    const slot = slotAt(standing);
    canvas.save();
    canvas.translate(slot * t, ((place.rack - y) / scale - (ware === 'plate' ? 15 : 0)) * t - 70 * Math.sin(Math.PI * t) * (1 - t));
    if (ware === 'plate') {
      canvas.scale(lerp(1, 27 / PLATE, t), lerp(1, 50 / (PLATE * LEAN), t));
      drawPiece(canvas, world, art, false);
    } else if (ware === 'glass') {
      // it turns over on its way
      drawTumbler(canvas, art.glass, 0, 0, lerp(1, 0.27, t), pictures, Math.cos(Math.PI * smoothstep(0.2, 0.9, t)));
    } else {
      const over_ = smoothstep(0.35, 0.7, t);
      canvas.save();
      canvas.scale(lerp(1, 0.16, t), lerp(1, 0.16, t) * (1 - 0.7 * over_));
      if (over_ < 1) drawPiece(canvas, world, art, false);
      canvas.restore();
      over.setAlphaf(over_);
      if (over_ > 0) drawStamp(canvas, art.cupStands, -3 * t, 26 * t, lerp(6.4, 1, t), over);
      over.setAlphaf(1);
    }
    canvas.restore();
  }
  for (const { x: dx, y: dy, high, size, soil } of drops) {
    putSprite(froth, soil ? DROPS_OF[soil] : DROP, dx, LEAN * dy - high, size / 24);
  }
  for (const { x: bx, y: by, size, age, lasts } of bubbles) {
    putSprite(froth, BUBBLE, bx, LEAN * by, (size / 30) * smoothstep(0, 0.5, age) * (1 + 0.3 * smoothstep(lasts - 0.1, lasts, age)));
  }
  drawSprites(canvas, froth);
  for (const { x: hx, y: hy, lip } of frying ? [] : hands) {
    if (lip) continue;
    drawLight(canvas, hx + 8, LEAN * hy + 6, 64, 0.5, shade);
    drawStamp(canvas, sponge, hx, LEAN * hy - 24 * RISE, 0.86, pictures);
  }
  canvas.restore();
  drawAside(canvas, world, art);
  if (frying || hands.every(({ lip }) => lip))
    drawStamp(canvas, sponge, place.home.x, place.home.y + putAway(world), 0.9 * scale, pictures);
}

export function freeDish({
  room,
  basin,
  rail,
  sponge,
  lost,
  dirty,
  cup,
  cupStands,
  glass,
  plug,
  ringStill,
  china,
  bubbles,
  fat,
  rack,
  pan,
}: DishArt) {
  'worklet';
  for (const { image } of [room, basin, rail, sponge, lost, ...Object.values(dirty), cup, cupStands, plug, ringStill, ...rack])
    image.dispose();
  for (const one of china) one.dispose();
  freePan(pan);
  freeGlass(glass);
  bubbles.dispose();
  fat.dispose();
}
