import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, evenly, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { drawFlame, FIRE } from '@/kit/canvas/flame';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { isOut } from './company';
import { JETTY, LANTERN, POT, SHORE } from './looks';
import { lanternAt, leapAt } from './sim';
import { drawBoat, drawFishes, drawPen, flightOf, paintBoat, paintFish, paintMist, putChild } from './visitors';
import { kindOf, LATER, type Lake, overThere, type Place, STANDS, tipOf, wickOf } from './world';

const SKIES = {
  light: { sky: ['#4A3A66', '#744E70', '#A8678A', '#E39A8E'], lake: ['#B97486', '#7A5078', '#47365F'], stars: 0.4, shore: 0.86, jetty: 1 },
  dark: { sky: ['#171228', '#261B3A', '#3D2A4E', '#5C3D5C'], lake: ['#4B3350', '#2B2140', '#171228'], stars: 0.9, shore: 0.5, jetty: 0.8 },
} as const;

/** What the atlas of lights holds: three pieces of a written line, the rod and the star of a spark, a round light, a glint on water. */
const [ROD, STAR, ROUND, GLINT] = [3, 4, 5, 6];

export type LakeArt = {
  night: Still;
  jetty: SkImage;
  boards: SkRect[];
  jettyAt: SkRect;
  lanternAt: SkRect;
  lantern: SkImage;
  papers: SkRect[];
  lights: Tints;
  glow: Soft;
  warm: Soft;
  shade: Soft;
  mist: Still;
  fish: Still;
  boat: Still;
  paint: SkPaint;
  adds: SkPaint;
  dusk: SkPaint;
  nightfall?: SkPaint;
  moon: SkPath;
  moonlight: SkPaint;
  fire: SkPaint;
  flame: SkRect;
  arm: SkPaint;
  wire: SkPaint;
  burnt: SkPaint;
  coat: SkPaint;
  shine: SkPaint;
};

/** A rounded star, as in the picture of the entry. */
const STARRY = shape(
  'M0 -6.4 Q0.9 -2.6 2 -2.1 Q5 -2.4 6.1 -2 Q3.6 0.2 3.1 1.1 Q3.2 4 3.8 5.2 Q1.2 3.5 0 3.3 Q-1.2 3.5 -3.8 5.2 Q-3.2 4 -3.1 1.1 Q-3.6 0.2 -6.1 -2 Q-5 -2.4 -2 -2.1 Q-0.9 -2.6 0 -6.4Z',
);

function paintLights(canvas: SkCanvas, kind: number) {
  if (kind < 3) {
    // what an eye keeps of a sparkler: a bright thread, and hairs of sparks to all sides
    canvas.drawLine(-4.6, 0, 4.6, 0, line('#FFFFFF', 5.6, 0.2, 1.6));
    canvas.drawLine(-3.8, 0, 3.8, 0, line('#FFFFFF', 2.5, 0.85, 0.3));
    for (let n = 0; n < 7; n++) {
      const way = 6.28 * hash01(n + 11 * kind);
      const far = 5 + 12 * hash01(n + 31 * kind + 5) ** 1.6;
      const from = 9 * (hash01(n + 71 * kind) - 0.5);
      canvas.drawLine(from, 0, from + far * Math.cos(way), far * Math.sin(way), line('#FFFFFF', 0.55, 0.34));
      canvas.drawCircle(from + far * Math.cos(way), far * Math.sin(way), 0.7, fill('#FFFFFF', 0.6));
    }
    return;
  }
  if (kind === ROD) canvas.drawPath(shape('M-18 0 L16 -1.15 A1.15 1.15 0 0 1 16 1.15Z'), fill('#FFFFFF'));
  if (kind === STAR) canvas.drawPath(STARRY, fill('#FFFFFF'));
  if (kind === ROUND) drawLight(canvas, 0, 0, 18, 1, softLight('#FFFFFF'));
  if (kind === GLINT) canvas.drawOval(oval(0, 0, 15, 1.2), fill('#FFFFFF', 1, 0.5));
}

const moonAt = (width: number, shore: number) => [0.19 * width, 130 + 0.05 * shore] as const;

function moonAbove({ width, shore }: Pick<Place, 'width' | 'shore'>) {
  const [x, y] = moonAt(width, shore);
  return shape(`M${x - 4} ${y - 15} a15.5 15.5 0 1 0 17 21 a13 13 0 0 1 -17 -21Z`);
}

