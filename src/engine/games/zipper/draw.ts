import { BlendMode, type SkCanvas, Skia, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, SMOOTH } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { put } from '../../shared/atlas/batch';
import type { Drawn, Part, ZipArt } from './art';
import type { Zip } from './places';
import { CLOTHS, EYES, METAL_OF, PART_DETAIL, QUILT, SLEEPER, SLEEPERS, sleeperAt, TOOTH } from './sheet';
import { FOLDS, gapAt, hasTwins, openOf, SHARES, SPLIT, strapY, type Zips } from './sim';
import { RUSTY } from './twists';

/** Rows of the mesh: above the zip, its open folds, the shut teeth, and below it. */
const SHUT = 9;
/** Above the upper one of two sliders. */
const UPPER = 4;
const ROWS = FOLDS + SHUT + UPPER + 2;
const COLUMNS = 3;
/** Two triangles between each four corners. */
const order = (columns: number) =>
  Array.from({ length: (ROWS - 1) * (columns - 1) }, (_, n) => {
    const at = Math.floor(n / (columns - 1)) * columns + (n % (columns - 1));
    return [at, at + 1, at + columns, at + 1, at + columns, at + columns + 1];
  }).flat();
const CLOTH_ORDER = order(COLUMNS);
const LIP_ORDER = order(2);

type Edge = { y: number; gap: number; aside: number };

/** Where the two edges of a cloth run. */
function edgesOf(zips: Zips, n: number): Edge[] {
  'worklet';
  const { place, layers, tug, split } = zips;
  const { top, bottom } = place.zips[n];
  const { at, gaps, head } = layers[n];
  const start = n ? head : top;
  const rows: Edge[] = [{ y: Math.min(top - 1, -10), gap: 0, aside: 0 }];
  for (let k = 0; k < UPPER; k++) rows.push({ y: lerp(top, start, k / UPPER), gap: 0, aside: 0 });
  for (let k = 0; k < FOLDS; k++) rows.push({ y: lerp(start, at, SHARES[k]), gap: gaps[k].at, aside: 0 });
  for (let k = 1; k <= SHUT; k++) rows.push({ y: lerp(at, bottom, k / SHUT), gap: 0, aside: 0 });
  rows.push({ y: Math.max(bottom + 1, place.height + 10), gap: 0, aside: 0 });
  const breath = zips.sleeps > 0 && n === 0 && !zips.still ? 3 * Math.sin(1.5 * zips.sleeps) : 0;
  for (const row of rows) {
    if (n === 0) row.gap = Math.max(row.gap, SPLIT * split.at);
    if (tug.on === n) row.aside = tug.at * Math.exp(-(((row.y - tug.y) / 95) ** 2));
    row.aside += breath * Math.exp(-(((row.y - 0.55 * place.height) / 130) ** 2));
  }
  return rows;
}

const shade = (light: number) => {
  'worklet';
  return Float32Array.of(light, light, light, 1);
};

/** One half of a cloth: it slides outwards with its edge, and takes its threads along. */
function clothMesh(edges: Edge[], { reach }: Zip, middle: number, side: -1 | 1, tug: number) {
  'worklet';
  const corners: SkPoint[] = [];
  const threads: SkPoint[] = [];
  const shades: Float32Array[] = [];
  for (const { y, gap, aside } of edges) {
    // an open side follows the hand alone, shut teeth pull both
    const open = clamp(gap / 24, 0, 1);
    const drawn = aside * (tug === side ? 1 : 1 - open);
    const out = gap + side * drawn;
    for (const far of [0, Math.min(30, Math.max(1, reach - out - 1)), Math.max(2, reach - out)]) {
      corners.push({ x: middle + side * (out + far), y });
      threads.push({ x: far, y: y + 400 + 0.12 * gap });
      const edge = far === 0 ? 1 : 0;
      shades.push(shade(clamp(side < 0 ? 0.98 - 0.24 * edge * open : 0.9 + 0.1 * edge * open, 0, 1)));
    }
  }
  return Skia.MakeVertices(VertexMode.Triangles, corners, threads, shades, CLOTH_ORDER);
}

