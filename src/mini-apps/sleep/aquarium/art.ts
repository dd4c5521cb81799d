import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, tint } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import type { Aquarium } from './aquarium';
import { drawFish, type FishArt, newShoal } from './fish';
import type { TankLight } from './light';
import { GROUND, LEAF_DETAIL } from './pictures';
import { drawPlants, newThicket, type RootedPlant, rootPlants, type Thicket } from './plants';
import { LOOP_SECONDS, SUN, WATER } from './shaders';
import { FLAKE_SECONDS, makeTankLayout, type TankFish, type TankLayout, type TankState } from './sim';
import { SPECIES } from './species';

/** What the tank is drawn with, made once for a size. */
export type TankArt = {
  layout: TankLayout;
  shoal: FishArt[];
  /** Where plants stand, and their ribbons behind the fish and before them. */
  plants: RootedPlant[];
  behind: Thicket;
  before: Thicket;
  ground: Still;
  fish: SkShader;
  leaves: SkPaint;
  /** The net of sunlight. */
  net: SkShader;
  images: SkImage[];
  bubble: Still;
  shadow: Still;
  mote: SkPaint;
  sheen: SkVertices;
  flake: SkPaint;
  ring: SkPaint;
  /** What a shader paints, and what a still. */
  shaded: SkPaint;
  stamped: SkPaint;
};

/** Fish were painted with so many pixels for a point of a tank of scale 1. */
const FISH_DETAIL = 3.6;

export async function paintTank(area: PlayArea, pixelRatio: number): Promise<TankArt> {
  const names = ['tank-ground', 'tank-fish', 'tank-leaves', 'tank-light'] as const;
  const [ground, fish, leaves, light] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const layout = makeTankLayout(area.width, area.height);
  const shoal = fitTo(fish, (pixelRatio * layout.s * 1.15) / FISH_DETAIL);
  const thicket = fitTo(leaves, (pixelRatio * layout.s) / LEAF_DETAIL);
  const plants = rootPlants(layout, thicket.detail);
  const leafPaint = newPaint();
  leafPaint.setShader(lookup(thicket.image, TileMode.Decal));
  return {
    layout,
    shoal: newShoal(shoal.detail),
    plants,
    behind: newThicket(plants.filter(({ back }) => back)),
    before: newThicket(plants.filter(({ back }) => !back)),
    ground: placeGround(ground, layout),
    fish: lookup(shoal.image, TileMode.Decal),
    leaves: leafPaint,
    net: lookup(light, TileMode.Repeat),
    images: [ground, shoal.image, thicket.image, light],
    bubble: paintStill([-1, -1, 2, 2], paintBubble, 24),
    shadow: paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight('#000000')), 24),
    mote: softLight('#E1F5FF'),
    sheen: makeSheen(layout),
    flake: fill('#EB8C40'),
    ring: line('#FFFFFF', 1.2),
    shaded: newPaint(),
    stamped: newPaint(),
  };
}

export function freeTank({ images, fish, net, bubble, shadow, sheen }: TankArt) {
  'worklet';
  for (const shader of [fish, net]) shader.dispose();
  for (const image of images) image.dispose();
  for (const { image } of [bubble, shadow]) image.dispose();
  sheen.dispose();
}

const lookup = (image: SkImage, edge: TileMode) => image.makeShaderOptions(edge, edge, FilterMode.Linear, MipmapMode.None);

/** A shader sees only the nearest pixels of a picture: one that is too fine for this phone would glitter. */
function fitTo(image: SkImage, detail: number) {
  if (detail >= 1) return { image, detail: 1 };
  const [width, height] = [image.width(), image.height()];
  const fitted = paintImage(Math.ceil(width * detail), Math.ceil(height * detail), (canvas) => {
    canvas.scale(detail, detail);
    const whole = Skia.XYWHRect(0, 0, width, height);
    canvas.drawImageRectOptions(image, whole, whole, FilterMode.Linear, MipmapMode.Linear);
  });
  image.dispose();
  return { image: fitted, detail };
}

