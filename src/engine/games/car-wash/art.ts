import {
  BlendMode,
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
import { around, colourShare, fill, inside, line, newPaint, oval, polygon, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Atlas, drawAtlas, newAtlas, put } from '../../shared/jet/atlas';
import { refreshWet, textureOf, type WetFilm } from '../../shared/jet/film';
import { LYING, WAND } from '../../shared/jet/shipped';
import { drawJet, type Jet, newJet } from '../../shared/jet/stream';
import type { Looks } from '../../shared/stage/useToy';
import { type CarKind, carAt } from './cars';
import { CAR_PAINT } from './paint';
import { type Place, paintShade, paintStage } from './room';
import { ARCH, CAR, ROUND, TOOLS, YAW } from './shipped';
import { arriving, BLINKS, gateLine, glintOf, LEAVES, type World } from './sim';
import { turning } from './turn';

const [SKIRT, BALL, BROWN, BUBBLE, BEAD, DIM] = [0, 1, 2, 3, 4, 5];

export type CarArt = {
  stage: Still;
  shade: Still;
  /** Each of the four sides; two are the mirror images of the others. */
  films: WetFilm[];
  textures: SkShader[];
  whole: { x: number; y: number; width: number; height: number };
  suds: Atlas;
  jet: Jet;
  tools: SkImage;
  cloth: Still;
  /** The car while it turns. */
  round: SkImage;
  wand: Still;
  lying: Still;
  plain: SkPaint;
  over: SkPaint;
  /** For the pictures of the turn, which are lit a little more than the paint. */
  swift: SkPaint;
  /** The same under dust. */
  veiled: SkPaint;
  soft: SkPaint;
  lamp: SkPaint;
};

const flipOf = (n: number) => {
  'worklet';
  return n % 2 === 1 ? -1 : 1;
};

/** Letters that are the same in a mirror: the car has one picture for both of its backs. In a box of 10 × 14. */
const LETTERS: Record<string, string> = {
  T: 'M0.5 1 L9.5 1 M5 1 L5 13',
  O: 'M5 1 C-1 1 -1 13 5 13 C11 13 11 1 5 1',
  A: 'M0.5 13 L5 1 L9.5 13 M2.5 9 L7.5 9',
  H: 'M1 1 L1 13 M9 1 L9 13 M1 7 L9 7',
  I: 'M5 1 L5 13',
  X: 'M1 1 L9 13 M9 1 L1 13',
};

/** The number plate, between the rear lights, as they slant in the picture. */
function drawPlate(canvas: SkCanvas, text: string) {
  canvas.save();
  canvas.concat([0.86, 0, 549, -0.55, 1, 390, 0, 0, 1]);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-33, -12, 66, 24), 4, 4), fill('#F6EBDD'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-33, -12, 66, 24), 4, 4), line('#2A3947', 1.6));
  const step = 13.5;
  [...text].forEach((letter, n) => {
    canvas.save();
    canvas.translate((n - text.length / 2) * step + 1.7, -7);
    canvas.drawPath(shape(LETTERS[letter]), line('#1E2A38', 2.7));
    canvas.restore();
  });
  canvas.restore();
}

/** Only what is red becomes another colour: windows, tyres and lamps stay as they are. */
const REPAINT = compile(`
uniform shader car;
uniform float3 tint;
half4 main(float2 p) {
  half4 c = car.eval(p);
  half red = max(0.0, c.r - 0.5 * (c.g + c.b) - 0.12 * c.a) * 1.33;
  return half4(clamp(c.rgb + red * (half3(tint) - half3(1.0, 0.0, 0.0)), half3(0.0), half3(c.a)), c.a);
}`);

/** The same car in another colour. */
function recolour(image: SkImage, tint: CarKind['tint'], plate?: string) {
  const paint = newPaint(BlendMode.Src);
  const picture = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None);
  paint.setShader(REPAINT.makeShaderWithChildren([...tint], [picture]));
  const painted = paintImage(image.width(), image.height(), (canvas) => {
    canvas.drawPaint(paint);
    if (plate) drawPlate(canvas, plate);
  });
  image.dispose();
  return painted;
}