/** Sky, far shore and lake with all that it mirrors: painted once. */
async function paintNight({ shore, himX, scale, width }: Place, { dark, area }: Looks) {
  const look = SKIES[dark ? 'dark' : 'light'];
  const land = await loadImage(artPictures['sparkler-shore']);
  const whole = Skia.XYWHRect(0, 0, land.width(), land.height());
  const tinted = newPaint();
  const [r, g, b] = dark ? [0.52, 0.46, 0.62] : [0.98, 0.82, 0.92];
  tinted.setColorFilter(Skia.ColorFilter.MakeMatrix([r, 0, 0, 0, 0, 0, g, 0, 0, 0, 0, 0, b, 0, 0, 0, 0, 0, 1, 0]));
  const drawNight = (canvas: SkCanvas) => {
    canvas.drawPaint(across([0, 0], [0, shore], evenly(look.sky)));
    canvas.drawPaint(
      around([himX - 60, shore], 0.8 * width, [
        [0, '#FFC9A0', dark ? 0.1 : 0.3],
        [1, '#FFC9A0', 0],
      ]),
    );
    for (let n = 0; n < 130; n++) {
      const high = hash01(n + 400) ** 1.3;
      const big = hash01(n + 900);
      canvas.drawCircle(
        hash01(n) * width,
        high * (shore - 60),
        0.35 + 0.75 * big ** 4,
        fill('#FFF1DC', look.stars * (1 - high) * (0.4 + 0.6 * big)),
      );
    }
    // a young moon, high on the left, where all light here comes from
    const moon = moonAt(width, shore);
    drawLight(canvas, moon[0], moon[1], 74, dark ? 0.22 : 0.34, softLight('#FFE7D0'));
    canvas.drawPath(moonAbove({ width, shore }), fill('#FFF0DC', 0.94));
    const drawShore = () => {
      canvas.save();
      canvas.translate(himX, 0);
      canvas.scale(scale, scale);
      canvas.drawImageRectOptions(
        land,
        whole,
        Skia.XYWHRect(SHORE.left, SHORE.top, SHORE.width, SHORE.height),
        FilterMode.Linear,
        MipmapMode.Linear,
        tinted,
      );
      canvas.restore();
    };
    canvas.save();
    canvas.translate(0, shore);
    drawShore();
    canvas.restore();
    // mist on the water
    const mist = across(
      [0, shore - 46 * scale],
      [0, shore],
      [
        [0, '#FFDCCB', 0],
        [1, '#FFDCCB', dark ? 0.13 : 0.4],
      ],
    );
    canvas.drawRect(Skia.XYWHRect(0, shore - 46 * scale, width, 46 * scale), mist);
    const lake = Skia.XYWHRect(0, shore, area.width, area.height - shore);
    canvas.drawRect(lake, across([0, shore], [0, area.height], evenly(look.lake)));
    // mirrored, softer and darker
    canvas.save();
    canvas.clipRect(lake, ClipOp.Intersect, true);
    canvas.translate(0, shore);
    canvas.scale(1, -0.92);
    drawShore();
    canvas.restore();
    canvas.drawRect(
      lake,
      across(
        [0, shore],
        [0, shore + 100 * scale],
        [
          [0, look.lake[0], 0.25],
          [0.5, look.lake[1], 0.55],
          [1, look.lake[1], 0.9],
        ],
      ),
    );
    for (let n = 0; n < 46; n++) {
      const t = hash01(n + 50) ** 1.4;
      const y = shore + 3 + t * (area.height - shore);
      const long = (8 + 46 * t) * (0.6 + hash01(n + 9));
      canvas.drawLine(
        hash01(n + 7) * width - long / 2,
        y,
        hash01(n + 7) * width + long / 2,
        y,
        line(n % 3 ? '#FFD3C0' : '#1A1030', 0.6 + 1.6 * t, n % 3 ? 0.09 : 0.12, 0.6 + t),
      );
    }
    canvas.drawLine(0, shore, width, shore, line('#FFE3CF', 0.8, dark ? 0.16 : 0.4));
  };
  // Dusk is soft: the finest screens need no finer one.
  const night = paintStill([0, 0, area.width, area.height], drawNight, Math.min(2, SHARP));
  land.dispose();
  return night;
}

