import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, onto, type Point, placed } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { mix, PLANTS, type PlantKind, plantTop, STEM_HEIGHT } from '@/mini-apps/mind/habit-garden/plants';
import { paintCactus } from './cactus';
import {
  paintDaisy,
  paintDaisyBud,
  paintRose,
  paintRoseBud,
  paintSunflower,
  paintSunflowerBud,
  paintTulip,
  paintTulipBud,
} from './flowers';
import { paintLavender } from './lavender';
import { type Leaf, paintLeaf, paintStalk } from './leaf';
import { paintSeed } from './seed';

const UP = -Math.PI / 2;
const WILTED = { leaf: '#C9B870', leaf2: '#8F8A4A' };
/** What has just grown is lighter and yellower. */
const FRESH = '#D9F09A';

/** A plant with its base at the origin. `H` is the height of its stem when it is fully grown. */
export function paintPlant(canvas: SkCanvas, kind: PlantKind, stage: number, H: number, thirsty = false) {
  if (stage <= 0) return paintSeed(canvas, H);
  const { leaf, leaf2 } = PLANTS[kind];
  const foliage: Foliage = {
    light: thirsty ? mix(leaf, WILTED.leaf, 0.45) : leaf,
    dark: thirsty ? mix(leaf2, WILTED.leaf2, 0.45) : leaf2,
    droop: thirsty ? 1 : 0,
  };
  if (kind === 'cactus') paintCactus(canvas, stage, H, foliage);
  else if (kind === 'lavender') paintLavender(canvas, stage, H, foliage);
  else paintStemmed(canvas, kind, stage, H, foliage);
  paintAir(canvas, plantTop(kind, stage, H));
}

/** Light falls from the upper left; near the ground a plant stands in its own shade. */
function paintAir(canvas: SkCanvas, top: number) {
  const whole = Skia.XYWHRect(-2 * top - 20, -1.3 * top, 4 * top + 40, 1.5 * top);
  canvas.drawRect(
    whole,
    onto(
      across(
        [0, -0.5 * top],
        [0, 0],
        [
          [0, '#12382C', 0],
          [1, '#12382C', 0.34],
        ],
      ),
    ),
  );
  canvas.drawRect(
    whole,
    onto(
      across(
        [-0.4 * top, -top],
        [0.3 * top, -0.2 * top],
        [
          [0, '#FFF3C4', 0.12],
          [1, '#FFF3C4', 0],
        ],
      ),
    ),
  );
}

/** `droop` is 1 when the leaves hang for want of water. */
export type Foliage = { light: string; dark: string; droop: number };
type Stemmed = 'sunflower' | 'tulip' | 'daisy' | 'rose';

const STEM_WIDTH = { sunflower: 0.045, tulip: 0.03, rose: 0.026, daisy: 0.022 };

function paintStemmed(canvas: SkCanvas, kind: Stemmed, stage: number, H: number, foliage: Foliage) {
  const plant = PLANTS[kind];
  const h = H * STEM_HEIGHT[stage];
  const bend = (kind === 'sunflower' ? 0.03 : 0.05) * H;
  const width = Math.max(1.6, STEM_WIDTH[kind] * H * (0.55 + 0.09 * stage));
  const onStem = (t: number): Point => [2 * (1 - t) * t * bend + 0.4 * t * t * bend, -h * t];
  const top = onStem(1);
  const tender = 0.5 - 0.09 * stage;
  const foot = kind === 'rose' || stage === 1 ? mix(plant.stem, '#B8705E', stage === 1 ? 0.4 : 0.22) : mix(plant.stem, '#1F5A34', 0.25);
  const stem = () =>
    paintStalk(canvas, [0, 0.012 * H], [bend, -h / 2], top, width, [foot, mix(plant.stem, FRESH, 0.25 + tender * 0.6)], 0.72);

  if (stage === 1) {
    stem();
    return paintSeedLeaves(canvas, kind, H, [0.4 * top[0], -h], foliage);
  }
  if (kind === 'tulip') {
    if (stage >= 4) paintSisters(canvas, stage, H, plant.stem);
    paintTulipLeaves(canvas, stage, H, foliage, stem);
  } else {
    const leaves = leavesOf(kind, stage, H, foliage, onStem);
    if (stage >= 3) paintBackLeaves(canvas, kind, stage, H, foliage, onStem);
    if (kind === 'daisy') paintRosette(canvas, stage, H, foliage);
    for (const paint of leaves.filter((_, i) => i % 2)) paint(canvas); // behind the stem
    if (kind === 'daisy' && stage === 5) paintSideDaisy(canvas, H, h, onStem(0.55), plant.stem);
    if (kind === 'rose' && stage >= 4) paintRoseShoots(canvas, stage, H, onStem, foliage);
    stem();
    if (kind === 'rose') paintThorns(canvas, H, onStem, stage);
    for (const paint of leaves.filter((_, i) => i % 2 === 0)) paint(canvas);
  }
  if (kind === 'tulip' && stage === 2) return;
  if (stage < 4) return paintShoot(canvas, kind, H, top, foliage);
  const [x, y] = top;
  const bloom = stage === 5;
  if (kind === 'sunflower')
    return bloom ? paintSunflower(canvas, [x + 0.01 * H, y - 0.06 * H], H) : paintSunflowerBud(canvas, [x, y - 0.03 * H], H);
  if (kind === 'tulip') return bloom ? paintTulip(canvas, [x, y + 0.03 * H], H) : paintTulipBud(canvas, [x, y + 0.02 * H], H);
  if (kind === 'daisy') return bloom ? paintDaisy(canvas, [x, y - 0.02 * H], H, 1, 7) : paintDaisyBud(canvas, top, H);
  return bloom ? paintRose(canvas, [x, y - 0.04 * H], H) : paintRoseBud(canvas, top, H);
}

