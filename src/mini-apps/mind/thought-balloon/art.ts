import type { SkCanvas } from '@shopify/react-native-skia';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp } from '@/kit/numbers/random';
import { type BalloonArt, drawBalloon, freeBalloons, paintBalloons, type Words } from '../balloon/balloon';
import { FLIGHT_SECONDS } from '../balloon/flight';
import { TAG } from '../balloon/pictures';
import { BALLOONS, type SkyName } from '../balloon/skies';
import { drawClouds, drawSky, freeSky, paintSky, type SkyArt } from '../balloon/sky';
import { type Float, poseOf } from './float';

export type Scene = { sky: SkyArt; balloons: BalloonArt };

export async function paintScene(name: SkyName, area: PlayArea): Promise<Scene> {
  const [sky, balloons] = await Promise.all([paintSky(name, area), paintBalloons(name)]);
  return { sky, balloons };
}

export function freeScene({ sky, balloons }: Scene) {
  'worklet';
  freeSky(sky);
  freeBalloons(balloons);
}

export function drawFloat(canvas: SkCanvas, float: Float, area: PlayArea, { sky, balloons, words }: Scene & { words: Words }) {
  'worklet';
  const { seconds, climb, flown, balloon } = float;
  drawSky(canvas, sky, area, climb, seconds);
  // The nearest clouds lie behind the hand that writes, and pass in front of what flies away.
  const before = clamp(flown / 3, 0, 1);
  drawClouds(canvas, sky, area, 2, climb, seconds, 1 - before);
  if (flown < FLIGHT_SECONDS) {
    const pose = poseOf(float, area);
    drawBalloon(canvas, balloons, balloon % BALLOONS.length, pose, seconds, words, lerp(TAG.height, words.height, pose.air));
  }
  drawClouds(canvas, sky, area, 2, climb, seconds, before);
}
