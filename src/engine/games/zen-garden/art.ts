import { BlendMode, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPicture } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, inside, line, newPaint, type Point, placed, polygon } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, record, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawGround, freeGround, type Ground, newGround, type Rgb, shineOn } from '../../shared/heights/ground';
import { freeSand, loadSand, type Sand } from '../../shared/heights/sand';
import { newTracks, type Track } from '../../shared/heights/tracks';
import type { Looks } from '../../shared/stage/useToy';
import type { Bird } from './bird';
import { type Cast, drawCast, newCast, put } from './cast';
import { type Kept, sandOf } from './kept';
import { candleBurns, type Hour, hourNow, LOOKS, lampOn, lightAt, SUN } from './lights';
import { unpackMark } from './marks';
import { BOWL_RADIUS, DETAIL, SHADE_RADIUS, THINGS } from './pictures';
import { RIM } from './places';
import { engrave } from './prints';
import { SHINES } from './sim';
import { TOOL_NAMES, TRACKS, type Trail } from './tools';
import { type Garden, type Place, placeOfTool } from './world';

type Lights = { sky: Rgb; table: Rgb; glow: Rgb; lamp: ReturnType<typeof lampOn>; lit: boolean; shade: number };

export type GardenArt = {
  table: Still;
  frame: SkPicture;
  ground: Ground;
  /** Is shown instead of the ground, if it is there. */
  sand?: SkImage;
  matter: Sand;
  tracks: Record<Trail, Track>;
  cast: Cast;
  /** The shadow of the frame on the sand: from above and from the left. */
  rims: [SkPaint, SkPaint];
  /** With the candle at its brightest. */
  lights: Lights;
  over: SkPaint;
  /** The shade of a cloud, and the light behind it, which flares up on the crests of the sand. Its beam is 1 wide. */
  shine: [SkPaint, SkPaint];
};

const AS_IS = [1, 1, 1] as const;
const BLACK = [0, 0, 0] as const;
/** Pixels for each point of a portrait's sand. */
const SMALL = 0.75;

const frameOf = ({ left, top, width, height }: Place) => Skia.XYWHRect(left - RIM, top - RIM, width + 2 * RIM, height + 2 * RIM);
const outlineOf = (sand: Place) =>
  Skia.PathBuilder.Make()
    .addRRect(Skia.RRectXY(frameOf(sand), 7, 7))
    .detach();

/** The table with the shadow of the tray. All of it is soft, so it is painted small. */
function paintTable({ width, height }: PlayArea, sand: Place, hour: Hour) {
  const [lit, middle, dim] = LOOKS[hour].table;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      const stops = [
        [0, lit],
        [0.5, middle],
        [1, dim],
      ] as const;
      canvas.drawPaint(across([0, 0], [width * 0.7, height], stops));
      for (const far of [9, 3]) {
        canvas.save();
        canvas.translate(far, 1.3 * far);
        canvas.drawPath(outlineOf(sand), fill('#0E2A20', 0.38, far));
        canvas.restore();
      }
    },
    0.3,
  );
}

/** The wooden frame. Each side is cut at a slant, where it meets the next one. */
function paintFrame(sand: Place, hour: Hour, things: SkImage) {
  const { things: light } = LOOKS[hour];
  const { x, y, width, height } = frameOf(sand);
  const plank = THINGS.plank;
  const wood = Skia.XYWHRect(plank.x * DETAIL + 1, plank.y * DETAIL + 1, plank.width * DETAIL - 2, plank.height * DETAIL - 2);
  const dim = newPaint();
  dim.setColorFilter(colourShare(...light));
  const side = (canvas: SkCanvas, turn: number, wide: number, [fromX, fromY]: Point, shade: number) =>
    placed(canvas, [fromX, fromY], (turn * Math.PI) / 2, () => {
      const cut = polygon([
        [0, 0],
        [wide, 0],
        [wide - RIM, RIM],
        [RIM, RIM],
      ]);
      inside(canvas, cut, () => {
        canvas.drawImageRect(things, wood, Skia.XYWHRect(0, 0, wide, RIM), dim);
        canvas.drawRect(Skia.XYWHRect(0, 0, wide, RIM), fill(shade > 0 ? '#FFE9CF' : '#2A0F04', Math.abs(shade) * light[1]));
      });
      canvas.drawLine(0, 0, RIM, RIM, line('#3A1A0C', 0.8, 0.45));
    });
  return record((canvas) => {
    const outline = outlineOf(sand);
    inside(canvas, outline, () => {
      side(canvas, 0, width, [x, y], 0.1);
      side(canvas, 1, height, [x + width, y], -0.1);
      side(canvas, 2, width, [x + width, y + height], -0.2);
      side(canvas, 3, height, [x, y + height], 0.04);
      canvas.translate(0.8, 0.8);
      canvas.drawPath(outline, line('#FFE3C4', 1.3, 0.5 * light[1]));
    });
    canvas.drawRect(Skia.XYWHRect(sand.left, sand.top, sand.width, sand.height), line('#2E1206', 1.6, 0.55));
  });
}

