import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { drawDots } from '@/kit/canvas/dots';
import { drawSprites, putSprite } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, SMOOTH } from '@/kit/canvas/still';
import { intoWindow, PANE } from '@/kit/canvas/windowLight';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { FLAKE, type GlobeArt } from './art';
import { type Heap, SIZE, WHOLE } from './balls';
import { hopOf, shapeOf } from './folk';
import type { Globe } from './globe';
import { FOLK, type Folk, HOUSE, KEY_AT, LEAN, SHAPES_OF_FOLK, seen, THING, THINGS, type Thing } from './looks';
import { OUTSIDE, smokeOf } from './sim';
import { FLAKES } from './snow';
import { bentView } from './views';
import type { Standing } from './village';

/** Thin snow lies deeper on a roof than thick snow, so that it never hangs in the air. */
const SETTLES = 6;
/** A lying flake melts into the snow. */
const MELTS = 3;
/** How far behind the middle each depth of flakes begins. */
const DEPTHS = [62, 12, -40];
/** What is new rises out of the snow in so many seconds. */
const RISES = 4;

/** Flakes outside pass the window: one sees their shadows in its light, and not between the panes. */
function drawOutside(canvas: SkCanvas, { outside, gust, time, still }: Globe, { shadows, pane }: GlobeArt) {
  'worklet';
  if (outside < 0) return;
  const there = smoothstep(0, 5, outside) * smoothstep(OUTSIDE, OUTSIDE - 8, outside);
  const [wide, high] = [PANE.right + PANE.width, PANE.below + PANE.height];
  canvas.save();
  intoWindow(canvas, pane);
  for (let i = 0; i < 46; i++) {
    const near = 0.35 + 0.65 * hash01(i + 5);
    const fallen = (still ? 5 : 17) * near * time + 900 * hash01(i) - 60 * gust * Math.sin(2.2 * gust + i);
    const x =
      (((hash01(i + 31) * wide + 9 * Math.sin(0.6 * time + i) + 70 * gust * Math.sin(1.3 * i + 3 * gust) + 5 * time * near) % wide) +
        wide) %
      wide;
    const y = (((fallen % (high + 20)) + high + 20) % (high + 20)) - 10;
    const [across, down] = [x % PANE.right, y < 0 ? 0 : y % PANE.below];
    const seenThere =
      smoothstep(0, 9, across) *
      smoothstep(PANE.width, PANE.width - 9, across) *
      smoothstep(0, 9, down) *
      smoothstep(PANE.height, PANE.height - 9, down);
    if (seenThere > 0) putSprite(shadows, 0, x, y, 0.18 + 0.34 * near * near, there * seenThere);
  }
  drawSprites(canvas, shadows);
  canvas.restore();
}

function drawHouse(canvas: SkCanvas, globe: Globe, index: number, art: GlobeArt) {
  'worklet';
  const { turns } = HOUSE;
  const { views, inks, roofs } = art;
  const { at, lights } = globe.village.houses[index];
  const cover = globe.cover * (1 - (globe.roofs[index] ?? 0));
  // Somebody stands at the window.
  const lit = (globe.awake[index] ?? 0) > 0 ? lights | 3 : lights;
  const step = (2 * Math.PI) / turns;
  const view = (((globe.turn / step + at.turn) % turns) + turns) % turns;
  const first = Math.floor(view + 1e-4) % turns;
  const between = Math.max(0, view - Math.floor(view + 1e-4));
  const next = smoothstep(0.25, 0.75, between);
  const shapes = next < 1 ? [bentView(views, first, between * step)] : [];
  if (next > 0) shapes.push(bentView(views, (first + 1) % turns, (between - 1) * step));
  for (let layer = 0; layer < 3; layer++) {
    const paint = layer === 0 ? inks[at.ink] : layer === 1 ? roofs : art.lights[lit];
    const strength = layer === 1 ? smoothstep(0.04, 0.7, cover) : 1;
    if ((layer === 2 && !lit) || strength === 0) continue;
    canvas.save();
    if (layer === 1) canvas.translate(0, SETTLES * (1 - cover));
    for (let i = 0; i < shapes.length; i++) {
      // Light is added, so one of the two has to give way to the other.
      paint.setAlphaf(strength * (next > 0 && i === shapes.length - 1 ? next : layer === 2 && shapes.length === 2 ? 1 - next : 1));
      canvas.drawVertices(shapes[i], BlendMode.Dst, paint);
    }
    canvas.restore();
  }
  for (const shape of shapes) shape.dispose();
}

