import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, hex, mix, WHITE } from '@/kit/numbers/colour';
import { hash01, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { drawGuest, freeGuests, type GuestArt, paintGuests } from './guestArt';
import { BUBBLE_COLUMNS, BUBBLE_LOOKS, REACH } from './looks';
import { type Bubble, reachOf, SHEET_SHAPE, type Sheet, within } from './sheets';
import { BURST_SECONDS, FADE_SECONDS, FAT, isSparse, type Place, SHEEN_SECONDS, sheetTop, type Wrap } from './sim';
import { pushAt, type Wave } from './waves';

type Mode = { ground: Colour; film: Colour; window: Colour; shine: number };

/** The floor below the film, the film, and the window that each bubble mirrors. */
const COLOURS: Record<'light' | 'dark', Mode> = {
  light: { ground: [88, 152, 209], film: WHITE, window: WHITE, shine: 1 },
  dark: { ground: [28, 48, 80], film: [98, 132, 182], window: [255, 214, 158], shine: 0.45 },
};
const DEEP: Colour = [10, 24, 56];

type Places = Record<(typeof BUBBLE_LOOKS)[number]['of'] | 'lit', SkRect[]>;

export type WrapArt = {
  round: SkImage;
  heart: SkImage;
  places: Places;
  sheet: SkRect;
  /** The folds of the film, and what shines through it. */
  ground: SkImage;
  floor: SkPaint;
  layer: SkPaint;
  film: SkPaint;
  /** A fat one is not seen through: it lies on its neighbours. */
  below: SkPaint;
  shadow: SkPaint;
  flash: Still;
  ring: SkPaint;
  /** The holes at which a sheet comes off. */
  holes: Still;
  /** What the bang of a fat one leaves in the film. */
  star: Still;
  guest: GuestArt;
};

const tinted = ([red, green, blue]: Colour) => {
  const paint = Skia.Paint();
  paint.setColorFilter(colourShare(red / 255, green / 255, blue / 255));
  return paint;
};

function dashed(colour: Colour, opacity: number) {
  const paint = line(colour, 1.5, opacity);
  paint.setPathEffect(Skia.PathEffect.MakeDash([6, 5], 0));
  return paint;
}

function fading(to: SkPoint, colours: Colour[]) {
  const paint = Skia.Paint();
  const stops = colours.map((colour) => Skia.Color(hex(colour)));
  paint.setDither(true);
  paint.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: 0 }, to, stops, null, TileMode.Clamp));
  return paint;
}

function placesIn(picture: SkImage): Places {
  const side = picture.width() / BUBBLE_COLUMNS;
  let n = 0;
  const next = () => Skia.XYWHRect((n % BUBBLE_COLUMNS) * side, Math.floor(n++ / BUBBLE_COLUMNS) * side, side, side);
  const [full, dented, flat, glint] = BUBBLE_LOOKS.map(({ count }) => Array.from({ length: count }, next));
  // Most bubbles are full and untouched: with their glint they are one thing to draw. They get a row of their own.
  return { full, dented, flat, glint, lit: full.map((_, at) => Skia.XYWHRect(at * side, picture.height(), side, side)) };
}

/**
 * Film takes on the colour of the room, and its windows that of the light there: once for all, because with a filter each bubble would
 * be a drawing of its own for the graphics.
 */
function inRoom(picture: SkImage, { full, dented, flat, glint, lit }: Places, { film, window }: Mode) {
  const [filmed, shining] = [tinted(film), tinted(window)];
  const painted = paintImage(picture.width(), picture.height() + lit[0].height, (canvas) => {
    for (const place of [...full, ...dented, ...flat]) canvas.drawImageRect(picture, place, place, filmed);
    canvas.drawImageRect(picture, glint[0], glint[0], shining);
    lit.forEach((place, at) => {
      canvas.drawImageRect(picture, full[at], place, filmed);
      canvas.drawImageRect(picture, glint[0], place, shining);
    });
  });
  picture.dispose();
  return painted;
}