export async function paintLake(place: Place, looks: Looks): Promise<LakeArt> {
  const [night, jetty, lantern] = await Promise.all([
    paintNight(place, looks),
    loadImage(artPictures['sparkler-jetty']),
    loadImage(artPictures['sparkler-lantern']),
  ]);
  const high = JETTY.height * JETTY.detail;
  const wide = LANTERN.width * LANTERN.detail;
  const wick = wickOf(place);
  // Once all fires are out, a light evening becomes night: the same picture, without its day.
  const nightfall = newPaint();
  nightfall.setColorFilter(Skia.ColorFilter.MakeMatrix([0.38, 0, 0, 0, 0, 0, 0.37, 0, 0, 0, 0, 0, 0.58, 0, 0, 0, 0, 0, 1, 0]));
  const dusk = newPaint();
  dusk.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('#171228'), BlendMode.SrcIn));
  return {
    night,
    nightfall: looks.dark ? undefined : nightfall,
    moon: moonAbove(place),
    moonlight: fill('#FFF0DC', 0.94),
    jetty,
    boards: [0, 1].map((n) => Skia.XYWHRect(0, n * high + 1, JETTY.width * JETTY.detail, high - 2)),
    jettyAt: Skia.XYWHRect(JETTY.left, JETTY.top, JETTY.width, JETTY.height),
    lanternAt: Skia.XYWHRect(LANTERN.left, LANTERN.top, LANTERN.width, LANTERN.height),
    lantern,
    papers: [0, 1].map((n) => Skia.XYWHRect(n * wide, 0, wide, LANTERN.height * LANTERN.detail)),
    lights: newTints([-20, -20, 40, 40], 7, 1700, 3, paintLights, BlendMode.Screen),
    glow: newSoft('#FFCF85', 64, BlendMode.Screen),
    warm: newSoft('#FF9A4A', 40, BlendMode.Screen),
    shade: newSoft('#120C24', 48),
    mist: paintMist(place, looks.dark),
    fish: paintFish(),
    boat: paintBoat(),
    paint: newPaint(),
    adds: newPaint(BlendMode.Plus),
    dusk,
    fire: newPaint(),
    flame: Skia.XYWHRect(wick.x - 40, wick.y - 64, 80, 80),
    arm: line('#2A1D36', 2.6 * place.scale),
    wire: line('#B9ABA0', 2.2),
    burnt: line('#4A3B40', 2.4),
    coat: line('#7C7069', 5.2),
    shine: line('#C9BBB0', 1.3, 0.7),
  };
}

export function freeLake({ night, mist, fish, boat, jetty, lantern, lights, glow, warm, shade }: LakeArt) {
  'worklet';
  for (const { image } of [night, mist, fish, boat, glow.spot, warm.spot, shade.spot]) image.dispose();
  for (const image of [jetty, lantern, lights.dots.image]) image.dispose();
}

/** How far a line has cooled, from 0 to 1: where it stands long, it stays golden, and dies away at the end. */
function coolness(age: number, stands: number) {
  'worklet';
  return stands === STANDS ? age / STANDS : 0.3 * Math.min(1, age / 5) + 0.7 * smoothstep(stands - 6, stands, age);
}

/** A written line cools: white, gold, then red, and thinner. */
function putPiece(lights: Tints, x: number, y: number, turn: number, kind: number, t: number, size: number, strength: number) {
  'worklet';
  const green = t < 0.12 ? lerp(0.96, 0.8, t / 0.12) : lerp(0.8, 0.14, smoothstep(0.12, 0.85, t));
  const blue = t < 0.12 ? lerp(0.82, 0.46, t / 0.12) : lerp(0.46, 0.05, smoothstep(0.12, 0.6, t));
  const light = strength * smoothstep(1, 0.62, t) * lerp(1, 0.8, t);
  putTint(lights, kind, x, y + 5 * t * t * size, size * lerp(1.05, 0.62, t), light, 1, green, blue, turn);
}

/** What both have drawn: it stands in the sky, then takes wing, and is seen in the water, too. */
function putCommon({ lights }: LakeArt, lake: Lake) {
  'worklet';
  const { pieces, place, seconds } = lake;
  const { x: midX, y: midY, toX, toY, size, wings, light } = flightOf(lake);
  for (const { x, y, turn, born, kind } of pieces) {
    const [atX, atY] = [toX + (x - midX) * size * wings, toY + (y - midY) * size];
    const thin = Math.max(0.3, size) * place.scale;
    putPiece(lights, atX, atY, turn, kind, coolness(seconds - born, lake.stands), thin, light);
    const deep = place.shore - atY;
    if (kind === 0 && deep < 330 * place.scale)
      putPiece(
        lights,
        atX + (0.6 + 0.02 * deep) * Math.sin(0.32 * deep - 2.6 * seconds),
        place.shore + 0.86 * deep,
        -turn,
        0,
        0.4,
        thin,
        0.2 * light,
      );
  }
}

