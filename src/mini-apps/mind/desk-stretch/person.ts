import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint, type SkPath, type SkPathBuilder } from '@shopify/react-native-skia';
import { across, fill, type Ink, line, newPaint, oval, type Point as Place, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { CHAIR_BACK, type FigureGeometry, FLOOR, type Point } from './rig';

// All lengths are in body units around the middle of the seat. What changes with every frame are outlines only: paints are made
// once, and a gradient follows its limb because the canvas is turned and scaled with it.

/** How thick the body is: radii. */
const ROUND = {
  shoulder: 0.083,
  trapeze: 0.078,
  hip: 0.136,
  back: 0.19,
  neck: 0.062,
  hem: 0.076,
  upperArm: 0.061,
  elbow: 0.053,
  wrist: 0.037,
  palm: 0.048,
  thumb: 0.018,
  thigh: 0.13,
  knee: 0.113,
  calf: 0.095,
  ankle: 0.06,
  heel: 0.066,
  toes: 0.08,
};

const BEHIND_HEAD = 2; // an upper arm above this angle passes behind the head
const SHRUGGED = 0.07;
const WAIST = 0.055; // how far the sides of the shirt are drawn in when the trunk leans
const SLEEVE = 0.6; // how much of the upper arm it covers
const SOLE = { thick: 0.028, inner: 0.8, tread: 0.03 };
const COLLAR = { out: 0.12, up: 0.07, roundOut: 0.09, deep: 0.09, twist: 0.03, thick: 0.014 };
/** A ring where circling fingertips pass, and arrows that go along with the shoulders and the chin. */
const MARK = { strength: 0.85, ring: [0.13, 0.085], shoulder: { aside: 0.29, up: 0.05 }, chin: { from: 8, turn: 34 } };
/** Light comes from the upper left: limbs are brightest that many radii off their middle line. */
const LIGHT = { left: 0.2, up: 0.25, wide: 1.15 };
/** Shares of the way from the wrist to the fingertips, which is `long`. Each finger: how far out it starts and ends, how long it is. */
const HAND = {
  long: 0.17,
  palm: 0.42,
  thumb: 0.62,
  thumbOut: 0.5,
  fingers: [
    [-0.19, -0.23, 0.84],
    [-0.065, -0.08, 0.96],
    [0.065, 0.08, 0.98],
    [0.19, 0.22, 0.89],
  ],
};

const even = (from: Place, to: Place, colours: readonly Ink[]) =>
  across(
    from,
    to,
    colours.map((colour, i) => [i / (colours.length - 1), colour]),
  );

const SKIN = even([0, -LIGHT.wide], [0, LIGHT.wide], ['#E3AE88', '#F2C6A2', '#F8D3B3', '#F2C6A2', '#E3AE88']);
/** Of a hand that points to the right. */
const FINGERS = paintStill(
  [0, -0.5, 1.2, 1],
  (canvas) => {
    for (const [colour, width] of [
      ['#DDA57E', 0.04],
      ['#F6CFAE', 0.018],
    ] as const) {
      const paint = line(colour, width / HAND.long);
      for (const [start, out, long] of HAND.fingers) canvas.drawLine(HAND.palm, start, long, out, paint);
    }
  },
  128,
);
const PLAIN = newPaint();
const CLOTH = even([-0.6, -0.95], [0.6, -0.3], ['#97D4C0', '#7DBFA9', '#62A690']); // one light over shirt and sleeves: no seam shows
/** What light does to a shirt that someone sits in: round at the sides, soft folds under the chest and at the waist. Around the hips. */
const SHIRT = paintStill(
  [-0.5, -1.1, 1, 1.3],
  (canvas) => {
    const cloth = { x: -0.5, y: -1.1, width: 1, height: 1.3 };
    const dark = '#10463A';
    canvas.drawRect(
      cloth,
      across(
        [-0.37, 0],
        [0.37, 0],
        [
          [0, dark, 0.22],
          [0.24, dark, 0],
          [0.7, dark, 0],
          [1, dark, 0.32],
        ],
      ),
    );
    canvas.drawRect(
      cloth,
      across(
        [0, -0.4],
        [0, 0.1],
        [
          [0, dark, 0],
          [1, dark, 0.16],
        ],
      ),
    );
    canvas.drawCircle(-0.12, -0.74, 0.14, fill('#F4FFF4', 0.2, 0.09));
    const fold = line(dark, 0.03, 0.2, 0.02);
    for (const [svg, paint] of [
      ['M-.27 -.62Q-.2 -.53 -.09 -.51M.28 -.6Q.21 -.52 .11 -.5', fold],
      ['M-.3 -.22Q-.19 -.17 -.07 -.18M.31 -.26Q.22 -.19 .1 -.19', fold],
      ['M-.26 -.03Q-.14 .01 -.02 -.01M.28 -.06Q.19 0 .08 0', fold],
    ] as const) {
      canvas.drawPath(shape(svg), paint);
    }
    // It ends before the shirt's round corners.
    canvas.drawRect(
      cloth,
      across(
        [0, -0.14],
        [0, 0.04],
        [
          [0, '#000000', 0],
          [1, '#000000', 1],
        ],
        BlendMode.DstOut,
      ),
    );
  },
  260,
);
const SLEEVE_LIGHT = even([0, 0], [1, 0], ['rgba(255,255,255,0)', 'rgba(255,255,255,0.16)']);
const COLLAR_EDGE = fill('#A6DBCA');
const NECK = even([0, 0], [0, 0.16], ['#D39C76', '#EDBE98']);
const CHEST = fill('#EDBE98');
const THIGH = even([-0.06, -0.18], [0.03, ROUND.knee], ['#566590', '#6B7CA8', '#55648A', '#3A4665']);
const SHIN = even([0, 0], [1, 0], ['#37425F', '#465375', '#4D5B7E', '#4D5B7E']);
const SHOE = even([0, -0.1], [0, 0.12], ['#4C5373', '#383E58']);
const RIM = fill('#EFE6DA');
const UNDER = fill('#E8D4BC');
const TREAD = line('#B89A80', 0.018);
const ON_CHAIR = fill('rgba(28,70,62,0.17)');
const ON_LAP = fill('rgba(25,32,60,0.25)');
/** Soft shadows on the shirt, from limbs of these radii that lie over one another. */
const SHADE = fill('rgba(24,74,62,0.16)');
const SHADE_DOWN = 0.016;
const UNDER_SLEEVE = [0.09, 0.1, 0.11];
const UNDER_FOREARM = [0.06, 0.07, 0.0825];
const MARKS = line('#FFFFFF', 0.016);
const ROLL = arrow(0.1, 230);
const TUCK = arrow(0.34, 38);

const ON_FLOOR = fill('rgba(70,45,20,0.2)');
const BACKREST = { rect: CHAIR_BACK, rx: 0.16, ry: 0.16 };

/** Clockwise around (0, 0), to its tip on the right. It shows on the wall as well as on the chair. */
function arrow(radius: number, sweep: number) {
  const far = radius + 0.1;
  return paintStill(
    [-far, -far, 2 * far, 2 * far],
    (canvas) => {
      for (const paint of [line('#FFFFFF', 0.052, 0.75), line('#D0644A', 0.024)]) {
        canvas.drawArc(oval(0, 0, radius), -sweep, sweep, false, paint);
        for (const side of [-1, 1]) canvas.drawLine(radius, 0, radius + 0.042 * side, -0.045, paint);
      }
    },
    300,
  );
}

const CURVE = Math.PI / 4;

type Disc = { x: number; y: number; r: number };

function disc([x, y]: Point, r: number, down = 0): Disc {
  'worklet';
  return { x, y: y + down, r };
}

function between(a: Point, b: Point, share: number): Point {
  'worklet';
  return [a[0] + (b[0] - a[0]) * share, a[1] + (b[1] - a[1]) * share];
}

/** Draws what the pen has gathered. */
function drawPen(canvas: SkCanvas, pen: SkPathBuilder, paint: SkPaint) {
  'worklet';
  const path = pen.build();
  canvas.drawPath(path, paint);
  path.dispose();
}

/**
 * Adds a part of a disc's rim. Each of its curves passes through the rim in its middle and at its ends, and turns a little there: an
 * outline that rounding could dent is many times as slow to draw.
 */
function addArc(pen: SkPathBuilder, { x, y, r }: Disc, from: number, sweep: number, begin: boolean) {
  'worklet';
  const count = Math.max(1, Math.ceil(sweep / CURVE));
  const half = sweep / count / 2;
  const far = r * (2 - Math.cos(half));
  const startX = x + r * Math.cos(from);
  const startY = y + r * Math.sin(from);
  if (begin) pen.moveTo(startX, startY);
  else pen.lineTo(startX, startY);
  for (let i = 0; i < count; i++) {
    const middle = from + (2 * i + 1) * half;
    const end = middle + half;
    pen.quadTo(x + far * Math.cos(middle), y + far * Math.sin(middle), x + r * Math.cos(end), y + r * Math.sin(end));
  }
}

/** The direction in which the outline around discs, named clockwise, leaves each of them. It is no number where one hides the next. */
function sidesOf(discs: readonly Disc[]) {
  'worklet';
  return discs.map((a, i) => {
    const b = discs[(i + 1) % discs.length];
    const far = Math.hypot(b.x - a.x, b.y - a.y);
    return far > Math.abs(a.r - b.r) ? Math.atan2(b.y - a.y, b.x - a.x) - Math.acos((a.r - b.r) / far) : Number.NaN;
  });
}

/** A skin stretched around discs. Two make a limb. `waist` draws the long sides in, which makes it dear. */
function around(pen: SkPathBuilder, discs: readonly Disc[], waist = 0): SkPath {
  'worklet';
  const count = discs.length;
  const sides = sidesOf(discs);
  pen.reset();
  if (count === 2 && Number.isNaN(sides[0])) {
    const { x, y, r } = discs[0].r > discs[1].r ? discs[0] : discs[1]; // one hides the other
    pen.addCircle(x, y, r);
    return pen.build();
  }
  for (let i = 0; i < count; i++) {
    const from = sides[(i + count - 1) % count];
    if (i > 0 && waist) {
      const [a, b] = [discs[i - 1], discs[i]];
      const [cos, sin] = [Math.cos(from), Math.sin(from)];
      const pull = (a.r + b.r) / 2 - Math.hypot(b.x - a.x, b.y - a.y) * waist;
      pen.quadTo((a.x + b.x) / 2 + cos * pull, (a.y + b.y) / 2 + sin * pull, b.x + b.r * cos, b.y + b.r * sin);
    }
    const sweep = (sides[i] - from) % (2 * Math.PI);
    addArc(pen, discs[i], from, sweep < 0 ? sweep + 2 * Math.PI : sweep, i === 0);
  }
  pen.close();
  return pen.build();
}

function paintAround(canvas: SkCanvas, pen: SkPathBuilder, discs: readonly Disc[], paint: SkPaint) {
  'worklet';
  const path = around(pen, discs);
  canvas.drawPath(path, paint);
  path.dispose();
}

/** Draws only inside a skin that is straight over its discs: with up to eight straight edges a clip costs next to nothing. */
function clipAround(canvas: SkCanvas, pen: SkPathBuilder, discs: readonly Disc[]) {
  'worklet';
  pen.reset();
  sidesOf(discs).forEach((side, i) => {
    for (const { x, y, r } of [discs[i], discs[(i + 1) % discs.length]]) {
      if (pen.isEmpty()) pen.moveTo(x + r * Math.cos(side), y + r * Math.sin(side));
      else pen.lineTo(x + r * Math.cos(side), y + r * Math.sin(side));
    }
  });
  const path = pen.close().build();
  canvas.clipPath(path, ClipOp.Intersect, true);
  path.dispose();
}

/** A limb whose gradient begins at a place and keeps its size. */
function paintFrom(canvas: SkCanvas, pen: SkPathBuilder, { x, y }: Disc, discs: readonly Disc[], paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  paintAround(
    canvas,
    pen,
    discs.map((d) => ({ x: d.x - x, y: d.y - y, r: d.r })),
    paint,
  );
  canvas.restore();
}

/** A limb whose gradient runs from one end to the other. */
function paintAlong(canvas: SkCanvas, pen: SkPathBuilder, a: Disc, b: Disc, paint: SkPaint) {
  'worklet';
  const long = Math.hypot(b.x - a.x, b.y - a.y) || 0.001;
  canvas.save();
  canvas.translate(a.x, a.y);
  canvas.rotate((Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI, 0, 0);
  canvas.scale(long, long);
  paintAround(
    canvas,
    pen,
    [
      { x: 0, y: 0, r: a.r / long },
      { x: 1, y: 0, r: b.r / long },
    ],
    paint,
  );
  canvas.restore();
}

/** A bare limb, lit from the upper left. */
function paintSkin(canvas: SkCanvas, pen: SkPathBuilder, a: Disc, b: Disc) {
  'worklet';
  const r = Math.max(a.r, b.r);
  const long = Math.hypot(b.x - a.x, b.y - a.y);
  const turn = Math.atan2(b.y - a.y, b.x - a.x);
  const off = LIGHT.left * Math.sin(turn) - LIGHT.up * Math.cos(turn);
  canvas.save();
  canvas.translate(a.x, a.y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(r, r);
  canvas.translate(0, off);
  paintAround(
    canvas,
    pen,
    [
      { x: 0, y: -off, r: a.r / r },
      { x: long / r, y: -off, r: b.r / r },
    ],
    SKIN,
  );
  canvas.restore();
}

type Leg = { hip: Point; knee: Point; foot: Point; toes: Point; size: number; lift: number };

function drawLeg(canvas: SkCanvas, pen: SkPathBuilder, { hip, knee, foot, toes, size, lift }: Leg) {
  'worklet';
  const flat = 1 - lift;
  const cap = disc(knee, ROUND.knee);
  const ankle = disc(foot, ROUND.ankle * size, -0.03);
  const heel = disc(foot, ROUND.heel * size, 0.03 * flat);
  const tip = disc(toes, ROUND.toes * size, 0.02);
  paintAlong(canvas, pen, disc(knee, ROUND.calf), ankle, SHIN);
  paintFrom(canvas, pen, cap, [disc(hip, ROUND.thigh), cap], THIGH);

  const rim = SOLE.thick * flat;
  paintAround(canvas, pen, [disc(foot, heel.r, 0.03 * flat + rim), disc(toes, tip.r, 0.02 + rim)], RIM);
  paintFrom(canvas, pen, tip, [heel, tip], SHOE);
  if (lift < 0.2) return;
  // A raised foot tips up, and its sole comes into view from below.
  const hidden = (1 - smoothstep(0.2, 0.8, lift)) * tip.r * 3;
  const shoe = around(pen, [heel, tip]);
  canvas.save();
  canvas.clipPath(shoe, ClipOp.Intersect, true);
  const sole = [disc([heel.x, heel.y], heel.r * SOLE.inner, hidden), disc([tip.x, tip.y], tip.r * SOLE.inner, hidden)];
  paintAround(canvas, pen, sole, UNDER);
  for (let i = 0; i < 3; i++) {
    const [x, y] = between([heel.x, heel.y + hidden], [tip.x, tip.y + hidden], i / 2);
    canvas.drawLine(x - SOLE.tread, y, x + SOLE.tread, y, TREAD);
  }
  canvas.restore();
  shoe.dispose();
}

type Arm = { side: number; up: number; shoulder: Point; elbow: Point; wrist: Point; tip: Point };

/** The soft shadow of a part of an arm, on the shirt only. */
function shade(canvas: SkCanvas, pen: SkPathBuilder, a: Point, b: Point, shirt: readonly Disc[], radii: readonly number[]) {
  'worklet';
  canvas.save();
  clipAround(canvas, pen, shirt);
  for (const r of radii) paintAround(canvas, pen, [disc(a, r, SHADE_DOWN), disc(b, r, SHADE_DOWN)], SHADE);
  canvas.restore();
}

function drawUpperArm(canvas: SkCanvas, pen: SkPathBuilder, { shoulder, elbow }: Arm, shirt: readonly Disc[]) {
  'worklet';
  const top = disc(shoulder, ROUND.shoulder);
  const end = between(shoulder, elbow, SLEEVE);
  const hem = disc(end, ROUND.hem);
  shade(canvas, pen, between(shoulder, elbow, 0.1), end, shirt, UNDER_SLEEVE);
  paintSkin(canvas, pen, disc(end, ROUND.upperArm), disc(elbow, ROUND.elbow));
  paintAround(canvas, pen, [top, hem], CLOTH);
  paintAlong(canvas, pen, top, hem, SLEEVE_LIGHT);
}

function drawForearm(canvas: SkCanvas, pen: SkPathBuilder, { side, elbow, wrist, tip }: Arm, shirt: readonly Disc[]) {
  'worklet';
  const end = disc(wrist, ROUND.wrist);
  const palm = disc(between(wrist, tip, HAND.palm), ROUND.palm);
  const dx = tip[0] - wrist[0];
  const dy = tip[1] - wrist[1];
  const onHand = (along: number, out: number): Point => [wrist[0] + dx * along - dy * out, wrist[1] + dy * along + dx * out];
  const inward = clamp(dy / 0.1, -1, 1) * side * HAND.thumbOut; // thumbs point to the middle of the body
  shade(canvas, pen, elbow, wrist, shirt, UNDER_FOREARM);
  paintSkin(canvas, pen, disc(elbow, ROUND.elbow), end);
  paintSkin(canvas, pen, { ...palm, r: ROUND.thumb * 1.5 }, disc(onHand(HAND.thumb, inward), ROUND.thumb));
  canvas.save();
  canvas.translate(wrist[0], wrist[1]);
  canvas.rotate((Math.atan2(dy, dx) * 180) / Math.PI, 0, 0);
  canvas.scale(Math.hypot(dx, dy), HAND.long);
  drawStill(canvas, FINGERS, PLAIN);
  canvas.restore();
  paintSkin(canvas, pen, end, palm);
}

function drawArrow(canvas: SkCanvas, arrow: Still, [x, y]: Point, flip: Point, turn: number, strength: number) {
  'worklet';
  MARKS.setAlphaf(strength);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(...flip);
  canvas.rotate(turn, 0, 0);
  drawStill(canvas, arrow, MARKS);
  canvas.restore();
}

function drawMarks(canvas: SkCanvas, { centres, head, phase, pose: { scirc, hcirc, nod, fold } }: FigureGeometry) {
  'worklet';
  // Gone before the body is elsewhere.
  const hands = MARK.strength * smoothstep(0.5, 1, hcirc);
  const shoulders = MARK.strength * smoothstep(0.5, 1, scirc);
  const chin = MARK.strength * smoothstep(0.03, 0.25, nod - 2 * fold);
  for (const side of [0, 1]) {
    const out = side ? 1 : -1;
    const [x, y] = centres[side];
    if (hands) {
      MARKS.setAlphaf(hands);
      canvas.drawOval(oval(...centres[side + 2], MARK.ring[0], MARK.ring[1]), MARKS);
    }
    if (shoulders)
      drawArrow(canvas, ROLL, [x + out * MARK.shoulder.aside, y - MARK.shoulder.up], [out, -1], (phase * 180) / Math.PI, shoulders);
    if (chin) drawArrow(canvas, TUCK, head, [out, 1], MARK.chin.from + MARK.chin.turn * nod, chin);
  }
}

// ---- The head: a ball that turns, with everything at its place on it, in head radii ----

/** To the right, down, towards us. Where there are two, this is the right one. */
const PLACE = {
  skull: [0, -0.05, 0],
  jaw: [0, 0.53, 0.26],
  bun: [0, -1.05, -0.62],
  ear: [0.99, 0.2, -0.1],
  eye: [0.37, 0.24, 0.9],
  brow: [0.38, 0, 0.94],
  cheek: [0.54, 0.58, 0.7],
  bridge: [0, 0.3, 1],
  nose: [0, 0.52, 1.12],
  mouth: [0, 0.83, 0.88],
} as const;
const SIZE = { jaw: 0.7, hair: 1.05, bun: 0.4, ear: [0.12, 0.2], eye: [0.07, 0.078], cheek: [0.17, 0.12], nose: 0.07, bridge: 0.025 };
/** Half the length and the bend of each line of the face. */
const LINE = { lid: [0.13, 0.2], brow: [0.14, -0.12], mouth: [0.2, 0.2] } as const;
/** Hair covers the half of the skull around this direction. Its edge rises at the parting. */
const HAIR = { up: 0.94, back: 0.34, points: 30, parting: 1.85, partingWidth: 0.28, partingRise: 0.16 };
/** How far the head moves with a pose value of 1. */
const HEAD = { nod: 0.72, turn: 0.98, withTwist: 0.6, withFold: 1.55, facing: 0.3 };

const FACE = even([-0.7, -1], [0.7, 1.2], ['#FAD7B8', '#F2C6A2', '#E3AE88']);
const EAR = fill('#E3AE88');
const NOSE = fill('#E9B690');
const BLUSH = fill('rgba(240,120,120,0.35)');
const EYE = fill('#4A3428');
const LID = line('#4A3428', 0.07);
const BROW = line('#5B4033', 0.055);
const MOUTH = line('#B0604C', 0.065);
const HAIR_COLOURS = ['#7A5847', '#5B4033', '#4A3329'];
const HAIR_PAINT = even([-1, -1.3], [1, 0.6], HAIR_COLOURS);
const BUN = even([-1, -1], [1, 1], HAIR_COLOURS);
const BUN_SHADOW = fill('rgb(45,28,20)');

type Spot = { x: number; y: number; z: number };
type Turned = { nod: number; yaw: number; bow: number };

/** Where we see a place of the head; `z` above 0 is the side towards us. */
function spot(x: number, y: number, z: number, { nod, yaw, bow }: Turned): Spot {
  'worklet';
  const y1 = y * Math.cos(nod) + z * Math.sin(nod);
  const z1 = z * Math.cos(nod) - y * Math.sin(nod);
  const z2 = z1 * Math.cos(yaw) - x * Math.sin(yaw);
  return {
    x: x * Math.cos(yaw) + z1 * Math.sin(yaw),
    y: y1 * Math.cos(bow) + z2 * Math.sin(bow),
    z: z2 * Math.cos(bow) - y1 * Math.sin(bow),
  };
}

type Place3 = readonly [number, number, number];

function seen([x, y, z]: Place3, turned: Turned, side = 1) {
  'worklet';
  return spot(side * x, y, z, turned);
}

function drawOval(canvas: SkCanvas, { x, y }: Spot, rx: number, ry: number, paint: SkPaint) {
  'worklet';
  canvas.drawOval(oval(x, y, rx, ry), paint);
}

/** A line of the face, as a part of a circle: that is much quicker to draw than a path. */
function drawBow(canvas: SkCanvas, [x, y, z]: Place3, side: number, half: number, bend: number, turned: Turned, paint: SkPaint) {
  'worklet';
  const a = spot(side * (x - half), y, z, turned);
  const b = spot(side * (x + half), y, z, turned);
  const reach = Math.hypot(b.x - a.x, b.y - a.y) / 2;
  if (reach < 0.01) return;
  const middle = spot(side * x, y + (bend * reach) / half, z, turned); // from the side a line is short, and flatter too
  const [nx, ny] = [(a.y - b.y) / 2 / reach, (b.x - a.x) / 2 / reach];
  const off = ((middle.x - (a.x + b.x) / 2) * nx + (middle.y - (a.y + b.y) / 2) * ny) / 2;
  const rise = Math.abs(off) < 0.02 * reach ? 0.02 * reach : off; // a straight line has no circle
  const radius = (reach * reach + rise * rise) / 2 / rise;
  const cx = (a.x + b.x) / 2 + nx * (rise - radius);
  const cy = (a.y + b.y) / 2 + ny * (rise - radius);
  const from = Math.atan2(a.y - cy, a.x - cx);
  const sweep = Math.atan2(b.y - cy, b.x - cx) - from;
  const shorter = sweep - 2 * Math.PI * Math.round(sweep / 2 / Math.PI);
  canvas.drawArc(oval(cx, cy, Math.abs(radius)), (from * 180) / Math.PI, (shorter * 180) / Math.PI, false, paint);
}

function drawFace(canvas: SkCanvas, pen: SkPathBuilder, turned: Turned, eyes: number) {
  'worklet';
  // An eye narrows before it turns out of sight.
  const shown = [-1, 1].map((side) => clamp((seen(PLACE.eye, turned, side).z - 0.22) * 5, 0, 1));
  for (const side of [-1, 1]) {
    const cheek = seen(PLACE.cheek, turned, side);
    if (cheek.z > 0) drawOval(canvas, cheek, SIZE.cheek[0] * Math.sqrt(cheek.z), SIZE.cheek[1], BLUSH);
    const open = shown[side < 0 ? 0 : 1];
    if (open && eyes <= 0.5) drawOval(canvas, seen(PLACE.eye, turned, side), SIZE.eye[0] * open, SIZE.eye[1] * (1 - 1.5 * eyes), EYE);
  }
  for (const side of [-1, 1]) {
    const open = shown[side < 0 ? 0 : 1];
    if (!open) continue;
    drawBow(canvas, PLACE.brow, side, LINE.brow[0] * open, LINE.brow[1], turned, BROW);
    if (eyes > 0.5) drawBow(canvas, PLACE.eye, side, LINE.lid[0], LINE.lid[1] * eyes, turned, LID);
  }
  const nose = seen(PLACE.nose, turned);
  const bridge = seen(PLACE.bridge, turned);
  if (nose.z > 0) paintAround(canvas, pen, [disc([nose.x, nose.y], SIZE.nose), disc([bridge.x, bridge.y], SIZE.bridge)], NOSE);
  if (seen(PLACE.mouth, turned).z > 0.15) drawBow(canvas, PLACE.mouth, 1, LINE.mouth[0], LINE.mouth[1], turned, MOUTH);
}

function drawHair(canvas: SkCanvas, pen: SkPathBuilder, skull: Spot, turned: Turned, partingRise: number) {
  'worklet';
  const top = spot(0, -HAIR.up, -HAIR.back, turned);
  const length = Math.hypot(top.x, top.y) || 1;
  const ux = top.x / length;
  const uy = top.y / length;
  const edge = (i: number) => {
    const t = (i / HAIR.points) * 2 * Math.PI; // right ear, forehead, left ear, nape
    const rise = partingRise * Math.exp(-(((t - HAIR.parting) / HAIR.partingWidth) ** 2));
    let { x, y, z } = spot(Math.cos(t), -HAIR.back * Math.sin(t) - HAIR.up * rise, HAIR.up * Math.sin(t) - HAIR.back * rise, turned);
    if (z <= 0) {
      // The edge is out of sight here: the outline follows the rim of the skull.
      const side = clamp(y * ux - x * uy, -1, 1);
      const up = Math.sqrt(1 - side * side);
      x = up * ux - side * uy;
      y = up * uy + side * ux;
    }
    return [skull.x + x * SIZE.hair, skull.y + y * SIZE.hair];
  };
  pen.reset();
  let [x, y] = edge(HAIR.points - 1);
  for (let i = 0; i <= HAIR.points; i++) {
    const [nextX, nextY] = edge(i);
    if (i === 0) pen.moveTo((x + nextX) / 2, (y + nextY) / 2);
    else pen.quadTo(x, y, (x + nextX) / 2, (y + nextY) / 2);
    x = nextX;
    y = nextY;
  }
  pen.close();
  drawPen(canvas, pen, HAIR_PAINT);
}

function drawBun(canvas: SkCanvas, { x, y, z }: Spot) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(SIZE.bun, SIZE.bun);
  if (z > 0) {
    BUN_SHADOW.setAlphaf(0.4 * Math.min(1, 2 * z));
    canvas.drawCircle(0, 0.12, 1.16, BUN_SHADOW);
  }
  canvas.drawCircle(0, 0, 1, BUN);
  canvas.restore();
}

function drawHead(canvas: SkCanvas, pen: SkPathBuilder, { head, headR, ang, pose: p }: FigureGeometry) {
  'worklet';
  const turned = { nod: p.nod * HEAD.nod, yaw: p.turn * HEAD.turn + p.twist * HEAD.withTwist, bow: p.fold * HEAD.withFold };
  const bun = seen(PLACE.bun, turned);
  const skull = seen(PLACE.skull, turned);
  const jaw = seen(PLACE.jaw, turned);
  const ears = [seen(PLACE.ear, turned, -1), seen(PLACE.ear, turned)];
  canvas.save();
  canvas.translate(head[0], head[1]);
  canvas.rotate((ang * 180) / Math.PI, 0, 0);
  canvas.scale(headR, headR);

  if (bun.z <= 0) drawBun(canvas, bun);
  for (const ear of ears) drawOval(canvas, ear, SIZE.ear[0], SIZE.ear[1], EAR);
  const face = around(pen, [disc([skull.x, skull.y], 1), disc([jaw.x, jaw.y], SIZE.jaw)]);
  canvas.drawPath(face, FACE);
  canvas.save();
  if (Math.abs(turned.yaw) > HEAD.facing) canvas.clipPath(face, ClipOp.Intersect, true); // what turns out of sight
  drawFace(canvas, pen, turned, p.eyes);
  canvas.restore();
  face.dispose();
  drawHair(canvas, pen, skull, turned, HAIR.partingRise * (1 - p.fold));
  for (const ear of ears) {
    const shown = clamp((ear.z + 0.2) * 7, 0, 1); // grows as it comes round to us
    if (shown) drawOval(canvas, ear, SIZE.ear[0] * shown, SIZE.ear[1] * shown, EAR);
  }
  if (bun.z > 0) drawBun(canvas, bun);
  canvas.restore();
}

// ---- All of it ----

/** Draws the person in body units around the middle of the seat, from a figure of that measure. */
export function drawPerson(canvas: SkCanvas, g: FigureGeometry, pen: SkPathBuilder) {
  'worklet';
  const { pose: p, neck, neckTop } = g;
  const sL = disc(g.sL, ROUND.shoulder);
  const sR = disc(g.sR, ROUND.shoulder);
  const trapeze = disc(neck, ROUND.trapeze, 0.03);
  const hipL = disc(g.hipL, ROUND.hip, -0.045);
  const hipR = disc(g.hipR, ROUND.hip, -0.045);
  const chest = [sL, trapeze, sR, hipR, hipL];
  const torso = around(pen, chest, WAIST * Math.min(1, 4 * Math.abs(p.lean)));
  const shirt = [sL, sR, hipR, hipL];

  const wide = 0.9 + Math.abs(g.fR[0] - g.fL[0]);
  canvas.drawOval({ x: -wide / 2, y: FLOOR + 0.02, width: wide, height: 0.16 }, ON_FLOOR);
  canvas.save();
  canvas.clipRRect(BACKREST, ClipOp.Intersect, true);
  canvas.translate(0.012, 0.03);
  canvas.drawPath(torso, ON_CHAIR);
  canvas.restore();

  drawLeg(canvas, pen, { hip: g.hipL, knee: g.kL, foot: g.fL, toes: g.toesL, size: g.footL, lift: p.lLeg });
  drawLeg(canvas, pen, { hip: g.hipR, knee: g.kR, foot: g.fR, toes: g.toesR, size: g.footR, lift: p.rLeg });
  canvas.save();
  canvas.translate(0.012, 0.03);
  paintAround(canvas, pen, [hipR, hipL], ON_LAP);
  canvas.restore();
  // The bent back. While the trunk is upright, the chest hides it.
  if (p.fold > 0) {
    paintAround(
      canvas,
      pen,
      [sL, hipL, disc(g.back, ROUND.back), hipR, sR, disc(neck, ROUND.trapeze, 0.03 + p.fold * ROUND.trapeze)],
      CLOTH,
    );
  }
  canvas.drawPath(torso, CLOTH);
  if (p.fold < 0.5) {
    canvas.save();
    clipAround(canvas, pen, shirt);
    canvas.translate((g.hipL[0] + g.hipR[0]) / 2 + 0.12 * p.twist, (g.hipL[1] + g.hipR[1]) / 2);
    canvas.rotate((p.lean * 180) / Math.PI, 0, 0);
    canvas.scale(1 - 0.2 * Math.abs(p.twist), (neck[1] - g.hipL[1]) / -0.87 / Math.max(0.5, Math.cos(p.lean)));
    PLAIN.setAlphaf(1 - 2 * p.fold);
    drawStill(canvas, SHIRT, PLAIN);
    PLAIN.setAlphaf(1);
    canvas.restore();
  }

  const faceDown = p.fold >= 0.5;
  const [cos, sin] = [Math.cos(p.lean), Math.sin(p.lean)];
  const collar = (x: number, y: number): Point => [neck[0] + p.twist * COLLAR.twist + x * cos - y * sin, neck[1] + x * sin + y * cos];
  if (!faceDown) {
    const shrugged = sL.y + sR.y < 2 * neck[1] + SHRUGGED; // then the neck lies below the line from shoulder to shoulder
    canvas.save();
    clipAround(canvas, pen, shrugged ? [sL, sR, disc(neck, ROUND.trapeze, 0.15)] : [sL, trapeze, sR]);
    for (const thick of [COLLAR.thick, -COLLAR.thick]) {
      const [x0, y0] = collar(-COLLAR.out - thick, -COLLAR.up);
      const [x1, y1] = collar(-COLLAR.roundOut - thick, COLLAR.deep + thick / 0.75);
      const [x2, y2] = collar(COLLAR.roundOut + thick, COLLAR.deep + thick / 0.75);
      const [x3, y3] = collar(COLLAR.out + thick, -COLLAR.up);
      pen.reset();
      drawPen(canvas, pen.moveTo(x0, y0).cubicTo(x1, y1, x2, y2, x3, y3), thick > 0 ? COLLAR_EDGE : CHEST);
    }
    canvas.restore();
  }
  const throat = disc(neckTop, ROUND.neck);
  paintFrom(canvas, pen, throat, [disc(between(neck, neckTop, 0.2), ROUND.neck), throat], NECK);

  const armL = { side: -1, up: p.lUp, shoulder: g.sL, elbow: g.eL, wrist: g.wL, tip: g.tipL };
  const armR = { side: 1, up: p.rUp, shoulder: g.sR, elbow: g.eR, wrist: g.wR, tip: g.tipR };
  const [higher, lower] = p.lUp >= p.rUp ? [armL, armR] : [armR, armL];
  for (const arm of [armL, armR]) {
    if (arm.up <= BEHIND_HEAD) continue;
    drawUpperArm(canvas, pen, arm, shirt);
    drawForearm(canvas, pen, arm, shirt);
  }
  if (!faceDown) drawHead(canvas, pen, g);
  drawMarks(canvas, g);
  // An arm laid across the chest passes between the other arm's elbow and hand.
  if (higher.up <= BEHIND_HEAD) drawUpperArm(canvas, pen, higher, shirt);
  if (lower.up <= BEHIND_HEAD) {
    drawUpperArm(canvas, pen, lower, shirt);
    drawForearm(canvas, pen, lower, shirt);
  }
  if (higher.up <= BEHIND_HEAD) drawForearm(canvas, pen, higher, shirt);
  if (faceDown) drawHead(canvas, pen, g);
  torso.dispose();
}

export const newPen = () => Skia.PathBuilder.Make();
