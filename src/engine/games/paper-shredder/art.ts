import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  PointMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still, spreadLight, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { drawStand } from '../../shared/rooms/tables';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { FRAME, HEAD, MOUSE, STRIPS_LAYER } from './looks';
import { BED } from './mouse';
import { FINE, paintPaper, paperAfter, penOf, writePage } from './paper';
import {
  BOX,
  heapOf,
  isFull,
  KNOT,
  KNOTS,
  LAYER,
  LIFTED,
  type Place,
  type Point,
  SHEET,
  STRIPS,
  TRAVEL,
  trickOf,
  type World,
} from './world';

export type ShredderArt = {
  room: Still;
  head: Still;
  back: Still;
  front: Still;
  strips: SkImage;
  mouse: SkImage;
  /** Blank paper, new and made of old, and a page of each for as long as nothing is written. */
  papers: readonly Still[];
  blanks: readonly SkImage[];
  sheet: SkPaint;
  /** Which page the sheet's paint has now. */
  laid: { page: SkImage | null };
  pen: SkPaint;
  over: SkPaint;
  plain: SkPaint;
  shade: SkPaint;
  lamp: SkPaint;
  alarm: SkPaint;
  glass: SkPaint;
  shine: SkPaint;
  slit: SkPaint;
  /** From paper in shade to paper in the light. */
  tones: SkColor[];
  points: Point[];
  looks: Point[];
};

const MODES = {
  light: {
    wall: ['#D9DEF7', '#C3CBEE', '#A9B3E0'],
    pane: '#FFFFFF',
    shine: 0.5,
    top: ['#F2F3FF', '#DADFF9', '#B9C2EC'],
    rim: ['#B5BFEA', '#D6DCF8', '#98A4D8'],
    shade: '#3E4580',
    lit: 1,
  },
  dark: {
    wall: ['#454C82', '#323864', '#1F2446'],
    pane: '#CBD3FF',
    shine: 0.09,
    top: ['#7C86BE', '#626CA4', '#474F82'],
    rim: ['#434B7C', '#626CA4', '#2D3460'],
    shade: '#0C0F2A',
    lit: 0.8,
  },
} as const;

function paintRoom({ width, height }: PlayArea, place: Place, dark: boolean) {
  const room = MODES[dark ? 'dark' : 'light'];
  const { shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      spreadLight(canvas, width, height, 0.5, (small) => {
        const { x, y, scale } = place;
        drawWall(small, { width, height }, room, { x: x - 190 * scale, y: y - 262 * scale, scale: 1.04 * scale });
        const far = place.y + 210 * place.scale;
        small.drawRect(
          { x: 0, y: far, width, height: height - far },
          across(
            [0, far],
            [0, height],
            [
              [0, shade, 0],
              [0.14, shade, 0.1],
              [1, shade, 0.26],
            ],
          ),
        );
      });
      canvas.translate(place.x, place.y + 258 * place.scale);
      canvas.scale(place.scale, place.scale);
      drawStand(canvas, [0, 0], [198, 56], 26, room);
      // the machine stands on it
      canvas.drawOval(oval(34, 4, 170, 27), fill(shade, 0.34, 12));
      canvas.drawOval(oval(6, 9, 146, 15), fill(shade, 0.6, 5));
    },
    Math.min(SHARP, 2),
  );
}

