import { type SkCanvas, Skia, type SkRuntimeEffect } from '@shopify/react-native-skia';
import { KINDS } from '@/engine/fruit-merge/fruits';
import { CROWN, FINENESS, PARTS, PICTURE, SKIN as ROOM } from '@/engine/fruit-merge/parts';
import { CROWNS } from './crowns';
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
  });
}

export const pictures = {
  'fruit-bowl-fruits': { ...PICTURE, quality: 72, draw: drawFruits },
  'fruit-bowl-table': { ...TABLE, quality: 62, draw: drawTable },
};