/** The first two leaves: plump, round and full of light. */
function paintSeedLeaves(canvas: SkCanvas, kind: Stemmed, H: number, at: Point, { light, dark, droop }: Foliage) {
  for (const side of [1, -1]) {
    const tip = paintLeaf(canvas, {
      at,
      angle: UP + side * (0.95 + 0.35 * droop) + 0.12, // one always stands a little higher
      length: 0.1 * H * (side > 0 ? 0.96 : 1.04),
      width: (kind === 'tulip' ? 0.032 : 0.042) * H,
      form: kind === 'tulip' ? 'lens' : 'seedLeaf',
      curl: side * (0.5 + 0.4 * droop),
      colours: [mix(light, dark, 0.25), mix(light, FRESH, 0.65)],
      shade: mix(dark, light, 0.2),
      midrib: mix(light, '#FFFFFF', 0.55),
      rim: 0.7,
      fold: 0.2,
      seed: side + 5,
    });
    if (kind === 'sunflower' && side > 0) paintHusk(canvas, tip, H);
  }
  paintDew(canvas, [at[0] - 0.06 * H, at[1] - 0.038 * H], 0.0115 * H);
}

/** The shell of the seed still clings to one leaf. */
function paintHusk(canvas: SkCanvas, at: Point, H: number) {
  paintLeaf(canvas, {
    at: [at[0] - 0.018 * H, at[1] - 0.006 * H],
    angle: 0.5,
    length: 0.044 * H,
    width: 0.0125 * H,
    form: 'seedLeaf',
    colours: ['#5B4636', '#2E231C'],
    shade: '#1E1612',
    ribs: 3,
    ribColour: '#E5D6BC',
    rim: 0.4,
  });
}

export function paintDew(canvas: SkCanvas, [x, y]: Point, r: number) {
  canvas.drawCircle(x + 0.25 * r, y + 0.5 * r, r, fill('#1C5A34', 0.35, 0.4 * r));
  canvas.drawCircle(
    x,
    y,
    r,
    around([x + 0.35 * r, y + 0.45 * r], 1.5 * r, [
      [0, '#FFFFFF', 0.75],
      [0.6, '#D8F4E4', 0.4],
      [1, '#6FB58C', 0.55],
    ]),
  );
  canvas.drawCircle(x - 0.35 * r, y - 0.38 * r, 0.3 * r, fill('#FFFFFF', 0.95));
}