export async function paintCar(round: number, place: Place, { dark, area }: Looks): Promise<CarArt> {
  const { tint, plate } = carAt(round);
  const names = [
    ...(['car-red-front', 'car-red-back', 'car-red-round', 'car-red-front-shape', 'car-red-back-shape'] as const),
    ...(['wash-grain', 'foam-bubbles', 'car-arch', 'car-tools', 'wash-wand', 'wash-wand-lying'] as const),
  ];
  const images = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const [front, back, turned] = images.slice(0, 3).map((image, n) => recolour(image, tint, n === 1 ? plate : undefined));
  const [frontForm, backForm, grain, drops, arch, tools, wand, lying] = images.slice(3);
  const light = dark
    ? [0.52, 0.44, 0.33, 0.34, 0.38, 0.47, 0.72, 0.58, 0.42, 0.6, 0.58, 0.56, 1, 0.9, 0.74]
    : [0.56, 0.53, 0.47, 0.62, 0.66, 0.7, 0.8, 0.66, 0.48, 0.8, 0.76, 0.7, 1, 1, 1];
  const textures = [
    ...[front, back, frontForm, backForm].map((image) => textureOf(image)),
    ...[grain, drops].map((image) => textureOf(image, TileMode.Repeat)),
  ];
  const films = [0, 1, 2, 3].map((n): WetFilm => {
    const seen = n < 2 ? 0 : 1;
    return {
      effect: CAR_PAINT,
      uniforms: [0, 0, 0, 0, 0, 0, 0, flipOf(n), 4, 10, ...light],
      pictures: [textures[seen], textures[2 + seen], textures[4], textures[5]],
    };
  });
  const over = newPaint();
  if (dark) over.setColorFilter(colourShare(0.74, 0.72, 0.76));
  const swift = newPaint();
  swift.setColorFilter(dark ? colourShare(0.66, 0.62, 0.66) : colourShare(0.9, 0.88, 0.88));
  const veiled = newPaint();
  const [lit, grey] = dark ? [0.46, 0.11] : [0.62, 0.19];
  veiled.setColorFilter(
    Skia.ColorFilter.MakeMatrix([lit, 0, 0, 0, grey, 0, lit, 0, 0, 0.95 * grey, 0, 0, lit, 0, 0.86 * grey, 0, 0, 0, 1, 0]),
  );
  const stage = paintStage(area, place, arch, dark);
  arch.dispose();
  return {
    stage,
    shade: paintShade(dark),
    films,
    textures,
    whole: { x: 0, y: 0, width: CAR.width, height: CAR.height },
    suds: newSudsAtlas(dark),
    jet: newJet(dark),
    tools,
    cloth: paintCloth(),
    round: turned,
    wand: stillOf(wand, [-WAND.atX, -WAND.atY, WAND.width, WAND.height]),
    lying: stillOf(lying, [-LYING.width / 2, -LYING.height / 2, LYING.width, LYING.height]),
    plain: newPaint(),
    over,
    swift,
    veiled,
    soft: softLight(dark ? '#050B12' : '#2A5470'),
    lamp: softLight('#FFF3C4', undefined, BlendMode.Screen),
  };
}

