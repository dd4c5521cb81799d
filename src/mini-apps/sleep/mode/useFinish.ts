import { useEffect, useMemo } from 'react';
import { across, around, newPaint } from '@/kit/canvas/brush';
import { freeReplaced } from '@/kit/canvas/pictures';
import { compile } from '@/kit/canvas/shader';
import { paintStill } from '@/kit/canvas/still';

export type FinishProps = {
  w: number;
  h: number;
  /** How strong the grain of the film is; 0 draws none. */
  grain?: number;
  /** How much of the tint covers the rim. */
  vignette?: number;
  /** As "red,green,blue". */
  tint?: string;
  /** Where the untouched middle lies, as a share of the height. */
  cy?: number;
  /** What the frame shows above and below the scene: its edges melt into these colours. */
  frame?: readonly [above: string | undefined, below: string];
};

/** Points from the edge to where the frame's colour ends. */
const EDGE = 36;

/**
 * The last touch on a sleep scene: its rim sinks into a tint, and a still grain lies over everything. It is one image, one pixel to a
 * point: gradients over a whole screen are what a phone feels most. It is freed as soon as another takes its place, or none.
 */
export function useFinish({ w, h, grain = 0.035, vignette = 0.35, tint = '0,0,0', cy = 0.45, frame }: FinishProps) {
  const [above, below] = frame ?? [];
  const finish = useMemo(() => {
    const ink = `rgb(${tint})`;
    const rim = around([w / 2, cy * h], 0.62 * Math.hypot(w, h), [
      [0, ink, 0],
      [0.5, ink, 0],
      [1, ink, vignette],
    ]);
    return paintStill(
      [0, 0, w, h],
      (canvas) => {
        canvas.drawPaint(rim);
        canvas.drawPaint(newGrain(grain));
        if (above) canvas.drawPaint(melt(above, 0, EDGE));
        if (below) canvas.drawPaint(melt(below, h, h - EDGE));
      },
      1,
    );
  }, [w, h, grain, vignette, tint, cy, above, below]);
  useEffect(() => () => void freeReplaced([finish.image]), [finish]);
  return finish;
}

const melt = (colour: string, from: number, to: number) =>
  across(
    [0, from],
    [0, to],
    [
      [0, colour],
      [0.4, colour, 0.5],
      [1, colour, 0],
    ],
  );

/** Grains of one point, from clear to black. They only darken: to lighten as well, the phone would have to read the whole picture below. */
const GRAINS = compile(`
uniform float strength;

float chance(float2 q) {
  float2 p = fract(q * float2(443.897, 441.423));
  p += dot(p, p.yx + 19.19);
  return fract((p.x + p.y) * p.x);
}

half4 main(float2 place) {
  float2 c = floor(place);
  return half4(0, 0, 0, half(strength * (chance(c) + chance(c + 71.3))));
}`);

function newGrain(strength: number) {
  const paint = newPaint();
  paint.setShader(GRAINS.makeShader([strength]));
  return paint;
}
