import type { PlayArea } from '@/kit/frame/area';

/** Where things stand on the stage, in points from its top left. */
export type Stage = {
  width: number;
  height: number;
  /** The middle of every path, and how far the light goes from there. */
  cx: number;
  cy: number;
  ax: number;
  ay: number;
  /** The light's radius. */
  radius: number;
  /** Where the water ends. */
  horizon: number;
  eyeWidth: number;
};

export const stageOf = ({ width, height }: PlayArea): Stage => ({
  width,
  height,
  cx: width / 2,
  cy: 0.46 * height,
  ax: 0.38 * width,
  ay: Math.min(0.3 * height, 0.6 * width),
  radius: Math.max(10, 0.035 * Math.min(width, height)),
  horizon: 0.84 * height,
  eyeWidth: Math.min(0.6 * width, 260),
});

/** The same with shorter, higher paths: large words below need the room. */
export const raised = (stage: Stage): Stage => ({ ...stage, cy: 0.435 * stage.height, ay: 0.85 * stage.ay });

/** The picture of the lake: the lowest part of a stage of this size, with the sky left open above the hills. */
export const LAKE = { width: 412, stage: 800, top: 544, detail: 2.6 };