/** All lines in the air: ours, his, and his again in the water. */
function putLines(art: LakeArt, lake: Lake) {
  'worklet';
  const { lights } = art;
  const { pieces, seconds, place, stands } = lake;
  if (kindOf(lake.evening) === 'turns') return putCommon(art, lake);
  for (let i = pieces.length - 1; i >= 0; i--) {
    const { x, y, turn, born, kind } = pieces[i];
    const age = seconds - born;
    if (age < stands) putPiece(lights, x, y, turn, kind, coolness(age, stands), place.scale, 1);
    const his = age - LATER;
    if (his < 0 || his > stands || kind || lake.his === 0) continue;
    const cool = coolness(his, stands);
    const there = overThere(place, x, y, born);
    putPiece(lights, there.x, there.y, turn + 0.09, 0, cool, 0.5 * place.scale, 1);
    const deep = place.shore - there.y;
    const wave = place.still ? 0 : (0.6 + 0.02 * deep) * Math.sin(0.32 * deep - 2.6 * seconds);
    putPiece(lights, there.x + wave, place.shore + 0.86 * deep, -turn, 0, cool, 0.5 * place.scale, 0.42);
  }
}

function putSparks({ lights }: LakeArt, { sparks, place }: Lake) {
  'worklet';
  for (const { x, y, vx, vy, age, lasts, star, size, turn } of sparks) {
    const t = age / lasts;
    if (star) {
      putTint(
        lights,
        STAR,
        x,
        y,
        0.82 * size * place.scale * (1 - 0.5 * t),
        1.4 * (1 - t),
        1,
        lerp(0.94, 0.6, t),
        lerp(0.74, 0.25, t),
        turn + 2 * t,
      );
      continue;
    }
    const long = clamp(Math.hypot(vx, vy) / 520, 0.12, 1.35);
    putTint(lights, ROD, x, y, long * place.scale, 1 - 0.4 * t, 1, 0.84, 0.5, Math.atan2(vy, vx));
  }
}

/** Light lies on the water below what burns, in short waves. */
function putGlints({ lights }: LakeArt, { place, seconds }: Lake, x: number, from: number, to: number, strength: number, wide: number) {
  'worklet';
  const time = place.still ? 0 : seconds;
  for (let n = 0; n < 9; n++) {
    const t = (n + 0.5) / 9;
    const y = lerp(from, to, t);
    const aside = wide * (0.2 + t) * Math.sin(1.9 * time + 2.4 * n);
    putTint(
      lights,
      GLINT,
      x + aside,
      y,
      (0.25 + 0.9 * t) * wide * 0.09,
      strength * (0.8 - 0.5 * t) * (0.7 + 0.3 * Math.sin(3.1 * time + 1.7 * n)),
      1,
      0.76,
      0.48,
    );
  }
}

function drawWire(canvas: SkCanvas, lake: Lake, { wire, burnt, coat, shine }: LakeArt) {
  'worklet';
  const { x, y, lean, burn, place, finger } = lake;
  const [sin, cos] = [Math.sin(lean), -Math.cos(lean)];
  const { scale } = place;
  const tip = tipOf(lake);
  const below = finger >= 0 ? -16 * scale : 0;
  canvas.drawLine(x + below * sin, y + below * cos, x + 32 * scale * sin, y + 32 * scale * cos, wire);
  const full = 96 * scale;
  if (burn > 0.01 || lake.state === 'spent') {
    // what has burned is a thin, crooked wire
    const [midX, midY] = [(tip.x + x + full * sin) / 2 + 2.2 * cos, (tip.y + y + full * cos) / 2 - 2.2 * sin];
    canvas.drawLine(tip.x, tip.y, midX, midY, burnt);
    canvas.drawLine(midX, midY, x + full * sin, y + full * cos, burnt);
  }
  if (lake.state === 'spent') return;
  canvas.drawLine(x + 31 * scale * sin, y + 31 * scale * cos, tip.x, tip.y, coat);
  canvas.drawLine(x + 33 * scale * sin - 1.3, y + 33 * scale * cos, tip.x - 1.3, tip.y + 1, shine);
}

