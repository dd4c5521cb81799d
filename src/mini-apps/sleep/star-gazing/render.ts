import { BlendMode, type SkCanvas, type SkFont, type SkHostRect, Skia, type SkRSXform, type SkTextBlob } from '@shopify/react-native-skia';
import { across, line, newPaint, shape, tint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import type { PlayArea } from '@/kit/frame/area';
import { type Dust, drawDust, makeBackground, newDust } from './background';
import { CONSTELLATIONS } from './constellations';
import { project, type SkyBasis } from './projection';
import type { ShootingStar, Sky } from './sim';
import { DEGREE, HOUR, LINES, STARS, toVec, type Vec } from './sky';
import { paintStars, SHEET, type Shine } from './sprites';
import { aboveTrees } from './wood';

const BG = makeBackground(420);

type Label = { text: SkTextBlob; width: number };

/** Where the names of the figures stand, in hours and degrees: as near to the middle as their lines and stars leave room. */
const NAME_PLACES: Partial<Record<string, readonly [number, number]>> = {
  uma: [12.4, 51.7],
  umi: [15.76, 69.8],
  cas: [0.99, 54.9],
  dra: [17, 58.9],
  ori: [5.6, -12],
  cma: [6.94, -31.4],
  cmi: [7.55, 2],
  gem: [7.25, 17.1],
  tau: [4.16, 21.8],
  aur: [5.44, 37.8],
  per: [3.4, 39.3],
  peg: [23.89, 12.3],
  leo: [10.57, 15.8],
  vir: [13.18, -2],
  boo: [14.84, 20.7],
  crb: [15.98, 24.3],
  lyr: [18.81, 31],
  cyg: [20.27, 32],
  aql: [19.71, -0.1],
  sco: [16.3, -39.9],
  sgr: [18.65, -36.5],
  cru: [13.1, -66.8],
};

type FigureName = Label & { con: number; at: Vec };

/** What the stars are drawn with, made once. The lists go to the canvas as they are: nothing is made in a frame. */
export type StarArt = {
  dust: Dust;
  /** Those that are seen in this frame. */
  lights: Dots;
  /** Of all, first the nameless ones and then those with a name: the cell on the sheet, half its side, the radius of the star in there. */
  sprites: SkHostRect[];
  places: SkRSXform[];
  halves: number[];
  radii: number[];
  /** Where each star with a name stands in this frame, and whether one sees it (2), could go on to it (1) or not (0). */
  xs: number[];
  ys: number[];
  seen: number[];
  figureNames: FigureName[];
  starNames: Label[];
};

const shineOf = (mag: number): Shine => (mag < 0.6 ? 'rays' : mag < 2.2 ? 'halo' : 'point');

/** Small letters need air between them, capitals more. */
function spaced(text: string, font: SkFont, gap: number): Label {
  const glyphs = font.getGlyphIDs(text);
  let width = 0;
  const places = font.getGlyphWidths(glyphs).map((advance) => {
    const place = Skia.RSXform(1, 0, width, 0);
    width += advance + gap;
    return place;
  });
  return { text: Skia.TextBlob.MakeFromRSXformGlyphs(glyphs, places, font), width: width - gap };
}

export function newStarArt(font: SkFont): StarArt {
  const sheet = paintStars();
  const kinds: [Shine, number][] = [
    ...BG.map(({ cls }): [Shine, number] => ['point', cls]),
    ...STARS.map(({ mag, cls }): [Shine, number] => [shineOf(mag), cls]),
  ];
  const zeros = () => STARS.map(() => 0);
  return {
    dust: newDust(BG.length, sheet),
    lights: { image: sheet.image, sprites: [], places: [], paint: newPaint(BlendMode.Plus) },
    sprites: kinds.map(([shine, cls]) => sheet.at(shine, cls)),
    places: kinds.map(() => Skia.RSXform(1, 0, 0, 0)),
    halves: kinds.map(([shine]) => SHEET[shine].cell / 2),
    radii: kinds.map(([shine]) => SHEET[shine].radius),
    xs: zeros(),
    ys: zeros(),
    seen: zeros(),
    figureNames: CONSTELLATIONS.flatMap(({ id, name }, con) => {
      const place = NAME_PLACES[id]; // three lone stars are no figure, so they have none
      return place ? { ...spaced(name.toUpperCase(), font, 2.4), con, at: toVec(place[0] * HOUR, place[1] * DEGREE) } : [];
    }),
    starNames: STARS.map(({ name }) => spaced(name, font, 0.3)),
  };
}

/** Far enough out that a star's shine never pops in. */
const MARGIN = 40;

function onScreen(x: number, y: number, { width, height }: PlayArea) {
  'worklet';
  return x > -MARGIN && x < width + MARGIN && y > -MARGIN && y < height + MARGIN;
}

function show(art: StarArt, i: number, x: number, y: number, radius: number) {
  'worklet';
  const size = radius / art.radii[i];
  const half = size * art.halves[i];
  art.places[i].set(size, 0, x - half, y - half);
  art.lights.places.push(art.places[i]);
  art.lights.sprites.push(art.sprites[i]);
}

/** How far from the middle of the view the screen reaches, in radians: most of the sky is told off by this one number. */
function reachOf({ scale, cx, cy }: SkyBasis, { width, height }: PlayArea) {
  'worklet';
  return 2 * Math.atan(Math.hypot(Math.max(cx, width - cx) + MARGIN, Math.max(cy, height - cy) + MARGIN) / scale / 2);
}

/** Puts the nameless stars where they belong. What twinkles grows smaller instead of greyer, as points of light do. */
function placeBackground(art: StarArt, basis: SkyBasis, area: PlayArea, far: number, t: number, zoom: number) {
  'worklet';
  const { c } = basis;
  const nearest = Math.cos(far);
  const at = [0, 0, 0];
  for (let i = 0; i < BG.length; i++) {
    const { x, y, z, size, phase } = BG[i];
    if (x * c[0] + y * c[1] + z * c[2] < nearest || !project(basis, x, y, z, at) || !onScreen(at[0], at[1], area)) continue;
    const twinkle = 0.55 + 0.45 * Math.sin(t * (0.7 + 0.3 * (i % 5)) + phase);
    show(art, i, at[0], at[1], size * zoom * (0.66 + 0.3 * twinkle));
  }
}

/** In points, before the zoom. */
function radiusOf(mag: number) {
  'worklet';
  return 0.62 * (4.6 - mag);
}

function placeStars(art: StarArt, basis: SkyBasis, area: PlayArea, t: number, zoom: number) {
  'worklet';
  const at = [0, 0, 0];
  for (let i = 0; i < STARS.length; i++) {
    const { x, y, z, mag } = STARS[i];
    const near = project(basis, x, y, z, at);
    const visible = near && onScreen(at[0], at[1], area);
    art.xs[i] = at[0];
    art.ys[i] = at[1];
    art.seen[i] = visible ? 2 : near ? 1 : 0;
    if (!visible) continue;
    const twinkle = 0.82 + 0.18 * Math.sin(t * (1.3 + 0.37 * (i % 7)) + i);
    const faint = Math.min(1, 0.7 + 0.1 * (4.5 - mag));
    show(art, BG.length + i, at[0], at[1], Math.max(0.95, radiusOf(mag)) * zoom * faint * (0.62 + 0.38 * twinkle));
  }
}

const LINE = line([153, 173, 255], 1, 0.22);
const CHOSEN_LINE = line([191, 209, 255], 1.6, 0.62);
const CHOSEN_GLOW = line([102, 128, 255], 4.5, 0.09);
/** A line ends so far from its stars. */
const GAP = 5;

function drawLines(canvas: SkCanvas, { xs, ys, seen }: StarArt, all: boolean, chosen: number) {
  'worklet';
  for (let i = 0; i < LINES.length; i += 3) {
    const [a, b] = [LINES[i], LINES[i + 1]];
    const bright = LINES[i + 2] === chosen;
    if (!(all || bright) || !seen[a] || !seen[b] || seen[a] + seen[b] < 3) continue;
    const [dx, dy] = [xs[b] - xs[a], ys[b] - ys[a]];
    const length = Math.hypot(dx, dy);
    if (length < 12) continue;
    const [gapX, gapY] = [(GAP * dx) / length, (GAP * dy) / length];
    const [x0, y0, x1, y1] = [xs[a] + gapX, ys[a] + gapY, xs[b] - gapX, ys[b] - gapY];
    if (bright) canvas.drawLine(x0, y0, x1, y1, CHOSEN_GLOW);
    canvas.drawLine(x0, y0, x1, y1, bright ? CHOSEN_LINE : LINE);
  }
}

const TEXT = newPaint();
/** Around a name that lies over the lines of its figure. */
const SHADE = line('#05060F', 4, 0.75);
const STAR_NAME = tint([217, 224, 255], 0.42);
const CHOSEN_NAME = tint([255, 242, 217], 0.95);
const FIGURE_NAME = tint([179, 191, 255], 0.3);
const CHOSEN_FIGURE = tint([209, 219, 255], 0.8);

/** The stars that are called by name, the brightest first. */
const NAMED = STARS.map((_, i) => i)
  .filter((i) => STARS[i].mag < 0.9)
  .sort((a, b) => STARS[a].mag - STARS[b].mag);

/** Whether a brighter star's name stands in the way: from far off, the names of the Southern Cross would lie in a heap. */
function crowded({ xs, ys, seen }: StarArt, n: number) {
  'worklet';
  const i = NAMED[n];
  for (let other = 0; other < n; other++) {
    const j = NAMED[other];
    if (seen[j] === 2 && Math.abs(ys[j] - ys[i]) < 15 && Math.abs(xs[j] - xs[i]) < 90) return true;
  }
  return false;
}

function drawNames(canvas: SkCanvas, art: StarArt, basis: SkyBasis, area: PlayArea, sel: number, zoom: number) {
  'worklet';
  for (let n = 0; n < NAMED.length; n++) {
    const i = NAMED[n];
    if (i === sel || art.seen[i] < 2 || crowded(art, n)) continue;
    TEXT.setColor(STAR_NAME);
    TEXT.setAlphaf(STAR_NAME[3] * aboveTrees(art.ys[i], area));
    canvas.drawTextBlob(art.starNames[i].text, art.xs[i] + radiusOf(STARS[i].mag) * zoom + 5, art.ys[i] + 4, TEXT);
  }
  const chosen = sel < 0 ? -1 : STARS[sel].con;
  const at = [0, 0, 0];
  for (const {
    con,
    at: [x, y, z],
    text,
    width,
  } of art.figureNames) {
    if (!project(basis, x, y, z, at) || !onScreen(at[0], at[1], area)) continue;
    const ink = con === chosen ? CHOSEN_FIGURE : FIGURE_NAME;
    TEXT.setColor(ink);
    TEXT.setAlphaf(ink[3] * aboveTrees(at[1], area));
    canvas.drawTextBlob(text, at[0] - width / 2, at[1] + 4, TEXT);
  }
}

const RING = line([255, 235, 191], 1.5);
const OUTER_RING = line([255, 235, 191], 1, 0.18);
const RING_LIGHT = softLight(
  [255, 230, 179],
  [
    [0, [255, 230, 179], 0.3],
    [0.4, [255, 230, 179], 0.1],
    [1, [255, 230, 179], 0],
  ],
);

function drawChoice(canvas: SkCanvas, { xs, ys, seen, starNames }: StarArt, area: PlayArea, sel: number, t: number) {
  'worklet';
  if (sel < 0 || !seen[sel]) return;
  const [x, y] = [xs[sel], ys[sel]];
  const pulse = 0.5 + 0.5 * Math.sin(2.4 * t);
  drawLight(canvas, x, y, 34, 0.6 + 0.4 * pulse, RING_LIGHT);
  RING.setAlphaf(0.5 + 0.4 * pulse);
  canvas.drawCircle(x, y, 13 + 3 * pulse, RING);
  canvas.drawCircle(x, y, 22 + 5 * pulse, OUTER_RING);
  const clear = aboveTrees(y - 14, area);
  SHADE.setAlphaf(0.75 * clear);
  canvas.drawTextBlob(starNames[sel].text, x + 20, y - 14, SHADE);
  TEXT.setColor(CHOSEN_NAME);
  TEXT.setAlphaf(CHOSEN_NAME[3] * clear);
  canvas.drawTextBlob(starNames[sel].text, x + 20, y - 14, TEXT);
}

/** From its head at 0 to its end at 1. */
const STREAK = across(
  [0, 0],
  [1, 0],
  [
    [0, '#FFFFFF'],
    [0.22, [217, 235, 255], 0.5],
    [1, [179, 204, 255], 0],
  ],
);
const TAIL = shape('M-.004 0Q0-.5 .03-.5L1 0L.03 .5Q0 .5-.004 0Z');
const HEAD = softLight('#FFFFFF', [
  [0, '#FFFFFF'],
  [0.16, '#FFFFFF', 0.8],
  [0.3, [204, 224, 255], 0.25],
  [1, [179, 204, 255], 0],
]);
/** The tail is as long as its way in so many seconds. */
const TAIL_SECONDS = 0.22;

function drawShootingStar(canvas: SkCanvas, { sx, sy, vx, vy, age, life }: ShootingStar) {
  'worklet';
  if (age >= life) return;
  const fade = Math.sin((Math.PI * age) / life);
  const [x, y] = [sx + vx * age, sy + vy * age];
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((Math.atan2(-vy, -vx) * 180) / Math.PI, 0, 0);
  canvas.scale(TAIL_SECONDS * Math.hypot(vx, vy), 2.4);
  STREAK.setAlphaf(fade);
  canvas.drawPath(TAIL, STREAK);
  canvas.restore();
  drawLight(canvas, x, y, 9, fade, HEAD);
}

/** All that shines: the stars, their figures and names, the chosen one, and whatever falls. */
export function drawSky(canvas: SkCanvas, art: StarArt, basis: SkyBasis, sky: Sky, area: PlayArea) {
  'worklet';
  const zoom = Math.sqrt(sky.zoom); // stars grow more slowly than the sky around them
  const far = reachOf(basis, area);
  drawDust(canvas, art.dust, basis, area, far, zoom);
  art.lights.places.length = 0;
  art.lights.sprites.length = 0;
  placeBackground(art, basis, area, far, sky.t, zoom);
  placeStars(art, basis, area, sky.t, zoom);
  drawLines(canvas, art, sky.lines, sky.sel < 0 ? -1 : STARS[sky.sel].con);
  drawDots(canvas, art.lights);
  if (sky.names) drawNames(canvas, art, basis, area, sky.sel, zoom);
  drawChoice(canvas, art, area, sky.sel, sky.t);
  drawShootingStar(canvas, sky);
}