function drawThing(canvas: SkCanvas, thing: Thing, cover: number, art: GlobeArt) {
  'worklet';
  const { x, y, width, height, detail } = THING;
  const kind = THINGS.indexOf(thing);
  for (let row = 0; row < 2; row++) {
    const alpha = row ? smoothstep(0.04, 0.7, cover) : 1;
    if (alpha === 0) continue;
    const place = { x, y: row ? y + 0.4 * SETTLES * (1 - cover) : y, width, height };
    const from = { x: kind * width * detail, y: row * height * detail, width: width * detail, height: height * detail };
    art.tinted.setAlphaf(alpha);
    canvas.drawImageRectOptions(art.pictures.things, from, place, SMOOTH.filter, SMOOTH.mipmap, art.tinted);
  }
}

/** Somebody with a front, turned to the viewer by so much: two of the twelve views, one fading into the other. */
function drawFolk(canvas: SkCanvas, folk: Folk, turn: number, art: GlobeArt) {
  'worklet';
  const { x, y, width, height, detail, turns } = FOLK;
  const view = (((turn / (2 * Math.PI)) * turns) % turns) + turns;
  const first = Math.floor(view);
  const next = smoothstep(0.35, 0.65, view - first);
  const place = { x, y, width, height };
  const row = SHAPES_OF_FOLK.indexOf(folk) * height * detail;
  for (let i = 0; i < 2; i++) {
    if (i ? next === 0 : next === 1) continue;
    const from = { x: ((first + i) % turns) * width * detail, y: row, width: width * detail, height: height * detail };
    art.tinted.setAlphaf(i ? next : 1);
    canvas.drawImageRectOptions(art.pictures.folk, from, place, SMOOTH.filter, SMOOTH.mipmap, art.tinted);
  }
}

const SHADES = { fir: 1.35, 'small fir': 0.84, well: 0.84, lantern: 0.3, post: 0.3, bird: 0.3, snowman: 0.62, sledge: 0.62 } as const;

/** Shadows, prints and warm light on the snow. */
function drawGround(canvas: SkCanvas, { village, cover, prints, walkers, awake, heaps }: Globe, art: GlobeArt, cos: number, sin: number) {
  'worklet';
  const { marks, glows, own } = art;
  const { houses, things } = village;
  const deep = 0.9 * smoothstep(0.1, 0.7, cover);
  if (deep > 0) {
    for (let i = 0; i < prints.length; i += 3) {
      const [x, y] = seen(prints[i], 0, prints[i + 1], cos, sin);
      putSprite(marks, 1, x, y, prints[i + 2], deep);
    }
  }
  for (const { at } of houses) {
    const [x, y] = seen(at.x, 0, at.z, cos, sin);
    putSprite(marks, 0, x + 12 * at.size, y - 1, 2.1 * at.size, 0.75);
  }
  for (const { thing, x: tx, y: up, z: tz, size } of things) {
    if (up > 0) continue;
    const [x, y] = seen(tx, 0, tz, cos, sin);
    const wide = SHADES[thing];
    putSprite(marks, 0, x + 7 * wide * size, y, wide * size, 0.75);
    if (thing === 'lantern') putSprite(glows, 1, x, y, 1.1 * size, 0.55 * own);
  }
  for (const heap of heaps) {
    if (heap.balls === 1 && heap.since < 0) continue;
    const [x, y] = seen(heap.x, 0, heap.z, cos, sin);
    putSprite(marks, 0, x + 5, y, 0.62 * SIZE, 0.75);
  }
  for (const walker of walkers) {
    const [x, y] = seen(walker.x, 0, walker.z, cos, sin);
    putSprite(marks, 0, x + 3, y, 0.4, 0.75);
    if (walker.who === 'walker') putSprite(glows, 1, x, y, 0.62, 0.6 * own);
  }
  for (let i = 0; i < houses.length; i++) {
    const { at, lights } = houses[i];
    if (!(lights & 1) && !((awake[i] ?? 0) > 0)) continue;
    // in front of the door
    const turned = (at.turn * Math.PI) / 12;
    const out = 46 * at.size;
    const [x, y] = seen(at.x + out * Math.sin(turned), 0, at.z - out * Math.cos(turned), cos, sin);
    putSprite(glows, 1, x, y, 0.95 * at.size, 0.6 * own);
  }
  drawSprites(canvas, marks);
  drawSprites(canvas, glows);
}