/** The newest leaves, still folded around the tip of the stem. */
function paintShoot(canvas: SkCanvas, kind: Stemmed, H: number, at: Point, { light, dark, droop }: Foliage) {
  if (kind === 'tulip') return paintTulipBud(canvas, [at[0], at[1] + 0.015 * H], 0.6 * H, false);
  const young = kind === 'rose' ? '#BFA573' : mix(light, FRESH, 0.7);
  const size = kind === 'sunflower' ? 1 : 0.72;
  for (const [turn, length, seed] of [
    [-0.62, 0.082, 3],
    [0.7, 0.075, 4],
    [0.06, 0.07, 5],
  ])
    paintLeaf(canvas, {
      at: [at[0], at[1] + 0.006 * H],
      angle: UP + turn * (1 + 0.5 * droop),
      length: length * H * size,
      width: (kind === 'sunflower' ? 0.022 : 0.015) * H * size,
      form: kind === 'daisy' ? 'spoon' : 'leaflet',
      curl: 0.7 * Math.sign(turn),
      colours: [kind === 'rose' ? light : mix(young, dark, 0.35), young],
      shade: kind === 'rose' ? '#9A6A4C' : dark,
      midrib: mix(young, '#FFFFFF', 0.5),
      seed,
    });
}

function paintTulipLeaves(canvas: SkCanvas, stage: number, H: number, { light, dark, droop }: Foliage, stem: () => void) {
  const length = H * [0, 0, 0.26, 0.4, 0.5, 0.52][stage];
  const sea = (colour: string) => mix(colour, '#8FC9B4', 0.25); // tulip leaves wear a bluish bloom
  const blade = (at: Point, turn: number, part: number, width: number, curl: number, seed: number) =>
    paintLeaf(canvas, {
      at,
      angle: UP + turn * (1 + 0.35 * droop),
      length: length * part,
      width: width * H,
      form: 'sword',
      curl: curl * (1 + droop),
      colours: [sea(mix(dark, '#2C6E48', 0.2)), sea(light)],
      shade: mix(dark, '#1F5E3E', 0.35),
      ribs: 7,
      ribColour: mix(light, '#FFFFFF', 0.45),
      midrib: mix(light, '#FFFFFF', 0.3),
      rim: 0.55,
      seed,
    });
  if (stage >= 3) blade([0, -0.02 * H], -0.08, 0.7, 0.042, -0.25, 3);
  if (stage > 2) stem();
  else blade([0.004 * H, -0.01 * H], 0.06, 1.3, 0.026, 0.1, 5); // the flower is still wrapped up in it
  blade([0.01 * H, -0.01 * H], 0.4, 0.9, 0.046, 0.75, 2);
  blade([-0.01 * H, -0.01 * H], -0.32, 1, 0.05, -0.5, 1);
}

/** Painted bottom first. Even leaves stand to the left, odd ones to the right. */
function leavesOf(kind: Exclude<Stemmed, 'tulip'>, stage: number, H: number, foliage: Foliage, onStem: (t: number) => Point) {
  const count = [0, 0, 2, 4, 5, 6][stage];
  return Array.from({ length: count }, (_, i) => (canvas: SkCanvas) => {
    const t = 0.18 + (0.66 * i) / count;
    const side = i % 2 ? 1 : -1;
    const size = 1 - 0.45 * t;
    const young = t * 0.45 + (5 - stage) * 0.05;
    const droop = foliage.droop;
    const colours = [mix(foliage.dark, foliage.light, 0.25 + 0.4 * t), mix(foliage.light, FRESH, young * 0.7)] as const;
    const common = { colours, shade: foliage.dark, midrib: mix(foliage.light, '#FFFFFF', 0.5), seed: i + 11 * stage };
    const at = onStem(t);
    const sway = 0.17 * wobble(3 * i + 2);
    if (kind === 'sunflower') return paintSunflowerLeaf(canvas, at, side, size, H, droop, sway, common);
    if (kind === 'daisy')
      return paintLeaf(canvas, {
        ...common,
        at,
        angle: UP + side * (0.9 + 0.3 * droop + sway),
        length: 0.165 * H * size,
        width: 0.03 * H * size,
        form: 'spoon',
        curl: side * (0.75 + 0.6 * droop),
        lobes: 4.4,
        veins: 3,
      });
    paintRoseLeaf(canvas, at, side, size, H, droop, sway, common);
  });
}

