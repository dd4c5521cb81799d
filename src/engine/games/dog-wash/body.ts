import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, oval, shape } from '@/kit/canvas/brush';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, hash01 } from '@/kit/numbers/random';
import { type Brush, drawFur } from './coat';
import { EAR, EYE, earHalf, HEAD, MUZZLE, NOSE, PART } from './fur';
import type { Coat } from './looks';
import type { World } from './world';

/** What differs from dog to dog. */
export type Body = { coat: Coat; head: Still; muzzle: Still; ears: Still[]; chest: Still; paws: Still; foot: Still };

/** What he is drawn with. */
export type Strokes = { body: Body; brush: Brush; face: Face; plain: SkPaint };
type Face = { eye: Still; nose: Still; mouths: Still[]; lid: SkPaint };

const inkOf = (tone: readonly number[], share = 1): Colour =>
  tone.map((channel) => clamp(255 * channel * share, 0, 255)) as unknown as Colour;

/** An egg of a colour, lit from the upper left: what is under the hair. */
function egg(canvas: SkCanvas, x: number, y: number, rx: number, ry: number, tone: readonly number[]) {
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(rx, ry);
  const paint = around([-0.34, -0.42], 1.5, [
    [0, inkOf(tone, 0.98)],
    [0.45, inkOf(tone, 0.84)],
    [1, inkOf([tone[0] * 0.5, tone[1] * 0.38, tone[2] * 0.42])],
  ]);
  canvas.drawCircle(0, 0, 1, paint);
  canvas.restore();
}

function paintEar(coat: Coat, side: number, detail: number) {
  return paintStill(
    [-60, -10, 120, 190],
    (canvas) => {
      const outline = Skia.PathBuilder.Make();
      const long = EAR.long * coat.ears;
      outline.moveTo(-earHalf(0) * 0.8, 0);
      for (let i = 1; i <= 24; i++) outline.lineTo(-earHalf(i / 24) * 0.98, (i / 24) * long);
      for (let i = 24; i >= 0; i--) outline.lineTo(earHalf(i / 24) * 0.98, (i / 24) * long);
      const paint = across(
        [-40, 0],
        [40, 60],
        [
          [0, inkOf(coat.ear, side < 0 ? 0.9 : 0.7)],
          [1, inkOf(coat.ear, side < 0 ? 0.6 : 0.45)],
        ],
      );
      canvas.drawPath(outline.close().detach(), paint);
    },
    detail,
  );
}

/** A paw over the rim, around its middle. */
function paintPaw(tone: readonly number[]) {
  return paintStill(
    [-40, -36, 80, 80],
    (canvas) => {
      canvas.drawOval(oval(4, 12, 31, 24), fill('#6B2438', 0.34, 6));
      egg(canvas, 0, 0, 31, 27, tone);
      const crease = line(inkOf([tone[0] * 0.42, tone[1] * 0.32, tone[2] * 0.36]), 2.4, 0.75);
      canvas.drawPath(shape('M-10 9 Q-12 17 -9 24 M10 9 Q12 17 9 24'), crease);
      canvas.drawOval(oval(-9, -12, 11, 6), fill('#FFFFFF', 0.16, 4));
    },
    2,
  );
}

/** The sole of a hind foot, its heel at the origin. */
function paintFoot(tone: readonly number[]) {
  return paintStill(
    [-40, -104, 80, 116],
    (canvas) => {
      egg(canvas, 0, -44, 27, 56, tone);
      for (const [x, y] of [
        [-17, -84],
        [0, -92],
        [17, -84],
      ])
        egg(canvas, x, y, 12, 14, tone);
      for (const [x, y, rx, ry] of [
        [-17, -85, 6.5, 8],
        [0, -93, 6.5, 8],
        [17, -85, 6.5, 8],
        [0, -58, 15, 12],
      ]) {
        canvas.drawOval(oval(x, y, rx, ry), fill('#D97F86'));
        canvas.drawOval(oval(x - 2, y - 2.5, rx * 0.5, ry * 0.4), fill('#FFD9D6', 0.55, 1.5));
      }
    },
    2,
  );
}

function paintEye({ iris }: Coat['face'], detail: number) {
  return paintStill(
    [-24, -24, 48, 48],
    (canvas) => {
      canvas.drawCircle(1, 2, 19, fill('#2A0F0A', 0.3, 3.5));
      canvas.drawCircle(
        0,
        0,
        15.5,
        around([-4, -6], 22, [
          [0, '#5A4038'],
          [0.5, '#2B1B19'],
          [1, '#120A0A'],
        ]),
      );
      if (iris) {
        const ring = around([0, 0], 13, [
          [0.55, inkOf(iris, 0.75)],
          [0.8, inkOf(iris, 1.15)],
          [1, inkOf(iris, 0.55)],
        ]);
        canvas.drawCircle(0, 0, 13, ring);
        canvas.drawCircle(0, 0, 8.6, fill('#140C0C', 1, 0.6));
      }
      canvas.drawOval(oval(3, 8, 8, 4), fill('#A8745A', iris ? 0.25 : 0.5, 2.5));
      canvas.drawPath(shape('M-9 -7 L-3 -10 L-1.4 -4 L-7.4 -1.6Z'), fill('#FFFFFF', 0.95, 0.5));
      canvas.drawCircle(5.5, 4.5, 1.9, fill('#FFFFFF', 0.6, 0.5));
    },
    3 * detail,
  );
}