/** Three hundred of them in each frame: so this is `seen` once more, and no flake has an opacity. */
function putFlakes({ flakes, lying }: Globe, { flakes: depths, flake, spots, sizes }: GlobeArt, cos: number, sin: number) {
  'worklet';
  for (const { places, sprites } of depths) places.length = sprites.length = 0;
  for (let i = 0; i < FLAKES; i++) {
    const lies = lying[i];
    if (lies > MELTS) continue;
    const at = 6 * i;
    const behind = flakes[at] * sin + flakes[at + 2] * cos;
    const x = flakes[at] * cos - flakes[at + 2] * sin;
    const y = -0.96 * flakes[at + 1] - LEAN * behind - 1;
    const { places, sprites } = depths[behind > DEPTHS[0] ? 0 : behind > DEPTHS[1] ? 1 : behind > DEPTHS[2] ? 2 : 3];
    const size = sizes[i] * (1 - behind / 900) * (lies < 0 ? 1 : Math.sqrt(1 - lies / MELTS));
    const spot = spots[i];
    spot.set(size, 0, x - size * FLAKE, y - size * FLAKE);
    places.push(spot);
    sprites.push(flake);
  }
}

/** Birds fly up with the snow, or when somebody knocks, and come back. */
function placeOf(globe: Globe, { thing, x, y, z }: Standing, n: number) {
  'worklet';
  if (thing !== 'bird') return [x, y, z] as const;
  const away = Math.max(1 - smoothstep(0.1, 0.75, globe.cover), smoothstep(0.05, 0.6, globe.startled));
  if (away === 0) return [x, y, z] as const;
  const round = 0.8 * globe.time + 2.1 * n;
  return [
    lerp(x, 74 * Math.cos(round), away),
    y + (52 + 10 * Math.sin(2.3 * globe.time + n)) * away,
    lerp(z, 74 * Math.sin(round), away),
  ] as const;
}

type Stands = { behind: number; x: number; y: number; what: 'house' | 'thing' | 'walker' | 'heap'; at: number };

/** Balls as large as those of the snowman, and as high; each is pressed a little where it comes down. */
function drawHeap(canvas: SkCanvas, { balls, turn: own, since }: Heap, turn: number, art: GlobeArt) {
  'worklet';
  const there = since < 0 ? balls - 1 : balls;
  const press = since < 0 || since > 0.5 ? 0 : 0.16 * Math.sin(18 * since) * Math.exp(-7 * since);
  canvas.scale(SIZE * (1 + press), SIZE * (1 - press));
  if (there === WHOLE) return drawFolk(canvas, 'snowman', turn + own, art);
  art.tinted.setAlphaf(1);
  for (let i = 0; i < there; i++) drawStamp(canvas, art.ball, 0, i ? -28 : -10.4, i ? 1 : 1.36, art.tinted);
}

function drawStanding(canvas: SkCanvas, globe: Globe, { x, y, what, at }: Stands, art: GlobeArt) {
  'worklet';
  const { village, since, turn, thief, still, cover } = globe;
  const { glows, own } = art;
  if (what === 'heap') {
    canvas.save();
    canvas.translate(x, y);
    drawHeap(canvas, globe.heaps[at], turn, art);
    canvas.restore();
    return;
  }
  const size = what === 'house' ? village.houses[at].at.size : what === 'thing' ? village.things[at].size : 1;
  const newest = what === 'house' ? village.houses.length - 1 : what === 'thing' ? village.things.length - 1 : -1;
  const rising = !still && since < RISES && at === newest && globe.newest === what;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  if (rising) {
    canvas.clipRect({ x: -80, y: -200, width: 160, height: 206 }, ClipOp.Intersect, true);
    const high = what === 'house' ? 104 : 100;
    canvas.translate(0, high * (1 - smoothstep(0, RISES, since)));
  }
  if (what === 'house') drawHouse(canvas, globe, at, art);
  else if (what === 'thing') {
    const { thing, turn: own } = village.things[at];
    if (thing === 'snowman') drawFolk(canvas, thief ? 'robbed' : thing, turn + own, art);
    else if (thing === 'sledge') drawFolk(canvas, thing, turn + own, art);
    else drawThing(canvas, thing, cover * (1 - (globe.bare[at] ?? 0)), art);
  } else {
    const walker = globe.walkers[at];
    canvas.translate(0, -hopOf(walker));
    drawFolk(canvas, shapeOf(walker, thief, cover < 0.7), turn + walker.heading, art);
  }
  canvas.restore();
  // Its light, which whatever stands in front of it hides.
  if (what === 'thing') {
    if (village.things[at].thing !== 'lantern') return;
    putSprite(glows, 0, x, y - 50 * size, 0.75 * size, 0.8 * own);
  } else if (what === 'house') {
    if (!village.houses[at].lights && !((globe.awake[at] ?? 0) > 0)) return;
    putSprite(glows, 0, x, y - 24 * size, 1.1 * size, 0.28 * own);
  } else if (globe.walkers[at].who === 'walker') putSprite(glows, 0, x, y - 12, 0.5, 0.3 + 0.5 * own);
  else return;
  drawSprites(canvas, glows);
}