function drawLanterns(canvas: SkCanvas, lake: Lake, art: LakeArt) {
  'worklet';
  for (const lantern of lake.lanterns) {
    const { x, y, size, rock } = lanternAt(lake, lantern);
    const { glow, warm } = lantern;
    drawSoft(canvas, x, y - 14 * size, 74 * size, 0.6 * glow, art.warm);
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(1.6 * rock, 0, 0);
    canvas.scale(size * lake.place.scale, size * lake.place.scale);
    art.paint.setAlphaf(1);
    canvas.drawImageRectOptions(art.lantern, art.papers[0], art.lanternAt, FilterMode.Linear, MipmapMode.Linear, art.paint);
    const light = Math.max(glow, 0.35 * warm);
    if (light > 0.01) {
      art.paint.setAlphaf(light);
      canvas.drawImageRectOptions(art.lantern, art.papers[1], art.lanternAt, FilterMode.Linear, MipmapMode.Linear, art.paint);
    }
    canvas.restore();
    if (glow > 0.02) putGlints(art, lake, x, y + 6 * size, y + 60 * size, 0.6 * glow, 16 * size);
  }
}

function drawJetty(canvas: SkCanvas, { place, hut }: Lake, art: LakeArt, light: number) {
  'worklet';
  const { jetty, boards, jettyAt, paint, adds, dusk, wire, coat, shine } = art;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(jetty, boards[0], jettyAt, FilterMode.Linear, MipmapMode.Linear, paint);
  if (light > 0.01) {
    adds.setAlphaf(Math.min(0.6, light));
    canvas.drawImageRectOptions(jetty, boards[1], jettyAt, FilterMode.Linear, MipmapMode.Linear, adds);
  }
  if (hut > 0.01 && art.nightfall) {
    dusk.setAlphaf(0.5 * hut);
    canvas.drawImageRectOptions(jetty, boards[0], jettyAt, FilterMode.Linear, MipmapMode.Linear, dusk);
  }
  canvas.restore();
  // the next ones wait in the pot
  const [potX, potY] = [place.x + POT.x * place.scale, place.y + POT.y * place.scale];
  for (let n = 0; n < 2; n++) {
    const [sin, cos] = n ? [0.36, 0.93] : [-0.14, 0.99];
    const far = 92 * place.scale;
    canvas.drawLine(potX + (6 * n - 6) * place.scale, potY, potX + 0.36 * far * sin, potY - 0.36 * far * cos, wire);
    canvas.drawLine(potX + 0.36 * far * sin, potY - 0.36 * far * cos, potX + far * sin, potY - far * cos, coat);
    canvas.drawLine(potX + 0.4 * far * sin - 1.3, potY - 0.4 * far * cos, potX + far * sin - 1.3, potY - far * cos + 1, shine);
  }
}

/** Eyes that see no fire any more find more and more stars, and each twice. */
function putStars({ lights }: LakeArt, { place, hut, seconds }: Lake) {
  'worklet';
  if (hut < 0.01) return;
  const time = place.still ? 0 : seconds;
  for (let n = 0; n < 90; n++) {
    const rises = smoothstep(n / 110, n / 110 + 0.2, hut);
    const high = 0.04 + 0.96 * hash01(n + 40.3);
    const x = hash01(n + 0.7) * place.width;
    const up = high * (place.shore - 70) + 60 * place.scale;
    const big = 0.07 + 0.13 * hash01(n + 9.1) ** 3;
    const light = rises * (0.75 + 0.25 * Math.sin(1.3 * time + n));
    putTint(lights, ROUND, x, place.shore - up, big, light, 1, 0.95, 0.86);
    if (up < 260 * place.scale) putTint(lights, ROUND, x + Math.sin(2 * time + n), place.shore + 0.86 * up, big, 0.5 * light, 1, 0.9, 0.9);
  }
}

