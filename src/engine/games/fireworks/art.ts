import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, evenly, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { fract, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { LAMPS, LAND, PERCHES, RACK } from './looks';
import { BURN_SECONDS, climbing, DOZEN, type Flight, type Place, running, type Show } from './show';
import { drawBurst, tendBursts } from './sparks';
import { PATTERNS } from './stars';
import { paintCat, paintCord, paintPuff, paintRocket, paintSpeck } from './things';

/** Mirrored pictures overlap by so much. */
const SEAM = 0.3;

/** Pink leads, as in the picture of the entry. */
const INKS = [
  [1, 0.63, 0.76],
  [1, 0.85, 0.5],
  [0.6, 0.92, 0.98],
  [0.8, 0.72, 1],
  [1, 0.72, 0.56],
] as const;

const LOOKS = {
  dark: { sky: ['#141A4B', '#1C2462', '#27307A', '#444292'], stars: 0.85, glow: 0.62, land: 0.26, smoke: [0.42, 0.46, 0.75], lamp: 1 },
  light: { sky: ['#4555A6', '#6C74C0', '#AC90C6', '#F0AFB2'], stars: 0.3, glow: 0.5, land: 0.22, smoke: [0.9, 0.86, 0.97], lamp: 0.85 },
} as const;

export type ShowArt = {
  dark: boolean;
  area: PlayArea;
  sky: Still;
  stars: Tints;
  land: Still;
  /** What bursts light up, left and right. */
  lit: Tints;
  lamps: Tints;
  halos: Tints;
  smoke: Tints;
  specks: Tints;
  cord: Tints;
  rocket: Still;
  cat: Still[];
  paint: SkPaint;
  sparks: SkPaint;
  /** Between stars that have been joined. */
  thread: SkPaint;
  night: SkPaint;
  detail: number;
};

export async function paintShow(place: Place, { dark, area, pixelRatio }: Looks): Promise<ShowArt> {
  const names = [dark ? 'fireworks-land-dark' : 'fireworks-land', 'fireworks-glow', 'fireworks-lamps'] as const;
  const [land, glow, lamps] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const look = LOOKS[dark ? 'dark' : 'light'];
  const { width, height } = area;
  const { scale } = place;
  const sky = paintStill(
    [0, 0, width, height],
    (canvas) => canvas.drawPaint(across([0, 0], [0, place.y - 90 * scale], evenly(look.sky))),
    0.5,
  );
  const stars = newTints([-4, -4, 8, 8], 1, 200, 4, (canvas) => {
    drawLight(canvas, 0, 0, 4, 0.5, softLight('#FFFFFF'));
    canvas.drawCircle(0, 0, 0.9, fill('#FFFFFF'));
  });
  const [left, top] = [-RACK.x, -RACK.y];
  const wide = [left, top, LAND.width, LAND.height] as const;
  return {
    dark,
    area,
    sky,
    stars,
    land: stillOf(land, wide),
    lit: newTints([left, top - LAND.apart, LAND.width, LAND.height + LAND.apart], 2, 2, 0, glow, BlendMode.Plus),
    lamps: columnsOf(newTints(wide, 1, 8, 0, lamps, dark ? BlendMode.Screen : BlendMode.SrcOver)),
    cat: paintCat(dark),
    halos: newTints([-50, -50, 100, 100], 1, 40, 0.6, (canvas) => drawLight(canvas, 0, 0, 50, 1, softLight('#FFFFFF')), BlendMode.Screen),
    smoke: newTints([-44, -34, 88, 68], 3, 60, 0.8, paintPuff),
    specks: newTints([-12, -12, 24, 24], 2, 420, 3, paintSpeck),
    cord: newTints([-5, -4, 10, 8], 1, 60, 4, paintCord),
    rocket: paintRocket(dark),
    paint: newPaint(),
    sparks: newPaint(),
    thread: line('#FFE9C8', 0.8),
    night: fill('#1A2159'),
    detail: pixelRatio,
  };
}

export function freeShow({ sky, land, rocket, cat, stars, lit, lamps, halos, smoke, specks, cord }: ShowArt) {
  'worklet';
  for (const { image } of [sky, land, rocket, ...cat]) image.dispose();
  for (const { dots } of [stars, lit, lamps, halos, smoke, specks, cord]) dots.image.dispose();
}

/** Each window has a strip of the picture. */
function columnsOf(lamps: Tints): Tints {
  const { detail, dots } = lamps;
  const kinds = LAMPS.edges.slice(1).map((edge, i) => {
    const from = LAMPS.edges[i];
    return Skia.XYWHRect(from * detail, 0, (edge - from) * detail, dots.image.height());
  });
  return { ...lamps, kinds };
}

/** They duck when it thunders, and look up again. */
function drawCats(canvas: SkCanvas, { flights, seconds, finale, evening, still }: Show, { cat, paint }: ShowArt) {
  'worklet';
  const scared = flights.some(({ phase, since }) => phase === 'burst' && since > 0.48 && since < 1);
  const asleep = finale?.phase === 'over' || (finale?.phase === 'bedtime' && finale.since > 7);
  const time = still ? 0 : seconds;
  for (let n = 0; n <= Math.min(evening, PERCHES.length - 1); n++) {
    const x = PERCHES[n].x - RACK.x;
    const y = PERCHES[n].y - RACK.y;
    const size = n ? 0.8 : 1;
    const wags = 9 * Math.sin(1.3 * time + 2 * n) + 4 * Math.sin(3.1 * time + n);
    drawStamp(canvas, cat[2], x + 1, y, size, paint, wags);
    drawStamp(canvas, cat[scared || asleep ? 1 : 0], x, y, size, paint, scared ? 1.5 * Math.sin(60 * time) : 0);
  }
}

/** How bright a burst is. */
const shining = ({ since, lasts, size }: Flight) => {
  'worklet';
  return smoothstep(0, 0.1, since) * (0.25 * smoothstep(lasts, 0.5 * lasts, since) + 0.75 * Math.exp(-1.7 * since)) * size;
};

/** How far the evening has become night, once all have gone up. */
const nightOf = ({ finale }: Show) => {
  'worklet';
  if (finale?.phase === 'over') return 1;
  return finale?.phase === 'bedtime' ? smoothstep(1, 9, finale.since) : 0;
};

function drawStars({ stars, area, dark }: ShowArt, canvas: SkCanvas, show: Show) {
  'worklet';
  const { seconds, smokes, place } = show;
  // When the smoke has gone, all of them are there.
  const night = nightOf(show);
  const clear = 1 - 0.03 * smokes.length + 1.5 * night;
  const count = 110 + Math.round(90 * night);
  for (let i = 0; i < count; i++) {
    const deep = hash01(i + 0.5);
    const twinkle = 0.8 + 0.2 * Math.sin(seconds * (0.5 + hash01(i + 3)) + i);
    const high = fract(0.5698403 * i + 0.04 * deep) ** 1.2;
    const opacity = LOOKS[dark ? 'dark' : 'light'].stars * clear * twinkle * (0.25 + 0.75 * deep ** 3) * (1 - 0.8 * high);
    putTint(
      stars,
      0,
      area.width * fract(0.7548777 * i + 0.07 * deep),
      (place.y - 150 * place.scale) * high,
      0.5 + 0.7 * deep ** 4 + 0.2 * night,
      opacity,
    );
  }
  drawTints(canvas, stars);
}

/** Stars that want to be joined pulse; those that are stand there for good, with a thread between them. */
function drawPatterns(
  canvas: SkCanvas,
  { patterns, joined, dots, dotted, seconds, still, flights }: Show,
  { specks, halos, thread, dark }: ShowArt,
) {
  'worklet';
  for (const n of joined) {
    const flares = flights.find(({ joins, phase }) => joins === n && phase === 'burst');
    const fresh = flares ? Math.exp(-0.5 * flares.since) : 0;
    const pattern = patterns[n];
    thread.setAlphaf((dark ? 0.26 : 0.34) + 0.5 * fresh);
    for (let i = PATTERNS[n].closed ? 0 : 1; i < pattern.length; i++) {
      const [from, to] = [pattern[i ? i - 1 : pattern.length - 1], pattern[i]];
      canvas.drawLine(from.x, -from.y, to.x, -to.y, thread);
    }
    for (const { x, y } of pattern) putTint(specks, 0, x, -y, 0.5 + 0.5 * fresh, 0.85, 1, 0.95, 0.82);
    if (fresh > 0.02) for (const { x, y } of pattern) putTint(halos, 0, x, -y, 0.7, 0.8 * fresh, 1, 0.85, 0.6);
  }
  if (dots < 0) return;
  const there = smoothstep(0, 2.5, seconds - dotted);
  patterns[dots].forEach(({ x, y }, i) => {
    const beat = still ? 1 : 0.75 + 0.25 * Math.sin(2.4 * seconds - 0.9 * i);
    putTint(specks, 0, x, -y, (0.62 + 0.2 * beat) * there, there, 1, 0.93, 0.72);
    putTint(halos, 0, x, -y, 0.34, 0.55 * beat * there, 1, 0.85, 0.55);
  });
}

/** Smoke hangs where a burst was, drifts, and is lit by the next ones. */
function drawSmoke(canvas: SkCanvas, { smokes, flights }: Show, { smoke, dark }: ShowArt) {
  'worklet';
  const own = LOOKS[dark ? 'dark' : 'light'].smoke;
  for (const { x, y, since, size, number } of smokes) {
    let [red, green, blue] = own as readonly [number, number, number];
    let light = 0;
    for (const flight of flights) {
      if (flight.phase !== 'burst') continue;
      const near = shining(flight) / (1 + ((flight.x - x) ** 2 + (flight.y - y) ** 2) / 16000);
      const ink = INKS[flight.figure.ink];
      red += near * ink[0];
      green += near * ink[1];
      blue += near * ink[2];
      light += near;
    }
    const there = smoothstep(0.1, 1.6, since) * smoothstep(16, 5, since);
    for (let i = 0; i < 3; i++) {
      const px = x + 5 * since + size * 0.4 * (i - 1) + 8 * hash01(number + i);
      const py = -y + 10 + 1.2 * since + size * 0.9 * (hash01(number + 3 * i) - 0.5);
      const grown = (size / 46) * (0.8 + 0.09 * since + 0.4 * hash01(number + i + 5));
      putTint(smoke, i, px, py, grown, there * (0.13 + 0.1 * Math.min(1, light)), red, green, blue);
    }
  }
  drawTints(canvas, smoke);
}

/** The cord from the battery to the houses, on the front hill. */
function cordAt(t: number) {
  'worklet';
  return { x: -18 - 150 * t, y: 6 - 16 * Math.sin(3.4 * t) + 5 * Math.sin(11 * t) };
}

function drawDrawing(show: Show, { specks }: ShowArt) {
  'worklet';
  const { drawing, flights, seconds } = show;
  if (drawing) {
    const { xs, ys, ink } = drawing.figure;
    const [red, green, blue] = INKS[ink];
    for (let i = 0; i < xs.length; i++) {
      const near = smoothstep(16, 0, xs.length - i);
      const up = i < drawing.back ? smoothstep(0, 0.3, drawing.since) : 1;
      const was = up < 1 ? running(drawing.figure, i, drawing.ran) : { x: xs[i], y: ys[i] };
      const size = 0.72 + 0.5 * near + 0.12 * Math.sin(7 * seconds + 1.7 * i);
      putTint(
        specks,
        0,
        lerp(was.x, xs[i], up),
        -lerp(was.y, ys[i], up),
        size,
        0.82 + 0.18 * near,
        lerp(red, 1, 0.25 + 0.6 * near),
        lerp(green, 1, 0.25 + 0.6 * near),
        lerp(blue, 1, 0.25 + 0.6 * near),
      );
    }
    // The finger strews sparks.
    for (let i = 0; i < 14 * Math.min(1, xs.length / 14); i++) {
      const age = (2.2 * seconds + i / 14) % 1;
      const from = Math.max(0, xs.length - 1 - Math.floor(6 * age));
      putTint(
        specks,
        1,
        xs[from] + 26 * (hash01(i + 2) - 0.5) * age,
        -ys[from] + 46 * age * age,
        1.1 * (1 - age),
        1 - age,
        red,
        green,
        blue,
      );
    }
  }
  for (const { phase, since, figure } of flights) {
    if (phase !== 'fuse') continue;
    const { xs, ink, round } = figure;
    const [red, green, blue] = INKS[ink];
    for (let i = 0; i < xs.length; i += round ? 7 : 1) {
      const { t, x, y } = running(figure, i, since);
      if (t >= 1) continue;
      putTint(specks, 0, x, -y, 0.8 - 0.3 * t, 0.95, lerp(red, 1, 0.3), lerp(green, 1, 0.3), lerp(blue, 1, 0.3));
    }
  }
}

function drawClimb(canvas: SkCanvas, flight: Flight, art: ShowArt) {
  'worklet';
  const { since, climbs, size, number } = flight;
  const { specks, halos, rocket, paint } = art;
  const here = climbing(flight, since);
  const next = climbing(flight, since + 0.02);
  const turn = (Math.atan2(next.x - here.x, flight.strays ? next.y - here.y : Math.max(0.5, next.y - here.y)) * 180) / Math.PI;
  const small = size * lerp(0.95, 0.4, since / climbs);
  for (let i = 0; i < 26; i++) {
    const age = 0.024 * i + 0.02 * hash01(i + number);
    if (age > since) break;
    const was = climbing(flight, since - age);
    const loose = 34 * age * (hash01(i + 3 * number + Math.floor(30 * since)) - 0.5);
    const old = age / 0.65;
    putTint(
      specks,
      i % 3 ? 1 : 0,
      was.x + loose,
      -was.y + 16 * small + 40 * age * age,
      (1.15 - 0.7 * old) * Math.sqrt(size),
      0.9 * (1 - old),
      1,
      lerp(0.95, 0.55, old),
      lerp(0.75, 0.4, old),
    );
  }
  putTint(halos, 0, here.x, -here.y + 16 * small, 0.8 * small + 0.2, 0.75, 1, 0.78, 0.5);
  drawStamp(canvas, rocket, here.x, -here.y + 18 * small, small, paint, turn);
}

/** The hills, what the bursts light up on them, and the windows. */
function drawLand(canvas: SkCanvas, { awake, seconds }: Show, { land, lit, lamps, paint, dark }: ShowArt, sums: readonly number[]) {
  'worklet';
  const look = LOOKS[dark ? 'dark' : 'light'];
  drawStill(canvas, land, paint);
  const most = Math.max(1, ...sums);
  for (let side = 0; side < 2; side++) {
    putTint(
      lit,
      side,
      0,
      0,
      1,
      look.land * Math.min(1, most),
      ...(sums.slice(3 * side, 3 * side + 3).map((sum) => sum / most) as [number, number, number]),
    );
  }
  drawTints(canvas, lit);
  for (let i = 0; i < awake; i++) {
    const home = LAMPS.order[i];
    putTint(lamps, home, LAMPS.edges[home], 0, 1, look.lamp * (0.94 + 0.06 * Math.sin(2.1 * seconds + 2 * i)));
  }
  drawTints(canvas, lamps);
}

/** The whole sky: one call for each kind of small things, and at most six for each burst. */
export function drawShow(canvas: SkCanvas, show: Show, _area: PlayArea, art: ShowArt) {
  'worklet';
  const { paint, halos, specks, cord, sparks, detail, dark, rocket } = art;
  const look = LOOKS[dark ? 'dark' : 'light'];
  const { place, flights, finale, seconds } = show;
  drawStill(canvas, art.sky, paint);
  const night = dark ? 0 : nightOf(show);
  if (night > 0) {
    art.night.setAlphaf(0.72 * night);
    canvas.drawPaint(art.night);
  }
  if (night === 0) drawStars(art, canvas, show);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawPatterns(canvas, show, art);
  drawSmoke(canvas, show, art);

  const sums = [0, 0, 0, 0, 0, 0];
  tendBursts(show);
  for (const { flight, reach } of show.bursts) {
    const light = shining(flight);
    const ink = INKS[flight.figure.ink];
    putTint(halos, 0, flight.x, -flight.y, (1.6 * reach + 50) / 50, look.glow * light, ...ink);
    const right = smoothstep(-160, 160, flight.x);
    for (let i = 0; i < 3; i++) {
      sums[i] += light * ink[i] * (1 - right);
      sums[i + 3] += light * ink[i] * right;
    }
  }
  drawTints(canvas, halos);

  drawLand(canvas, show, art, sums);
  // In a wide window the land goes on as in a mirror.
  const { width } = art.area;
  for (const edge of [-RACK.x, LAND.width - RACK.x]) {
    const bare = edge < 0 ? place.x + edge * place.scale : width - place.x - edge * place.scale;
    if (bare < 1) continue;
    canvas.save();
    canvas.translate(2 * edge - Math.sign(edge) * SEAM, 0);
    canvas.scale(-1, 1);
    drawLand(canvas, show, art, sums);
    canvas.restore();
  }
  drawCats(canvas, show, art);
  if (night > 0) {
    art.night.setAlphaf(0.42 * night);
    canvas.drawPaint(art.night);
    // above the dark, not under it
    canvas.save();
    canvas.scale(1 / place.scale, 1 / place.scale);
    canvas.translate(-place.x, -place.y);
    drawStars(art, canvas, show);
    canvas.restore();
  }

  const phase = finale?.phase;
  if (finale && (phase === 'ready' || phase === 'burning')) {
    const burnt = phase === 'burning' ? 1 - finale.since / BURN_SECONDS : 1;
    for (let i = 0; i < 36; i++) {
      const t = i / 36;
      const [a, b] = [cordAt(t), cordAt(t + 0.02)];
      if (t < burnt) putTint(cord, 0, a.x, a.y, 1, 1, 1, 1, 1, Math.atan2(b.y - a.y, b.x - a.x));
    }
    drawTints(canvas, cord);
    const end = cordAt(burnt);
    const pulse = phase === 'ready' ? 0.45 + 0.3 * Math.sin(2.6 * seconds) : 1;
    putTint(halos, 0, end.x, end.y, 0.5, pulse, 1, 0.7, 0.45);
    for (let i = 0; i < 16 && phase === 'burning'; i++) {
      const age = (3 * seconds + i / 16) % 1;
      const turn = 6.3 * hash01(i + Math.floor(3 * seconds + i / 16));
      putTint(specks, 1, end.x + 20 * age * Math.cos(turn), end.y + 14 * age * Math.sin(turn) - 12 * age, 1.2 * (1 - age), 1, 1, 0.85, 0.6);
    }
  }
  if (finale && phase !== 'bedtime' && phase !== 'over') {
    const count = Math.min(DOZEN, show.tonight.length);
    const left = phase === 'show' ? count * (1 - finale.next / finale.cues.length) : count;
    const up = phase === 'ready' ? smoothstep(0, 0.8, finale.since) : 1;
    for (let i = 0; i < left; i++) {
      const [row, column] = [Math.floor(i / 6), i % 6];
      const x = (19 * (column - 2.5) + 9 * row - 4) * up;
      drawStamp(canvas, rocket, x, 13 * row - 9 + 0.0022 * x * x, 0.62 * up, paint, 5 * (hash01(i) - 0.5));
    }
  } else if (!finale) {
    const latest = flights.at(-1);
    const fresh = latest?.phase === 'climb' ? smoothstep(0.5, 0.9, latest.since) : 1;
    if (fresh > 0) drawStamp(canvas, rocket, 0, 0, fresh, paint);
    // At rest a glint runs over its nose.
    if (!flights.length && !show.drawing) putTint(specks, 0, -1.5, -54, 1.4, 0.9 * Math.max(0, Math.sin(1.9 * seconds)) ** 8);
  }
  drawDrawing(show, art);
  for (const flight of flights) {
    if (flight.still) continue;
    if (flight.phase === 'climb') drawClimb(canvas, flight, art);
    // It leaves a cloud on the ground, lit by its own fire at first.
    const gone = flight.phase === 'climb' ? flight.since : flight.phase === 'burst' ? flight.since + flight.climbs : 0;
    if (gone <= 0 || gone > 2.6) continue;
    const warm = Math.exp(-4 * gone);
    for (let i = 0; i < 5; i++) {
      const side = (i - 2) * (1 - Math.exp(-3 * gone));
      const there = smoothstep(0, 0.12, gone) * (1 - gone / 2.6) * 0.5;
      putTint(
        art.smoke,
        i % 3,
        15 * side + 3 * gone,
        -3 - 7 * gone - 2 * (i % 2),
        0.36 + 0.34 * gone,
        there,
        0.7 + 0.3 * warm,
        0.7 + 0.1 * warm,
        0.95 - 0.4 * warm,
      );
    }
  }
  drawTints(canvas, art.smoke);
  drawTints(canvas, halos);
  drawTints(canvas, specks);
  for (const burst of show.bursts) drawBurst(canvas, burst, INKS[burst.flight.figure.ink], detail * place.scale, sparks);
  canvas.restore();
}