/** From the back to the front, with the snow between them. */
function drawVillage(canvas: SkCanvas, globe: Globe, art: GlobeArt, cos: number, sin: number) {
  'worklet';
  const { village, walkers, heaps } = globe;
  const order: Stands[] = [];
  const stand = (what: Stands['what'], at: number, px: number, up: number, pz: number) => {
    const [x, y, behind] = seen(px, up, pz, cos, sin);
    order.push({ behind: up > 0 ? behind - 30 : behind, x, y, what, at });
  };
  for (let i = 0; i < village.houses.length; i++) stand('house', i, village.houses[i].at.x, 0, village.houses[i].at.z);
  for (let i = 0; i < village.things.length; i++) {
    const [x, y, z] = placeOf(globe, village.things[i], i);
    stand('thing', i, x, y, z);
  }
  for (let i = 0; i < walkers.length; i++) stand('walker', i, walkers[i].x, 0, walkers[i].z);
  for (let i = 0; i < heaps.length; i++) stand('heap', i, heaps[i].x, 0, heaps[i].z);
  order.sort((a, b) => b.behind - a.behind);
  let depth = 0;
  for (const one of order) {
    while (depth < 3 && one.behind < DEPTHS[depth]) drawDots(canvas, art.flakes[depth++]);
    drawStanding(canvas, globe, one, art);
  }
  while (depth < 4) drawDots(canvas, art.flakes[depth++]);
}

function drawSmoke(canvas: SkCanvas, globe: Globe, { marks }: GlobeArt, cos: number, sin: number) {
  'worklet';
  const strength = smokeOf(globe);
  if (strength === 0) return;
  const { time } = globe;
  for (const { at, smokes } of globe.village.houses) {
    if (!smokes) continue;
    const turned = (at.turn * Math.PI) / 12;
    const [c, s] = [Math.cos(turned) * at.size, Math.sin(turned) * at.size];
    for (let n = 0; n < 5; n++) {
      const t = (0.11 * time + n / 5) % 1;
      const [x, y] = seen(at.x + 17 * c - 8 * s, 104 * at.size + 46 * t, at.z + 17 * s + 8 * c, cos, sin);
      const there = 0.75 * strength * smoothstep(0, 0.15, t) * (1 - t);
      putSprite(marks, 2, x + 7 * Math.sin(3 * t + 0.4 * time) * t, y, (0.12 + 0.4 * t) * at.size, there);
    }
  }
  drawSprites(canvas, marks);
}

export function drawGlobe(canvas: SkCanvas, globe: Globe, _area: unknown, art: GlobeArt) {
  'worklet';
  const { turn, tilt, key, place } = globe;
  const { tinted, plain } = art;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const { image, whole, place: all } = tilt === 0 ? art.behind : art.wall;
  canvas.drawImageRectOptions(image, whole, all, FilterMode.Linear, MipmapMode.None, art.ground);
  drawOutside(canvas, globe, art);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  tinted.setAlphaf(1);
  drawStill(canvas, art.table, tinted);
  // It rocks on the rim of its foot.
  canvas.rotate((tilt * 180) / Math.PI, tilt > 0 ? 150 : -150, 140);
  if (tilt !== 0) drawStill(canvas, art.air, plain);
  drawStill(canvas, art.base, tinted);
  drawGround(canvas, globe, art, cos, sin);
  putFlakes(globe, art, cos, sin);
  drawVillage(canvas, globe, art, cos, sin);
  drawSmoke(canvas, globe, art, cos, sin);
  tinted.setAlphaf(1);
  drawStill(canvas, art.glass, tinted);
  canvas.translate(0, KEY_AT);
  canvas.rotate((key * 180) / Math.PI, 0, 0);
  drawStill(canvas, art.key, tinted);
  canvas.restore();
}