const paintRim = (from: readonly [number, number], to: readonly [number, number], dark: number) =>
  across(from, to, [
    [0, '#3A1C08', dark],
    [0.45, '#3A1C08', 0.5 * dark],
    [1, '#3A1C08', 0],
  ]);

/** A cloud passes, and behind it low light: from the sun, at night from the moon. */
function newShine(hour: Hour): GardenArt['shine'] {
  const [cloud, beam] = hour === 'night' ? ['#7682A8', '#A9C4FF'] : ['#D3AF8F', '#FFD08A'];
  const shade = across(
    [0, 0],
    [1, 0],
    [
      [0, cloud],
      [0.36, '#FFFFFF'],
      [0.6, '#FFF6E0'],
      [1, cloud],
    ],
    BlendMode.Multiply,
  );
  const light = across(
    [0, 0],
    [1, 0],
    [
      [0.2, beam, 0],
      [0.5, beam, hour === 'night' ? 0.42 : 0.24],
      [0.8, beam, 0],
    ],
    BlendMode.ColorDodge,
  );
  return [shade, light];
}

type Matter = Pick<GardenArt, 'matter' | 'tracks'>;

/** Sand as it was left. */
function layGround(sand: Place, hour: Hour, marks: readonly string[], { matter: { grains }, tracks }: Matter, detail?: number) {
  const { matter, sunlight, sky, lamplight: glow } = LOOKS[hour];
  const lamplight = candleBurns(hour) ? glow : BLACK;
  const { x, y, reach } = lampOn(sand);
  const lamp: Rgb = [x, y, reach];
  const ground = newGround(sand.width, sand.height, { matter, sun: SUN, sunlight, sky, lamp, lamplight }, grains, detail);
  for (const text of marks) {
    const mark = unpackMark(text);
    if (mark) engrave(ground, tracks, mark);
  }
  return ground;
}

export async function paintGarden(sand: Place, { dark, area }: Pick<Looks, 'dark' | 'area'>, kept: Kept): Promise<GardenArt> {
  const hour = hourNow(dark);
  const [things, matter] = await Promise.all([loadImage(artPictures['zen-garden']), loadSand()]);
  const tracks = newTracks(TRACKS, matter.grooves);
  const { things: sky, onTable, lamplight, shade } = LOOKS[hour];
  return {
    table: paintTable(area, sand, hour),
    frame: paintFrame(sand, hour, things),
    ground: layGround(sand, hour, sandOf(kept, sand).marks, { matter, tracks }),
    matter,
    tracks,
    cast: newCast(things),
    rims: [paintRim([0, 0], [0, 11], shade), paintRim([0, 0], [9, 0], shade)],
    lights: {
      sky,
      table: onTable,
      glow: lamplight,
      lamp: lampOn(sand),
      lit: true,
      shade,
    },
    over: newPaint(),
    shine: newShine(hour),
  };
}

/** The sand as a small picture, for a portrait that is seen for a moment. */
export function paintSand(sand: Place, dark: boolean, marks: readonly string[], art: Matter) {
  const ground = layGround(sand, hourNow(dark), marks, art, SMALL);
  const image = paintImage(Math.ceil(sand.width * SMALL), Math.ceil(sand.height * SMALL), (canvas) => {
    canvas.scale(SMALL, SMALL);
    drawGround(canvas, ground);
  });
  freeGround(ground);
  return image;
}

export function freeGarden({ table, frame, ground, matter, cast }: GardenArt) {
  'worklet';
  table.image.dispose();
  frame.dispose();
  cast.dots.image.dispose();
  freeGround(ground);
  freeSand(matter);
}