/** The lining inside an edge, and the shadow that falls from it: longer on the side of the light. */
function lipMesh(edges: Edge[], { size }: Zip, middle: number, side: -1 | 1, tug: number, first: boolean) {
  'worklet';
  const corners: SkPoint[] = [];
  const stops: SkPoint[] = [];
  for (const { y, gap, aside } of edges) {
    const open = clamp(gap / 24, 0, 1);
    const out = gap + side * aside * (tug === side ? 1 : 1 - open);
    // where the edges meet, a lining ends in the middle
    const wide = Math.min(size * (side < 0 ? 0.9 : 0.72), first ? 999 : 1.7 * gap + 3);
    corners.push({ x: middle + side * (out + 2), y }, { x: middle + side * (out - wide), y });
    stops.push({ x: 0, y: 0 }, { x: 1, y: 0 });
  }
  return Skia.MakeVertices(VertexMode.Triangles, corners, stops, undefined, LIP_ORDER);
}

/** From inside it is the other way round: the linen comes first, and the jacket last. */
const clothOf = ({ twist }: Zips, n: number) => {
  'worklet';
  return twist === 'inside' ? CLOTHS.length - 1 - n : n;
};

/** Teeth stand square on their edge, those of one side between those of the other. */
function putTeeth(zips: Zips, n: number, edges: Edge[], tug: number, { teeth, rust }: Drawn, { source, midX, midY }: Part) {
  'worklet';
  const { place, twist } = zips;
  const { middle, height } = place;
  const { top, last, pitch, size, from, to } = place.zips[n];
  for (const { places, sprites } of [teeth, rust]) {
    places.length = 0;
    sprites.length = 0;
  }
  const scale = (0.4 * size) / (TOOTH * PART_DETAIL);
  const end = n === 0 && twist === 'halves' ? place.hem - 12 : last;
  let row = 1;
  for (let y = top + pitch; y < end; y += pitch / 2) {
    if (y < -20 || y > height + 20) continue;
    const side = Math.round((y - top) / (pitch / 2)) % 2 ? -1 : 1;
    while (row < edges.length - 2 && edges[row + 1].y < y) row++;
    const [a, b] = [edges[row], edges[row + 1]];
    const t = clamp((y - a.y) / Math.max(0.1, b.y - a.y), 0, 1);
    const gap = lerp(a.gap, b.gap, t);
    const open = clamp(gap / 24, 0, 1);
    const aside = lerp(a.aside, b.aside, t) * (tug === side ? 1 : 1 - open);
    const slope = (b.gap - a.gap) / Math.max(4, b.y - a.y) + (side * (b.aside - a.aside)) / Math.max(4, b.y - a.y);
    const dull = n === 0 && zips.rust[Math.floor(((y - from) / (to - from)) * zips.rust.length)] > RUSTY;
    put(dull ? rust : teeth, source, scale, -side * Math.atan(slope), midX, midY, middle + side * (gap + 0.05 * size) + aside, y);
  }
}

function redraw(zips: Zips, n: number, art: ZipArt) {
  'worklet';
  const { place, tug, layers } = zips;
  const zip = place.zips[n];
  const drawn = art.drawn[n];
  const version = layers[n].version + (zips.sleeps > 0 && n === 0 ? zips.sleeps : 0);
  if (drawn.of === layers[n] && drawn.version === version) return;
  drawn.of = layers[n];
  for (const mesh of [drawn.left, drawn.right, drawn.leftLip, drawn.rightLip]) mesh?.dispose();
  drawn.version = version;
  const edges = edgesOf(zips, n);
  const side = tug.on === n ? tug.side : 0;
  drawn.left = clothMesh(edges, zip, place.middle, -1, side);
  drawn.right = clothMesh(edges, zip, place.middle, 1, side);
  drawn.leftLip = lipMesh(edges, zip, place.middle, -1, side, n === 0);
  drawn.rightLip = lipMesh(edges, zip, place.middle, 1, side, n === 0);
  putTeeth(zips, n, edges, side, drawn, art.parts[METAL_OF[clothOf(zips, n)]].tooth);
}

