import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkShader,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, tint } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { joined } from '@/kit/canvas/corners';
import { drawLight, softLight } from '@/kit/canvas/light';
import { fitTo, loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import type { Aquarium } from './aquarium';
import { drawFish, type FishArt, newShoal } from './fish';
import type { TankLight } from './light';
import { GROUND, LEAF_DETAIL } from './pictures';
import { drawPlants, newThicket, type RootedPlant, rootPlants, type Thicket } from './plants';
import { FLOOR, LOOP_SECONDS, SUN, SURFACE, SURFACE_ENDS, WATER } from './shaders';
import { FLAKE_SECONDS, MOST_BUBBLES, makeTankLayout, type TankFish, type TankLayout, type TankState } from './sim';
import { SPECIES } from './species';

/** What the tank is drawn with, made once for a size. */
export type TankArt = {
  layout: TankLayout;
  shoal: FishArt[];
  /** Where plants stand, and their ribbons behind the fish and before them. */
  plants: RootedPlant[];
  behind: Thicket;
  before: Thicket;
  ground: SkShader;
  /** Where there is ground at all. */
  low: SkRect;
  /** How far down one sees water. */
  deep: number;
  fish: SkShader;
  leaves: SkPaint;
  /** The net of sunlight. */
  net: SkShader;
  images: SkImage[];
  /** Shadows, motes and bubbles. */
  specks: Sprites;
  sheen: SkVertices;
  flake: SkPaint;
  ring: SkPaint;
  /** What a shader paints, and what has colours of its own. */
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
  const { image, ...floor } = placeGround(ground, layout, pixelRatio);
  const plants = rootPlants(layout, thicket.detail);
  const leafPaint = newPaint();
  leafPaint.setShader(lookup(thicket.image, TileMode.Clamp));
  return {
    layout,
    shoal: newShoal(shoal.detail),
    plants,
    behind: newThicket(plants.filter(({ back }) => back)),
    before: newThicket(plants.filter(({ back }) => !back)),
    ...floor,
    fish: lookup(shoal.image, TileMode.Decal),
    leaves: leafPaint,
    net: lookup(light, TileMode.Repeat),
    images: [image, shoal.image, thicket.image, light],
    specks: newSpecks(),
    sheen: makeSheen(layout),
    flake: fill('#EB8C40'),
    ring: line('#FFFFFF', 1.2),
    shaded: newPaint(),
    stamped: newPaint(),
  };
}

export function freeTank({ images, fish, net, ground, specks, sheen }: TankArt) {
  'worklet';
  for (const shader of [fish, net, ground]) shader.dispose();
  for (const image of images) image.dispose();
  specks.dots.image.dispose();
  sheen.dispose();
}

const lookup = (image: SkImage, edge: TileMode) => image.makeShaderOptions(edge, edge, FilterMode.Linear, MipmapMode.None);

/** It reaches from side to side and to the bottom, with its sand where the tank has its own. On a wide screen its stones stay low. */
function placeGround(picture: SkImage, { W, H, s, sand }: TankLayout, pixelRatio: number) {
  const down = Math.max(Math.min(W / GROUND.width, 1.5 * s), (H - sand) / (GROUND.height - GROUND.sand));
  const across = Math.max(W / GROUND.width, Math.min(down, 1.5 * s));
  const width = GROUND.width * across;
  const top = sand - GROUND.sand * down;
  const { image } = fitTo(picture, (pixelRatio * across) / GROUND.detail);
  const left = (W - width) / 2;
  const place = Skia.Matrix();
  place.translate(left, top);
  place.scale(width / image.width(), (GROUND.height * down) / image.height());
  return {
    image,
    ground: image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place),
    low: Skia.XYWHRect(left, top + GROUND.clear * down, width, (GROUND.height - GROUND.clear) * down),
    deep: top + GROUND.solid * down,
  };
}

const MOTES = 26;
/** Bubbles are drawn at one time, motes and shadows at another: there are never more. */
const MOST_SPECKS = MOST_BUBBLES + MOTES;

/** The radius of each speck in its picture, in pixels. */
const SPECK = 24;
const [SHADOW, MOTE, BUBBLE] = [0, 1, 2];
/** A shadow lies on the sand, and is so many times as wide as it is high. */
const FLAT = 4;

