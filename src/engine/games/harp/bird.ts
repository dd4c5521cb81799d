import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { approach } from '@/kit/numbers/motion';
import { smoothstep } from '@/kit/numbers/random';
import { BIRD, type cutBirds } from '../../shared/birds/sheet';
import { hasEnded, type Recital, recite, type Sung, stepRecital } from '../../shared/voice/call';
import { neckAt } from './layout';

/** It sits on the neck, and whistles back whatever is plucked one by one. */
export type Bird = {
  /** From 0, out of the picture, to 1. */
  here: number;
  comes: boolean;
  song: Recital;
  heard: Sung[];
  /** Seconds since the last pluck of a tune, and since it opened its beak. */
  since: number;
  sung: number;
  /** Seconds since a loud hand woke it. */
  woken: number;
};

const SEAT = 52;
const SIZE = 42;
/** So long it waits whether there is more to the tune, and so much of it is remembered. */
const LISTENS = 1.1;
const REMEMBERS = 8;

export const newBird = (here: boolean): Bird => ({
  here: here ? 1 : 0,
  comes: here,
  song: recite([]),
  heard: [],
  since: 9,
  sung: 9,
  woken: 9,
});

export function hears(bird: Bird, note: number) {
  'worklet';
  const { heard } = bird;
  if (heard.length > 0) heard[heard.length - 1].seconds = Math.min(0.9, Math.max(0.16, bird.since));
  heard.push({ note, seconds: 0.5 });
  if (heard.length > REMEMBERS) heard.shift();
  bird.since = 0;
}

/** It jumps, says what it thinks of that, and nods off again. */
export function wakes(bird: Bird) {
  'worklet';
  bird.woken = 0;
  bird.sung = 0;
}
/** So long it looks about. */
export const AWAKE = 2.4;

/** Gives the notes that it sings now. */
export function stepBird(bird: Bird, dt: number) {
  'worklet';
  bird.here = approach(bird.here, bird.comes ? 1 : 0, dt, 0.4);
  bird.since += dt;
  bird.sung += dt;
  bird.woken += dt;
  if (bird.heard.length > 0 && bird.since > LISTENS) {
    if (bird.comes && bird.heard.length > 1) bird.song = recite(bird.heard, 0.1);
    bird.heard = [];
  }
  if (bird.song.phrase.length === 0) return [];
  const sings = stepRecital(bird.song, dt);
  if (sings.length > 0) bird.sung = 0;
  if (hasEnded(bird.song)) bird.song = recite([]);
  return sings;
}

export const birdRests = ({ here, comes, song, heard, sung, woken }: Bird) => {
  'worklet';
  return here === Number(comes) && song.phrase.length + heard.length === 0 && sung > 1 && woken > AWAKE;
};

export function drawBird(
  canvas: SkCanvas,
  { here, comes, sung }: Bird,
  sleeps: boolean,
  still: boolean,
  sheet: SkImage,
  poses: ReturnType<typeof cutBirds>[number],
  paint: SkPaint,
) {
  'worklet';
  if (here <= 0) return;
  const away = still ? 0 : 1 - here;
  const pose = away > 0.04 ? 3 : sung < 0.22 ? 2 : sleeps ? 1 : 0;
  const hop = still ? 0 : 5 * smoothstep(0.3, 0, sung);
  const size = SIZE / 100;
  const [x, y] = [SEAT + (comes ? 190 : -120) * away, neckAt(SEAT) - 11 - 150 * away - hop];
  paint.setAlphaf(still ? here : Math.min(1, 6 * here));
  const place = { x: x - BIRD.x * size, y: y - BIRD.y * size, width: BIRD.width * size, height: BIRD.height * size };
  canvas.drawImageRectOptions(sheet, poses[pose], place, FilterMode.Linear, MipmapMode.Linear, paint);
}
