import {
  BlendMode,
  ClipOp,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRuntimeEffect,
  StrokeCap,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { paintExtras } from './extras';
import { LAND, type PlaceName } from './looks';
import { CAMERA, COVERED, type Place } from './night';
import { nightShader } from './shader';

/** How far the torch reaches, and how far its glow, in points. */
const REACH = 150;
export const GLOW = 52;

/** A place, or somebody in it: by day, and which way everything faces. */
export type Matter = { colours: SkImage; faces: SkImage };

export type NightArt = {
  sky: Still;
  stars: Still;
  land: Matter;
  /** Who does not stay where he is. */
  walker?: Matter;
  moon: SkImage;
  flash: Still;
  glow: Still;
  torch: Still;
  release: Still;
  camera: Still;
  desk: Still;
  beam: Still;
  effect: SkRuntimeEffect;
  skin: SkPaint;
  flame: SkPaint;
  add: SkPaint;
  paint: SkPaint;
  held: SkPaint;
  lamp: Soft;
  mist: Soft;
  ember: Soft;
  worm: Soft;
  black: SkPaint;
  paper: SkPaint;
  /** Of the photograph: a turned picture has no smooth edge of its own. */
  rim: SkPaint;
  edge: SkPaint;
  trail: SkPaint[];
  /** Northern lights, from the line of light up. */
  veils: SkPaint[];
  /** The rim of a way that is drawn below what hangs there already. */
  below: SkPaint;
  /** What some places need besides: the light of a window and who stands there, a star and coloured lights, a leaf and a blossom, a frog's throat. */
  pane: Still;
  cross: SkPaint;
  residents: Still[];
  star: Still;
  bulbs: readonly Still[];
  wire: SkPaint;
  /** Darkness between the branches, which lets small lights be seen. */
  dim: Soft;
  leaf: Still;
  blossom: Still;
  throat: Still;
  vine: readonly SkPaint[];
  fuse: readonly SkPaint[];
  ring: SkPaint;
  sun: SkPaint;
  /** The shadow of a mouse, one point high for each of hers, and the wall on which it falls. */
  mouse: SkPath;
  wall: SkPath;
  shade: SkPaint;
  eye: SkPaint;
  moth: SkPaint;
  /** The wheel against the sky, and in its own light. */
  steel: readonly [SkPaint, SkPaint];
  dusk: number;
  /** What can be seen before the first light, as a colour and as numbers for the shader. */
  ground: SkPaint;
  base: readonly number[];
};

const NIGHTS = {
  light: { sky: ['#41345F', '#5A4A7E', '#7D6797'], desk: ['#A07C56', '#CFB48C', '#E2CEAF'], dusk: 1.5, base: [0.13, 0.1, 0.21] },
  dark: { sky: ['#120D26', '#1D1539', '#2B2050'], desk: ['#33274A', '#1B142D'], dusk: 0.5, base: [0.04, 0.028, 0.085] },
} as const;

/** A flash on a wall: at each place how much light, and from where it comes. */
function paintFlash() {
  const size = 96;
  return paintStill(
    [-REACH, -REACH, 2 * REACH, 2 * REACH],
    (canvas) => {
      const paint = newPaint();
      const effect = Skia.RuntimeEffect.Make(`
half4 main(float2 p) {
  float far = length(p) / ${REACH.toFixed(1)};
  float much = exp(-4.2 * far * far) * smoothstep(1.0, 0.7, far);
  float2 way = -p / sqrt(dot(p, p) + 55.0 * 55.0);
  return half4(half3(half2(0.5 + 0.5 * way), 1) * half(much), 1);
}`);
      if (effect) paint.setShader(effect.makeShader([]));
      canvas.drawPaint(paint);
    },
    size / (2 * REACH),
  );
}

/** Seen from its lamp: the glass at 0, 0, the red barrel away from us to the lower right. */
function paintTorch(detail: number) {
  return paintStill(
    [-34, -34, 130, 130],
    (canvas) => {
      canvas.save();
      canvas.rotate(47, 0, 0);
      const barrel = Skia.RRectXY(Skia.XYWHRect(8, -15, 96, 30), 9, 9);
      canvas.drawRRect(barrel, across([0, -15], [0, 15], evenly(['#D9505A', '#B5343F', '#7C1F31', '#4A1424'])));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(40, -9.5, 52, 3.4), 1.7, 1.7), fill('#FFC2B4', 0.5, 1));
      for (let i = 0; i < 4; i++) canvas.drawRect(Skia.XYWHRect(62 + 8 * i, -15, 2.4, 30), fill('#3A0E1E', 0.35));
      const neck = Skia.PathBuilder.Make().moveTo(0, -25).lineTo(26, -17).lineTo(26, 17).lineTo(0, 25).close();
      canvas.drawPath(neck.detach(), across([0, -24], [0, 24], evenly(['#F2C9B8', '#C98F83', '#6E3B45'])));
      canvas.restore();
      canvas.save();
      canvas.rotate(47, 0, 0);
      canvas.drawOval(oval(0, 0, 20, 26), across([0, -26], [0, 26], evenly(['#FFF0E2', '#E2B5A5', '#A8736E'])));
      canvas.drawOval(oval(-1, 0, 15.5, 21), around([-3, -5], 24, evenly(['#FFFDF2', '#FFEBC8', '#F1CF9F'])));
      canvas.restore();
    },
    detail,
  );
}

