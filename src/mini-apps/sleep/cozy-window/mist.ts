import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkSurface,
  TileMode,
} from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { DWIPE_CAP } from './drops';
import type { WindowLayout } from './layout';
import { VIEW } from './pictures';
import { type Drawn, REFOG, WIPE_CAP, type WindowScene } from './sim';

/** Points of the glass that one pixel of the wiped places stands for. Drawn large again, they have soft edges for nothing. */
const CELL = 4;

const MIST = compile(`
uniform shader misted;
uniform shader wiped;

half4 main(float2 p) {
  half gone = wiped.eval(p).a;
  half mist = 1.0 - smoothstep(0.12, 0.85, gone);
  half rim = smoothstep(0.05, 0.3, gone) * (1.0 - smoothstep(0.3, 0.62, gone)); // water that the finger pushed aside
  half4 colour = misted.eval(p);
  half cover = mist * 0.86;
  return half4(colour.rgb * cover + half3(0.55, 0.62, 0.78) * rim * 0.035, cover);
}`);

export type View = { name: string; image: SkImage };

export type Mist = {
  /** The street as mist shows it, with the beads of this night. */
  pane: SkSurface;
  /** What has been wiped away, spot by spot: what is seen, and what will be seen next. Then the same with soft edges. */
  wiped: [SkSurface, SkSurface];
  soft: SkSurface;
  paint: SkPaint;
};

function newSurface(width: number, height: number) {
  const surface = Skia.Surface.Make(Math.ceil(width), Math.ceil(height));
  if (!surface) throw new Error('There is no memory for the mist');
  return surface;
}

export const newMist = ({ gw, gh }: WindowLayout): Mist => ({
  pane: newSurface(gw * VIEW.detail, gh * VIEW.detail),
  wiped: [newSurface(gw / CELL, gh / CELL), newSurface(gw / CELL, gh / CELL)],
  soft: newSurface(gw / CELL, gh / CELL),
  paint: newPaint(),
});

const CLEAR = Skia.Color('transparent');
const BEAD = fill('#FFFFFF', 0.18);
const SPOT = fill('#FFFFFF');
const PLAIN = newPaint();
const SOFTENED = newPaint();
SOFTENED.setImageFilter(Skia.ImageFilter.MakeBlur(6 / CELL, 6 / CELL, TileMode.Decal, null));

/** What a surface shows now, as a shader finds it on the glass. */
function seenAt(surface: SkSurface, x: number, y: number, size: number) {
  'worklet';
  const place = Skia.Matrix();
  place.translate(x, y);
  place.scale(size, size);
  const image = surface.makeImageSnapshot();
  const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  image.dispose(); // the shader keeps what it needs
  return shader;
}

function paintPane({ pane }: Mist, { gx, gy, gw, gh, mist, shown }: WindowScene, view: SkImage, source: SkRect) {
  'worklet';
  const canvas = pane.getCanvas();
  canvas.save();
  canvas.scale(VIEW.detail, VIEW.detail);
  canvas.drawImageRectOptions(view, source, { x: 0, y: 0, width: gw + 1, height: gh + 1 }, FilterMode.Linear, MipmapMode.None, PLAIN);
  for (let i = 0; i < mist.length; i += 3) canvas.drawCircle(mist[i] - gx, mist[i + 1] - gy, mist[i + 2], BEAD);
  canvas.restore();
  pane.flush();
  shown.street?.dispose();
  shown.street = seenAt(pane, gx, gy, 1 / VIEW.detail);
}

/** Adds the next spots that have been cleared, up to so many, and tells whether there were any. */
function addSpots(surface: SkSurface, { gx, gy, wipes, dwipes, wc, dwc }: WindowScene, drawn: Drawn, most: number) {
  'worklet';
  drawn.wipes = Math.max(drawn.wipes, wc - WIPE_CAP);
  drawn.dwipes = Math.max(drawn.dwipes, dwc - DWIPE_CAP);
  if (drawn.wipes === wc && drawn.dwipes === dwc) return false;
  const canvas = surface.getCanvas();
  canvas.save();
  canvas.scale(1 / CELL, 1 / CELL);
  for (let left = most; left > 0 && (drawn.wipes < wc || drawn.dwipes < dwc); left--) {
    const byFinger = drawn.wipes < wc;
    const { x, y, r, age } = byFinger ? wipes[drawn.wipes++ % WIPE_CAP] : dwipes[drawn.dwipes++ % DWIPE_CAP];
    if (age >= REFOG) continue;
    SPOT.setAlphaf(byFinger ? 1 - (age / REFOG) ** 2 : 0.85 * (1 - age / REFOG));
    canvas.drawCircle(x - gx, y - gy, r, SPOT);
  }
  canvas.restore();
  surface.flush();
  return true;
}

function clear(surface: SkSurface, drawn: Drawn) {
  'worklet';
  surface.getCanvas().clear(CLEAR);
  drawn.wipes = 0;
  drawn.dwipes = 0;
}

/** Lays the mist over the glass, and leaves out what has been wiped away. */
function spreadMist({ soft, paint }: Mist, wiped: SkSurface, { gx, gy, shown }: WindowScene) {
  'worklet';
  const spots = wiped.makeImageSnapshot();
  const canvas = soft.getCanvas();
  canvas.clear(CLEAR);
  canvas.drawImage(spots, 0, 0, SOFTENED);
  soft.flush();

  const cleared = seenAt(soft, gx, gy, CELL);
  const shader = MIST.makeShaderWithChildren([], shown.street ? [shown.street, cleared] : []);
  paint.setShader(shader);
  for (const used of [spots, cleared, shader]) used.dispose(); // the paint keeps what it needs
}

/** After so long, in seconds, one would see that a drop runs ahead of its track, or that the mist comes back in steps. */
const QUICK = 0.04;
const SLOW = 0.25;
/** Hundreds of spots at once would hold up a frame. */
const SPOTS_A_FRAME = 20;

/**
 * Mist comes back over every spot that was cleared, so all are painted again and again: a few in each frame, on the one surface,
 * while the other is seen and gets only what is new.
 */
export function drawMist(canvas: SkCanvas, scene: WindowScene, mist: Mist, view: View, source: SkRect) {
  'worklet';
  const { shown, t, wc, dwc, gx, gy, gw, gh } = scene;
  const anew = shown.mist !== scene.mist || shown.view !== view.name;
  if (anew) {
    paintPane(mist, scene, view.image, source);
    for (const side of [0, 1]) clear(mist.wiped[side], shown.drawn[side]);
    Object.assign(shown, { view: view.name, mist: scene.mist });
  }
  const next = 1 - shown.front;
  addSpots(mist.wiped[next], scene, shown.drawn[next], SPOTS_A_FRAME);
  const turn = t - shown.turnedAt >= SLOW && shown.drawn[next].wipes === wc && shown.drawn[next].dwipes === dwc;
  if (turn) {
    clear(mist.wiped[shown.front], shown.drawn[shown.front]);
    shown.front = next;
    shown.turnedAt = t;
  }
  const { front } = shown;
  const more = (anew || t - shown.at >= QUICK) && addSpots(mist.wiped[front], scene, shown.drawn[front], WIPE_CAP + DWIPE_CAP);
  if (anew || turn || more) {
    spreadMist(mist, mist.wiped[front], scene);
    shown.at = t;
  }
  canvas.drawRect({ x: gx, y: gy, width: gw, height: gh }, mist.paint);
}