/** A soft cloth for the wax, bunched up where a hand holds it: its folds run out from there. */
const paintCloth = () =>
  paintStill(
    [-48, -44, 96, 88],
    (canvas) => {
      const rim = Array.from({ length: 40 }, (_, n) => {
        const way = (n / 40) * 2 * Math.PI;
        const far = 1 + 0.15 * Math.cos(4 * way + 2.6) + 0.05 * Math.sin(3 * way);
        return [39 * far * Math.cos(way), 31 * far * Math.sin(way) + 4] as const;
      });
      const cloth = polygon(rim);
      canvas.drawPath(
        cloth,
        around([-12, -14], 58, [
          [0, '#FFF3C2'],
          [0.5, '#F7D365'],
          [1, '#CC9130'],
        ]),
      );
      inside(canvas, cloth, () => {
        for (let n = 0; n < 6; n++) {
          const way = (n * 2 * Math.PI) / 6 + 0.9 * hash01(n);
          const [cos, sin] = [Math.cos(way), Math.sin(way)];
          const bend = 7 * (hash01(n + 9) - 0.5);
          const fold = `M${5 * cos} ${4 * sin - 3} Q${22 * cos - bend * sin} ${18 * sin + bend * cos} ${46 * cos} ${38 * sin + 4}`;
          canvas.drawPath(shape(fold), line('#9A6414', 5 + 4 * hash01(n + 4), 0.26, 2.8));
          canvas.save();
          canvas.translate(-2.4, -3);
          canvas.drawPath(shape(fold), line('#FFFBE0', 3, 0.45, 2));
          canvas.restore();
        }
        canvas.drawOval(oval(1, -1, 12, 7), fill('#9A6414', 0.3, 4));
        canvas.drawOval(oval(-3, -6, 9, 5), fill('#FFFBE0', 0.6, 3));
        canvas.drawPath(cloth, line('#A8741E', 3, 0.4, 1.4));
      });
    },
    2,
  );

/** Clouds are drawn in two layers: all skirts first, then soft heads over them, so that lumps run into one another. */
function newSudsAtlas(dark: boolean): Atlas {
  const [lit, mid, low, rim] = dark ? ['#E8ECF4', '#BBC6D8', '#7788A3', '#4A5B78'] : ['#FFFFFF', '#F4F8FB', '#CFDFEA', '#A5BFD1'];
  const head = (from: string, to: string) => (canvas: SkCanvas) => {
    canvas.drawCircle(
      0,
      0,
      20,
      around([-5, -7], 22, [
        [0, from, 1],
        [0.45, from, 0.96],
        [0.72, to, 0.5],
        [1, to, 0],
      ]),
    );
  };
  return newAtlas(
    [
      {
        room: [-23, -23, 46, 46],
        paint(canvas) {
          canvas.drawCircle(
            0,
            0,
            21,
            around([-7, -9], 31, [
              [0, lit],
              [0.45, mid],
              [0.78, low],
              [1, rim],
            ]),
          );
        },
      },
      { room: [-22, -22, 44, 44], paint: head(lit, mid) },
      { room: [-22, -22, 44, 44], paint: head(dark ? '#6E5A42' : '#B99C78', dark ? '#5A4834' : '#A98B66') },
      {
        room: [-26, -26, 52, 52],
        paint(canvas) {
          canvas.drawCircle(
            0,
            0,
            24,
            around([0, 0], 24, [
              [0, '#FFFFFF', 0.05],
              [0.7, '#BFE9F2', 0.14],
              [0.86, '#F0B4E6', 0.36],
              [0.94, '#A8F0DE', 0.6],
              [1, '#FFFFFF', 0.7],
            ]),
          );
          canvas.drawOval({ x: -14, y: -15, width: 11, height: 7 }, fill('#FFFFFF', 0.85, 0.8));
          canvas.drawArc({ x: -18, y: -18, width: 36, height: 36 }, 24, 40, false, line('#FFFFFF', 2, 0.5, 0.6));
        },
      },
      {
        room: [-12, -12, 24, 24],
        paint(canvas) {
          canvas.drawCircle(1.4, 2, 9.6, fill('#3A0E10', 0.35, 1.4));
          canvas.drawCircle(
            0,
            0,
            9,
            around([4, 5], 15, [
              [0, '#FFFFFF', 0.62],
              [0.4, '#FFFFFF', 0.2],
              [0.75, '#5A1014', 0.22],
              [1, '#3A0E10', 0.5],
            ]),
          );
          canvas.drawOval({ x: -5.6, y: -6, width: 5, height: 3.6 }, fill('#FFFFFF', 0.97, 0.5));
        },
      },
      { room: [-22, -22, 44, 44], paint: head(dark ? '#5E7090' : '#A9C6DA', dark ? '#6F82A3' : '#BCD3E2') },
    ],
    1200,
    2.5,
  );
}