/** Creases that run out from a bang, fine at their ends, each with a lit and a shaded side. */
function paintStar(canvas: SkCanvas, film: Colour, ground: Colour) {
  const [lit, shade] = [fill(mix(film, WHITE, 0.5), 0.75, 0.006), fill(mix(ground, DEEP, 0.75), 0.45, 0.012)];
  const rays = 17;
  for (let ray = 0; ray < rays; ray++) {
    const turn = (2 * Math.PI * (ray + 0.7 * hash01(ray))) / rays;
    const end = 0.42 + 0.56 * hash01(ray + 40);
    const bend = 0.1 * (hash01(ray + 80) - 0.5);
    const wide = 0.012 + 0.014 * hash01(ray + 120);
    const at = (far: number, side: number) =>
      [far * Math.cos(turn) - side * Math.sin(turn), far * Math.sin(turn) + side * Math.cos(turn)] as const;
    const crease = polygon([at(0.16, 0), at(0.45 * end, bend + wide), at(end, 0.3 * bend), at(0.45 * end, bend - wide)]);
    canvas.save();
    canvas.translate(0.02, 0.026);
    canvas.drawPath(crease, shade);
    canvas.restore();
    canvas.drawPath(crease, lit);
  }
}

export async function paintWrap({ width: sheetWidth }: Place, { dark, area: { height } }: Looks): Promise<WrapArt> {
  const mode = COLOURS[dark ? 'dark' : 'light'];
  const { ground, film, shine } = mode;
  const names = ['wrap-bubbles', 'wrap-hearts', 'wrap-film'] as const;
  const [round, heart, folds] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const sheet = Skia.XYWHRect(0, 0, sheetWidth, SHEET_SHAPE * sheetWidth);
  const shining = Skia.Paint();
  shining.setAlphaf(shine);
  const light = fading(
    { x: sheetWidth, y: 0 },
    [1.1, 0.97].map((share) => mix(BLACK, ground, share)),
  );
  const paintGround = (canvas: SkCanvas) => {
    canvas.drawPaint(light);
    const whole = Skia.XYWHRect(0, 0, folds.width(), folds.height());
    canvas.drawImageRectOptions(folds, whole, sheet, FilterMode.Linear, MipmapMode.None, shining);
    folds.dispose();
  };
  const places = placesIn(round);
  const below = mix(ground, film, 0.35);
  return {
    round: inRoom(round, places, mode),
    heart: inRoom(heart, places, mode),
    places,
    sheet,
    ground: paintStill([0, 0, sheet.width, sheet.height], paintGround, 1).image,
    floor: fading(
      { x: 0, y: height },
      [0.42, 0.3, 0.5].map((deep) => mix(ground, DEEP, deep)),
    ),
    layer: Skia.Paint(),
    film: Skia.Paint(),
    below: tinted([(255 * below[0]) / film[0], (255 * below[1]) / film[1], (255 * below[2]) / film[2]]),
    shadow: softLight(hex(DEEP)),
    flash: paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight(hex(mix(film, WHITE, 0.5)))), 48),
    ring: line(mix(film, WHITE, 0.4), 0.07),
    holes: paintStill([-1, -2, sheetWidth + 2, 5], (canvas) => {
      canvas.drawLine(0, 1.3, sheetWidth, 1.3, dashed(mix(ground, WHITE, 0.75), 0.7));
      canvas.drawLine(0, 0, sheetWidth, 0, dashed(mix(ground, [0, 10, 40], 0.6), 0.75));
    }),
    star: paintStill([-1, -1, 2, 2], (canvas) => paintStar(canvas, film, ground), 150),
    guest: paintGuests(dark),
  };
}

export function freeWrap({ round, heart, ground, flash, holes, star, guest }: WrapArt) {
  'worklet';
  for (const image of [round, heart, ground, flash.image, holes.image, star.image]) image.dispose();
  freeGuests(guest);
}

const HOME = Skia.XYWHRect(-REACH, -REACH, 2 * REACH, 2 * REACH);

function drawLook(canvas: SkCanvas, picture: SkImage, places: SkRect[], look: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity <= 0) return;
  paint.setAlphaf(Math.min(1, opacity));
  canvas.drawImageRectOptions(picture, places[look % places.length], HOME, FilterMode.Linear, MipmapMode.None, paint);
}