function drawPart(
  canvas: SkCanvas,
  { metal, over }: ZipArt,
  { source, midX, midY }: Part,
  x: number,
  y: number,
  wide: number,
  tall: number,
  turn: number,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  canvas.scale(wide / PART_DETAIL, tall / PART_DETAIL);
  canvas.drawImageRectOptions(
    metal,
    source,
    { x: -midX, y: -midY, width: source.width, height: source.height },
    SMOOTH.filter,
    SMOOTH.mipmap,
    over,
  );
  canvas.restore();
}

/** `upper` is the second slider of a zip that has two: it stands on its head. */
function drawSlider(canvas: SkCanvas, zips: Zips, n: number, art: ZipArt, upper = false) {
  'worklet';
  const { place, layers, caught, tug, split, twist } = zips;
  const { size } = place.zips[n];
  const { flips, tab, head } = layers[n];
  // two that meet stand head to head
  const lacks = hasTwins(twist, n) ? Math.max(0, 0.78 * size - (layers[n].at - head)) / 2 : 0;
  const at = upper ? head - lacks : layers[n].at + lacks;
  const { body, tab: pull } = art.parts[METAL_OF[clothOf(zips, n)]];
  // it hangs on the right half of a jacket whose pin is out
  const x = place.middle + (tug.on === n ? tug.at * Math.exp(-(((at - tug.y) / 95) ** 2)) : 0) + (n ? 0 : SPLIT * split.at);
  const strain = caught?.on === n ? caught.strain : 0;
  if (caught?.on === n) {
    art.over.setAlphaf(0.55 + 0.45 * Math.abs(strain));
    drawStamp(canvas, art.crease, x + 0.2 * size, at, 1, art.over);
    drawStamp(canvas, art.crease, x - 0.2 * size, at, -1, art.over);
    art.over.setAlphaf(1);
  }
  drawPart(canvas, art, body, x, at, size, upper ? -size : size, 5 * strain);
  // pulled up, the tab turns over its bridge
  const way = upper ? -1 : Math.cos(Math.PI * flips);
  drawPart(
    canvas,
    art,
    pull,
    x,
    at + (upper ? -0.06 : 0.06) * size,
    size,
    size * (Math.abs(way) < 0.12 ? 0.12 : way),
    -58 * tab.at * Math.sign(way) + 7 * strain,
  );
}

/** The left half ends in a pin, the right one in the box for it. */
function drawHem(canvas: SkCanvas, { place, split, twist }: Zips, art: ZipArt) {
  'worklet';
  if (twist !== 'halves') return;
  const { middle, hem } = place;
  const { tooth } = art.parts[0];
  const out = SPLIT * split.at;
  drawPart(canvas, art, tooth, middle - out - 3, hem - 4 + 12 * (1 - split.at), 22, 150, 0);
  drawPart(canvas, art, tooth, middle + out + 3, hem + 22, 62, 170, 0);
}

/** Pockets go with their cloth. */
function drawPockets(canvas: SkCanvas, zips: Zips, art: ZipArt) {
  'worklet';
  const { place, tug } = zips;
  const { middle, height, width } = place;
  const y = 0.4 * height;
  const scale = Math.min(1.06, width / 400);
  const pull = tug.on === 0 ? tug.at * Math.exp(-(((y - tug.y) / 95) ** 2)) : 0;
  for (const side of [-1, 1]) {
    const [gap, below] = [gapAt(zips, 0, y), gapAt(zips, 0, y + 90)];
    const x = middle + side * (gap + 0.27 * width) + (gap && tug.side !== side ? 0 : pull);
    if (x < -70 || x > width + 70) continue;
    canvas.save();
    canvas.translate(x, y);
    canvas.skew((side * (below - gap)) / 90, 0);
    canvas.scale(scale, scale);
    drawStill(canvas, art.pocket, art.over);
    canvas.restore();
  }
}

/** How dark it is: at night, or inside, where each open zip lets in more light. */
function darkness(zips: Zips) {
  'worklet';
  const { sleeps, dusk, twist, layers, place } = zips;
  if (twist !== 'inside') return Math.max(smoothstep(0.2, 2.4, sleeps), dusk);
  const open = layers.reduce((sum, { at, head }, n) => sum + (at - head) / (place.zips[n].to - place.zips[n].from), 0);
  return Math.max(dusk, 1 - open / layers.length);
}