function drawSuds(canvas: SkCanvas, { suds: { lumps }, side: { beads }, time, still }: World, { suds }: CarArt) {
  'worklet';
  for (const { x, y, r, heap, place } of lumps)
    put(suds, SKIRT, x, y - 2.4 * Math.min(4, heap), (r * 1.08) / 21, place === 'floor' ? 0.9 : 1);
  for (const { x, y, r, heap, dirt, lean } of lumps) {
    const up = 2.4 * Math.min(4, heap);
    put(suds, BALL, x - 0.08 * r, y - up - 0.1 * r, r / 19, 1);
    // Away from the light a cloud is blue.
    if (lean < -0.12) put(suds, DIM, x, y - up, r / 18, Math.min(0.62, -0.75 * lean));
    if (dirt > 0.05) put(suds, BROWN, x, y - up, r / 19, dirt);
  }
  for (const { x, y, r } of beads) put(suds, BEAD, x, y, r / 9, 1);
  drawAtlas(canvas, suds);
  if (lumps.length < 12 || still) return;
  for (let n = 0; n < 5; n++) {
    const t = (0.06 * time * (0.8 + 0.5 * hash01(n)) + hash01(n + 4)) % 1;
    const x = CAR.width * (0.08 + 0.84 * hash01(n + 8)) + 14 * Math.sin(5 * t + n);
    put(suds, BUBBLE, x, 150 - 300 * t, (0.35 + 0.6 * hash01(n + 2) ** 2) * smoothstep(0, 0.12, t), smoothstep(1, 0.92, t));
  }
  drawAtlas(canvas, suds);
}

/** The gate's nozzles, seen from its middle, and how many flakes or drops are on their way from each. */
const NOZZLES = [-80, -41, 41, 80];
const FLAKES = 16;

/** Foam falls out of the gate, or water, onto all of the car. */
function drawGate(canvas: SkCanvas, world: World, suds: Atlas) {
  'worklet';
  const water = world.side.task === 'hose';
  const [pace, size, dense] = water ? [3.4, 0.16, 0.6] : [1.7, 0.5, 1];
  const [top, line] = [CAR.floor - 40 - ARCH.floor + 64, gateLine(world)];
  for (const nozzle of NOZZLES) {
    for (let n = 0; n < FLAKES; n++) {
      const fall = pace * world.time + hash01(n + nozzle);
      const t = fall % 1;
      const aside = hash01(Math.floor(fall) + 3 * n + nozzle) - 0.5;
      const x = CAR.width / 2 + nozzle * (1 + 0.6 * t) + 90 * aside * t;
      put(suds, BALL, x, lerp(top, line, t ** 1.5), 0.2 + size * t, dense * smoothstep(0, 0.08, t) * smoothstep(0, 0.25, world.gate));
    }
  }
  drawAtlas(canvas, suds);
}

function drawTool(canvas: SkCanvas, tools: SkImage, n: number, x: number, y: number, scale: number, paint: SkPaint) {
  'worklet';
  const { size, detail } = TOOLS;
  const from = { x: n * size * detail, y: 0, width: size * detail, height: size * detail };
  canvas.drawImageRectOptions(
    tools,
    from,
    { x, y, width: size * scale, height: size * scale },
    FilterMode.Linear,
    MipmapMode.Linear,
    paint,
  );
}

