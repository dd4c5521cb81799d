import { BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia, type SkPaint, type SkShader, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, inside, line, newPaint, oval, unsmoothed } from '@/kit/canvas/brush';
import type { Dots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { drawRing, freeRings, newRings, type Rings } from '@/kit/canvas/rings';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawHall, drawRings } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { type BeetleArt, drawBeetle, paintBeetle } from './beetle';
import { CELL, drawGarden, EACH } from './garden';
import { BALL, BARS, FRAME, LEAN, type Place, STEEP, WOOD } from './layout';
import { paintBud, paintLeaf, paintRose } from './rose';
import { drawShelf, paintShelf, type Shelf } from './shelf';
import { type Ball, BY_LANE, CALM, type Marimba } from './sim';
import { SOUNDING } from './wood';

const COLOURS = {
  light: { near: '#A89CCB', far: '#685A96', ring: '#CFC4EC', shade: '#241A48', pane: '#FFF1E2', shine: 0.3 },
  dark: { near: '#464066', far: '#17132A', ring: '#8478B4', shade: '#060410', pane: '#AFA2F0', shine: 0.1 },
} as const;

export type MarimbaArt = {
  room: Still;
  frame: Still;
  wood: SkShader;
  bars: SkPaint;
  plain: SkPaint;
  numbers: number[];
  skin: Still;
  light: Still;
  beetle: BeetleArt;
  shade: Soft;
  warm: Soft;
  hum: Rings;
  stem: SkPaint;
  roses: Dots;
  shelf: Shelf;
};

const LIGHT = ['marimba-light', 'marimba-bars'] as const;
const DARK = ['marimba-dark', 'marimba-bars-dark'] as const;

const FLOOR = { x: 0, y: 262, flat: 0.34 };

function paintRoom(canvas: SkCanvas, { x, y, scale }: Place, area: PlayArea, frame: Still, bars: Still, dark: boolean) {
  const tones = COLOURS[dark ? 'dark' : 'light'];
  const { shade } = tones;
  drawHall(canvas, area, tones);
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawRings(canvas, tones, { ...FLOOR, first: 70, step: 42 });
  // The light comes from the upper left: all of it lies on the floor once more, to the right and behind.
  const cast = unsmoothed();
  cast.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color(shade), BlendMode.SrcIn));
  cast.setImageFilter(Skia.ImageFilter.MakeBlur(8, 8, TileMode.Decal, null));
  cast.setAlphaf(0.42);
  canvas.save();
  canvas.translate(46, 196);
  canvas.skew(-0.3, 0);
  canvas.scale(1, 0.42);
  drawStill(canvas, frame, cast);
  drawStill(canvas, bars, cast);
  canvas.restore();
  for (const [px, py] of [
    [-193, 307],
    [193, 281],
  ])
    canvas.drawOval(oval(px + 6, py, 18, 6), fill(shade, 0.6, 3));
}

/** A ball of turned wood under thin mint paint, bare where it was held: what turns, and then the light on it, which does not. */
function paintSkin(canvas: SkCanvas, dark: boolean) {
  const disc = Skia.PathBuilder.Make().addCircle(0, 0, 1).detach();
  canvas.drawPath(disc, fill('#8FD6A8'));
  inside(canvas, disc, () => {
    for (let n = 1; n < 9; n++) canvas.drawOval(oval(0.6, 0, 0.2 * n, 0.235 * n), line(n % 2 ? '#5FB083' : '#B5EBC3', 0.045, 0.34, 0.012));
    canvas.drawOval(oval(0.62, 0, 0.25, 0.33), fill('#3F8A64', 0.5, 0.03));
    canvas.drawOval(oval(0.63, 0, 0.22, 0.3), fill('#EFCFA0'));
    for (const n of [1, 2]) canvas.drawOval(oval(0.63, 0, 0.07 * n, 0.095 * n), line('#B98A58', 0.025, 0.7));
  });
  if (dark) canvas.drawPath(disc, fill('#1A1C48', 0.3));
}
function paintLight(canvas: SkCanvas) {
  const round = around([-0.34, -0.42], 1.5, [
    [0, '#FFFFFF', 0.5],
    [0.28, '#FFFFFF', 0.1],
    [0.55, '#16302E', 0.14],
    [1, '#101838', 0.78],
  ]);
  canvas.drawCircle(0, 0, 1, round);
  canvas.drawOval(oval(-0.38, -0.48, 0.17, 0.12), fill('#FFFFFF', 0.95, 0.035));
  canvas.drawOval(oval(0.38, 0.62, 0.3, 0.12), fill('#F0A080', 0.28, 0.09));
}

