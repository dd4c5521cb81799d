import { BlendMode, type SkCanvas, Skia, type SkRuntimeEffect } from '@shopify/react-native-skia';
import { BODY, TINE, TINE_PICTURE, TINES, tineX } from '@/engine/games/kalimba/layout';
import { around, fill, type Stop } from '@/kit/canvas/brush';
import { BOX, ROD, TONGUE } from './shaders';

/** Of the body, in pixels. */
const WIDTH = 900;

const shaded = (effect: SkRuntimeEffect, uniforms: number[]) => {
  const paint = Skia.Paint();
  paint.setShader(effect.makeShader(uniforms));
  return paint;
};

/** The body with its hole, and the copper rods that hold the tines. */
function drawBody(canvas: SkCanvas) {
  const { height, corner, hole, bridge } = BODY;
  canvas.drawPaint(shaded(BOX, [WIDTH, height, corner, hole.y, hole.r]));
  rod(canvas, TINE.top + 0.055, 0.9, 0.026);
  rod(canvas, bridge, 0.93, 0.054);
  // Below the tines lies the shade of all of them.
  TINES.forEach((_, at) => {
    const shade = fill('#34150A', 0.5, 0.012 * WIDTH);
    const x = 0.5 + tineX(at) - 0.5 * TINE.width + 0.012;
    canvas.drawRect(Skia.XYWHRect(x * WIDTH, (TINE.top + 0.012) * WIDTH, TINE.width * WIDTH, (bridge - TINE.top) * WIDTH), shade);
  });
}

function rod(canvas: SkCanvas, y: number, length: number, thick: number) {
  const [w, h] = [length * WIDTH, thick * WIDTH];
  const [left, top] = [(WIDTH - w) / 2, y * WIDTH - h / 2];
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left + 5, top + 9, w, h), h / 2, h / 2), fill('#2C1008', 0.62, 7));
  canvas.save();
  canvas.translate(left, top);
  canvas.drawRect(Skia.XYWHRect(0, 0, w, h), shaded(ROD, [w, h, 1.08, 0.55, 0.2]));
  canvas.restore();
}

/** All tines side by side, the lowest the longest. */
function drawTines(canvas: SkCanvas) {
  const { column, heights } = TINE_PICTURE;
  heights.forEach((high, at) => {
    canvas.save();
    canvas.translate(at * column, 0);
    canvas.drawRect(Skia.XYWHRect(0, 0, column, high), shaded(TONGUE, [column, high, column / 1.1, at + 1]));
    canvas.restore();
  });
}

/** The same under one warm lamp, at the upper left. */
const atNight = (draw: (canvas: SkCanvas) => void, width: number, height: number, lamp: readonly Stop[]) => (canvas: SkCanvas) => {
  draw(canvas);
  canvas.drawPaint(around([0.28 * width, 0.16 * height], 1.1 * height, lamp, BlendMode.Modulate));
};

const body = { width: WIDTH, height: Math.round(WIDTH * BODY.height), quality: 80, draw: drawBody };
const tines = { width: TINES.length * TINE_PICTURE.column, height: Math.max(...TINE_PICTURE.heights), quality: 84, draw: drawTines };
const bodyLamp: Stop[] = [
  [0, '#CDA890'],
  [0.4, '#94705E'],
  [1, '#46332E'],
];
const tinesLamp: Stop[] = [
  [0, '#F6DFC2'],
  [0.5, '#CFB49A'],
  [1, '#85716A'],
];

export const pictures = {
  'kalimba-body': body,
  'kalimba-tines': tines,
  'kalimba-body-dark': { ...body, draw: atNight(drawBody, body.width, body.height, bodyLamp) },
  'kalimba-tines-dark': { ...tines, draw: atNight(drawTines, tines.width, tines.height, tinesLamp) },
};