function drawBubble(canvas: SkCanvas, bubble: Bubble, tremble: number, sheen: number, picture: SkImage, art: WrapArt) {
  'worklet';
  const { places, film } = art;
  const { radius, air, dent, burst, look } = bubble;
  // What has lost its air lies slack in its weld; what has gained some swells beyond it.
  const tight = Math.min(1, air);
  canvas.save();
  canvas.translate(bubble.x, bubble.y);
  if (tight < 1) {
    const snap = burst === undefined ? 0 : (1 - burst / BURST_SECONDS) ** 2;
    canvas.save();
    canvas.scale(radius * (1 + 0.12 * snap), radius * (1 + 0.12 * snap));
    const slack = 1 - tight * tight;
    drawLook(canvas, picture, places.flat, look, bubble.whole ? 0.5 * slack : slack, film);
    if (bubble.whole) drawLook(canvas, picture, places.full, look, 0.14 * slack, film); // it could take air again
    const white = snap + sheen + (air === 0 ? dent : 0);
    if (white > 0.02) drawLook(canvas, picture, places.flat, look, white, film);
    canvas.restore();
  }
  if (tight > 0) {
    const reach = reachOf(bubble);
    const size = reach * (1 + 0.04 * dent);
    const { width, height } = art.sheet;
    canvas.translate(within(bubble.x, reach, width) - bubble.x + tremble, within(bubble.y, reach, height) - bubble.y + 0.6 * tremble);
    canvas.scale(size, size);
    if (air > 1) drawLook(canvas, picture, places.full, look, 2 * (air - 1), art.below);
    if (tight === 1 && dent === 0) drawLook(canvas, picture, places.lit, look, 1, film);
    else {
      drawLook(canvas, picture, places.full, look, tight * (1 - dent), film);
      drawLook(canvas, picture, places.dented, look, tight * dent, film);
      drawLook(canvas, picture, places.glint, 0, tight * (1 - dent), film);
    }
  }
  canvas.restore();
}

/** The bang of what has just burst: a breath of light, and for a fat one a ring that runs out over the film. */
function drawBang(canvas: SkCanvas, { x: homeX, y: homeY, radius, bang, burst = 0 }: Bubble, art: WrapArt) {
  'worklet';
  const t = burst / BURST_SECONDS;
  const size = radius * Math.cbrt(bang);
  const x = within(homeX, size, art.sheet.width);
  const y = within(homeY, size, art.sheet.height);
  art.film.setAlphaf(0.55 * Math.max(0, 1 - t) ** 2);
  drawStamp(canvas, art.flash, x, y, size * (1.1 + 0.5 * t), art.film);
  art.ring.setAlphaf(0.5 * (1 - t) ** 1.5);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  canvas.drawCircle(0, 0, 1 + 0.45 * Math.sqrt(t), art.ring);
  canvas.restore();
}

function drawStar(canvas: SkCanvas, { x, y, radius, bang, burst, look }: Bubble, { star, film }: WrapArt) {
  'worklet';
  const opens = 1 - (1 - Math.min(1, (3 * (burst ?? BURST_SECONDS)) / BURST_SECONDS)) ** 3;
  film.setAlphaf(1);
  drawStamp(canvas, star, x, y, 1.5 * radius * Math.cbrt(bang) * (0.4 + 0.6 * opens), film, 41 * look);
}

function drawGlint(canvas: SkCanvas, bubble: Bubble, glint: number, { flash, film }: WrapArt) {
  'worklet';
  film.setAlphaf(0.8 * glint);
  drawStamp(canvas, flash, bubble.x, bubble.y, 1.7 * reachOf(bubble), film);
}

/** The film shivers under a big bang, and all that it holds. */
function drawRocking(canvas: SkCanvas, bubble: Bubble, sheen: number, waves: Wave[], picture: SkImage, art: WrapArt) {
  'worklet';
  let [dx, dy] = [0, 0];
  for (const wave of waves) {
    const [x, y] = [bubble.x - wave.x, bubble.y - wave.y];
    const far = Math.max(1, Math.hypot(x, y));
    const push = pushAt(wave, far) / far;
    dx += push * x;
    dy += push * y;
  }
  canvas.save();
  canvas.translate(dx, dy);
  drawBubble(canvas, bubble, 0, sheen + 0.06 * Math.hypot(dx, dy), picture, art);
  canvas.restore();
}