/** The bars at the size at which they are seen, so that their shader needs no smaller pictures of them. */
function woodOf(bars: Still, { scale }: Place) {
  const detail = scale * SHARP;
  const { image } = paintStill([WOOD.x, WOOD.y, WOOD.width, WOOD.height], (canvas) => drawStill(canvas, bars, unsmoothed()), detail);
  const place = Skia.Matrix();
  place.translate(WOOD.x, WOOD.y);
  place.scale(1 / detail);
  const wood = image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None, place);
  image.dispose();
  return wood;
}

export async function paintMarimba(place: Place, { dark, area }: Looks): Promise<MarimbaArt> {
  const [standing, rosewood] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const frame = stillOf(standing, [FRAME.x, FRAME.y, FRAME.width, FRAME.height]);
  const bars = stillOf(rosewood, [WOOD.x, WOOD.y, WOOD.width, WOOD.height]);
  const garden = paintStill(
    [0, 0, 4 * CELL, CELL],
    (canvas) => {
      for (let kind = 0; kind < 4; kind++) {
        canvas.save();
        canvas.translate((kind + 0.5) * CELL, 0.5 * CELL);
        canvas.scale(0.8, 0.8); // room for their shade
        if (kind < 2) paintRose(canvas, kind);
        else if (kind === 2) paintBud(canvas);
        else paintLeaf(canvas);
        canvas.restore();
      }
    },
    2,
  );
  const [roses, bunches] = [newPaint(), newPaint()];
  if (dark)
    for (const paint of [roses, bunches])
      paint.setColorFilter(Skia.ColorFilter.MakeMatrix([0.8, 0, 0, 0, 0, 0, 0.72, 0, 0, 0, 0, 0, 0.86, 0, 0, 0, 0, 0, 1, 0]));
  return {
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, place, area, frame, bars, dark), 0.6),
    frame,
    wood: woodOf(bars, place),
    bars: newPaint(),
    plain: unsmoothed(),
    numbers: Array<number>(4 * BARS.length).fill(0),
    skin: paintStill([-1.1, -1.1, 2.2, 2.2], (canvas) => paintSkin(canvas, dark), 60),
    light: paintStill([-1.1, -1.1, 2.2, 2.2], paintLight, 60),
    beetle: paintBeetle(),
    shade: newSoft('#1E0A1E', 40),
    warm: newSoft(dark ? '#E09038' : '#FFC060', 40, BlendMode.Plus),
    hum: newRings(COLOURS[dark ? 'dark' : 'light'].ring, [20, 11, 5], 14, 144, 1),
    stem: line(dark ? '#3C6E58' : '#4E9270', 4),
    shelf: paintShelf(place, garden.image, CELL, bunches, dark),
    roses: {
      image: garden.image,
      sprites: BARS.flatMap((_, at) =>
        Array.from({ length: EACH }, (__, n) => {
          const kind = n < 6 ? 3 : n === 10 ? 2 : (at + n) % 3 === 0 ? 1 : 0;
          return Skia.XYWHRect(2 * CELL * kind, 0, 2 * CELL, 2 * CELL);
        }),
      ),
      places: Array.from({ length: EACH * BARS.length }, () => Skia.RSXform(0, 0, 0, 0)),
      paint: roses,
    },
  };
}

