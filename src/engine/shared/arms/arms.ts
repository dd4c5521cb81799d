import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { type Bones, bonesOf, type Reach } from './bones';
import { DETAIL, GUESTS, HAND, handAt, POSES, type Pose, SLEEVE, sleeveAt } from './sheet';

/** The arms of the dog, the cat and the owl, in their jumpers. */
export type Arms = {
  /** Points for each part of a hand. */
  size: number;
  /** The picture in which all of them are. */
  things: SkImage;
  hands: Record<Pose, Still[]>;
  fingers: Record<Pose, Still[]>;
  /** Of a hand. */
  shade: Still;
  /** What a sleeve is drawn with, and its shadow. */
  wool: SkPaint;
  soft: SkPaint;
  over: SkPaint;
};

const NIGHT: Colour = [16, 10, 26];

/** `held` is how wide a thing is that a hand can hold, from its middle to its edge, in points. A filter dims all in the evening. */
export function newArms(things: SkImage, held: number, dusk?: SkColorFilter): Arms {
  const size = held / 43;
  const cut = (pose: Pose, part: 'hand' | 'fingers') => {
    const { x, y, width, height } = HAND[pose];
    const place = Skia.XYWHRect(-x * size, -y * size, width * size, height * size);
    return Array.from({ length: GUESTS }, (_, guest): Still => {
      const at = handAt(pose, guest, part);
      return { image: things, whole: Skia.XYWHRect(at.x, at.y, at.width, at.height), place };
    });
  };
  const each = (part: 'hand' | 'fingers') => Object.fromEntries(POSES.map((pose) => [pose, cut(pose, part)])) as Record<Pose, Still[]>;
  const over = newPaint();
  const wool = newPaint();
  wool.setShader(things.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear));
  if (dusk) for (const paint of [over, wool]) paint.setColorFilter(dusk);
  return {
    size,
    things,
    hands: each('hand'),
    fingers: each('fingers'),
    shade: paintStill(
      [-90 * size, -90 * size, 180 * size, 180 * size],
      (canvas) => canvas.drawCircle(0, 0, 52 * size, fill(NIGHT, 0.4, 13 * size)),
      0.5,
    ),
    wool,
    // Dark in its middle, and soft to both sides.
    soft: across(
      [0, 0],
      [1, 0],
      [
        [0, NIGHT, 0],
        [0.22, NIGHT, 0.14],
        [0.5, NIGHT, 0.42],
        [0.78, NIGHT, 0.14],
        [1, NIGHT, 0],
      ],
    ),
    over,
  };
}

export const loadArms = async (held: number, dusk?: SkColorFilter) => newArms(await loadImage(artPictures['guest-arms']), held, dusk);

export function freeArms({ things, shade }: Arms) {
  'worklet';
  things.dispose();
  shade.image.dispose();
}

/** A long arm has more sleeve than its picture: it goes to and fro there, but never back to the cuff. */
function alongSleeve(parts: number) {
  'worklet';
  const [end, span] = [SLEEVE.height - 2, SLEEVE.height - 62];
  if (parts <= end) return parts;
  const on = (parts - end) % (2 * span);
  return end - (on < span ? on : 2 * span - on);
}

/** A sleeve along its bones; for a `guest` less than 0 its shadow. */
function sleeveOf({ way }: Bones, { size }: Arms, pose: Pose, guest: number, dx: number, dy: number) {
  'worklet';
  const places: SkPoint[] = [];
  const skin: SkPoint[] = [];
  const shadow = guest < 0;
  const half = ((shadow ? 1.15 : 1) * SLEEVE.width * size) / 2;
  const { x: left, width } = shadow ? { x: 0, width: 1 } : sleeveAt(guest);
  const lit = pose === 'up' ? -1 : 1; // the light comes from the left, whichever way it points
  for (const { x, y, tx, ty, at, wide, part } of way) {
    const down = DETAIL * alongSleeve(at / size);
    const out = half * wide * part;
    for (let side = -1; side <= 1; side += 2) {
      places.push({ x: x + dx - side * ty * out, y: y + dy + side * tx * out });
      skin.push({ x: left + width * (0.5 + 0.5 * side * lit * part), y: shadow ? 0 : down });
    }
  }
  return Skia.MakeVertices(VertexMode.TriangleStrip, places, skin);
}

function drawHand(canvas: SkCanvas, still: Still, x: number, y: number, turn: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  drawStill(canvas, still, paint);
  canvas.restore();
}

/**
 * An arm that reaches for a place. Draw what it holds after it, and then `drawFingers`, which close over that. Its shadow lies `dx` and
 * `dy` away: the higher the arm is above the ground, the farther.
 */
export function drawArm(canvas: SkCanvas, arms: Arms, guest: number, reach: Reach, dx: number, dy: number) {
  'worklet';
  const { x, y, pose } = reach;
  const bones = bonesOf(reach, arms.size);
  canvas.drawVertices(sleeveOf(bones, arms, pose, -1, dx, dy), BlendMode.SrcOver, arms.soft);
  drawHand(canvas, arms.shade, x + dx, y + dy, 0, arms.over);
  drawHand(canvas, arms.hands[pose][guest], x, y, bones.turn, arms.over);
  canvas.drawVertices(sleeveOf(bones, arms, pose, guest, 0, 0), BlendMode.SrcOver, arms.wool);
}

/** The fingers, over what is held. */
export function drawFingers(canvas: SkCanvas, arms: Arms, guest: number, reach: Reach) {
  'worklet';
  drawHand(canvas, arms.fingers[reach.pose][guest], reach.x, reach.y, bonesOf(reach, arms.size).turn, arms.over);
}