export async function paintShredder(place: Place, { dark, area }: Looks): Promise<ShredderArt> {
  const names = ['shredder-head', 'shredder-back', 'shredder-front', 'shredder-strips', 'shredder-mouse'] as const;
  const [head, back, front, strips, mouse] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { lit } = MODES[dark ? 'dark' : 'light'];
  const over = newPaint();
  const sheet = newPaint();
  if (dark) {
    over.setColorFilter(colourShare(0.74, 0.7, 0.8));
    sheet.setColorFilter(colourShare(0.84, 0.82, 0.9));
  }
  const papers = [paintPaper(false), paintPaper(true), paintPaper(true, true)];
  const frame = [-FRAME.x, -FRAME.y, FRAME.width, FRAME.height] as const;
  return {
    room: paintRoom(area, place, dark),
    head: stillOf(head, [-HEAD.x, -HEAD.y, HEAD.width, HEAD.height]),
    back: stillOf(back, frame),
    front: stillOf(front, frame),
    strips,
    mouse,
    papers,
    blanks: papers.map((paper) => writePage(paper, '', [])),
    sheet,
    laid: { page: null },
    pen: penOf(),
    over,
    plain: newPaint(),
    shade: softLight('#2A2450'),
    lamp: softLight(dark ? '#8CFF9A' : '#C9FFC4', undefined, BlendMode.Screen),
    alarm: softLight('#FF6A4A', undefined, BlendMode.Screen),
    glass: across(
      [-110, 90],
      [110, 260],
      [
        [0, '#FFFFFF', 0.3 * lit],
        [0.3, '#FFFFFF', 0.06],
        [0.34, '#FFFFFF', 0.2 * lit],
        [0.46, '#FFFFFF', 0.16 * lit],
        [0.5, '#FFFFFF', 0.03],
        [1, '#C4D2FF', 0.14 * lit],
      ],
    ),
    shine: line('#FFFFFF', 1.2, 0.5 * lit),
    slit: line('#6B5A80', 0.8, 0.6),
    tones: Array.from({ length: 16 }, (_, i) => Float32Array.of(0.6 + 0.4 * (i / 15), 0.56 + 0.44 * (i / 15), 0.66 + 0.34 * (i / 15), 1)),
    points: [],
    looks: [],
  };
}

export function freeShredder({ room, head, back, front, strips, mouse, papers, blanks }: ShredderArt) {
  'worklet';
  for (const { image } of [room, head, back, front, ...papers]) image.dispose();
  for (const image of [strips, mouse, ...blanks]) image.dispose();
}

/** The paint of the sheet has the page that stands there: a portrait, whose world has none, shows a blank one. */
function layPaper({ page, boxes }: World, { sheet, laid, blanks }: ShredderArt) {
  'worklet';
  const next = page ?? blanks[paperAfter(boxes)];
  if (laid.page === next) return;
  laid.page = next;
  const shader = next.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  sheet.setShader(shader);
  shader.dispose();
}

function corner(art: ShredderArt, index: number, x: number, y: number, u: number, v: number) {
  'worklet';
  if (index === art.points.length) {
    art.points.push({ x: 0, y: 0 });
    art.looks.push({ x: 0, y: 0 });
  }
  art.points[index].x = x;
  art.points[index].y = y;
  art.looks[index].x = u * FINE;
  art.looks[index].y = v * FINE;
}

const ROWS = 12;
const COLUMNS = 6;

