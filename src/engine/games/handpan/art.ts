import {
  BlendMode,
  ClipOp,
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
import { across, around, evenly, fill, line, newPaint, oval, unsmoothed } from '@/kit/canvas/brush';
import { type Dusk, duskAt, newDusk } from '@/kit/canvas/dusk';
import { loadImage } from '@/kit/canvas/paint';
import { drawRing, freeRings, newRings, type Rings } from '@/kit/canvas/rings';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import { drawHall, drawRings } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { edgeOf, FIELDS, type Place, SHELL, STAND } from './layout';
import { drawMoth, type MothArt, paintMoth } from './moth';
import { type Handpan, lightOf, WAVE_SECONDS } from './sim';
import { RINGING } from './steel';

const COLOURS = {
  light: { near: '#8790B6', far: '#4A527A', ring: '#B4BBDC', shade: '#1C2244', pane: '#FFF6E0', shine: 0.3 },
  dark: { near: '#343A5E', far: '#12152A', ring: '#6A74AC', shade: '#04050E', pane: '#93A4F0', shine: 0.1 },
} as const;

export type PanArt = {
  room: Still;
  stand: Still;
  steel: SkShader;
  shell: SkPaint;
  plain: SkPaint;
  night: Dusk;
  /** From the thinnest to the full one. */
  moons: Still[];
  moth: MothArt;
  candle: Still;
  flame: Soft;
  /** What the hands have tied from field to field. */
  thread: SkPaint;
  /** The light that walks, and what it throws on the steel. */
  spark: Soft;
  pool: Soft;
  shade: Soft;
  halo: Soft;
  wave: Rings;
};

const LIGHT = ['handpan-shell', 'handpan-stand'] as const;
const DARK = ['handpan-shell-dark', 'handpan-stand-dark'] as const;

/** The more a field was played, the fuller its moon: 0 would be new, 0.5 is full. */
const PHASES = [0.07, 0.14, 0.2, 0.26, 0.33, 0.41, 0.5];

/** How low the floor is below the middle, in radii, and how flat its circles look. */
const FLOOR = 1.13;
const FLAT = 0.3;

function paintRoom(canvas: SkCanvas, { x, y, r }: Place, area: PlayArea, dark: boolean) {
  const tones = COLOURS[dark ? 'dark' : 'light'];
  const { shade } = tones;
  drawHall(canvas, area, tones);
  canvas.translate(x, y);
  canvas.scale(r, r);
  // on the wall behind it
  canvas.drawOval(oval(0.2, 0.2, 1, 1.02), fill(shade, dark ? 0.55 : 0.42, 0.13));
  canvas.drawOval(oval(0.05, 0.07, 1, 1), fill(shade, 0.4, 0.04));
  drawRings(canvas, tones, { y: FLOOR, first: 0.72, step: 0.19, flat: FLAT });
  canvas.translate(0, FLOOR);
  canvas.scale(1, FLAT);
  canvas.drawOval(oval(0.16, 0.1, 0.98, 0.42), fill(shade, 0.55, 0.12));
  canvas.drawOval(oval(0.02, 0.1, 0.72, 0.22), fill(shade, 0.6, 0.05));
}

/** A moon of radius 1. `phase`: 0 and 1 new, 0.5 full. */
function paintMoon(canvas: SkCanvas, phase: number) {
  const dark = around([0, 0], 1, [
    [0, '#1B2148', 0.62],
    [0.8, '#1F2650', 0.5],
    [1, '#1F2650', 0],
  ]);
  canvas.drawCircle(0, 0, 1, dark);
  const lit = Skia.PathBuilder.Make();
  const steps = 40;
  const wide = Math.cos(2 * Math.PI * phase);
  const side = phase < 0.5 ? 1 : -1;
  for (let n = 0; n <= steps; n++) {
    const turn = (Math.PI * n) / steps - Math.PI / 2;
    lit[n ? 'lineTo' : 'moveTo'](side * Math.cos(turn), Math.sin(turn));
  }
  for (let n = steps; n >= 0; n--) {
    const turn = (Math.PI * n) / steps - Math.PI / 2;
    lit.lineTo(side * wide * Math.cos(turn), Math.sin(turn));
  }
  const outline = lit.close().detach();
  canvas.drawPath(outline, fill('#FFF4D6', 0.7, 0.07));
  canvas.drawPath(
    outline,
    around([-0.3, -0.35], 1.7, [
      [0, '#FFFBEA'],
      [0.55, '#F1E7CC'],
      [1, '#C2B59C'],
    ]),
  );
  canvas.save();
  canvas.clipPath(outline, ClipOp.Intersect, true);
  for (const [x, y, size, depth] of [
    [-0.3, -0.3, 0.34, 0.16],
    [0.2, -0.38, 0.22, 0.14],
    [0.36, 0.02, 0.26, 0.12],
    [-0.42, 0.18, 0.2, 0.1],
    [0.08, 0.48, 0.14, 0.1],
    [-0.08, 0.05, 0.2, 0.06],
  ])
    canvas.drawCircle(x, y, size, fill('#8F86A0', 1.7 * depth, 0.06));
  canvas.restore();
}

/** A tea light in its cup, seen from above; the flame is drawn over it. */
function paintCandle(canvas: SkCanvas, dark: boolean) {
  canvas.drawOval(oval(0.1, 0.3, 1.15, 0.5), fill('#0A0C20', 0.5, 0.16));
  const cup = Skia.PathBuilder.Make()
    .moveTo(-0.9, -0.1)
    .lineTo(-0.8, 0.34)
    .cubicTo(-0.5, 0.62, 0.5, 0.62, 0.8, 0.34)
    .lineTo(0.9, -0.1)
    .close();
  canvas.drawPath(
    cup.detach(),
    across([-0.9, 0], [0.9, 0], evenly(dark ? ['#8A5E34', '#C08A4C', '#7A4E2C', '#4E3220'] : ['#D9A862', '#F6D79A', '#C08C50', '#8E6236'])),
  );
  canvas.drawOval(oval(0, -0.1, 0.9, 0.34), fill(dark ? '#B98450' : '#EBC586'));
  canvas.drawOval(oval(0, -0.07, 0.8, 0.27), fill(dark ? '#D8B48A' : '#FFF1D4'));
  canvas.drawLine(0, -0.06, 0.02, -0.24, line('#4A3020', 0.07));
}

/** The shell at the size at which it is seen, so that its shader needs no smaller pictures of it. In radii. */
function steelOf(picture: SkImage, { r }: Place) {
  const detail = r * SHARP;
  const shell = stillOf(picture, [SHELL.x, SHELL.y, SHELL.width, SHELL.height]);
  const { image } = paintStill([SHELL.x, SHELL.y, SHELL.width, SHELL.height], (canvas) => drawStill(canvas, shell, unsmoothed()), detail);
  const place = Skia.Matrix();
  place.translate(SHELL.x, SHELL.y);
  place.scale(1 / detail);
  const steel = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  image.dispose();
  return steel;
}

export async function paintPan(place: Place, { dark, area }: Looks): Promise<PanArt> {
  const [shell, stand] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  return {
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, place, area, dark), 0.5),
    stand: stillOf(stand, [STAND.x, STAND.y, STAND.width, STAND.height]),
    steel: steelOf(shell, place),
    shell: newPaint(),
    plain: unsmoothed(),
    night: newDusk(dark ? '#6E78B8' : '#4F5A9C'),
    moons: PHASES.map((phase) => paintStill([-1.25, -1.25, 2.5, 2.5], (canvas) => paintMoon(canvas, phase), 60)),
    moth: paintMoth(),
    candle: paintStill([-1.3, -0.6, 2.6, 1.5], (canvas) => paintCandle(canvas, dark), 30),
    flame: newSoft('#FFB04A', 40, BlendMode.Plus),
    thread: line('#FFE9B8', 0.009),
    spark: newSoft('#FFF3C4', 40, BlendMode.Plus),
    pool: newSoft('#FFB648', 40, BlendMode.Plus),
    shade: newSoft('#2A1408', 40),
    halo: newSoft('#AEBBFF', 40, BlendMode.Plus),
    wave: newRings(COLOURS[dark ? 'dark' : 'light'].ring, [0.2, 0.13, 0.06], 0.6, 2.1, 60),
  };
}

