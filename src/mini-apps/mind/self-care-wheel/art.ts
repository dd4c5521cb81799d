import { BlendMode, type SkCanvas, type SkImage, type SkPath, StrokeJoin } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, onto, shape, stroke } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { textureArt } from '@/kit/look/art';
import { BULB_RADIUS, BULB_RING, BULBS, type WheelSize } from './layout';
import { paintBulb, paintHub, paintShade, paintStand } from './stand';

/** What moves. `flap` is the pointer's swing; `burst` goes from 0 to 1 after a landing. */
export type WheelPose = { rot: number; flap: number; spinning: boolean; burst: number };

export type Parts = Awaited<ReturnType<typeof paintParts>>;

const about = (reach: number) => [-reach, -reach, 2 * reach, 2 * reach] as const;

/** All but the face, which has other ideas now and then. */
export async function paintParts(wheel: WheelSize) {
  const wood: SkImage | null = await loadImage(textureArt.walnut.map).catch(() => null); // a plain brown wheel turns as well
  const whole = [0, 0, wheel.size, wheel.height] as const;
  const won = line('#FFF8E1', 4, 0.9);
  won.setStrokeJoin(StrokeJoin.Round);
  return {
    wood,
    stand: paintStill(whole, (canvas) => paintStand(canvas, wheel, wood)),
    shade: paintStill(about(wheel.radius + 3), (canvas) => paintShade(canvas, wheel), 1), // soft, so it needs few pixels
    hub: paintStill(about(1.4 * wheel.hub), (canvas) => paintHub(canvas, wheel)),
    bulb: paintStill(about(4), paintBulb, SHARP * BULB_RADIUS),
    peg: paintStill(about(2), paintPeg, SHARP * wheel.peg),
    pointer: paintStill([-1.1, -1.1, 2.2, 3.3], paintPointer, SHARP * wheel.pointer),
    shadow: fill('#1E1208', 0.35),
    outline: shape(POINTER),
    won,
    wonLight: onto(fill('#FFF6D6', 0.2), BlendMode.Overlay), // the words stay dark
    star: shape('M0 -1 Q0 0 1 0 Q0 0 0 1 Q0 0 -1 0 Q0 0 0 -1Z'),
    spark: fill('#FFEFC2'),
    plain: fill('#000000'),
  };
}

export function freeParts({ wood, stand, shade, hub, bulb, peg, pointer }: Parts) {
  'worklet';
  wood?.dispose();
  for (const still of [stand, shade, hub, bulb, peg, pointer]) still.image.dispose();
}

export type WheelArt = {
  wheel: WheelSize;
  parts: Parts;
  face: Still;
  wedges: number;
  /** The board on which it landed. */
  board?: SkPath;
};

const SPARKLES = 14;

function drawSparkles(canvas: SkCanvas, { centre, radius, tip }: WheelSize, { star, spark }: Parts, burst: number) {
  'worklet';
  for (let i = 0; i < SPARKLES; i++) {
    const angle = Math.PI * (0.15 + (0.7 * i) / (SPARKLES - 1));
    const far = radius * (0.08 + burst * (0.22 + 0.07 * (i % 3)));
    const size = (1 - burst) * (3 + 2.2 * (i % 3));
    canvas.save();
    canvas.translate(centre.x + Math.cos(angle) * far * (0.8 + 0.4 * (i % 2)), tip + Math.sin(angle) * far);
    canvas.scale(size, size);
    canvas.drawPath(star, spark);
    canvas.restore();
  }
}