/** What the hand holds, in the car's own points; what comes out of it goes from the nozzle to where it works. */
function drawHeld(canvas: SkCanvas, world: World, art: CarArt) {
  'worklet';
  const { tool, at, held, jet, spray, time } = world;
  const { tools, over, wand, suds } = art;
  if (held <= 0 || tool === 'finger') return;
  const right = smoothstep(0.55, 1, at.x / CAR.width);
  if (tool === 'cloth') {
    drawLight(canvas, at.x + 8, at.y + 14, 46, 0.34 * held, art.soft);
    drawStamp(canvas, art.cloth, at.x, at.y, 0.9, over, 9 * Math.sin(0.06 * (at.x + at.y)));
    return;
  }
  if (tool === 'sponge') {
    drawLight(canvas, at.x + 10, at.y + 14, 52, 0.36 * held, art.soft);
    drawTool(canvas, tools, 1, at.x - 42, at.y - 42, 0.8, over);
    return;
  }
  const turn = -0.9 * right;
  const far = tool === 'hose' ? 82 : 60;
  const nozzle = { x: far * Math.sin(0.55 + turn), y: -far * Math.cos(0.55 + turn) };
  if (tool === 'hose') drawJet(canvas, art.jet, spray, jet, at, nozzle, 17, time);
  else {
    for (let n = 0; n < 14; n++) {
      const t = (4.2 * time + n / 14) % 1;
      const spread = 15 * t * Math.sin(9 * n + Math.floor(4.2 * time + n / 14) * 5);
      put(suds, BALL, at.x + nozzle.x * (1 - t) + spread, at.y + nozzle.y * (1 - t) + 0.5 * spread, (0.2 + 0.42 * t) * jet, 0.95);
    }
    drawAtlas(canvas, suds);
  }
  canvas.save();
  canvas.translate(at.x + nozzle.x, at.y + nozzle.y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  if (tool === 'hose') {
    canvas.scale(0.8, 0.8);
    drawStill(canvas, wand, over);
  } else drawTool(canvas, tools, 0, -11.5 * 1.15, -80.5 * 1.15, 1.15, over);
  canvas.restore();
}

/** While it turns it is seen from all around, a little less sharply; as muddy and dusty as its side is. */
function drawTurning(canvas: SkCanvas, { turn, side }: World, { round, swift, veiled, whole }: CarArt, share: number) {
  'worklet';
  const { steps, across, width, height } = ROUND;
  const step = ((Math.round(((turn.yaw - YAW) / (2 * Math.PI)) * steps) % steps) + steps) % steps;
  const from = { x: (step % across) * width, y: Math.floor(step / across) * height, width, height };
  const paint = side.left.dust > 0.4 ? veiled : swift;
  paint.setAlphaf(share);
  canvas.drawImageRectCubic(round, from, whole, 1 / 3, 1 / 3, paint);
  const muddy = clamp(side.left.mud * 7, 0, 1);
  if (muddy < 0.02) return;
  paint.setAlphaf(share * muddy);
  from.y += (steps / across) * height;
  canvas.drawImageRectCubic(round, from, whole, 1 / 3, 1 / 3, paint);
}

/** The headlights in the picture of the front: their places, and how far they shine. */
const LAMPS = [
  [318, 250, 74],
  [368, 218, 60],
] as const;

/** Twice, like somebody who says thanks; then they stay on. */
const blinks = (thanks: number) => {
  'worklet';
  const since = thanks - BLINKS;
  return smoothstep(0, 0.1, since) * smoothstep(0.45, 0.35, since) + smoothstep(0.7, 0.8, since);
};

/** What the side asks for lies ready: three tools for washing, the cloth for its wax. */
function drawShelf(canvas: SkCanvas, { place, tool, held, side, thanks }: World, art: CarArt) {
  'worklet';
  const { over, soft } = art;
  if (side.task === 'shines' || thanks > 0) return;
  for (let n = 0; n < 3; n++) {
    const mine = side.task === 'cloth' ? n === 1 : true;
    const own = side.task === 'cloth' ? 'cloth' : n === 0 ? 'foam' : n === 1 ? 'sponge' : 'hose';
    if (!mine || (held > 0 && own === tool)) continue;
    const { x, y, scale } = place.tools[n];
    // The one that the hand will take lies on a light.
    if (own === tool) drawLight(canvas, x, y, 74 * scale, 0.5, art.lamp);
    canvas.save();
    canvas.translate(x + 6, y + 20 * scale);
    canvas.scale(1, 0.3);
    drawLight(canvas, 0, 0, 62 * scale, 0.5, soft);
    canvas.restore();
    canvas.save();
    canvas.translate(x, own === tool ? y - 5 : y);
    canvas.scale(scale, scale);
    if (own === 'cloth') drawStill(canvas, art.cloth, over);
    else if (own === 'hose') {
      canvas.scale(0.66, 0.66);
      drawStill(canvas, art.lying, over);
    } else if (own === 'foam') drawTool(canvas, art.tools, 0, -62, -62, 1.2, over);
    else drawTool(canvas, art.tools, 1, -40, -44, 0.8, over);
    canvas.restore();
  }
}

export function drawCar(canvas: SkCanvas, world: World, _: unknown, art: CarArt) {
  'worklet';
  const { side, spray, thanks, sway, tool, held, place, still } = world;
  const { stage, shade, films, plain, jet } = art;
  const { coat, runoff, n } = side;
  const film = films[n];
  const flip = flipOf(n);
  film.uniforms[8] = coat.cell;
  film.uniforms[9] = runoff.cell;
  const wax = side.task === 'cloth' || side.task === 'shines' || side.follows === 'wax' ? 1 : 0;
  const now = [runoff.flow, side.shine, sway.x, sway.y, glintOf(world), still ? 0 : world.time, wax];
  world.wet = refreshWet(film, world.wet, coat, runoff, world.stale, now);
  world.stale = false;
  drawStill(canvas, stage, plain);
  drawShelf(canvas, world, art);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const moves = turning(world.turn);
  // Thanked, it drives off the way it looks; the next one comes from there.
  const away = thanks > LEAVES ? (thanks - LEAVES) ** 2 : -1.8 * arriving(world);
  canvas.save();
  if (still && thanks > LEAVES) plain.setAlphaf(smoothstep(LEAVES + 1, LEAVES, thanks));
  else canvas.translate(flip * 250 * away, 62 * Math.max(0, away));
  const there = !still || thanks < LEAVES + 0.5;
  if (there) {
    canvas.save();
    if (flip < 0) {
      canvas.translate(CAR.width, 0);
      canvas.scale(-1, 1);
    }
    drawStill(canvas, shade, plain);
    canvas.restore();
    if (moves < 1) canvas.drawRect(art.whole, world.wet.paint);
    if (moves > 0) drawTurning(canvas, world, art, moves);
    const blink = thanks > 0 && n < 2 ? blinks(thanks) : 0;
    for (const [x, y, r] of LAMPS) drawLight(canvas, flip < 0 ? CAR.width - x : x, y, r, blink, art.lamp);
  }
  plain.setAlphaf(1);
  if (there) drawSuds(canvas, world, art);
  if (world.gate > 0 && moves === 0 && !still) drawGate(canvas, world, art.suds);
  canvas.restore();
  if (tool !== 'hose' || held <= 0) drawJet(canvas, jet, spray, 0, world.at, world.at, 1, world.time);
  drawHeld(canvas, world, art);
  canvas.restore();
}

export function freeCar({ textures, stage, shade, suds, jet, tools, round, wand, lying, cloth }: CarArt) {
  'worklet';
  for (const texture of textures) texture.dispose();
  for (const { image } of [stage, shade, wand, lying, cloth, suds.dots, jet.sprites.dots]) image.dispose();
  tools.dispose();
  round.dispose();
}