export function freePan({ room, moons, moth, candle, flame, spark, pool, shade, halo, wave }: PanArt) {
  'worklet';
  freeRings(wave);
  const softs = [spark, pool, shade, halo, flame];
  for (const { image } of [room, ...moons, moth.wing, moth.body, candle, ...softs.map(({ spot }) => spot)]) image.dispose();
}

/** What is heard is too quick for the eye: this is what one can just see of it. */
function bends({ tones, still }: Handpan) {
  'worklet';
  return tones.flatMap(({ full, high, rung, heat }, at) => [
    still ? 0 : 0.62 * full * Math.cos((26 + 1.7 * at) * rung) * Math.exp(-0.5 * rung),
    still ? 0 : 0.5 * high * Math.cos((41 + 2.1 * at) * rung) * Math.exp(-0.5 * rung),
    (0.62 + 0.1 * Math.sin(5.3 * rung)) * (full + 0.6 * high),
    heat,
  ]);
}

const SPREAD = 1.5;
const TAIL = 7;
const CANDLES = 7;

/** One for each evening: they stand in an arc in front of the pan. */
function drawCandles(canvas: SkCanvas, { round, night, evening, time, still }: Handpan, art: PanArt) {
  'worklet';
  const lit = round + (night ? 1 : 0);
  const count = lit === 0 ? 0 : ((lit - 1) % CANDLES) + 1;
  for (let n = 0; n < count; n++) {
    // The middle first, then left and right in turn.
    const out = (n % 2 ? 1 : -1) * Math.ceil(n / 2);
    const [x, y] = [0.27 * out, FLOOR + 0.21 - 0.012 * out * out];
    // The newest is lit as the night comes.
    const here = night && n === count - 1 && round % CANDLES === n ? smoothstep(0.9, 1, evening) : 1;
    drawStamp(canvas, art.candle, x, y, 0.085, art.plain);
    const flickers = still ? 1 : 0.92 + 0.08 * Math.sin(9 * time + 5 * n) * Math.sin(4.3 * time + n);
    drawSoft(canvas, x, y, 0.34, here * (0.12 + 0.34 * evening) * flickers, art.flame);
    canvas.save();
    canvas.translate(x, y - 0.066);
    canvas.scale(0.42, 1);
    drawSoft(canvas, 0, 0, 0.082 * flickers, here, art.flame);
    drawSoft(canvas, 0, 0.008, 0.056 * flickers, here, art.spark);
    canvas.restore();
  }
}

