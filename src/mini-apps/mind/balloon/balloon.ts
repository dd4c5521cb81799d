import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, line, newPaint } from '@/kit/canvas/brush';
import type { Letters } from '@/kit/canvas/letters';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, SHARP, type Still } from '@/kit/canvas/still';
import { hex, mix, WHITE } from '@/kit/numbers/colour';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { wrapText } from '../wrapText';
import { sway } from './flight';
import { BODY, TAG } from './pictures';
import { SKIES, type SkyName } from './skies';

/** What all balloons of a sky are drawn with. */
export type BalloonArt = { bodies: SkImage; tag: SkImage; over: SkPaint; paper: SkPaint; twine: SkPaint };

/** Where a balloon is: its middle and its radius in points, and how much the air moves it, from 0 to 1. */
export type Pose = { x: number; y: number; r: number; air: number };

/** The radius at which the tag has its own size. */
export const RADIUS = 62;
/** From the balloon's middle down to the tag's hole, in radii. */
export const DOWN = 2.32;
const KNOT = 1.07;

export async function paintBalloons(name: SkyName): Promise<BalloonArt> {
  const [bodies, tag] = await Promise.all([loadImage(artPictures[`balloons-${name}`]), loadImage(artPictures['balloon-tag'])]);
  const { low, stars, tone } = SKIES[name];
  const dark = tone === 'light';
  // Paper and string stand in the evening as everything does.
  const evening = mix(WHITE, channels(low[stars ? 2 : 1]), stars ? 0.44 : dark ? 0.26 : 0);
  const paper = newPaint();
  paper.setColorFilter(
    Skia.ColorFilter.MakeMatrix([...evening.flatMap((part, i) => [0, 1, 2, 3, 4].map((j) => (i === j ? part / 255 : 0))), 0, 0, 0, 1, 0]),
  );
  const twine = line(hex(mix(channels('#C2A67A'), channels(low[0]), stars ? 0.42 : dark ? 0.2 : 0)), 1.5);
  return { bodies, tag, over: newPaint(), paper, twine };
}

export function freeBalloons({ bodies, tag }: BalloonArt) {
  'worklet';
  bodies.dispose();
  tag.dispose();
}

/** The room for words on a tag, in points, and how they are written there. */
export const WRITING = { left: 17, top: 33, width: TAG.width - 34, bottom: 17, size: 13, line: 20, ink: '#3D3229' };

/** A long thought is written smaller. What still does not fit is told by dots. */
const HANDS = [
  { size: 1, most: 5 },
  { size: 0.84, most: 6 },
  { size: 0.72, most: 7 },
];

/** `letters` are those of `WRITING.size`. */
export function writeOut(letters: Pick<Letters, 'width'>, thought: string) {
  for (const { size, most } of HANDS) {
    const lines = wrapText(letters, thought.trim(), WRITING.width / size);
    if (lines.length <= most) return { lines, size };
  }
  const { size, most } = HANDS[HANDS.length - 1];
  return { lines: wrapText(letters, thought.trim(), WRITING.width / size, most), size };
}

export const heightOf = (lines: number, size: number) => WRITING.top + Math.max(1.2, lines * size) * WRITING.line + WRITING.bottom;

/** What stands on a tag, line by line, and how high the tag is with it. */
export type Words = { lines: Still[]; places: { x: number; y: number }[]; size: number; height: number };

export const NO_WORDS: Words = { lines: [], places: [], size: 1, height: TAG.height };

export function paintWords(letters: Letters, thought: string, detail = 2 * SHARP): Words {
  const { lines, size } = writeOut(letters, thought);
  const step = WRITING.line * size;
  return {
    lines: lines.map((words) => letters.paint(words, WRITING.ink, detail * size)),
    places: lines.map((words, i) => ({ x: (-letters.width(words) * size) / 2, y: WRITING.top + (i + 0.7) * step })),
    size,
    height: heightOf(lines.length, size),
  };
}

export function freeWords({ lines }: Words) {
  'worklet';
  for (const { image } of lines) image.dispose();
}

/** Between these heights, in points, a tag can be shorter: the edges keep their shape. */
const HEAD = 40;
const FOOT = TAG.height - 20;

/** Draws a tag that hangs from (0, 0). */
function drawTag(canvas: SkCanvas, { tag, paper, over }: BalloonArt, words: Words, height: number, legible: number) {
  'worklet';
  const { width, hole, detail } = TAG;
  const ends = [0, HEAD, FOOT, TAG.height];
  const places = [0, HEAD, height - TAG.height + FOOT, height];
  for (let i = 0; i < 3; i++) {
    const overlap = i < 2 ? 1 : 0; // or the sky would shine through where they meet
    const source = { x: 0, y: ends[i] * detail, width: width * detail, height: (ends[i + 1] - ends[i] + overlap) * detail };
    const place = { x: -width / 2, y: places[i] - hole, width, height: places[i + 1] - places[i] + overlap };
    canvas.drawImageRectOptions(tag, source, place, FilterMode.Linear, MipmapMode.Linear, paper);
  }
  over.setAlphaf(legible);
  for (let i = 0; i < words.lines.length && legible > 0; i++) {
    const { x, y } = words.places[i];
    drawStamp(canvas, words.lines[i], x, y - hole, words.size, over);
  }
  over.setAlphaf(1);
}

/** `colour` counts through `BALLOONS`; `height` is that of the tag. */
export function drawBalloon(
  canvas: SkCanvas,
  art: BalloonArt,
  colour: number,
  pose: Pose,
  seconds: number,
  words: Words,
  height = words.height,
) {
  'worklet';
  const { x, y, r, air } = pose;
  const scale = r / RADIUS;
  const wind = sway(seconds);
  const tilt = wind.tilt * air;
  const swing = wind.swing * air;
  const lean = (tilt * Math.PI) / 180;
  canvas.save();
  canvas.translate(x + wind.x * air * scale, y + wind.y * air * scale);
  canvas.scale(scale, scale);

  const knotX = -Math.sin(lean) * KNOT * RADIUS;
  const knotY = Math.cos(lean) * KNOT * RADIUS;
  const holeX = knotX - swing * 1.1;
  const holeY = lerp(DOWN * RADIUS, knotY + (DOWN - KNOT) * RADIUS, air);
  const slack = 0.38 * (DOWN - KNOT) * RADIUS;

  canvas.save();
  canvas.translate(holeX, holeY);
  canvas.rotate(swing, 0, 0);
  drawTag(canvas, art, words, height, smoothstep(0.2, 0.45, scale)); // far away, words are no more than a flicker
  canvas.restore();
  const string = Skia.PathBuilder.Make()
    .moveTo(knotX, knotY)
    .cubicTo(knotX - 3 * tilt, knotY + slack, holeX + 2.2 * swing, holeY - slack, holeX, holeY)
    .detach();
  canvas.drawPath(string, art.twine);
  string.dispose();

  canvas.rotate(tilt, 0, 0);
  const { left, top, width, height: high, radius } = BODY;
  const body = { x: colour * width * radius, y: 0, width: width * radius, height: high * radius };
  const place = { x: left * RADIUS, y: top * RADIUS, width: width * RADIUS, height: high * RADIUS };
  canvas.drawImageRectOptions(art.bodies, body, place, FilterMode.Linear, MipmapMode.Linear, art.over);
  canvas.restore();
}