export function drawLake(canvas: SkCanvas, lake: Lake, _area: unknown, art: LakeArt) {
  'worklet';
  const { place, state, heat, seconds, his, hisX, hisY, leap, hut } = lake;
  const { scale } = place;
  const { lights, paint } = art;
  const burning = state === 'burning';
  const tip = tipOf(lake);
  const time = place.still ? 0 : seconds;
  paint.setAlphaf(1);
  drawStill(canvas, art.night, paint);
  if (art.nightfall && hut > 0.01) {
    art.nightfall.setAlphaf(hut);
    drawStill(canvas, art.night, art.nightfall);
    canvas.drawPath(art.moon, art.moonlight);
  }
  const kind = kindOf(lake.evening);
  if (kind === 'mist') drawStill(canvas, art.mist, paint);

  // over there: his light, and at the end the lamp in his hut
  if (his > 0.01 && (kind !== 'guest' || !isOut(lake))) {
    // his arm goes after what he writes
    const [shoulderX, shoulderY] = [place.himX + 0.4, place.shore - 11 * scale];
    const way = Math.atan2(hisY - shoulderY, hisX - shoulderX);
    canvas.drawLine(shoulderX, shoulderY, shoulderX + 9 * scale * Math.cos(way), shoulderY + 9 * scale * Math.sin(way), art.arm);
    drawSoft(canvas, hisX, hisY, 30 * scale, 0.75 * his, art.glow);
    putGlints(art, lake, hisX, place.shore + 3, place.shore + 60 * scale, 0.55 * his, 13 * scale);
    for (let n = 0; n < 9; n++) {
      const way = 0.7 * n + 11 * hash01(Math.floor(14 * time) + n);
      const far = (4 + 6 * hash01(Math.floor(14 * time) + 3 * n)) * scale;
      putTint(lights, n % 3 ? ROD : STAR, hisX + far * Math.cos(way), hisY + far * Math.sin(way), 0.2 * scale, his, 1, 0.85, 0.55, way);
    }
  }
  if (hut > 0.01) {
    const [x, y] = [place.himX + 44 * scale, place.shore - 12 * scale];
    drawSoft(canvas, x, y, 34 * scale, 0.8 * hut, art.warm);
    putTint(lights, ROUND, x, y, 0.22 * scale, hut, 1, 0.85, 0.5);
    putTint(lights, ROUND, x, y, 0.12 * scale, hut, 1, 0.95, 0.7);
    putGlints(art, lake, x, place.shore + 4, place.shore + 80 * scale, 0.6 * hut, 13 * scale);
  }
  if (burning) putGlints(art, lake, tip.x, place.shore + 70 * scale, place.y - 60 * scale, 0.34, 40 * scale);
  putStars(art, lake);
  putChild(lake, art);
  drawLanterns(canvas, lake, art);
  drawBoat(canvas, lake, art);
  drawTints(canvas, lights);

  const light = burning ? clamp(1 - (place.y - tip.y) / (560 * scale), 0.12, 0.8) : 0;
  drawJetty(canvas, lake, art, light);
  // An unlit tip draws the flame towards itself: here.
  const wick = wickOf(place);
  const out = smoothstep(0, 0.3, lake.dark);
  const asks = state === 'cold' && lake.finger >= 0 ? clamp((tip.x - wick.x) / 160, -1, 1) : 0;
  if (out < 1)
    drawFlame(
      canvas,
      { x: wick.x, y: wick.y + 13 * scale, width: 9 * scale, height: 30 * scale * (1 + 0.45 * Math.abs(asks)) * (1 - out), box: art.flame },
      FIRE,
      time,
      1.5 * asks,
      0,
      art.fire,
    );
  drawSoft(canvas, wick.x, wick.y - 4 * scale, (62 + 26 * Math.abs(asks)) * scale, 0.42 * (1 - out), art.warm);

  drawWire(canvas, lake, art);
  drawFishes(canvas, lake, art);
  putLines(art, lake);
  drawPen(canvas, lake, art);
  if (burning) {
    drawSoft(canvas, tip.x, tip.y, 118 * scale, 0.62, art.glow);
    putTint(lights, ROUND, tip.x, tip.y, 1.15 * scale, 1, 1, 0.9, 0.66);
  } else if (heat > 0.01) {
    drawSoft(canvas, tip.x, tip.y, 26 * scale, 0.7 * heat, art.warm);
    putTint(lights, ROUND, tip.x, tip.y, 0.4 * scale, heat, 1, 0.4 + 0.3 * heat, 0.2);
  }
  putSparks(art, lake);
  if (leap >= 0) {
    const at = leapAt(lake);
    drawSoft(canvas, at.x, at.y, 40 * scale, 0.7, art.glow);
    putTint(lights, STAR, at.x, at.y, 1.3 * scale, 1, 1, 0.95, 0.75, 5 * leap);
  }
  drawTints(canvas, lights);
  if (burning) putTint(lights, ROUND, tip.x, tip.y, 0.66 * scale, 1, 1, 0.98, 0.9);
  drawTints(canvas, lights);
}
