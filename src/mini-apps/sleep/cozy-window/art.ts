import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawCat, paintCatShadow } from '@/kit/canvas/cat';
import { loadImage } from '@/kit/canvas/paint';
import type { Sprites } from '@/kit/canvas/sprites';
import { drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawLetters, drawSteam, newSteam } from './air';
import type { CatName, ViewName } from './data';
import { drawTwinkling, newTwinkling, paintGarland } from './garland';
import { drawDrops, newDrops } from './glass';
import { makeLayout, type WindowLayout } from './layout';
import { drawMist, type Mist, newMist, type View } from './mist';
import { drawBolt, drawFlash, drawLights, drawRain, newLights, newRain } from './outside';
import { VIEW } from './pictures';
import { drawWalls, fitRoom, type Room } from './room';
import type { WindowScene } from './sim';

/** What the window is drawn with, made once for each size. */
export type Frame = {
  room: Room;
  garland: Still;
  shadow: Still;
  mist: Mist;
  rain: Sprites;
  drops: Sprites;
  steam: Sprites;
  lights: Sprites;
  twinkling: Sprites;
  /** Where in a view's picture the clear street is, and the misted one. */
  clear: SkRect;
  misted: SkRect;
};

/** The frame with the view and the cat that were chosen. */
export type WindowArt = Frame & { view: View; cat: SkImage };

export async function paintFrame({ width, height }: PlayArea): Promise<Frame> {
  const [room, things] = await Promise.all([loadImage(artPictures['window-room']), loadImage(artPictures['window-things'])]);
  const layout = makeLayout(width, height);
  const frame = {
    room: fitRoom(layout, room, things),
    garland: paintGarland(layout),
    shadow: paintCatShadow(),
    mist: newMist(layout),
    rain: newRain(),
    drops: newDrops(),
    steam: newSteam(),
    lights: newLights(),
    twinkling: newTwinkling(),
    clear: cover(layout, 0),
    misted: cover(layout, 1),
  };
  things.dispose();
  return frame;
}

export function freeFrame({ room, garland, shadow, mist, rain, drops, steam, lights, twinkling }: Frame) {
  'worklet';
  for (const { image } of [garland, shadow]) image.dispose();
  for (const { dots } of [rain, drops, steam, lights, twinkling]) dots.image.dispose();
  for (const used of [room.lamp, room.night, mist.pane, ...mist.wiped, mist.soft]) used.dispose();
}

/** The part of a view that fills the glass. */
function cover({ gw, gh }: WindowLayout, side: number) {
  const { width, height, detail } = VIEW;
  const scale = Math.max(gw / width, gh / height);
  const [w, h] = [gw / scale, gh / scale];
  return Skia.XYWHRect(side * Math.ceil(width * detail) + ((width - w) / 2) * detail, ((height - h) / 2) * detail, w * detail, h * detail);
}

export const loadView = async (name: ViewName): Promise<View> => ({ name, image: await loadImage(artPictures[`window-${name}`]) });
export const loadCat = async (name: CatName) => ({ image: await loadImage(artPictures[`window-${name}`]) });

const PLAIN = newPaint();

export function drawOutside(canvas: SkCanvas, scene: WindowScene, { view, clear, rain, lights }: WindowArt) {
  'worklet';
  const { gx, gy, gw, gh, flash } = scene;
  PLAIN.setAlphaf(1);
  const glass = { x: gx, y: gy, width: gw, height: gh };
  canvas.drawImageRectOptions(view.image, clear, glass, FilterMode.Linear, MipmapMode.None, PLAIN);
  if (!scene.fog) drawLights(canvas, scene, lights);
  drawRain(canvas, scene, rain);
  drawFlash(canvas, gx, gy, gw, gh, 0.42 * flash);
  drawBolt(canvas, scene);
}

export function drawGlass(canvas: SkCanvas, scene: WindowScene, { mist, view, misted, rain, drops, lights }: WindowArt) {
  'worklet';
  if (scene.fog) {
    drawMist(canvas, scene, mist, view, misted);
    drawRain(canvas, scene, rain, 0.5); // the mist lets some of it through
    drawLights(canvas, scene, lights);
    drawFlash(canvas, scene.gx, scene.gy, scene.gw, scene.gh, 0.55 * scene.flash); // mist shines all over
  }
  drawDrops(canvas, scene, drops);
}

export function drawRoom(canvas: SkCanvas, scene: WindowScene, { room, garland, steam, cat, shadow }: WindowArt) {
  'worklet';
  drawWalls(canvas, room, scene.lampK);
  PLAIN.setAlphaf(1);
  if (scene.lights) drawStill(canvas, garland, PLAIN);
  drawSteam(canvas, scene, steam);
  drawCat(canvas, scene, cat, shadow);
  drawLetters(canvas, scene);
}

export function drawGlow(canvas: SkCanvas, scene: WindowScene, { twinkling }: WindowArt) {
  'worklet';
  if (scene.lights) drawTwinkling(canvas, scene, twinkling);
  drawFlash(canvas, 0, 0, scene.W, scene.H, 0.08 * scene.flash);
}

/** The whole window, from the street to the lights on the frame. */
export function drawWindow(canvas: SkCanvas, scene: WindowScene, _: PlayArea, art: WindowArt) {
  'worklet';
  drawOutside(canvas, scene, art);
  drawGlass(canvas, scene, art);
  drawRoom(canvas, scene, art);
  drawGlow(canvas, scene, art);
}