/** Between the leaves that are counted stand others, turned away and in the shade. */
function paintBackLeaves(
  canvas: SkCanvas,
  kind: Exclude<Stemmed, 'tulip'>,
  stage: number,
  H: number,
  { light, dark, droop }: Foliage,
  onStem: (t: number) => Point,
) {
  const colours = [mix(dark, '#1D5636', 0.5), mix(dark, light, 0.22)] as const;
  const common = { colours, shade: mix(dark, '#12402A', 0.6), midrib: mix(dark, light, 0.6) };
  for (let i = 0; i < stage; i++) {
    const t = 0.13 + (0.6 * i) / stage;
    const side = i % 2 ? -1 : 1;
    const at = onStem(t);
    const size = 0.86 - 0.4 * t;
    const sway = 0.3 * wobble(i + 40);
    if (kind === 'sunflower') paintSunflowerLeaf(canvas, at, side, size, H, droop + 0.4, sway, { ...common, seed: i + 70 });
    else if (kind === 'rose') paintRoseLeaf(canvas, at, side, size + 0.1, H, droop, sway, { ...common, seed: i + 70 });
    else
      paintLeaf(canvas, {
        ...common,
        at,
        angle: UP + side * (0.6 + sway),
        length: 0.13 * H * size,
        width: 0.025 * H * size,
        form: 'spoon',
        curl: side * 0.6,
        lobes: 3.4,
        seed: i,
      });
  }
}

type Common = Pick<Leaf, 'colours' | 'shade' | 'midrib' | 'seed'>;

/** A broad heart on a short stalk, its tip hanging by its own weight. */
function paintSunflowerLeaf(
  canvas: SkCanvas,
  at: Point,
  side: number,
  size: number,
  H: number,
  droop: number,
  sway: number,
  common: Common,
) {
  const angle = UP + side * (0.95 + 0.3 * droop + sway);
  const stalk = 0.055 * H * size;
  const end: Point = [at[0] + stalk * Math.cos(angle), at[1] + stalk * Math.sin(angle)];
  paintStalk(canvas, at, [(at[0] + end[0]) / 2, end[1]], end, 0.016 * H * size, [common.shade, common.colours[0]], 0.8);
  paintLeaf(canvas, {
    ...common,
    at: end,
    angle: angle + side * (0.2 + 2.4 * sway),
    length: 0.2 * H * size * (1 - 0.6 * Math.abs(sway)),
    width: 0.086 * H * size * (1 + sway),
    form: 'heart',
    curl: side * (0.85 + 0.7 * droop - 3 * sway),
    veins: 5,
    teeth: 9,
  });
}

function paintRoseLeaf(canvas: SkCanvas, at: Point, side: number, size: number, H: number, droop: number, sway: number, common: Common) {
  const angle = UP + side * (1 + 0.35 * droop + sway);
  const reach = 0.07 * H;
  const on = (t: number): Point => [
    at[0] + t * reach * Math.cos(angle),
    at[1] + t * reach * Math.sin(angle) - 0.06 * reach * Math.sin(Math.PI * t),
  ];
  paintStalk(canvas, at, on(0.5), on(1), Math.max(1, 0.011 * H), [common.shade, common.colours[0]], 0.7);
  const leaflet = (from: Point, turn: number, length: number, width: number, seed: number) =>
    paintLeaf(canvas, {
      ...common,
      at: from,
      angle: angle + turn,
      length: length * H * size * 1.12,
      width: width * H * size * 1.15,
      form: 'leaflet',
      curl: side * (0.35 + 0.5 * droop),
      veins: 4,
      teeth: 8,
      seed: (common.seed ?? 0) + seed,
    });
  leaflet(on(0.5), -0.8 * side, 0.055, 0.024, 0.1);
  leaflet(on(0.5), 0.7 * side, 0.055, 0.024, 0.2);
  leaflet(on(1), 0, 0.07, 0.03, 0.3);
}

function paintThorns(canvas: SkCanvas, H: number, onStem: (t: number) => Point, stage: number) {
  for (let i = 0; i < 2 * stage - 2; i++) {
    const side = i % 2 ? -1 : 1;
    const [x, y] = onStem(0.1 + (0.72 * i) / (2 * stage - 2));
    paintLeaf(canvas, {
      at: [x + side * 0.008 * H, y],
      angle: side > 0 ? -0.25 : Math.PI + 0.25,
      length: 0.017 * H,
      width: 0.0045 * H,
      form: 'heart',
      curl: side * 0.5,
      colours: ['#7A6A4A', '#B98F6C'],
      shade: '#6E4D3A',
      shadow: 0,
      rim: 0,
    });
  }
}