function newSpecks() {
  const paint = [
    (canvas: SkCanvas) => {
      canvas.scale(1, 1 / FLAT);
      drawLight(canvas, 0, 0, 1, 1, softLight('#000000'));
    },
    (canvas: SkCanvas) => drawLight(canvas, 0, 0, 1, 1, softLight('#E1F5FF')),
    paintBubble,
  ];
  return newSprites(paint.length, square(2 * SPECK), MOST_SPECKS, (canvas, kind) => {
    canvas.scale(SPECK, SPECK);
    paint[kind](canvas);
  });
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
  return Skia.MakeVertices(VertexMode.Triangles, points, null, joined(colours), corners);
}

/** Beams of light hang down: they change less from top to bottom. */
const OPEN_WATER = newCoarse(WATER, 3, 6);
const WAVES = newCoarse(SURFACE, 2, 1);
const SUNLIGHT = newCoarse(SUN, 1.5);
function drawWater(canvas: SkCanvas, seconds: number, light: TankLight, { layout, ground, low, deep, net, shaded }: TankArt) {
  'worklet';
  const { W, H, sand } = layout;
  const { top, middle, bottom, caustic, ray } = light;
  const t = seconds % LOOP_SECONDS;
  const sway = [0.05 * Math.sin(0.15 * seconds), 0.04 * Math.cos(0.11 * seconds)];
  const water = [W, H, t, ...sway, ...top, ...middle, ...bottom, caustic, ray];
  drawCoarse(canvas, OPEN_WATER, water, [net], { x: 0, y: 0, width: W, height: deep });
  drawCoarse(canvas, WAVES, [W, H, t], [net], { x: 0, y: 0, width: W, height: SURFACE_ENDS * H });
  const floor = FLOOR.makeShaderWithChildren([...light.tone, light.grey], [ground]);
  shaded.setShader(floor);
  canvas.drawRect(low, shaded);
  floor.dispose();
  const shore = sand - 0.015 * H;
  drawCoarse(canvas, SUNLIGHT, [W, H, sand, t, caustic], [net], { x: 0, y: shore, width: W, height: H - shore });
}

/** Specks that float in the water, seen only where a beam of light finds them. */
function putMotes(t: number, ray: number, { layout, specks }: TankArt) {
  'worklet';
  const { W, sand, s } = layout;
  for (let i = 0; i < MOTES; i++) {
    const opacity = ray * (1.6 + 1.4 * Math.sin(0.5 * t + 2.4 * i));
    const x = (hash01(i) * W + t * (1.5 + 2 * hash01(3 * i)) + 9 * Math.sin(0.2 * t + i) + W) % W;
    const y = (hash01(2 * i) * sand + t * (0.8 + 1.2 * hash01(5 * i)) + 5 * Math.cos(0.3 * t + 2 * i) + sand) % sand;
    putSprite(specks, MOTE, x, y, ((1 + 1.2 * hash01(7 * i)) * s) / SPECK, opacity);
  }
}

/** Shadows of plants, and of all fish that are not too high above the sand. */
function putShadows({ fish }: TankState, { layout, plants, specks }: TankArt) {
  'worklet';
  const { sand, s } = layout;
  for (const { x, foot } of plants) putSprite(specks, SHADOW, x + 2 * s, foot, (22 * s) / SPECK, 0.5);
  for (const { sp, k, x, y } of fish) {
    const near = 1 - (sand - y) / (0.7 * sand);
    if (near > 0.02) putSprite(specks, SHADOW, x, sand + (6.5 + 14 * k) * s, (0.5 * SPECIES[sp].len * k * s) / SPECK, 0.34 * near);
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
  putShadows(tank, art);
  putMotes(t, light.ray, art);
  drawSprites(canvas, art.specks);
  drawPlants(canvas, tank, art.behind, s, light.plants, art.leaves);
  drawFood(canvas, tank, art);
  for (let i = 0; i < fish.length; i++) drawSwimmer(canvas, fish[i], t + i, light, art);
  const named = fish[tank.label];
  if (named) {
    art.ring.setAlphaf(0.45 + 0.25 * Math.sin(4 * t));
    canvas.drawCircle(named.x, named.y, 0.8 * SPECIES[named.sp].len * named.k * s, art.ring);
  }
  drawPlants(canvas, tank, art.before, s, light.plants, art.leaves);
  for (const { x, y, r } of tank.bubbles) putSprite(art.specks, BUBBLE, x, y, (1.1 * r) / SPECK);
  drawSprites(canvas, art.specks, 0.9 * light.plants);
  canvas.drawVertices(art.sheen, BlendMode.Dst, art.stamped);
}
