import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkFont,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPicture,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { across, channels, fill, line, newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, record, SHARP, type Still } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { RINGS, WHEEL } from './enamel';
import { CORES, FAMILIES, LEAF_COUNT, LEAF_SPAN, NODES, tint, type WheelNode } from './feelings';
import { FIRST_TURN, PLATE_HEIGHT, PLATES } from './wheel';

const INK = '#2A2420';
/** All words are measured and written at this size, then scaled. */
export const FONT_SIZE = 32;
/** Puts the middle of the small letters on a line. */
const BASELINE = 0.36 * FONT_SIZE;

/** Where the wheel stands and what a finger has made of it. `zoom` is 0 for the whole wheel and 1 within a family. */
export type WheelPose = { x: number; y: number; rot: number; scale: number; zoom: number; pulse: number };

export type Enamel = {
  colours: SkShader;
  clouds: SkShader;
  images: SkImage[];
  paint: SkPaint;
  edge: SkPaint;
};

const TILE = 256;

/** Lighter towards the rim, and neighbours never alike. */
function colourOf({ ring, family, sec, leaf }: WheelNode) {
  const pale = [0, 0.3 + 0.12 * (sec % 2), 0.56 + 0.12 * ((sec + leaf) % 2)][ring];
  return tint(FAMILIES[family].color, pale);
}

/** What the wheel's shader looks up. */
export function paintEnamel(): Enamel {
  const colours = paintImage(LEAF_COUNT, RINGS.length - 1, (canvas) => {
    for (const node of NODES) {
      const [from, to] = [node.start, node.end].map((angle) => Math.round((angle / (2 * Math.PI)) * LEAF_COUNT));
      canvas.drawRect({ x: from, y: node.ring, width: to - from, height: 1 }, fill(colourOf(node)));
    }
  });
  const clouds = paintImage(TILE, TILE, (canvas) => {
    const noise = newPaint();
    noise.setShader(Skia.Shader.MakeFractalNoise(8 / TILE, 8 / TILE, 4, 11, TILE, TILE));
    const [grey, opaque] = [
      [1.7, 0, 0, 0, -0.35],
      [0, 0, 0, 0, 1],
    ];
    noise.setColorFilter(Skia.ColorFilter.MakeMatrix([...grey, ...grey, ...grey, ...opaque]));
    canvas.drawPaint(noise);
  });
  return {
    colours: colours.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None),
    clouds: clouds.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None),
    images: [colours, clouds],
    paint: newPaint(),
    edge: across(
      [0, 0],
      [0, 1],
      [
        [0, '#000000'],
        [1, '#000000', 0],
      ],
      BlendMode.DstOut,
    ),
  };
}

export function freeEnamel({ colours, clouds, images }: Enamel) {
  'worklet';
  for (const made of [colours, clouds, ...images]) made.dispose();
}

export type Words = {
  /**
   * The words along the rings, around (R, R), once the font is there. They are small images in one picture: letters that turn would
   * be drawn anew at every frame.
   */
  labels?: SkPicture;
  sheet?: SkImage;
  /** The names of the core feelings, which stay upright. */
  plates: { mid: number; still: Still }[];
  paint: SkPaint;
};

/** More pixels than the phone has for a point: letters stay sharp at any slant. */
const DETAIL = 1.3 * SHARP;
const SHEET_WIDTH = 2048;

/** `famScale` is how far each family is zoomed in to. */
export function paintWords(R: number, famScale: readonly number[], font: SkFont | null): Words {
  if (!font) return { plates: [], paint: newPaint() };
  font.setSubpixel(true); // or letters stand on whole points, too near and too far
  const labels = NODES.map((node) => labelOf(node, R, famScale[node.family], font));
  const rowHeight = Math.ceil(Math.max(...labels.map(({ height }) => height)));
  let [x, y] = [0, 0];
  const places = labels.map(({ width, height }) => {
    if (x + width > SHEET_WIDTH) [x, y] = [0, y + rowHeight];
    const place = { x, y, width, height };
    x += Math.ceil(width);
    return place;
  });

  const ink = fill(INK);
  const sheet = paintImage(SHEET_WIDTH, y + rowHeight, (canvas) => {
    labels.forEach(({ name, size, textWidth, width, height }, i) => {
      canvas.save();
      canvas.translate(places[i].x + width / 2, places[i].y + height / 2);
      canvas.scale(size, size);
      canvas.drawText(name, -textWidth / 2, BASELINE, ink, font);
      canvas.restore();
    });
  });

  const spots = labels.map(({ mid, middle, shrink, width, height }) => {
    const [cos, sin] = [Math.cos(mid) * shrink, Math.sin(mid) * shrink];
    // The sprite's upper left corner, from where its middle has to lie.
    const [left, top] = [middle / shrink - width / 2, -height / 2];
    return Skia.RSXform(cos, sin, R + cos * left - sin * top, R + sin * left + cos * top);
  });
  return {
    labels: record((canvas) =>
      canvas.drawAtlas(sheet, places, spots, newPaint(), BlendMode.SrcOver, undefined, {
        filter: FilterMode.Linear,
        mipmap: MipmapMode.None,
      }),
    ),
    sheet,
    plates: CORES.map(({ name, start, end }) => ({ mid: (start + end) / 2, still: paintPlate(name, font) })),
    paint: newPaint(),
  };
}

export function freeWords({ labels, sheet, plates }: Words) {
  'worklet';
  labels?.dispose();
  sheet?.dispose();
  for (const { still } of plates) still.image.dispose();
}