/** Daisies rise from a low ring of leaves that lie on the ground. */
function paintRosette(canvas: SkCanvas, stage: number, H: number, { light, dark, droop }: Foliage) {
  for (const turn of [-1.32, 1.3, -1.02, 1.05, -0.6, 0.66].slice(0, stage + 1))
    paintLeaf(canvas, {
      at: [0.01 * H * Math.sign(turn), 0],
      angle: UP + turn,
      length: H * (0.1 + 0.015 * stage) * (1 + 0.12 * wobble(turn)),
      width: 0.028 * H,
      form: 'spoon',
      curl: Math.sign(turn) * (0.35 + 0.3 * droop),
      colours: [dark, mix(light, dark, 0.25)],
      shade: dark,
      midrib: mix(light, '#FFFFFF', 0.35),
      lobes: 3.4,
      veins: 2,
      seed: turn,
    });
}

function paintSideDaisy(canvas: SkCanvas, H: number, h: number, from: Point, stem: string) {
  const bud: Point = [from[0] - 0.12 * H, -0.7 * h];
  paintStalk(
    canvas,
    [from[0] - 0.004 * H, from[1] + 0.12 * h],
    [bud[0] + 0.01 * H, -0.55 * h],
    bud,
    Math.max(1.1, 0.014 * H),
    [stem, mix(stem, FRESH, 0.3)],
    0.75,
  );
  placed(canvas, bud, -0.2, () => paintDaisyBud(canvas, [0, 0], 0.9 * H));
  const tip: Point = [from[0] + 0.16 * H, -0.78 * h];
  paintStalk(canvas, from, [from[0] + 0.12 * H, -0.62 * h], tip, Math.max(1.4, 0.0176 * H), [stem, mix(stem, FRESH, 0.3)], 0.75);
  paintDaisy(canvas, [tip[0], tip[1] - 0.02 * H], H, 0.7, 3);
}

/** Tulips come in company: two smaller ones behind, each a little later than the first. */
function paintSisters(canvas: SkCanvas, stage: number, H: number, stem: string) {
  for (const [dx, height, size, lean] of [
    [0.15, 0.74, 0.78, 0.03],
    [-0.135, 0.6, 0.7, -0.03],
  ]) {
    const part = stage === 5 ? 1 : 0.78;
    const tip: Point = [dx * H * part, -height * H * part];
    paintStalk(
      canvas,
      [0.12 * dx * H, 0],
      [(0.3 * dx - lean) * H, 0.55 * tip[1]],
      tip,
      Math.max(1.4, 0.023 * H),
      [mix(stem, '#1F5A34', 0.3), mix(stem, FRESH, 0.2)],
      0.75,
    );
    const turn = 1.3 * dx;
    placed(canvas, tip, turn, () => {
      if (stage === 5 && dx > 0) paintTulip(canvas, [0, 0.02 * H], size * H);
      else paintTulipBud(canvas, [0, 0.015 * H], size * H * (stage === 5 ? 1.15 : 0.9), stage === 5);
    });
  }
}

/** A rose branches: what blooms at the top is followed by buds at its sides. */
function paintRoseShoots(canvas: SkCanvas, stage: number, H: number, onStem: (t: number) => Point, foliage: Foliage) {
  const { stem } = PLANTS.rose;
  for (const [from, dx, rise, size] of [
    [0.46, 0.15, 0.24, 0.7],
    [0.34, -0.155, 0.2, 0.62],
  ]) {
    const part = stage === 5 ? 1 : 0.72;
    const [x, y] = onStem(from);
    const tip: Point = [x + dx * H * part, y - rise * H * part];
    paintStalk(
      canvas,
      [x, y],
      [x + 0.85 * dx * H * part, y - 0.06 * H],
      tip,
      Math.max(1.1, 0.017 * H),
      [stem, mix(stem, FRESH, 0.25)],
      0.7,
    );
    const half: Point = [x + 0.66 * dx * H * part, y - 0.3 * rise * H * part];
    const colours = [mix(foliage.dark, foliage.light, 0.5), mix(foliage.light, FRESH, 0.25)] as const;
    paintRoseLeaf(canvas, half, Math.sign(dx), 0.72, H, foliage.droop, 0, {
      colours,
      shade: foliage.dark,
      midrib: mix(foliage.light, '#FFFFFF', 0.5),
      seed: dx,
    });
    if (stage === 5 && dx > 0) paintRose(canvas, [tip[0], tip[1] - 0.02 * H], size * H);
    else placed(canvas, tip, 1.2 * dx, () => paintRoseBud(canvas, [0, 0], (stage === 5 ? 1.25 : 0.95) * size * H));
  }
}