function paintNose({ nose: tone }: Coat['face'], detail: number) {
  return paintStill(
    [-34, -26, 68, 56],
    (canvas) => {
      canvas.drawOval(oval(2, 8, 24, 15), fill('#5A2A18', 0.34, 5));
      const nose = shape('M0 -16 C15 -17 25 -11 24 -2 C23 7 9 15 0 15 C-9 15 -23 7 -24 -2 C-25 -11 -15 -17 0 -16Z');
      canvas.drawPath(
        nose,
        around([-7, -9], 34, [
          [0, tone ? inkOf(tone, 1.5) : '#6B5450'],
          [0.4, tone ? inkOf(tone) : '#372624'],
          [1, tone ? inkOf(tone, 0.5) : '#150C0D'],
        ]),
      );
      canvas.drawOval(oval(-9, 4, 4, 3), fill('#0A0506', 0.8, 1));
      canvas.drawOval(oval(9, 4, 4, 3), fill('#0A0506', 0.8, 1));
      canvas.drawPath(shape('M-14 -9 Q-6 -14 3 -13 L2 -8.5 Q-6 -9 -12 -5Z'), fill('#FFFFFF', 0.86, 0.7));
    },
    3 * detail,
  );
}

function paintMouths({ mouth }: Coat['face'], detail: number) {
  const ink = line('#5B3226', 3, 0.85);
  const calm = paintStill(
    [-34, -6, 68, 50],
    (canvas) => {
      if (mouth === 'tongue') canvas.drawPath(shape('M1 10 Q8 13 14 9 Q17 23 9 24 Q1 23 1 10Z'), fill('#F0848E'));
      if (mouth === 'teeth') canvas.drawPath(shape('M-14 11 L-10.5 3.5 L-7 12Z M7 12 L10.5 3.5 L14 11Z'), fill('#FFFAF0'));
      const smile = mouth === 'crooked' ? 'M0 0 V8 M-11 9 Q-6 13 0 8 Q12 17 22 1' : 'M0 0 V8 M-17 6 Q-9 16 0 8 Q9 16 17 6';
      canvas.drawPath(shape(smile), ink);
    },
    2.5 * detail,
  );
  const glad = paintStill(
    [-34, -6, 68, 50],
    (canvas) => {
      canvas.drawPath(shape('M-15 10 Q-8 13 0 8 Q8 13 15 10 Q13 30 0 31 Q-13 30 -15 10Z'), fill('#6A2430'));
      canvas.drawPath(shape('M-9 18 Q0 12 9 18 Q11 36 0 37 Q-11 36 -9 18Z'), across([-8, 16], [8, 36], evenly(['#FF9DA3', '#E0626F'])));
      canvas.drawPath(shape('M0 18 V28'), line('#C64F5F', 1.4, 0.7));
      canvas.drawPath(shape('M0 0 V8 M-20 5 Q-9 17 0 8 Q9 17 20 5'), ink);
    },
    2.5 * detail,
  );
  return [calm, glad];
}

/** Little of it is seen, between his chin and the foam: most of its hair is painted on. */
const paintChest = ({ coat }: Coat, detail: number) =>
  paintStill(
    [-90, -86, 180, 172],
    (canvas) => {
      const tone = coat.map((channel) => channel * 0.6);
      egg(canvas, 0, 0, 88, 84, tone);
      if (detail < 1) return;
      for (let i = 0; i < 110; i++) {
        const [x, y] = [15 * (i % 11) - 79 + 8 * hash01(i), 5 * Math.floor(i / 11) - 38 + 7 * hash01(i + 9)];
        canvas.drawPath(shape(`M${x} ${y} q${0.04 * x} 9 ${0.1 * x} 17`), line(inkOf(tone, 0.62 + 0.6 * hash01(i + 4)), 4, 0.5, 0.6));
      }
    },
    detail,
  );

/** What is under his hair; for a photograph it needs little detail. */
export function paintBody(coat: Coat, detail = 1.5): Body {
  const egged = (rx: number, ry: number, tone: readonly number[]) =>
    paintStill([-rx - 2, -ry - 2, 2 * rx + 4, 2 * ry + 4], (canvas) => egg(canvas, 0, 0, rx, ry, tone), detail);
  return {
    coat,
    head: egged(HEAD.x, HEAD.y, coat.coat),
    muzzle: egged(MUZZLE.wide * 0.97, MUZZLE.high * 0.97, coat.muzzle),
    ears: [paintEar(coat, -1, detail), paintEar(coat, 1, detail)],
    chest: paintChest(coat, detail),
    paws: paintPaw(coat.coat),
    foot: paintFoot(coat.coat),
  };
}