export function freeMarimba({ room, skin, light, beetle, shade, warm, roses, shelf, hum }: MarimbaArt) {
  'worklet';
  freeRings(hum);
  for (const { image } of [room, skin, light, beetle.shell, beetle.wing, shade.spot, warm.spot, roses, shelf.board]) image.dispose();
}

function drawBall(canvas: SkCanvas, { x, y, up, spin, is }: Ball, art: MarimbaArt) {
  'worklet';
  // its shade stays on the wood and gets wider
  canvas.save();
  canvas.translate(x + 5 + 0.24 * up, y + 1);
  canvas.scale(1, 0.56);
  drawSoft(canvas, 0, 0, 29 + 0.12 * up, is === 'held' ? 0.5 : 1 - clamp(up / 190, 0, 0.72), art.shade);
  canvas.restore();
  const high = y - up * STEEP - BALL * 0.78;
  drawStamp(canvas, art.skin, x, high, BALL, art.plain, spin);
  drawStamp(canvas, art.light, x, high, BALL, art.plain);
}

export function drawMarimba(canvas: SkCanvas, marimba: Marimba, _area: PlayArea, art: MarimbaArt) {
  'worklet';
  const { bars, balls, beetle, bloom, place, spots, still, waits, time } = marimba;
  const { numbers } = art;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  // The pipes hum down to the floor.
  canvas.save();
  canvas.translate(FLOOR.x, FLOOR.y + 22);
  canvas.scale(1, FLOOR.flat);
  for (let at = 0; at < BARS.length; at++) {
    const { rung, loud, round } = bars[at];
    if (rung > 1.3) continue;
    const t = rung / 1.3;
    drawRing(canvas, BARS[at].x, 0, 14 + 130 * t, 0.48 * loud * round * Math.min(1, 7 * t) * (1 - t) ** 2, art.hum);
  }
  canvas.restore();
  drawShelf(canvas, marimba, art.shelf, art.plain);
  if (bloom >= 0) drawGarden(canvas, marimba, art.roses, art.stem);
  drawStill(canvas, art.frame, art.plain);

  for (let at = 0; at < BARS.length; at++) {
    const { rung, loud, place: where, round } = bars[at];
    const rings = loud * Math.exp(-(3 + 6 * (1 - round)) * rung);
    numbers[4 * at] = still ? 0 : 6.5 * rings * Math.cos((52 + 3 * at) * rung);
    numbers[4 * at + 1] = still || rings < 0.01 ? 0 : 5 * rings;
    numbers[4 * at + 2] = where;
    // the bars wait for the last beat, and breathe
    numbers[4 * at + 3] =
      rings * (0.5 + 0.3 * round) +
      (waits >= 0 ? 0.13 + (still ? 0 : 0.1 * Math.sin(3 * waits - 0.5 * at) * smoothstep(CALM, CALM - 2, waits)) : 0);
    // light runs down the pipe and stays a moment in its end
    const { x, long, pipe } = BARS[at];
    const hum = loud * round * Math.exp(-1.9 * rung) * smoothstep(0, 0.08, rung);
    if (hum < 0.02) continue;
    const low = (24 + pipe) * STEEP + (long - 46) * LEAN;
    const from = long * LEAN + 12;
    canvas.save();
    canvas.translate(x, lerp(from, low, smoothstep(0, 0.16, rung)));
    canvas.scale(1, 1.7);
    drawSoft(canvas, 0, 0, 23, 0.95 * hum, art.warm);
    canvas.restore();
    drawSoft(canvas, x, low, 46, 0.4 * hum, art.warm);
  }
  const shader = SOUNDING.makeShaderWithChildren(numbers, [art.wood]);
  art.bars.setShader(shader);
  canvas.drawRect(WOOD, art.bars);
  shader.dispose();
  for (const at of BY_LANE) drawBall(canvas, balls[at], art);
  drawBeetle(canvas, beetle, spots, time, art.shade, art.beetle);
  canvas.restore();
}
