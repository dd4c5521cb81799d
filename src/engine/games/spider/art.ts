import { BlendMode, FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, square } from '@/kit/canvas/sprites';
import { drawStamp, paintStill, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import type { DeckArt } from '../../shared/cards/art';
import { pressPlace } from '../../shared/cards/cloth';
import { CARD_HEIGHT, CELLS, MARGIN } from '../../shared/cards/sheet';
import type { Places } from './places';
import { COLUMNS } from './rules';
import { FISHES, ROLLS, type Run, SECONDS, type Spider, STEP, sizeOf } from './spider';
import { angleOf, crossing, RINGS, SPOKES, webAt } from './web';

/** The violet of the game's picture. */
const CLOTH = '#6E4C82';
export const clothOf = ({ rim }: Places) => ({ ink: CLOTH, rim });

/** A hundredth of the web's reach is one. */
const UNIT = 100;

function ringPath(ring: number) {
  let path = '';
  for (let spoke = 0; spoke <= SPOKES; spoke++) {
    const { x, y } = crossing(ring, spoke);
    if (!spoke) path = `M${x * UNIT} ${y * UNIT}`;
    else {
      const middle = webAt(ring, spoke - 0.5);
      const before = crossing(ring, spoke - 1);
      const [cx, cy] = [2 * middle.x - (x + before.x) / 2, 2 * middle.y - (y + before.y) / 2];
      path += `Q${cx * UNIT} ${cy * UNIT} ${x * UNIT} ${y * UNIT}`;
    }
  }
  return shape(path);
}

/** Each drop's place on the web, and how large it gets. */
const DROPS = Array.from({ length: RINGS * SPOKES * 3 }, (_, n) => {
  const ring = 1 + (n % RINGS);
  const at = webAt(ring, Math.floor(n / RINGS) / 3 + 0.2 * (hash01(n) - 0.5));
  return { x: at.x, y: at.y, size: (0.3 + 0.7 * hash01(n + 0.5) ** 2) * (0.3 + (0.75 * ring) / RINGS), late: hash01(n * 1.7) };
});

export async function newSpiderArt({ cards, paper, width }: DeckArt, dark: boolean, pixelRatio: number) {
  const light = dark ? 0.8 : 1;
  const body = await loadImage(artPictures['spider-body']);
  const sun = await loadImage(artPictures['spider-sun']);
  const tinted = newPaint();
  if (dark) tinted.setColorFilter(colourShare(light));
  let spokes = '';
  for (let spoke = 0; spoke < SPOKES; spoke++) {
    const angle = angleOf(spoke);
    const far = 1.16 + 0.16 * hash01(spoke);
    spokes += `M0 0L${far * UNIT * Math.cos(angle)} ${far * UNIT * Math.sin(angle)}`;
  }
  return {
    cards,
    paper,
    width,
    body: stillOf(body, [-50, -60, 100, 120]),
    sun: stillOf(sun, [-50, -50, 100, 100]),
    tinted,
    over: newPaint(),
    /** Where columns begin: they go when morning comes. */
    hollow: paintStill([0, 0, width, (width * CARD_HEIGHT) / 100], (canvas) => pressPlace(canvas, width, CLOTH, dark), pixelRatio),
    spokes: shape(spokes),
    rings: Array.from({ length: RINGS }, (_, n) => ringPath(n + 1)),
    silk: line('#F1E8FA', 0.75, dark ? 0.62 : 0.82),
    faint: line('#F1E8FA', 0.6, dark ? 0.3 : 0.42),
    gold: line('#FFD98C', 0.7),
    shade: line('#3A2350', 2.6, 0.55),
    thread: line('#F6EFFA', 1.3, 0.9),
    loop: line('#FFFFFF', 2),
    legs: [line('#3A2350', 6.6), line('#8B61AC', 5), line('#C7A2E0', 1.5, 0.75)],
    white: fill(dark ? '#E4DCD2' : '#FBF7F0'),
    pupil: fill('#1A1222'),
    glint: fill('#FFFFFF'),
    glow: softLight([255, 214, 140], undefined, BlendMode.Plus),
    drops: newSprites(2, square(20), DROPS.length, (canvas, kind) => {
      // Light falls in at the upper left, and gathers at the other side.
      canvas.drawCircle(0.8, 1.4, 7.2, fill('#1E1030', 0.3, 1.2));
      canvas.drawCircle(0, 0, 6.8, fill(kind ? '#B98A5A' : '#8672B0', 0.42));
      canvas.drawCircle(1.5, 2, 4.6, fill(kind ? '#FFE9B4' : '#E6DCFA', 0.85, 1.6));
      canvas.drawCircle(0, 0, 6.4, line('#FFFFFF', 0.8, 0.5));
      canvas.drawCircle(-2.5, -2.8, 1.7, fill('#FFFFFF'));
    }),
  };
}

export type SpiderArt = Awaited<ReturnType<typeof newSpiderArt>>;

/** All threads, drawn in the web's own measure, so that they stay thin at any size. */
function drawThreads(canvas: SkCanvas, { web, rings, ring }: Spider, art: SpiderArt, golden: number) {
  'worklet';
  const [sx, sy] = [web.wide / UNIT, web.high / UNIT];
  canvas.save();
  canvas.translate(web.x, web.y);
  canvas.scale(sx, sy);
  canvas.drawPath(art.spokes, art.faint);
  for (let n = 0; n < rings; n++) canvas.drawPath(art.rings[n], art.silk);
  if (golden > 0) {
    art.gold.setAlphaf(0.7 * golden);
    canvas.drawPath(art.spokes, art.gold);
    for (let n = 0; n < rings; n++) canvas.drawPath(art.rings[n], art.gold);
  }
  // The ring that is being woven ends where she is.
  const steps = Math.floor(ring * SPOKES * 3);
  let last = webAt(rings + 1, 0);
  for (let step = 1; step <= steps; step++) {
    const next = webAt(rings + 1, step / 3);
    canvas.drawLine(last.x * UNIT, last.y * UNIT, next.x * UNIT, next.y * UNIT, art.silk);
    last = next;
  }
  canvas.restore();
}

/** Dew on all threads, from 0 to 1. */
function drawDew(canvas: SkCanvas, { web, time }: Spider, { drops }: SpiderArt, dew: number, golden: number) {
  'worklet';
  const large = Math.min(web.wide, web.high * 1.4) / 100;
  for (let n = 0; n < DROPS.length; n++) {
    const { x, y, size, late } = DROPS[n];
    const grown = smoothstep(late * 0.7, late * 0.7 + 0.3, dew);
    if (grown <= 0) continue;
    const twinkle = 1 + 0.22 * golden * Math.sin(time * 3 + n * 2.4);
    putSprite(
      drops,
      golden > late ? 1 : 0,
      web.x + x * web.wide,
      web.y + y * web.high + grown * 1.4,
      0.58 * size * grown * large * twinkle,
      1,
    );
  }
  drawSprites(canvas, drops);
}

/** The run that she fetches: thirteen cards that are drawn together, with thread around them. */
function drawRun(canvas: SkCanvas, spider: Spider, run: Run, { cards, paper, loop, shade }: SpiderArt) {
  'worklet';
  const { width } = spider;
  const does = run === spider.run ? spider.does : 'falls';
  const small = 1 - 0.62 * (does === 'climbs' ? smoothstep(0, 1, spider.since / SECONDS.climbs) : does === 'weaves' ? 1 : 0);
  const left = 1 - run.spun;
  if (left <= 0 || !run.cards.length) return;
  const high = (width * CARD_HEIGHT) / 100;
  const carried = does === 'climbs' || does === 'weaves';
  canvas.save();
  const hangs = spider.y + width * 0.75 * (1 - small) * 1.6;
  canvas.translate(carried ? spider.x : run.x + width / 2, carried ? run.y + (hangs - run.y) * run.hauled : run.y);
  if (carried) canvas.rotate(6 * Math.sin(spider.time * 7), 0, 0);
  canvas.scale(small * left ** 0.5, small * left ** 0.5);
  canvas.translate(-width / 2, 0);
  const unit = width / 100;
  const step = run.dy * (1 - 0.94 * run.tied);
  const rolls = run.how === ROLLS;
  for (let n = 0; n < run.cards.length; n++) {
    const aside = run.tied * width * 0.05 * (hash01(n + 3) - 0.5);
    const to = {
      x: aside - MARGIN * unit,
      // Tied, all come closer to the king; rolled up, those at the lower end are pushed along.
      y: (rolls ? Math.min(n * run.dy, 12 * step) : n * step) - MARGIN * unit,
      width: (100 + 2 * MARGIN) * unit,
      height: (CARD_HEIGHT + 2 * MARGIN) * unit,
    };
    canvas.drawImageRectOptions(cards, CELLS[run.cards[n]], to, FilterMode.Linear, MipmapMode.None, paper);
  }
  const tall = high + 12 * step;
  for (let n = 0; n < (rolls && run.tied < 0.95 ? 0 : run.loops); n++) {
    const y = tall * (0.14 + (0.74 * ((n * 3) % 7)) / 6);
    const slant = width * 0.16 * (n % 2 ? 1 : -1);
    canvas.drawLine(-1, y - slant + 1.2, width + 1.5, y + slant + 1.2, shade);
    canvas.drawLine(-1.5, y - slant, width + 1.5, y + slant, loop);
  }
  canvas.restore();
}

/** How her legs leave her body: up, out, and down again, in hundredths of her size. */
const LEGS = [
  { knee: [43, -33], foot: [60, -6] },
  { knee: [49, -20], foot: [64, 14] },
  { knee: [48, -4], foot: [60, 32] },
  { knee: [41, 12], foot: [49, 52] },
] as const;

function drawLegs(canvas: SkCanvas, { stride, walks, way, points, x, y, time, drops }: Spider, art: SpiderArt) {
  'worklet';
  const hangs = drops ? 1 : 0;
  for (const paint of art.legs)
    for (let side = -1; side <= 1; side += 2)
      for (let n = 0; n < 4; n++) {
        const { knee, foot } = LEGS[n];
        // Half of the feet stand where they are while she moves on; the others are lifted and set down ahead.
        const part = (((stride + (n + (side > 0 ? 1 : 0)) * 0.5 + n * 0.06) % 1) + 1) % 1;
        const along = STEP * walks * (part < 0.5 ? 1 - 4 * part : 4 * part - 3);
        const up = part < 0.5 ? 0 : walks * Math.sin((part - 0.5) * 2 * Math.PI);
        const breath = 0.7 * Math.sin(time * 1.6 + n);
        let [kx, ky] = [side * (knee[0] - 5 * hangs) + 0.4 * along * way.x, knee[1] + 0.4 * along * way.y - 6 * up - 7 * hangs + breath];
        let [fx, fy] = [side * (foot[0] - 12 * hangs) + along * way.x, foot[1] + along * way.y - 9 * up - 12 * hangs];
        if (points && n === 0 && side === (points.x < x ? -1 : 1)) {
          // One leg shows the way.
          const out = smoothstep(0, 0.25, points.left) * smoothstep(2.4, 2.1, points.left);
          const far = Math.hypot(points.x - x, points.y - y) || 1;
          const [dx, dy] = [(points.x - x) / far, (points.y - y) / far];
          const poke = 112 + 13 * Math.sin(time * 11);
          [kx, ky] = [kx + (dx * 56 - kx) * out, ky + (dy * 56 - 12 - ky) * out];
          [fx, fy] = [fx + (dx * poke - fx) * out, fy + (dy * poke - fy) * out];
        }
        const lit = paint === art.legs[2] ? -1.2 : 0;
        canvas.drawLine(side * 17, n * 5 - 8 + lit, kx, ky + lit, paint);
        canvas.drawLine(kx, ky + lit, fx, fy + lit, paint);
      }
}

function drawSpider(canvas: SkCanvas, spider: Spider, art: SpiderArt) {
  'worklet';
  const { x, y, look, time, width } = spider;
  const size = sizeOf(width);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  if (spider.drops) canvas.rotate(clamp(spider.vx * 0.05, -14, 14), 0, 0);
  drawLegs(canvas, spider, art);
  drawStamp(canvas, art.body, 0, 0, 1, art.tinted);
  const blink = Math.max(0, 1 - Math.abs(((time + 0.6) % 4.1) - 2) * 12);
  for (let side = -1; side <= 1; side += 2) {
    const ex = side * 12.5;
    canvas.drawOval({ x: ex - 9.6, y: 2 - 9.8 * (1 - blink), width: 19.2, height: 19.6 * (1 - blink) + 0.6 }, art.white);
    if (blink > 0.6) continue;
    const [px, py] = [ex + look.x * 4.4, 2.4 + look.y * 4.4];
    canvas.drawCircle(px, py, 4.9, art.pupil);
    canvas.drawCircle(px - 1.7, py - 1.8, 1.5, art.glint);
  }
  canvas.restore();
}

/** Web, thread, run and spider. It lies above the cards while she fetches a run. `end` counts the seconds since the last ring. */
export function drawWeb(canvas: SkCanvas, spider: Spider, art: SpiderArt, end = 0) {
  'worklet';
  const dew = smoothstep(0.2, 2, end);
  const golden = smoothstep(1.8, 3.6, end);
  drawThreads(canvas, spider, art, golden);
  if (dew > 0) drawDew(canvas, spider, art, dew, golden);
  const { run, does, hook, x, y } = spider;
  // Her thread hangs from the table's edge, until she has climbed it.
  const hangs =
    does === 'ties' ||
    (does === 'falls' && spider.since > 0.34 * SECONDS.falls) ||
    (does === 'climbs' && spider.since < 0.62 * SECONDS.climbs);
  if (hangs && run?.how === FISHES) canvas.drawLine(x, y, x, y + (run.y - y) * run.cast * (1 - run.hauled), art.thread);
  else if (hangs) canvas.drawLine(hook.x, hook.y, x, y, art.thread);
  for (const other of spider.waiting) drawRun(canvas, spider, other, art);
  if (run) drawRun(canvas, spider, run, art);
  drawSpider(canvas, spider, art);
}

/** Seconds until the sun stands in the web. */
export const MORNING = 4.2;

/** After the eighth ring the web grows over the whole table, dew falls on it, and the sun comes out behind it. */
export function drawMorning(
  canvas: SkCanvas,
  spider: Spider,
  art: SpiderArt,
  room: { width: number; top: number; floor: number },
  end: number,
) {
  'worklet';
  const way = smoothstep(0, 1.6, end);
  const { web } = spider;
  const wide = room.width * 0.47;
  const high = Math.min((room.floor - room.top) * 0.47, wide * 1.25);
  const to = { x: room.width / 2, y: (room.top + room.floor) / 2, wide, high };
  const now = {
    x: web.x + (to.x - web.x) * way,
    y: web.y + (to.y - web.y) * way,
    wide: web.wide + (to.wide - web.wide) * way,
    high: web.high + (to.high - web.high) * way,
  };
  const rises = smoothstep(1.5, MORNING, end);
  const [sx, sy] = [now.x - wide * 0.4, room.top + high * 0.34 + (1 - rises) * high * 0.5];
  if (rises > 0) {
    drawLight(canvas, sx, sy, wide * 2.9, 0.3 * rises, art.glow);
    drawLight(canvas, sx, sy, wide * 1.15, 0.34 * rises, art.glow);
    art.over.setAlphaf(Math.min(1, rises * 2));
    drawStamp(canvas, art.sun, sx, sy, (wide * 0.62) / 100, art.over, 12 * rises);
  }
  drawWeb(
    canvas,
    { ...spider, web: now, x: now.x, y: now.y, width: spider.width * (1 + 0.7 * way), look: { x: -0.6 * rises, y: -0.6 * rises + 0.2 } },
    art,
    end,
  );
}

export function drawHollows(canvas: SkCanvas, { places }: Places, { hollow, over }: SpiderArt, end: number) {
  'worklet';
  const left = 1 - smoothstep(0, 1, end);
  if (left <= 0) return;
  over.setAlphaf(left);
  for (const column of COLUMNS) drawStamp(canvas, hollow, places[column].x, places[column].y, 1, over);
  over.setAlphaf(1);
}

export const freeSpider = ({ body, sun, hollow }: SpiderArt) => {
  'worklet';
  for (const still of [body, sun, hollow]) still.image.dispose();
};