export function drawWheel(canvas: SkCanvas, { wheel, parts, face, wedges, board }: WheelArt, { rot, flap, spinning, burst }: WheelPose) {
  'worklet';
  const { centre, radius, pivot, pointer } = wheel;
  const { plain } = parts;
  plain.setAlphaf(1);
  drawStill(canvas, parts.stand, plain);

  // The lights chase each other, but only while the wheel turns by itself.
  const odd = Math.floor(3 * rot) % 2 !== 0;
  for (let i = 0; i < BULBS; i++) {
    const angle = (i * 2 * Math.PI) / BULBS;
    const far = radius + BULB_RING;
    plain.setAlphaf(spinning ? ((i % 2 === 0) === odd ? 1 : 0.3) : 0.95);
    drawStamp(canvas, parts.bulb, centre.x + Math.cos(angle) * far, centre.y + Math.sin(angle) * far, BULB_RADIUS, plain);
  }
  plain.setAlphaf(1);

  const degrees = (rot * 180) / Math.PI;
  drawStamp(canvas, face, centre.x, centre.y, 1, plain, degrees);
  drawStamp(canvas, parts.shade, centre.x, centre.y, 1, plain);
  drawStamp(canvas, parts.hub, centre.x, centre.y, 1, plain);
  if (board) {
    canvas.save();
    canvas.translate(centre.x, centre.y);
    canvas.rotate(degrees, 0, 0);
    canvas.drawPath(board, parts.wonLight);
    canvas.drawPath(board, parts.won);
    canvas.restore();
  }

  // The pegs are stamps of their own: however the wheel turns, their light comes from the upper left.
  for (let i = 0; i < wedges; i++) {
    const angle = rot + (i * 2 * Math.PI) / wedges - Math.PI / 2;
    const far = 0.955 * radius;
    drawStamp(canvas, parts.peg, centre.x + Math.cos(angle) * far, centre.y + Math.sin(angle) * far, wheel.peg, plain);
  }
  if (burst > 0 && burst < 1) drawSparkles(canvas, wheel, parts, burst);

  const swing = (flap * 180) / Math.PI;
  canvas.save();
  canvas.translate(pivot.x + 2, pivot.y + 3);
  canvas.rotate(swing, 0, 0);
  canvas.scale(pointer, pointer);
  canvas.drawPath(parts.outline, parts.shadow);
  canvas.restore();
  drawStamp(canvas, parts.pointer, pivot.x, pivot.y, pointer, plain, swing);
}

/** One unit is its radius. */
function paintPeg(canvas: SkCanvas) {
  const shadow = around([0.35, 0.55], 1.5, [
    [0, '#3C260C', 0.7],
    [0.55, '#3C260C', 0.45],
    [1, '#3C260C', 0],
  ]);
  canvas.drawCircle(0.35, 0.55, 1.5, shadow);
  const brass = around([-0.34, -0.4], 1.5, [
    [0, '#FFF8DC'],
    [0.25, '#F4DDA2'],
    [0.55, '#E6C67E'],
    [1, '#8A6226'],
  ]);
  canvas.drawCircle(0, 0, 1, brass);
}

/** It hangs from (0, 0). One unit is half of its width. */
const POINTER = 'M-1 0 C-1 -1.2 1 -1.2 1 0 L0 2.1Z';

function paintPointer(canvas: SkCanvas) {
  const leaf = shape(POINTER);
  const red = across(
    [-1, -1],
    [1, 2],
    [
      [0, '#E0705C'],
      [1, '#A8382C'],
    ],
  );
  canvas.drawPath(leaf, red);
  inside(canvas, leaf, () => {
    // Cut with a ridge down its middle: one half looks at the lamp.
    const away = across(
      [0, 0],
      [1, 0],
      [
        [0, '#500A06', 0.36],
        [1, '#500A06', 0.12],
      ],
    );
    canvas.drawPath(shape('M0 -1 L0 2.1 L1.4 0 L1.2 -1.2Z'), away);
    canvas.drawPath(shape('M-0.86 -0.1 C-0.86 -0.9 -0.3 -0.92 0 -0.9 L0 -0.72 C-0.5 -0.72 -0.7 -0.4 -0.62 0.2Z'), fill('#FFE8DA', 0.5));
    const edge = across(
      [-1, -1],
      [1, 1.6],
      [
        [0, '#FFDECE', 0.85],
        [0.5, '#FFC8B4', 0.1],
        [1, '#460804', 0.7],
      ],
    );
    canvas.drawPath(leaf, stroke(edge, 0.13));
  });
  canvas.drawCircle(0.04, -0.14, 0.43, fill('#460804', 0.45));
  const screw = around([-0.12, -0.32], 0.5, [
    [0, '#FBEFD0'],
    [1, '#C9A465'],
  ]);
  canvas.drawCircle(0, -0.2, 0.38, screw);
  canvas.drawLine(-0.2, -0.33, 0.2, -0.07, line('#5A3A0E', 0.08, 0.7));
}