/** What stands above the slot: pushed too fast it arches, pushed aside it leans. Where it has been cut, it hangs in a fringe. */
function drawSheet(canvas: SkCanvas, world: World, art: ShredderArt) {
  'worklet';
  const { down, cut, lean, bow, time, motor, gripped, still } = world;
  const above = SHEET.high - down;
  if (above < 1) return;
  const colours: SkColor[] = [];
  const triangles: number[] = [];
  const tremble = gripped && !still ? 0.5 * Math.sin(95 * time) * Math.min(1, motor / 60) : 0;
  let count = 0;
  const arch = (bow / 70) * Math.min(1, above / 90);
  for (let row = 0; row <= ROWS; row++) {
    const part = row / ROWS;
    const high = above * (1 - part);
    // seen from the front, an arch is shorter, and its upper half catches the light
    const rise = high - 34 * arch * Math.sin(Math.min(1, high / 150) * Math.PI * 0.5);
    const swell = arch * Math.sin(Math.PI * clamp(high / 150, 0, 1));
    const light = arch * Math.sin(2 * Math.PI * clamp(high / 150, 0, 1));
    for (let column = 0; column <= COLUMNS; column++) {
      const aside = column / COLUMNS - 0.5;
      const curl = smoothstep(0.72, 1, high / SHEET.high) * (2 * aside) ** 2;
      const x = aside * SHEET.wide * (1 + 0.07 * swell) + lean * high + tremble * (high / 200);
      const y = -rise + 7 * curl + lean * aside * SHEET.wide * 0.9 * Math.min(1, high / 60) - 5 * swell * (1 - 4 * aside * aside);
      corner(art, count, x, y, (aside + 0.5) * SHEET.wide, above * part);
      const tone = 13.4 - 5 * light - 26 * lean * aside - 1.2 * curl + 1.2 * smoothstep(0, 1, -aside) - 4 * smoothstep(26, 0, high);
      colours.push(art.tones[Math.round(clamp(tone, 0, 15))]);
      if (row && column) triangles.push(count, count - 1, count - COLUMNS - 1, count - 1, count - COLUMNS - 1, count - COLUMNS - 2);
      count++;
    }
  }
  canvas.save();
  canvas.clipRect({ x: -300, y: -700, width: 600, height: 700.5 + Math.max(0, -down) }, ClipOp.Intersect, false);
  const shape = Skia.MakeVertices(VertexMode.Triangles, art.points.slice(0, count), art.looks.slice(0, count), joined(colours), triangles);
  canvas.drawVertices(shape, BlendMode.Modulate, art.sheet);
  shape.dispose();
  for (let strip = 1; cut > Math.max(0, down) + 1 && strip < STRIPS; strip++) {
    const x = (strip / STRIPS - 0.5) * SHEET.wide;
    canvas.drawLine(x, 0, x + lean * (cut - down), -(cut - down), art.slit);
  }
  canvas.restore();
}

/** Layer upon layer, the newest still sinking in. */
function drawHeap(canvas: SkCanvas, { pile, press }: World, { strips, over }: ShredderArt, from = 0, sunk = 0) {
  'worklet';
  const { width, height, ground, kinds, detail } = STRIPS_LAYER;
  const low = 1 - 0.72 * press;
  for (let layer = from; layer < pile; layer++) {
    const kind = layer % kinds;
    canvas.save();
    canvas.translate(0, BOX.floor - LAYER * layer * low + sunk);
    canvas.scale(layer % 2 ? -1 : 1, low);
    over.setAlphaf(Math.min(1, 1.6 * (pile - layer)));
    const part = { x: kind * width * detail, y: 0, width: width * detail, height: height * detail };
    canvas.drawImageRectOptions(strips, part, { x: -width / 2, y: -ground, width, height }, FilterMode.Linear, MipmapMode.None, over);
    canvas.restore();
  }
  over.setAlphaf(1);
}