function drawSheet(canvas: SkCanvas, { number, bubbles, heart }: Sheet, wrap: Wrap, visible: number, art: WrapArt) {
  'worklet';
  const { sheet, ground, holes, film } = art;
  canvas.drawImageRectOptions(ground, sheet, sheet, FilterMode.Linear, MipmapMode.None);
  const height = SHEET_SHAPE * wrap.width;
  film.setAlphaf(1);
  for (const y of [0, height]) drawStamp(canvas, holes, 0, y, 1, film);
  const picture = heart ? art.heart : art.round;
  const waves = wrap.still ? [] : wrap.waves.filter((wave) => wave.sheet.number === number);
  const glints = number === wrap.sheets[0].number && isSparse(wrap.sheets[0]) ? shimmerAfter(wrap.idle, wrap.still) : 0;
  for (const bubble of bubbles) if (bubble.bang > FAT && !bubble.whole) drawStar(canvas, bubble, art);
  // The fat ones lie over their neighbours.
  const sheenAt = number === wrap.sheets[0].number && wrap.flatFor < SHEEN_SECONDS ? wrap.flatFor / SHEEN_SECONDS : undefined;
  for (const bubble of bubbles) {
    if (bubble.air > 1 || bubble.y - bubble.radius > visible) continue;
    const behind = sheenAt === undefined ? 9 : 7 * ((bubble.x + 0.6 * bubble.y) / (1.9 * wrap.width) - 1.3 * sheenAt + 0.15);
    const sheen = Math.exp(-behind * behind);
    if (waves.length) drawRocking(canvas, bubble, sheen, waves, picture, art);
    else drawBubble(canvas, bubble, 0, sheen, picture, art);
    if (glints > 0 && bubble.air > 0) drawGlint(canvas, bubble, glints, art);
  }
  for (const bubble of bubbles) {
    if (bubble.burst !== undefined) drawBang(canvas, bubble, art);
    if (bubble.air <= 1) continue;
    const strain = wrap.still ? 0 : bubble.dent * smoothstep(2, 30, bubble.air);
    drawBubble(canvas, bubble, 2.2 * strain * Math.sin(71 * wrap.seconds), 0, picture, art);
  }
}

export function drawWrap(canvas: SkCanvas, wrap: Wrap, { width, height }: PlayArea, art: WrapArt) {
  'worklet';
  const { sheets, left, lift, tornFrom, off } = wrap;
  // The sheets mostly lie wide and long over it.
  if (left > 0 || lift > 0) canvas.drawPaint(art.floor);
  else {
    const end = sheetTop(wrap, sheets.length) - 1;
    canvas.drawRect({ x: 0, y: 0, width, height: sheetTop(wrap, 0) + 1 }, art.floor);
    if (end < height) canvas.drawRect({ x: 0, y: end, width, height: height - end }, art.floor);
  }
  // From below: the sheet that is being torn lifts over the next.
  for (let index = sheets.length - 1; index >= 0; index--) {
    const top = sheetTop(wrap, index);
    if (top > height) continue;
    canvas.save();
    canvas.translate(left, top);
    if (index === 0 && lift > 0) {
      const end = tornFrom === 'left' ? wrap.width : 0;
      canvas.rotate((tornFrom === 'left' ? 5 : -5) * lift, end, SHEET_SHAPE * wrap.width);
    }
    drawSheet(canvas, sheets[index], wrap, height - top, art);
    canvas.restore();
  }
  const { guest } = wrap;
  if (guest) {
    canvas.save();
    canvas.translate(left, sheetTop(wrap, 0));
    drawGuest(canvas, guest, 0.028 * wrap.width, wrap.seconds, art.guest, art.film);
    canvas.restore();
  }
  if (!off) return;
  const middle = (SHEET_SHAPE * wrap.width) / 2;
  // Without motion it fades where it lay.
  art.layer.setAlphaf(wrap.still ? 1 - off.age / FADE_SECONDS : 1);
  if (wrap.still) canvas.saveLayer(art.layer);
  else canvas.save();
  canvas.translate(left + off.x, wrap.top + off.y);
  if (!wrap.still) {
    canvas.rotate(off.turn, wrap.width / 2, middle);
    drawLight(canvas, wrap.width / 2, middle + 30, width, 0.5, art.shadow);
  }
  drawSheet(canvas, off.sheet, wrap, 2 * height, art);
  canvas.restore();
}