/** It reaches from side to side and to the bottom, with its sand where the tank has its own. On a wide screen its stones stay low. */
function placeGround(image: SkImage, { W, H, s, sand }: TankLayout): Still {
  const down = Math.max(Math.min(W / GROUND.width, 1.5 * s), (H - sand) / (GROUND.height - GROUND.sand));
  const across = Math.max(W / GROUND.width, Math.min(down, 1.5 * s));
  const width = GROUND.width * across;
  return {
    image,
    whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
    place: Skia.XYWHRect((W - width) / 2, sand - GROUND.sand * down, width, GROUND.height * down),
  };
}

/** A bubble is a lens: clear in the middle, with the sky in its upper rim and the sand's light in its lower one. */
function paintBubble(canvas: SkCanvas) {
  const air = '#D9F5FF';
  canvas.drawCircle(
    0,
    0,
    0.9,
    around([0, 0], 0.9, [
      [0, air, 0.05],
      [0.6, air, 0.1],
      [0.86, air, 0.32],
      [0.95, '#FFFFFF', 0.75],
      [1, air, 0.3],
    ]),
  );
  const rim = Skia.XYWHRect(-0.68, -0.68, 1.36, 1.36);
  canvas.drawArc(rim, 35, 80, false, line('#FFFFFF', 0.12, 0.5, 0.05));
  canvas.drawArc(rim, 195, 60, false, line('#FFFFFF', 0.16, 0.75, 0.05));
  canvas.drawCircle(-0.35, -0.38, 0.2, fill('#FFFFFF', 0.95, 0.04));
}

/** Two soft streaks of light on the glass, across the tank. */
const STREAKS = [
  [0.12, 0],
  [0.2, 0.07],
  [0.3, 0],
  [0.42, 0],
  [0.47, 0.035],
  [0.53, 0],
] as const;

function makeSheen({ W, H }: TankLayout) {
  const [x, y] = [W, 0.6 * H];
  const points = STREAKS.flatMap(([at]) => [-2, 2].map((far) => Skia.Point(at * x - far * y, at * y + far * x)));
  const colours = STREAKS.flatMap(([, opacity]) => [tint('#FFFFFF', opacity), tint('#FFFFFF', opacity)]);
  const corners = [0, 2, 6, 8].flatMap((i) => [i, i + 1, i + 2, i + 1, i + 2, i + 3]);
  return Skia.MakeVertices(VertexMode.Triangles, points, null, colours, corners);
}

const OPEN_WATER = newCoarse(WATER, 3);
const SUNLIGHT = newCoarse(SUN, 1.5);
/** How much red, green and blue add to the brightness of a colour. */
const BRIGHTNESS = [0.3, 0.59, 0.11];

/** What is left of the ground's colours in this light. */
function dim({ tone, grey }: TankLight) {
  'worklet';
  const rows = tone.flatMap((left, row) => [...BRIGHTNESS.map((share, i) => left * (grey * share + (i === row ? 1 - grey : 0))), 0, 0]);
  return Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]);
}

function drawWater(canvas: SkCanvas, seconds: number, light: TankLight, { layout, ground, net, stamped }: TankArt) {
  'worklet';
  const { W, H, sand } = layout;
  const { top, middle, bottom, caustic, ray } = light;
  const t = seconds % LOOP_SECONDS;
  const sway = [0.05 * Math.sin(0.15 * seconds), 0.04 * Math.cos(0.11 * seconds)];
  const water = [W, H, t, ...sway, ...top, ...middle, ...bottom, caustic, ray];
  drawCoarse(canvas, OPEN_WATER, water, [net], { x: 0, y: 0, width: W, height: H });
  const filter = dim(light);
  stamped.setColorFilter(filter);
  stamped.setAlphaf(1);
  drawStill(canvas, ground, stamped);
  stamped.setColorFilter(null);
  filter.dispose();
  const shore = sand - 0.015 * H;
  drawCoarse(canvas, SUNLIGHT, [W, H, sand, t, caustic], [net], { x: 0, y: shore, width: W, height: H - shore });
}

/** A shadow that lies on the sand. */
function drawShadow(canvas: SkCanvas, x: number, y: number, wide: number, high: number, opacity: number, { shadow, stamped }: TankArt) {
  'worklet';
  stamped.setAlphaf(opacity);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(wide, high);
  drawStill(canvas, shadow, stamped);
  canvas.restore();
}