/** All strips at once: each shows its part of the words, and turns in the light. */
function drawStrips(canvas: SkCanvas, { x, y, knots, down, time, loose }: World, art: ShredderArt) {
  'worklet';
  if (knots < 2) return;
  const width = SHEET.wide / STRIPS;
  const colours: SkColor[] = [];
  const triangles: number[] = [];
  let count = 0;
  for (let n = 0; n < STRIPS; n++) {
    // every other one hangs behind
    const strip = n < STRIPS / 2 ? 2 * n : 2 * (n - STRIPS / 2) + 1;
    const first = strip * KNOTS;
    const behind = n < STRIPS / 2;
    for (let k = 0; k < knots; k++) {
      const i = first + k;
      const before = k > 0 ? i - 1 : i;
      const after = k < knots - 1 ? i + 1 : i;
      const dx = x[after] - x[before];
      const dy = y[after] - y[before];
      const long = Math.sqrt(dx * dx + dy * dy) + 0.01;
      const far = Math.min(down, k * KNOT);
      const fromTop = down - far;
      const twist =
        Math.sin(0.021 * fromTop * (1 + (strip % 3) * 0.4) + 1.7 * strip + 0.5 * Math.sin(1.3 * time + strip)) * Math.min(1, fromTop / 70);
      const half = 0.5 * width * (0.92 - 0.5 * Math.abs(twist));
      const nx = (dy / long) * half;
      const ny = (-dx / long) * half;
      const v = SHEET.high - far;
      // between its neighbours: a fold is round
      const midX = (x[before] + 2 * x[i] + x[after]) / 4;
      const midY = (y[before] + 2 * y[i] + y[after]) / 4;
      corner(art, count, midX + nx, midY + ny, (strip + 0.04) * width, v);
      corner(art, count + 1, midX - nx, midY - ny, (strip + 0.96) * width, v);
      const tone = art.tones[Math.round(clamp(12 + 4 * twist - (behind ? 4 : 0) - 6 * smoothstep(30, 0, fromTop), 0, 15))];
      colours.push(tone, tone);
      if (k) triangles.push(count - 2, count - 1, count, count - 1, count, count + 1);
      count += 2;
    }
  }
  const shape = Skia.MakeVertices(VertexMode.Triangles, art.points.slice(0, count), art.looks.slice(0, count), joined(colours), triangles);
  art.sheet.setAlphaf(loose > 1.1 ? smoothstep(1.6, 1.1, loose) : 1);
  canvas.drawVertices(shape, BlendMode.Modulate, art.sheet);
  art.sheet.setAlphaf(1);
  shape.dispose();
}

/** What the pen has left since the sheet was lifted: it is painted on when that goes back. */
function drawInk(canvas: SkCanvas, { ink }: World, { pen }: ShredderArt) {
  'worklet';
  if (!ink.length) return;
  canvas.save();
  canvas.translate(-SHEET.wide / 2, LIFTED - SHEET.high);
  for (const stroke of ink) canvas.drawPoints(PointMode.Polygon, stroke, pen);
  canvas.restore();
}

/** She is seen larger than she was painted. */
const LARGE = 1.4;
/** Where she is out of the box. */
const OUTSIDE = 118;

/** On the strips, which cover her feet. */
const bedOf = ({ pile, press }: Pick<World, 'pile' | 'press'>) => {
  'worklet';
  return Math.max(BOX.top + 58 + TRAVEL * press, BOX.floor - heapOf({ pile, press }) - 6);
};

/** Where she is, and which of her pictures that is; none while she is out of sight. */
function poseOf({ mouse, press, pile }: World) {
  'worklet';
  const { does, since, x } = mouse;
  const ground = bedOf({ pile, press });
  const up = smoothstep(0, 0.25, since) * smoothstep(does === 'peeks' ? 1.9 : 2.2, 1.7, since);
  if (does === 'peeks') return { x, y: ground + 62 * (1 - up), kind: 2 };
  if (does === 'tugs') return { x: x + 3 * Math.sin(13 * since), y: ground + 62 * (1 - up), kind: 2 };
  if (does === 'sleeps') return { x, y: ground, kind: 3 };
  if (does === 'away') return undefined;
  const runs = does === 'leaves' || does === 'goes';
  const out = clamp((x - BED) / 60, 0, 1);
  const hop = runs ? 3 * Math.abs(Math.sin(18 * since)) : 0;
  return { x, y: lerp(ground, BOX.floor + 12, out * out) - hop, kind: runs ? Math.floor(9 * since) % 2 : 2 };
}

function drawOne(canvas: SkCanvas, art: ShredderArt, at: number, low: number, kind: number, size: number) {
  'worklet';
  const { x, y, width, height, detail } = MOUSE;
  const from = { x: kind * width * detail, y: 0, width: width * detail, height: height * detail };
  const to = { x: at - size * x, y: low - size * y, width: size * width, height: size * height };
  canvas.drawImageRectOptions(art.mouse, from, to, FilterMode.Linear, MipmapMode.Linear, art.over);
}