/** The way that the hands took, from field to field: at night it is a constellation. */
function drawThreads(canvas: SkCanvas, { tune, evening }: Handpan, { thread }: PanArt) {
  'worklet';
  if (evening <= 0) return;
  thread.setAlphaf(0.5 * smoothstep(0.3, 1, evening));
  for (let n = 1; n < tune.length; n++) {
    const [one, other] = [FIELDS[tune[n - 1].note], FIELDS[tune[n].note]];
    const long = Math.hypot(other.x - one.x, other.y - one.y);
    if (long === 0) continue;
    const [dx, dy] = [(other.x - one.x) / long, (other.y - one.y) / long];
    canvas.drawLine(one.x + dx * one.r * 0.8, one.y + dy * one.r * 0.8, other.x - dx * other.r * 0.8, other.y - dy * other.r * 0.8, thread);
  }
}

/** Which moon stands in each field. */
function phasesOf({ tune }: Handpan) {
  'worklet';
  const counts = FIELDS.map(() => 0);
  for (const { note } of tune) counts[note]++;
  const most = Math.max(1, ...counts);
  return counts.map((count) => Math.round(((PHASES.length - 1) * count) / most));
}

export function drawPan(canvas: SkCanvas, pan: Handpan, _: PlayArea, art: PanArt) {
  'worklet';
  const { plain } = art;
  const { place, evening, walk, tones } = pan;
  const waves = pan.still ? [] : pan.waves;
  plain.setAlphaf(1);
  drawStill(canvas, art.room, plain);
  // The sound runs out over the floor.
  canvas.save();
  canvas.translate(place.x, place.y + FLOOR * place.r);
  canvas.scale(place.r, FLAT * place.r);
  for (const { age, loud } of waves) {
    const t = age / WAVE_SECONDS;
    drawRing(canvas, 0, 0, 0.6 + 1.5 * t, 0.27 * loud * Math.min(1, 6 * t) * (1 - t) ** 2, art.wave);
  }
  canvas.restore();
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.r, place.r);
  drawStill(canvas, art.stand, plain);
  if (evening > 0) canvas.drawRect({ x: -4, y: -8, width: 8, height: 16 }, duskAt(art.night, 0.92 * smoothstep(0, 1, evening)));

  drawCandles(canvas, pan, art);

  const fronts: number[] = [];
  const fine: number[] = [];
  for (let n = 0; n < 4; n++) {
    const one = waves[n];
    if (!one) {
      fronts.push(0, 0, 0, 0);
      fine.push(1);
      continue;
    }
    const t = one.age / WAVE_SECONDS;
    fronts.push(one.x, one.y, SPREAD * one.age, 0.62 * one.loud * (1 - t) ** 2 * Math.min(1, 0.3 + 9 * t));
    fine.push(one.fine);
  }
  const shader = RINGING.makeShaderWithChildren([...fronts, ...fine, ...bends(pan), smoothstep(0, 1, evening)], [art.steel]);
  art.shell.setShader(shader);
  canvas.drawRect({ x: SHELL.x, y: SHELL.y, width: SHELL.width, height: SHELL.height }, art.shell);
  shader.dispose();

  drawThreads(canvas, pan, art);
  if (walk.light > 0) {
    // Steps that a hand has met keep an ember until the round is over.
    walk.steps.forEach((step, n) => {
      'worklet';
      if (!walk.caught[n]) return;
      for (const { at, high } of step) {
        const { x, y } = high ? edgeOf(at) : FIELDS[at];
        drawSoft(canvas, x, y, 0.16, 0.7 * walk.light, art.pool);
        drawSoft(canvas, x, y, 0.035, walk.light, art.spark);
      }
    });
    const lights = Math.max(...walk.steps.map(({ length }) => length));
    for (let hand = 0; hand < lights; hand++) {
      const { x, y, up, on, glides } = lightOf(pan, hand);
      // One sees that it doesn't lift: it draws a tail over the steel.
      for (let n = 1; glides && n <= TAIL; n++) {
        const behind = lightOf(pan, hand, 0.09 * n);
        drawSoft(canvas, behind.x, behind.y, 0.13 - 0.012 * n, 0.6 * (1 - n / (TAIL + 1)) * walk.light, art.pool);
      }
      drawSoft(canvas, x, y, 0.36 + 0.12 * up, (0.5 + 0.5 * on) * (1 - 0.6 * up) * walk.light, art.pool);
      drawSoft(canvas, x + 0.03 * up, y + 0.06 * up, 0.07, 0.5 * up * walk.light, art.shade);
      drawSoft(canvas, x, y - 0.1 * up, 0.11 + 0.05 * up + 0.03 * on, walk.light, art.spark);
      drawSoft(canvas, x, y - 0.1 * up, 0.06 + 0.02 * up, walk.light, art.spark);
    }
  }
  const phases = evening > 0 ? phasesOf(pan) : [];
  for (let at = 0; at < tones.length; at++) {
    const { moon, high } = tones[at];
    if (moon <= 0) continue;
    const { x, y, r } = FIELDS[at];
    drawSoft(canvas, x, y, 2.5 * r, (0.2 + 0.035 * phases[at] + high) * moon, art.halo);
    plain.setAlphaf(smoothstep(0, 1, moon));
    drawStamp(canvas, art.moons[phases[at]], x, y, (at ? 0.6 : 0.74) * r, plain);
  }
  plain.setAlphaf(1);
  drawMoth(canvas, pan, art.moth);
  canvas.restore();
}
