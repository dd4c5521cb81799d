import { type SkCanvas, Skia, type SkRuntimeEffect } from '@shopify/react-native-skia';
import { KINDS } from '@/engine/games/fruit-merge/fruits';
import { GLASS_PICTURE } from '@/engine/games/fruit-merge/glass';
import { CROWN, DROP, FINENESS, JUICE, PARTS, PICTURE, SKIN as ROOM, SHADE } from '@/engine/games/fruit-merge/parts';
import { ROOMS } from '@/engine/games/fruit-merge/room';
import { around, channels, fill, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { mix } from '@/kit/numbers/colour';
import { CROWNS } from './crowns';
import { drawGlass } from './glass';
import { paintLadder } from './ladder';
import { LIGHT, SKIN } from './skins';
import { drawTable, TABLE } from './table';

type Matter = { deep: readonly [number, number, number]; gloss: number; down: number; glow: number };

/** The colour of the shaded side, and how the skin takes the light. */
const MATTER: readonly Matter[] = [
  { deep: [0.34, 0.0, 0.05], gloss: 1, down: 0, glow: 1 },
  { deep: [0.12, 0.0, 0.04], gloss: 0.96, down: 0, glow: 0.25 },
  { deep: [0.09, 0.02, 0.17], gloss: 0.86, down: 0.06, glow: 0.1 },
  { deep: [0.44, 0.1, 0.14], gloss: 0.08, down: 0.5, glow: 0.2 },
  { deep: [0.38, 0.24, 0.03], gloss: 0.5, down: 0.16, glow: 0.2 },
  { deep: [0.5, 0.13, 0.06], gloss: 0.5, down: 0, glow: 0.2 },
  { deep: [0.12, 0.17, 0.1], gloss: 0.14, down: 0.08, glow: 0 },
  { deep: [0.34, 0.07, 0.05], gloss: 0.34, down: 0, glow: 0.1 },
];

function shaded(canvas: SkCanvas, { x, y, width }: { x: number; y: number; width: number }, effect: SkRuntimeEffect, uniforms: number[]) {
  const paint = Skia.Paint();
  paint.setShader(effect.makeShader([width, ROOM, ...uniforms]));
  canvas.save();
  canvas.translate(x, y);
  canvas.drawRect(Skia.XYWHRect(0, 0, width, width), paint);
  canvas.restore();
}

function drawShade(canvas: SkCanvas) {
  const ink = '#260E22';
  const { x, y, width } = SHADE;
  const middle = [x + width / 2, y + width / 2] as const;
  const melting = around(middle, width / 2 - 1, [
    [0, ink, 0.62],
    [0.66, ink, 0.6],
    [0.8, ink, 0.34],
    [0.92, ink, 0.1],
    [1, ink, 0],
  ]);
  canvas.drawCircle(...middle, width / 2 - 1, melting);
}

const TEAR = shape('M1 0C1 0.56 0.56 1 0 1C-0.7 1 -0.9 0.24 -1.7 0C-0.9 -0.24 -0.7 -1 0 -1C0.56 -1 1 -0.56 1 0Z');

/** A drop with a tail, a dark edge and a gleam. */
function drawDrop(canvas: SkCanvas, kind: number) {
  const { juice } = KINDS[kind];
  canvas.save();
  canvas.translate(JUICE[kind].x, JUICE[kind].y);
  canvas.scale(DROP.unit, DROP.unit);
  canvas.translate(-DROP.place.x, -DROP.place.y);
  canvas.drawPath(TEAR, fill(mix(channels(juice), channels('#7A1A22'), 0.26)));
  canvas.scale(0.8, 0.78);
  canvas.drawPath(TEAR, fill(juice));
  canvas.drawCircle(-0.4, -0.46, 0.25, fill('#FFFFFF', 0.75));
  canvas.restore();
}

function drawFruits(canvas: SkCanvas) {
  KINDS.forEach(({ radius, tilt }, kind) => {
    const { skin, light, crown } = PARTS[kind];
    const { deep, gloss, down, glow } = MATTER[kind];
    shaded(canvas, skin, SKIN, [kind, tilt]);
    shaded(canvas, light, LIGHT, [...deep, gloss, down, glow]);
    canvas.save();
    canvas.translate(crown.x, crown.y);
    canvas.scale(radius * FINENESS, radius * FINENESS);
    canvas.translate(-CROWN.x, -CROWN.y);
    CROWNS[kind](canvas);
    canvas.restore();
    drawDrop(canvas, kind);
  });
  drawShade(canvas);
}

function drawAll(canvas: SkCanvas) {
  drawFruits(canvas);
  paintLadder(canvas, paintImage(PICTURE.width, PICTURE.height, drawFruits));
}

export const pictures = {
  'fruit-bowl-fruits': { ...PICTURE, quality: 72, draw: drawAll },
  'fruit-bowl-glass': { ...GLASS_PICTURE, quality: 90, draw: (canvas: SkCanvas) => drawGlass(canvas, ROOMS.dark.night) },
  'fruit-bowl-table': { ...TABLE, quality: 62, draw: drawTable },
};