/** After each box that has become paper she has one more little one beside her, or behind her when she runs. */
function drawMice(canvas: SkCanvas, world: World, art: ShredderArt, outside: boolean) {
  'worklet';
  const { mouse, boxes, pile, press, sheets } = world;
  const pose = poseOf(world);
  const out = mouse.does === 'leaves' || mouse.does === 'watches' || mouse.does === 'goes';
  const ground = bedOf({ pile, press });
  for (let n = Math.min(boxes - (sheets === 0 ? 1 : 0), 3); n > 0; n--) {
    const x = out && pose ? Math.max(BED, pose.x - 27 * n) : BED - 12 - 31 * n;
    if ((!out && sheets < 3) || x > OUTSIDE !== outside) continue;
    const way = clamp((x - BED) / 60, 0, 1);
    const kind = !out || x === BED ? 3 : mouse.does === 'watches' ? 2 : Math.floor(9 * mouse.since + n) % 2;
    drawOne(canvas, art, x, lerp(ground, BOX.floor + 14, way * way), kind, 0.8);
  }
  if (!pose || pose.x > OUTSIDE !== outside) return;
  if (outside) drawLight(canvas, pose.x + 3, BOX.floor + 12, 22, 0.4, art.shade);
  drawOne(canvas, art, pose.x, pose.y, pose.kind, LARGE);
}

/** Green while it runs, red while it chokes, and out without current. */
function drawLamp(canvas: SkCanvas, world: World, art: ShredderArt) {
  'worklet';
  const { choked, gripped, time, strain, still, idle } = world;
  if (gripped && trickOf(world) === 'dark') return;
  if (choked === 'yes') return drawLight(canvas, 121, 55, 26, still ? 0.9 : 0.6 + 0.3 * Math.sin(9 * time), art.alarm);
  const waits = isFull(world) ? shimmerAfter(idle, still) : 0;
  const beats = still ? 0 : 0.4 * Math.sin(time * lerp(2, 16, strain)) * strain;
  drawLight(canvas, 121, 55, 15 + 9 * strain + 16 * waits, 0.5 + beats + 0.4 * waits, art.lamp);
}

export function drawShredder(canvas: SkCanvas, world: World, _area: PlayArea, art: ShredderArt) {
  'worklet';
  const { place, press, strain, motor, time, gripped, making, still } = world;
  layPaper(world, art);
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const low = TRAVEL * press;
  const shake = still ? 0 : gripped ? (0.5 + strain) * Math.min(1, motor / 50) : making > 0.05 && making < 0.7 ? 1.3 : 0;
  const [shakeX, shakeY] = [0.7 * shake * Math.sin(88 * time), 0.5 * shake * Math.cos(103 * time)];

  canvas.save();
  canvas.clipRect({ x: -220, y: 60 + low, width: 440, height: 400 }, ClipOp.Intersect, false);
  drawStill(canvas, art.back, art.over);
  drawHeap(canvas, world, art);
  drawMice(canvas, world, art, false);
  // she is among them, not on them
  if (world.mouse.does !== 'away') drawHeap(canvas, world, art, Math.max(0, Math.ceil(world.pile) - 1), 24);
  drawStrips(canvas, world, art);
  // the head's shade in the box, and the pane before it
  canvas.save();
  canvas.translate(0, 92 + low);
  canvas.scale(1, 0.2);
  drawLight(canvas, 0, 0, 170, 0.55, art.shade);
  canvas.restore();
  canvas.drawRect({ x: -112, y: 80, width: 224, height: 184 }, art.glass);
  drawStill(canvas, art.front, art.over);
  drawMice(canvas, world, art, true);
  canvas.restore();

  canvas.save();
  canvas.translate(shakeX, low + shakeY);
  drawStill(canvas, art.head, art.over);
  drawLamp(canvas, world, art);
  drawSheet(canvas, world, art);
  drawInk(canvas, world, art);
  canvas.restore();
  canvas.restore();
}
