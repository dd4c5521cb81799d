import type { SkCanvas } from '@shopify/react-native-skia';
import { across, newPaint } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawLeaf, drawRipple, freeLeaves, type LeafArt, paintLeaves } from './leafArt';
import type { Stream } from './leaves';
import { drawBanks, drawWater, freeStream, paintStream, type StreamArt } from './water';

/** The colour of the frame, into which the scene melts. */
export const FOREST = '#1C2716';

export type SceneArt = { stream: StreamArt; leaf: LeafArt; melts: Still[] };

export async function paintScene(area: PlayArea): Promise<SceneArt> {
  const [stream, leaf] = await Promise.all([paintStream(area), paintLeaves()]);
  return { stream, leaf, melts: paintMelts(area) };
}

export function freeScene({ stream, leaf, melts }: SceneArt) {
  'worklet';
  freeStream(stream);
  freeLeaves(leaf);
  for (const { image } of melts) image.dispose();
}

function paintMelts({ width, height }: PlayArea) {
  const above = Math.min(120, 0.17 * height);
  const below = Math.min(70, 0.1 * height);
  const top = across(
    [0, 0],
    [0, above],
    [
      [0, FOREST],
      [0.4, FOREST, 0.55],
      [1, FOREST, 0],
    ],
  );
  const bottom = across(
    [0, height - below],
    [0, height],
    [
      [0, FOREST, 0],
      [1, FOREST],
    ],
  );
  return [
    paintStill([0, 0, width, above], (canvas) => canvas.drawPaint(top), 1),
    paintStill([0, height - below, width, below], (canvas) => canvas.drawPaint(bottom), 1),
  ];
}

const PLAIN = newPaint();

/** `flow` is the water's own time. */
export function drawScene(canvas: SkCanvas, { seconds, leaves }: Stream, area: PlayArea, flow: number, { stream, leaf, melts }: SceneArt) {
  'worklet';
  drawWater(canvas, area, flow, stream);
  for (const each of leaves) drawRipple(canvas, each, area, leaf.wave);
  drawBanks(canvas, seconds, stream);
  for (const each of leaves) drawLeaf(canvas, each, area, leaf);
  for (const melt of melts) drawStill(canvas, melt, PLAIN);
}