/** Once all is shut again, somebody breathes beneath the jacket, and a small lamp shines between its teeth. */
function drawNight(canvas: SkCanvas, zips: Zips, art: ZipArt) {
  'worklet';
  const { place, sleeps, still, twist, layers } = zips;
  const { middle, height } = place;
  const dark = darkness(zips);
  if (dark <= 0) return;
  const breath = still ? 0.5 : 0.5 + 0.5 * Math.sin(1.5 * sleeps);
  const inside = twist === 'inside';
  const next = Math.min(openOf(zips), layers.length - 1);
  const belly = inside ? layers[next].at + 120 : 0.66 * height;
  const high = dark * (inside ? 0.5 : 0.55 + 0.45 * breath) * (inside || sleeps ? 1 : 0);
  if (sleeps) {
    drawSoft(canvas, middle + 52, belly + 66, 150, 0.7 * high, art.dark);
    drawSoft(canvas, middle - 34, belly - 44, 150, 0.34 * high, art.light);
  }
  art.over.setAlphaf(dark);
  drawStill(canvas, art.night, art.over);
  art.over.setAlphaf(1);
  // the light finds its way through the teeth
  canvas.save();
  canvas.translate(middle, belly);
  canvas.scale(0.11, 1);
  drawSoft(canvas, 0, 0, 210, 0.95 * high, art.lamp);
  canvas.restore();
  drawSoft(canvas, middle, belly, 150, 0.3 * high, art.lamp);
}

function drawCell(canvas: SkCanvas, art: ZipArt, n: number, y: number) {
  'worklet';
  const { width, height, detail } = SLEEPER;
  const { x: left, y: top } = sleeperAt(n);
  canvas.drawImageRectOptions(
    art.sleepers,
    { x: left, y: top, width: Math.floor(width * detail), height: Math.floor(height * detail) },
    { x: -width / 2, y: y - height / 2, width, height },
    SMOOTH.filter,
    SMOOTH.mipmap,
    art.over,
  );
}

/** By their place on the lining of the jacket, or on the quilt of whoever took the biscuits. */
const CRUMBS = Array.from({ length: 14 }, (_, n) => ({
  side: n % 2 ? 1 : -1,
  aside: hash01(n + 0.2),
  down: (n + hash01(n + 0.7)) / 14,
  r: 2 + 2.6 * hash01(n + 0.4) ** 2,
}));

function drawCrumb(canvas: SkCanvas, { crumbs }: ZipArt, n: number, x: number, y: number) {
  'worklet';
  const { r } = CRUMBS[n];
  canvas.drawCircle(x + 0.35 * r, y + 0.5 * r, r, crumbs.shade);
  canvas.drawCircle(x, y, r, crumbs.crust);
  canvas.drawCircle(x - 0.25 * r, y - 0.3 * r, 0.6 * r, crumbs.light);
}

function drawCrumbs(canvas: SkCanvas, zips: Zips, art: ZipArt) {
  'worklet';
  if (!zips.crumbs) return;
  const { from, to } = zips.place.zips[0];
  for (let n = 0; n < CRUMBS.length; n++) {
    const { side, aside, down } = CRUMBS[n];
    const y = lerp(from, to, 0.2 * down);
    const gap = gapAt(zips, 0, y);
    if (gap > 14) drawCrumb(canvas, art, n, zips.place.middle + side * (gap - 7 - 10 * aside), y);
  }
}

/** Their shut eyes are pale. */
const DARK_FACED: readonly string[] = ['sheep'];