/** Shadows fall away from the sun; where the candle is brighter, away from the candle. */
function shadow({ cast, lights }: GardenArt, x: number, y: number, radius: number, high: number, dark: number) {
  'worklet';
  const { lamp, glow } = lights;
  const [awayX, awayY] = [x - lamp.x, y - lamp.y];
  const far = Math.hypot(awayX, awayY) || 1;
  const turn = clamp(2 * glow[0] - 1.4, 0, 1);
  const [toX, toY] = [lerp(0.67, awayX / far, turn), lerp(0.74, awayY / far, turn)];
  put(cast, 'shade', x + toX * high, y + toY * high, radius / SHADE_RADIUS, 0, lights.sky, dark * lights.shade);
}

function putStones(art: GardenArt, garden: Garden) {
  'worklet';
  const { cast, lights } = art;
  const unit = garden.stones[0].radius / 39;
  for (const { x, y, radius, lift } of garden.stones) {
    shadow(art, x, y, radius * 1.04, 0.14 * radius + 1.5 + 5 * lift, 1 - 0.4 * lift);
    shadow(art, x, y, radius * (0.94 + 0.1 * lift), 0.36 * radius + 14 * lift, 0.75 - 0.2 * lift);
  }
  for (const held of [false, true]) {
    garden.stones.forEach(({ x, y, lift }, n) => {
      if (lift > 0 !== held) return;
      put(cast, `stone${n as 0 | 1 | 2 | 3 | 4}`, x, y - 5 * lift, unit * (1 + 0.07 * lift), 0, lightAt(lights, x, y));
    });
  }
}

function putBird(art: GardenArt, bird: Bird, { stones }: Garden) {
  'worklet';
  const { cast, lights } = art;
  const { angle, from, hop, leaves, stone, sits } = bird;
  const air = Math.max(0, bird.air);
  const jump = Math.sin(Math.PI * hop);
  const high = sits ? 0.3 * stones[stone].radius * hop + 9 * jump : 7 * jump;
  const up = high + 150 * air * air;
  // Off it goes, the way that it looks, and up towards whoever looks down on the garden; it comes the same way.
  const far = 620 * air ** 1.6 * (leaves ? 1 : -1);
  const x = lerp(from.x, bird.x, hop) + far * Math.cos(angle);
  const y = lerp(from.y, bird.y, hop) + far * Math.sin(angle) - up;
  const beats = air > 0 && Math.floor(air * 17) % 2 === 0;
  const shade = 3 + (sits ? 0.3 * high : up);
  put(cast, 'shade', x + shade, y + up - high + 4 + (sits ? 0.3 * high : 2 * up), (9 + 10 * air) / SHADE_RADIUS, 0, AS_IS, 0.6 * (1 - air));
  put(cast, beats ? 'wings' : 'bird', x, y, 1.05 + 0.9 * air, angle, lightAt(lights, x, y), clamp(5 - 5 * air, 0, 1));
}

const UP = -Math.PI / 2;

/** So far below the window the tools wait until the words have left. */
const BELOW = 110;

/** Tools on the table, seen from the sand. In the place of the one that is in use there is only its shadow. */
function putRack(art: GardenArt, { rack, tool, left, top, laid }: Garden) {
  'worklet';
  if (laid === 0) return;
  const { cast, lights } = art;
  TOOL_NAMES.forEach((name, n) => {
    const [x, y] = [rack[n].x - left, rack[n].y - top + BELOW * (1 - laid)];
    const used = name === tool;
    const light = used ? BLACK : lights.table;
    if (!used) {
      put(cast, 'pole', x + 4, y + 6, 1, -UP, BLACK, 0.2);
      put(cast, name, x + 4, y + 5, 1, UP, BLACK, 0.24);
    }
    put(cast, 'pole', x, y, 1, -UP, light, used ? 0.09 : 1);
    put(cast, name, x, y, 1, UP, light, used ? 0.09 : 1);
  });
}

function turned(from: number, to: number, share: number) {
  'worklet';
  return from + turnBetween(from, to) * share;
}

function putTool({ cast, lights }: GardenArt, garden: Garden) {
  'worklet';
  const { tool, rake, off, home, laid } = garden;
  const { x, y: there } = placeOfTool(garden);
  const y = there + home * BELOW * (1 - laid);
  const high = 5 + Math.min(16, 0.08 * Math.hypot(off.x, off.y) + 40 * home * (1 - home)) + 3 * home;
  const light = home > 0.5 ? lights.table : lightAt(lights, x, y);
  // Its tines look away from the pole.
  const pole = turned(garden.pole, -UP, home);
  const angle = turned(Math.cos(garden.pole - rake.angle) > 0 ? rake.angle + Math.PI : rake.angle, UP, home);
  put(cast, 'pole', x + high, y + 1.3 * high, 1, pole, BLACK, 0.3);
  put(cast, tool, x + 0.7 * high, y + high, 1, angle, BLACK, 0.34);
  put(cast, 'pole', x, y, 1, pole, light);
  put(cast, tool, x, y, 1, angle, light);
}