/** The release: six blades in a brass ring, a little open. */
function paintRelease(detail: number) {
  return paintStill(
    [-44, -42, 96, 98],
    (canvas) => {
      canvas.drawCircle(3, 5, 27, fill('#000000', 0.5, 5));
      canvas.drawCircle(0, 0, 28, across([-20, -22], [18, 24], evenly(['#FFE7B0', '#D9A354', '#7E4E2A'])));
      canvas.drawCircle(0, 0, 23.5, across([-18, -20], [18, 22], evenly(['#5B3A22', '#C08A48'])));
      canvas.drawCircle(0, 0, 22, fill('#1A1430'));
      canvas.clipPath(Skia.PathBuilder.Make().addCircle(0, 0, 22).detach(), ClipOp.Intersect, true);
      for (let i = 0; i < 6; i++) {
        canvas.save();
        canvas.rotate(60 * i, 0, 0);
        const blade = Skia.PathBuilder.Make().moveTo(7, -4).lineTo(7, 4.05).lineTo(-2, 30).lineTo(34, 30).lineTo(34, -18).close();
        const light = 0.5 - 0.5 * Math.cos((i / 6) * 2 * Math.PI - 0.6);
        canvas.drawPath(blade.detach(), across([7, 0], [24, 8], evenly(light > 0.5 ? ['#8C80AE', '#5F5484'] : ['#6C6190', '#463C68'])));
        canvas.restore();
      }
      // each blade lies on the next
      for (let i = 0; i < 6; i++) {
        canvas.save();
        canvas.rotate(60 * i, 0, 0);
        canvas.drawLine(7, 4, -1, 30, line('#171029', 1.2, 0.85));
        canvas.drawLine(8.2, 4.4, 0.4, 30, line('#CFC4EE', 0.6, 0.5));
        canvas.restore();
      }
    },
    detail,
  );
}

function paintStars(high: number, detail: number) {
  const top = LAND.height - high;
  const depth = 0.72 * high;
  return paintStill(
    [0, top, LAND.width, depth],
    (canvas) => {
      for (let i = 0; i < 210; i++) {
        const [x, y, size] = [LAND.width * hash01(i), top + depth * hash01(i + 700) ** 1.3, 0.35 + 0.95 * hash01(i + 90) ** 5];
        canvas.drawCircle(x, y, size, fill(hash01(i + 5) > 0.7 ? '#FFE3B8' : '#DDE4FF', 0.35 + 0.65 * hash01(i + 40)));
      }
    },
    detail,
  );
}

/** The light of a lighthouse, from its lamp to the right. */
const paintBeam = () =>
  paintStill(
    [0, -40, 330, 80],
    (canvas) => {
      const rays = Skia.PathBuilder.Make().moveTo(0, -3).lineTo(330, -36).lineTo(330, 36).lineTo(0, 3).close();
      const paint = across(
        [0, 0],
        [330, 0],
        [
          [0, '#FFE7B0', 0.8],
          [0.3, '#FFDF9E', 0.34],
          [1, '#FFD78C', 0],
        ],
      );
      canvas.drawPath(rays.detach(), paint);
    },
    0.8,
  );

/** The lower edge of the camera: one sees past it. */
const paintCamera = ({ width, height, bottom }: Place) =>
  paintStill(
    [0, bottom - CAMERA - 40, width, height - bottom + CAMERA + 40],
    (canvas) =>
      canvas.drawPaint(
        across(
          [0, bottom - CAMERA - 40],
          [0, bottom - COVERED],
          [
            [0, '#0A0714', 0],
            [0.5, '#0A0714', 0.64],
            [0.76, '#0A0714', 0.91],
            [1, '#0A0714', 1],
          ],
        ),
      ),
    0.5,
  );

const WALKERS = {
  snow: 'snowman',
  pasture: 'balloon',
  harbour: 'ship',
  lake: 'swan',
  roofs: 'cats',
  fair: 'gondolas',
  valley: 'train',
  castle: 'ghost',
  sea: 'dolphin',
  pass: 'bell',
  launch: 'rocket',
  barn: 'cats',
  field: 'flowers',
} as const;
type Walker = (typeof WALKERS)[keyof typeof WALKERS];