/** A word along the radius in the middle of its ring, no larger than the ring allows. Sizes are in pixels of the sheet. */
function labelOf({ name, ring, start, end }: WheelNode, R: number, zoom: number, font: SkFont) {
  const inner = Math.max(RINGS[ring], 0.15) * R;
  const outer = RINGS[ring + 1] * R;
  const width = textWidth(font, name);
  const scale = Math.min((outer - inner - 12 / zoom) / width, [15, 14, 13][ring] / zoom / FONT_SIZE);
  const detail = zoom * DETAIL;
  const size = scale * detail;
  return {
    name,
    size,
    textWidth: width,
    width: width * size + 4,
    height: 1.4 * FONT_SIZE * size + 4,
    mid: (start + end) / 2,
    middle: (inner + outer) / 2,
    shrink: 1 / detail,
  };
}

const PLATE = { height: PLATE_HEIGHT, text: 13.5 / FONT_SIZE, margin: 10 };

/** A little ivory plate with a name. */
function paintPlate(name: string, font: SkFont) {
  const letters = textWidth(font, name);
  const width = letters * PLATE.text + 2 * PLATE.margin;
  const { height } = PLATE;
  const plate = (inset: number, down = 0) => {
    const [w, h] = [width - 2 * inset, height - 2 * inset];
    return { rect: { x: -w / 2, y: down - h / 2, width: w, height: h }, rx: h / 2, ry: h / 2 };
  };
  return paintStill([-width / 2 - 8, -height / 2 - 6, width + 16, height + 16], (canvas) => {
    canvas.drawRRect(plate(0, 2.5), fill('#281A0C', 0.3, 2.4));
    canvas.drawRRect(plate(-0.6), fill('#9A7434', 0.85));
    const ivory = across(
      [0, -height / 2],
      [0, height / 2],
      [
        [0, '#FFFDF7'],
        [1, '#F1E9DA'],
      ],
    );
    canvas.drawRRect(plate(0), ivory);
    canvas.drawRRect(plate(0.9), line('#FFFFFF', 0.9, 0.8));
    canvas.scale(PLATE.text, PLATE.text);
    canvas.drawText(name, -letters / 2, BASELINE, fill(INK), font);
  });
}

/** The slice that somebody has chosen, as the shader takes it. */
export function choiceOf({ ring, family, start, end }: WheelNode, famScale: readonly number[]) {
  const colour = channels(tint(FAMILIES[family].color, 0.15)).map((channel) => channel / 255);
  const place = [(start + end) / 2, (end - start) / 2].map((angle) => angle / LEAF_SPAN);
  return [...place, RINGS[ring], RINGS[ring + 1], ...colour, 3.5 / famScale[family]]; // the line is as thin on every family
}

const NO_CHOICE = [0, 0, 0, 0, 0, 0, 0, 0];

export type WheelArt = { R: number; dark: boolean; width: number; height: number; enamel: Enamel; words?: Words; choice?: number[] };

const EDGE = 26;

/** Zoomed in to, the wheel is larger than its place: it melts away above and below instead of being cut off. */
function fadeEdges(canvas: SkCanvas, { width, height, enamel }: WheelArt, strength: number) {
  'worklet';
  enamel.edge.setAlphaf(strength);
  for (const [y, up] of [
    [0, 1],
    [height, -1],
  ]) {
    canvas.save();
    canvas.translate(0, y);
    canvas.scale(width, up * EDGE);
    canvas.drawRect({ x: 0, y: 0, width: 1, height: 1 }, enamel.edge);
    canvas.restore();
  }
}

function drawEnamel(canvas: SkCanvas, art: WheelArt, pose: WheelPose) {
  'worklet';
  const { x, y, rot, scale, pulse } = pose;
  const { R, enamel } = art;
  const seen = [x, y, R, scale, rot, 1 / (scale * SHARP), art.dark ? 1 : 0, ...(art.choice ?? NO_CHOICE), pulse];
  const shader = WHEEL.makeShaderWithChildren(seen, [enamel.colours, enamel.clouds]);
  enamel.paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
  canvas.drawRect({ x: 0, y: 0, width: art.width, height: art.height }, enamel.paint);
}

export function drawWheel(canvas: SkCanvas, art: WheelArt, pose: WheelPose) {
  'worklet';
  const { x, y, rot, scale, zoom } = pose;
  const { R, words } = art;
  drawEnamel(canvas, art, pose);

  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.rotate((rot * 180) / Math.PI, 0, 0);
  // Until it is first touched they are there unseen: a phone gets ready for what it draws at the first time, and would stutter.
  const near = Math.max(zoom, rot === FIRST_TURN ? 0.004 : 0);
  if (words?.labels && near > 0.003) {
    canvas.translate(-R, -R);
    words.paint.setAlphaf(Math.min(1, near));
    if (near < 0.99) canvas.saveLayer(words.paint);
    canvas.drawPicture(words.labels);
    if (near < 0.99) canvas.restore();
  }
  canvas.restore();
  if (near > 0.003) fadeEdges(canvas, art, Math.min(1, 4 * near));

  if (!words || zoom > 0.99) return;
  words.paint.setAlphaf(1 - Math.max(0, zoom));
  for (const { mid, still } of words.plates) {
    const far = PLATES * R * scale;
    drawStamp(canvas, still, x + Math.cos(mid + rot) * far, y + Math.sin(mid + rot) * far, 1, words.paint);
  }
}
