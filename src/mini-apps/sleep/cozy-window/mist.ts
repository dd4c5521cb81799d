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
import { REFOG, WIPE_CAP, type WindowScene } from './sim';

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
  /** What has been wiped away, spot by spot, and the same with soft edges. */
  wiped: SkSurface;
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
  wiped: newSurface(gw / CELL, gh / CELL),
  soft: newSurface(gw / CELL, gh / CELL),
  paint: newPaint(),
});

const CLEAR = Skia.Color('transparent');
const BEAD = fill('#FFFFFF', 0.18);
const SPOT = fill('#FFFFFF');
const PLAIN = newPaint();
const SOFTENED = newPaint();
SOFTENED.setImageFilter(Skia.ImageFilter.MakeBlur(6 / CELL, 6 / CELL, TileMode.Decal, null));

function paintPane({ pane }: Mist, { gx, gy, gw, gh, mist }: WindowScene, view: SkImage, source: SkRect) {
  'worklet';
  const canvas = pane.getCanvas();
  canvas.save();
  canvas.scale(VIEW.detail, VIEW.detail);
  canvas.drawImageRectOptions(view, source, { x: 0, y: 0, width: gw + 1, height: gh + 1 }, FilterMode.Linear, MipmapMode.None, PLAIN);
  for (let i = 0; i < mist.length; i += 3) canvas.drawCircle(mist[i] - gx, mist[i + 1] - gy, mist[i + 2], BEAD);
  canvas.restore();
  pane.flush();
}

/** Of all spots, or only of those that came since the last time. */
function paintWiped({ wiped, soft }: Mist, { gx, gy, wipes, dwipes, wc, dwc, shown }: WindowScene, all: boolean) {
  'worklet';
  const canvas = wiped.getCanvas();
  if (all) canvas.clear(CLEAR);
  canvas.save();
  canvas.scale(1 / CELL, 1 / CELL);
  for (let i = Math.max(0, all ? 0 : shown.dwipes, dwc - DWIPE_CAP); i < dwc; i++) {
    const { x, y, r, age } = dwipes[i % DWIPE_CAP];
    if (age >= REFOG) continue;
    SPOT.setAlphaf(0.85 * (1 - age / REFOG));
    canvas.drawCircle(x - gx, y - gy, r, SPOT);
  }
  for (let i = Math.max(0, all ? 0 : shown.wipes, wc - WIPE_CAP); i < wc; i++) {
    const { x, y, r, age } = wipes[i % WIPE_CAP];
    if (age >= REFOG) continue;
    SPOT.setAlphaf(1 - (age / REFOG) ** 2);
    canvas.drawCircle(x - gx, y - gy, r, SPOT);
  }
  canvas.restore();
  wiped.flush();
  const image = wiped.makeImageSnapshot();
  const blurred = soft.getCanvas();
  blurred.clear(CLEAR);
  blurred.drawImage(image, 0, 0, SOFTENED);
  soft.flush();
  image.dispose();
}

/** Lays the mist over the glass, and leaves out what has been wiped away. */
function spreadMist({ pane, soft, paint }: Mist, { gx, gy }: WindowScene) {
  'worklet';
  const images = [pane.makeImageSnapshot(), soft.makeImageSnapshot()];
  const sizes = [1 / VIEW.detail, CELL];
  const children = images.map((image, i) => {
    const place = Skia.Matrix();
    place.translate(gx, gy);
    place.scale(sizes[i], sizes[i]);
    return image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  });
  const shader = MIST.makeShaderWithChildren([], children);
  paint.setShader(shader);
  for (const used of [...images, ...children, shader]) used.dispose(); // the paint keeps what it needs
}

/** So long, in seconds, nobody sees that the mist comes back, or that a drop runs ahead of its track. */
const SLOW = 0.25;
const QUICK = 0.04;

export function drawMist(canvas: SkCanvas, scene: WindowScene, mist: Mist, view: View, source: SkRect) {
  'worklet';
  const { shown, t, wc, dwc, gx, gy, gw, gh } = scene;
  const anew = shown.mist !== scene.mist || shown.view !== view.name;
  if (anew) paintPane(mist, scene, view.image, source);
  const all = anew || t - shown.allAt >= SLOW;
  if (all || (t - shown.at >= QUICK && (wc !== shown.wipes || dwc !== shown.dwipes))) {
    paintWiped(mist, scene, all);
    spreadMist(mist, scene);
    Object.assign(shown, { at: t, allAt: all ? t : shown.allAt, wipes: wc, dwipes: dwc, view: view.name, mist: scene.mist });
  }
  canvas.drawRect({ x: gx, y: gy, width: gw, height: gh }, mist.paint);
}