/** A candle in a bowl, which stands on the corner of the frame. */
function putCandle({ cast, lights: { lamp, lit, sky } }: GardenArt) {
  'worklet';
  put(cast, 'shade', lamp.x + 4, lamp.y + 6, 21 / SHADE_RADIUS, 0, AS_IS, lit ? 0.35 : 0.6);
  put(cast, lit ? 'lit' : 'candle', lamp.x, lamp.y, 19 / BOWL_RADIUS, 0, lit ? AS_IS : sky);
}

/** The light of a candle that was just lit flutters until the flame stands. */
function inLightOf({ burns, flame }: Garden, art: GardenArt): GardenArt {
  'worklet';
  if (burns && flame === 1) return art;
  const bright = burns ? flame * (1 + 0.5 * Math.sin(19 * flame) * (1 - flame)) : flame * flame;
  const [red, green, blue] = art.lights.glow;
  return { ...art, lights: { ...art.lights, glow: [red * bright, green * bright, blue * bright], lit: burns } };
}

/** From one corner to the other. For people who want no motion it lights up where it is, and goes. */
function drawShine(canvas: SkCanvas, { width, height, shine = 0, still }: Garden, paints: GardenArt['shine']) {
  'worklet';
  const share = shine / SHINES;
  const wide = 0.7 * height;
  const at = still ? 0.5 : smoothstep(0, 1, share);
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width, height }, ClipOp.Intersect, false);
  canvas.rotate(52, 0, 0);
  canvas.translate(lerp(-wide, 0.79 * height + 0.62 * width, at), 0);
  canvas.scale(wide, 1);
  for (const paint of paints) {
    paint.setAlphaf(Math.min(1, 2 * Math.sin(Math.PI * share)));
    canvas.drawRect({ x: -4, y: -width, width: 8, height: width + height }, paint);
  }
  canvas.restore();
}

export function drawGarden(canvas: SkCanvas, garden: Garden, _area: PlayArea, burning: GardenArt) {
  'worklet';
  const art = inLightOf(garden, burning);
  const { left, top, width, height, petals } = garden;
  const { table, frame, ground, sand, tracks, cast, rims, lights, over } = art;
  for (const mark of garden.fresh) engrave(ground, tracks, mark);
  garden.fresh = [];
  drawStill(canvas, table, over);
  canvas.drawPicture(frame);
  canvas.save();
  canvas.translate(left, top);
  if (sand) canvas.drawImageRect(sand, { x: 0, y: 0, width: sand.width(), height: sand.height() }, { x: 0, y: 0, width, height }, over);
  else {
    shineOn(ground, lights.glow); // the candle may be out
    drawGround(canvas, ground);
  }
  canvas.drawRect({ x: 0, y: 0, width, height: 11 }, rims[0]);
  canvas.drawRect({ x: 0, y: 0, width: 9, height }, rims[1]);

  for (const { x, y, turn, kind, fall } of petals) {
    if (fall > 1) continue;
    // A falling petal sways, and its shadow comes to meet it.
    const [px, py] = [x + 16 * Math.sin(7 * fall) * fall - 40 * fall, y - 130 * fall];
    put(cast, 'shade', x + 1.5 + 20 * fall, y + 2 + 16 * fall, (7 + 5 * fall) / SHADE_RADIUS, 0, AS_IS, 0.5 * (1 - fall));
    put(cast, `petal${kind as 0 | 1 | 2}`, px, py, 1.4 + 0.6 * fall, turn + 5 * fall, lightAt(lights, x, y), Math.min(1, 4 - 4 * fall));
  }
  putStones(art, garden);
  for (const bird of garden.birds) putBird(art, bird, garden);
  if (garden.shine !== undefined) {
    drawCast(canvas, cast); // the light falls on all that lies there, and not on what is held over it
    drawShine(canvas, garden, art.shine);
  }
  putRack(art, garden);
  putTool(art, garden);
  putCandle(art);
  drawCast(canvas, cast);
  canvas.restore();
}