export function freeBody({ head, muzzle, ears, chest, paws, foot }: Body) {
  'worklet';
  for (const { image } of [head, muzzle, ...ears, chest, paws, foot]) image.dispose();
}

/** Where a place on his face is seen, as his head turns and nods. */
function seen({ yaw, pitch }: World['head'], x: number, y: number, z: number) {
  'worklet';
  const z1 = z * Math.cos(yaw) - x * Math.sin(yaw);
  return { x: x * Math.cos(yaw) + z * Math.sin(yaw), y: y * Math.cos(pitch) - z1 * Math.sin(pitch), z: z1 };
}

function drawEyes(canvas: SkCanvas, { head, eye }: World, { face, plain, body }: Strokes) {
  'worklet';
  const { lid } = face;
  const { eyes, apart } = body.coat.face;
  for (const side of [-1, 1]) {
    const at = seen(head, side * EYE.x * apart, EYE.y, EYE.z);
    const turned = eyes * clamp(at.z / EYE.z, 0.35, 1.05);
    if (eye.open > 0.3) {
      canvas.save();
      canvas.translate(at.x, at.y);
      canvas.scale(turned, eyes * eye.open);
      drawStill(canvas, face.eye, plain);
      canvas.restore();
    } else {
      // content, the lids arch
      const high = 9 * eye.joy - 5 * (1 - eye.joy);
      const path = Skia.PathBuilder.Make()
        .moveTo(at.x - 15 * turned, at.y + high / 2)
        .quadTo(at.x, at.y - high, at.x + 15 * turned, at.y + high / 2)
        .detach();
      canvas.drawPath(path, lid);
      path.dispose();
    }
  }
}

function drawSnout(canvas: SkCanvas, world: World, strokes: Strokes) {
  'worklet';
  const { head, eye, own, phase } = world;
  const { face, plain, body, brush } = strokes;
  const [broad, high] = body.coat.face.snout;
  const muzzle = seen(head, MUZZLE.x, MUZZLE.y, MUZZLE.z);
  canvas.save();
  canvas.translate(muzzle.x * (1 - broad), muzzle.y * (1 - high));
  canvas.scale(broad, high);
  drawStamp(canvas, body.muzzle, muzzle.x, muzzle.y, 1, plain);
  drawFur(canvas, world, body.coat, brush, PART.muzzle);
  const nose = seen(head, NOSE.x, NOSE.y, NOSE.z);
  const mouth = seen(head, NOSE.x, NOSE.y + 16, NOSE.z - 2);
  const open = eye.joy > 0.45 || own.mouth > 0.5 || (phase === 'fluffy' && eye.drowsy < 0.5);
  drawStamp(canvas, face.mouths[open ? 1 : 0], mouth.x, mouth.y, 1, plain);
  drawStamp(canvas, face.nose, nose.x, nose.y, 1, plain);
  canvas.restore();
}

/** His head, with all his hair. */
export function drawHead(canvas: SkCanvas, world: World, strokes: Strokes) {
  'worklet';
  const { head, ears } = world;
  const { body, brush, plain } = strokes;
  const { coat } = body;
  canvas.save();
  canvas.scale(coat.broad, 2 - coat.broad);
  drawStill(canvas, body.head, plain);
  drawFur(canvas, world, coat, brush, PART.head);
  for (const part of [PART.left, PART.right]) {
    const side = part === PART.left ? -1 : 1;
    const ear = ears[part - PART.left];
    const root = side * EAR.x * Math.cos(head.yaw) + 20 * Math.sin(head.yaw);
    const out = -side * (0.2 + coat.raised[part - PART.left] + ear.turn * 0.95 - 0.07);
    drawStamp(canvas, body.ears[part - PART.left], root, EAR.y - 10 * ear.perk, 1, plain, (out * 180) / Math.PI);
  }
  drawFur(canvas, world, coat, brush, PART.left);
  drawFur(canvas, world, coat, brush, PART.right);
  drawFur(canvas, world, coat, brush, PART.crown);
  drawSnout(canvas, world, strokes);
  drawEyes(canvas, world, strokes);
  canvas.restore();
}

export const paintFace = ({ face }: Coat, detail = 1): Face => ({
  eye: paintEye(face, detail),
  nose: paintNose(face, detail),
  mouths: paintMouths(face, detail),
  lid: line('#2B1714', 4.2),
});

export function freeFace({ eye, nose, mouths }: Face) {
  'worklet';
  for (const { image } of [eye, nose, ...mouths]) image.dispose();
}