const MOTES = 26;

/** Specks that float in the water, seen only where a beam of light finds them. */
function drawMotes(canvas: SkCanvas, t: number, ray: number, { layout, mote }: TankArt) {
  'worklet';
  const { W, sand, s } = layout;
  for (let i = 0; i < MOTES; i++) {
    const x = (hash01(i) * W + t * (1.5 + 2 * hash01(3 * i)) + 9 * Math.sin(0.2 * t + i) + W) % W;
    const y = (hash01(2 * i) * sand + t * (0.8 + 1.2 * hash01(5 * i)) + 5 * Math.cos(0.3 * t + 2 * i) + sand) % sand;
    drawLight(canvas, x, y, (1 + 1.2 * hash01(7 * i)) * s, ray * (1.6 + 1.4 * Math.sin(0.5 * t + 2.4 * i)), mote);
  }
}

function drawFood(canvas: SkCanvas, { food }: TankState, { layout, flake }: TankArt) {
  'worklet';
  const { s } = layout;
  for (let k = 0; k < food.length; k++) {
    const { x, y, age } = food[k];
    const high = 2.8 * s * (0.6 + 0.4 * Math.abs(Math.cos(3 * age + k)));
    flake.setAlphaf(0.95 * clamp((FLAKE_SECONDS - age) / 6, 0, 1));
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(40 * age + 30 * k, 0, 0);
    canvas.drawOval({ x: -2.2 * s, y: -high / 2, width: 4.4 * s, height: high }, flake);
    canvas.restore();
  }
}

function drawSwimmer(canvas: SkCanvas, fish: TankFish, seconds: number, light: TankLight, art: TankArt) {
  'worklet';
  const { sand, s } = art.layout;
  const { sp, k, x, y, vx, vy, ph, face } = fish;
  const length = SPECIES[sp].len * k * s;
  const near = 1 - (sand - y) / (0.7 * sand);
  if (near > 0.02) drawShadow(canvas, x, sand + (6.5 + 14 * k) * s, 0.5 * length, 4 * s, 0.34 * near, art);
  const pitch = clamp(Math.atan2(vy, Math.abs(vx) + 0.001), -0.45, 0.45) * face;
  const [red, green, blue] = light.fish;
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((pitch * 180) / Math.PI, 0, 0);
  drawFish(
    canvas,
    art.shoal[sp],
    { x, y, length, face, turning: clamp(-vx / 12, -1, 1), beat: ph, seconds },
    [art.fish, art.net],
    [red, green, blue, light.caustic * lerp(1.5, 0.6, y / sand)],
    art.shaded,
  );
  canvas.restore();
}

export function drawTank(canvas: SkCanvas, tank: Aquarium, _area: PlayArea, art: TankArt) {
  'worklet';
  const { t, light, fish } = tank;
  const { s } = art.layout;
  drawWater(canvas, t, light, art);
  for (const { x, foot } of art.plants) drawShadow(canvas, x + 2 * s, foot, 22 * s, 6 * s, 0.5, art);
  drawMotes(canvas, t, light.ray, art);
  drawPlants(canvas, tank, art.behind, s, light.plants, art.leaves);
  drawFood(canvas, tank, art);
  for (let i = 0; i < fish.length; i++) drawSwimmer(canvas, fish[i], t + i, light, art);
  const named = fish[tank.label];
  if (named) {
    art.ring.setAlphaf(0.45 + 0.25 * Math.sin(4 * t));
    canvas.drawCircle(named.x, named.y, 0.8 * SPECIES[named.sp].len * named.k * s, art.ring);
  }
  drawPlants(canvas, tank, art.before, s, light.plants, art.leaves);
  art.stamped.setAlphaf(0.9 * light.plants);
  for (const { x, y, r } of tank.bubbles) drawStamp(canvas, art.bubble, x, y, 1.1 * r, art.stamped);
  art.stamped.setAlphaf(1);
  canvas.drawVertices(art.sheen, BlendMode.Dst, art.stamped);
}