function drawSleeper(canvas: SkCanvas, { place, sleeper, awake, seconds, still, twist, crumbs, wakes }: Zips, art: ZipArt) {
  'worklet';
  const { middle, bed } = place;
  drawStill(canvas, twist === 'inside' ? art.morning : art.bed, art.over);
  const breath = still ? 0 : Math.sin(1.7 * seconds);
  const who = sleeper % SLEEPERS.length;
  // whoever wakes up sits up, and stretches
  const up = smoothstep(1.4, 2.4, wakes) * 12 + (still ? 0 : 5 * Math.sin(Math.PI * smoothstep(1.6, 2.6, wakes)));
  drawSoft(canvas, middle + 8, bed.y + 66 * bed.scale, 70 * bed.scale, 0.5, art.dark);
  canvas.save();
  canvas.translate(middle, bed.y + 60 * bed.scale);
  canvas.scale(bed.scale, bed.scale);
  canvas.save();
  canvas.scale(1 - 0.006 * breath, 1 + 0.012 * breath);
  canvas.translate(0, -88 - up);
  drawCell(canvas, art, who, 0);
  const { y, apart } = EYES[SLEEPERS[who]];
  const { open, glint, shut, pale } = art.eyes;
  const night = DARK_FACED.includes(SLEEPERS[who]);
  for (const side of [-1, 1]) {
    const x = (side * apart) / 2;
    // with crumbs in the bed, somebody only pretends
    const peeps = crumbs && side > 0 && seconds % 5 > 4.2;
    if (awake < 0.5 && !peeps) canvas.drawArc({ x: x - 5, y: y - 5, width: 10, height: 8 }, 15, 150, false, night ? pale : shut);
    else {
      if (night) canvas.drawLine(x, y, x, y + 0.1, art.eyes.white);
      canvas.drawLine(x, y, x, y + 0.1, open);
      canvas.drawLine(x - 1.4, y - 1.4, x - 1.4, y - 1.3, glint);
    }
  }
  canvas.restore();
  // as broad as the bed, and tucked in at its foot
  canvas.scale(1.16, 1.22 + 0.02 * breath);
  drawCell(canvas, art, SLEEPERS.length, QUILT);
  for (let n = 0; crumbs && n < CRUMBS.length; n += 2) drawCrumb(canvas, art, n, 90 * (CRUMBS[n].aside - 0.5), 20 * CRUMBS[n].down - 12);
  canvas.restore();
}

function drawStrap(canvas: SkCanvas, zips: Zips, art: ZipArt) {
  'worklet';
  const { strap, place } = zips;
  if (!strap) return;
  const y = strapY(zips);
  const at = clamp(strap.at, -0.05, 1.1);
  const fixed = place.middle + 74 + gapAt(zips, 1, y);
  const shake = 3 * strap.shake * Math.sin(50 * strap.shake);
  canvas.save();
  canvas.translate(fixed + 5 * strap.strain, y + shake);
  canvas.rotate(-78 * at - 2 * strap.strain, 0, 0);
  canvas.scale(1.2 + 0.1 * strap.strain, 1.2);
  drawStill(canvas, art.strap, art.over);
  canvas.restore();
}

export function drawZips(canvas: SkCanvas, zips: Zips, _area: unknown, art: ZipArt) {
  'worklet';
  const { layers, twist } = zips;
  const open = openOf(zips);
  art.over.setAlphaf(1);
  if (open === layers.length) drawSleeper(canvas, zips, art);
  // the collar is never shut, so the second cloth is always seen
  for (let n = clamp(open, 1, layers.length - 1); n >= 0; n--) {
    redraw(zips, n, art);
    const { left, right, leftLip, rightLip, teeth, rust } = art.drawn[n];
    if (!left || !right || !leftLip || !rightLip) continue;
    const cloth = clothOf(zips, n);
    canvas.drawVertices(rightLip, BlendMode.SrcOver, art.lips[cloth].right);
    canvas.drawVertices(leftLip, BlendMode.SrcOver, art.lips[cloth].left);
    canvas.drawVertices(left, BlendMode.Modulate, art.cloths[cloth].paint);
    canvas.drawVertices(right, BlendMode.Modulate, art.cloths[cloth].paint);
    canvas.drawAtlas(art.metal, teeth.sprites, teeth.places, art.over, undefined, undefined, SMOOTH);
    if (rust.places.length) canvas.drawAtlas(art.metal, rust.sprites, rust.places, art.rust, undefined, undefined, SMOOTH);
    if (n === 0 && twist !== 'inside') drawPockets(canvas, zips, art);
    if (n === 0) {
      drawHem(canvas, zips, art);
      drawCrumbs(canvas, zips, art);
    }
    if (hasTwins(twist, n)) drawSlider(canvas, zips, n, art, true);
    drawSlider(canvas, zips, n, art);
    if (n === 1) drawStrap(canvas, zips, art);
  }
  drawNight(canvas, zips, art);
  drawStill(canvas, art.evening, art.over);
}