/** From green to violet, and fainter the higher. */
const VEILS = Array.from({ length: 22 }, (_, n): [string, number] => [
  n < 9 ? '#6DF2AE' : n < 15 ? '#63C9D8' : '#A06BE0',
  0.13 * (1 - n / 22) ** 1.3,
]);

async function loadMatter(name: PlaceName | Walker): Promise<Matter> {
  const [colours, faces] = await Promise.all([
    loadImage(artPictures[`light-painting-${name}`]),
    loadImage(artPictures[`light-painting-${name}-faces`]),
  ]);
  return { colours, faces };
}

export async function paintNight(place: Place, { dark, pixelRatio }: Looks): Promise<NightArt> {
  const { sky, desk, dusk, base } = NIGHTS[dark ? 'dark' : 'light'];
  const { name, high, width, height } = place;
  const walks = (WALKERS as Partial<Record<PlaceName, Walker>>)[name];
  const [land, walker, moon] = await Promise.all([loadMatter(name), walks && loadMatter(walks), loadImage(artPictures['evening-moon'])]);
  const held = newPaint();
  held.setColorFilter(colourShare(dark ? 0.75 : 0.9));
  const top = LAND.height - high;
  const below = line('#F39A35', 11, 0.55);
  below.setBlendMode(BlendMode.DstOver);
  // strips of a place meet without a seam
  const skin = newPaint();
  skin.setAntiAlias(false);
  const ground = newPaint();
  ground.setColor(Float32Array.of(base[0], base[1], base[2], 1));
  return {
    sky: paintStill([0, top, LAND.width, high], (canvas) => canvas.drawPaint(across([0, top], [0, top + high * 0.72], evenly(sky))), 0.4),
    stars: paintStars(high, Math.min(2, pixelRatio)),
    land,
    walker,
    moon,
    flash: paintFlash(),
    glow: paintStill(
      [-GLOW, -GLOW, 2 * GLOW, 2 * GLOW],
      (canvas) => {
        canvas.save();
        canvas.scale(GLOW, GLOW);
        canvas.drawCircle(0, 0, 1, softLight('#F08A2C'));
        canvas.restore();
      },
      0.6,
    ),
    torch: paintTorch(pixelRatio),
    release: paintRelease(pixelRatio),
    camera: paintCamera(place),
    desk: paintStill([0, 0, width, height], (canvas) => canvas.drawPaint(across([0, 0], [width, height], evenly(desk))), 0.4),
    beam: paintBeam(),
    effect: nightShader(),
    skin,
    flame: newPaint(),
    add: newPaint(BlendMode.Screen),
    paint: newPaint(),
    held,
    lamp: newSoft('#FFE2A6', 60, BlendMode.Screen),
    mist: newSoft('#DCE4F4', 40, BlendMode.Screen),
    ember: newSoft('#FF7A2E', 40, BlendMode.Screen),
    worm: newSoft('#C8F57E', 30, BlendMode.Screen),
    dim: newSoft('#08231A', 30),
    black: fill('#050308'),
    paper: fill('#FBF5E8'),
    rim: line('#FBF5E8', 2.6),
    edge: fill('#0B0618', 0.5, 12),
    trail: [line('#F39A35', 11, 0.55), line('#FDC555', 7.5), line('#FFE9AE', 2.6, 0.9)],
    below,
    veils: VEILS.map(([ink, much]) => {
      const veil = line(ink, 20, much);
      veil.setStrokeCap(StrokeCap.Butt); // each part ends where the next begins
      return veil;
    }),
    ...paintExtras(name, pixelRatio),
    eye: fill('#D9F27A', 0.9),
    moth: fill('#FFF3DA'),
    steel: [line('#151027', 2.6, 0.95), line('#F3DDB4', 1.7)],
    dusk,
    ground,
    base,
  };
}

export function freeNight({
  sky,
  stars,
  flash,
  glow,
  torch,
  release,
  camera,
  desk,
  beam,
  lamp,
  mist,
  ember,
  worm,
  land,
  walker,
  pane,
  residents,
  star,
  bulbs,
  leaf,
  blossom,
  throat,
  dim,
  ...art
}: NightArt) {
  'worklet';
  for (const { image } of [pane, ...residents, star, ...bulbs, leaf, blossom, throat, dim.spot]) image.dispose();
  for (const { image } of [sky, stars, flash, glow, torch, release, camera, desk, beam, lamp.spot, mist.spot, ember.spot, worm.spot])
    image.dispose();
  for (const matter of [land, walker]) {
    matter?.colours.dispose();
    matter?.faces.dispose();
  }
  for (const thing of [art.moon, art.effect, art.mouse, art.wall]) thing.dispose();
}
