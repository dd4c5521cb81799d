import type { House } from '@/engine/games/paper-plane/houses';
import type { Person } from '@/engine/games/paper-plane/people';
import { block } from '../../shared/block';
import { linear, type Model, type Solid } from './clay';

/** The distance to a flat outline; negative inside. */
function toOutline(points: readonly (readonly [number, number])[], x: number, y: number) {
  let nearest = 1e9;
  let sign = 1;
  for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
    const [ax, ay] = points[i];
    const [bx, by] = points[j];
    const [ex, ey, wx, wy] = [bx - ax, by - ay, x - ax, y - ay];
    const t = Math.min(1, Math.max(0, (wx * ex + wy * ey) / (ex * ex + ey * ey)));
    nearest = Math.min(nearest, (wx - ex * t) ** 2 + (wy - ey * t) ** 2);
    const [above, below, left] = [y >= ay, y < by, ex * wy > ey * wx];
    if ((above && below && left) || (!above && !below && !left)) sign = -sign;
  }
  return sign * Math.sqrt(nearest);
}

/** No nearer than this to a pane: saves most of the sums. */
const beside = (x: number, y: number, width: number, height: number) => Math.max(Math.abs(x) - width / 2, Math.abs(y) - height / 2);

const DEPTH = 1.6;
const GLASS = linear('#2F5F7C');
const FRAME = linear('#FBF6EA');
const POT = linear('#D08A6C');

const [FLOOR, PANEL, PAPER] = ['#C58A5A', '#F3DDBB', '#F2C58E'].map(linear);

type Thing = { solid: Solid; ink: readonly number[] };

/** Boxes in a room, measured from its left lower corner. */
const standing =
  (left: number, floor: number) =>
  (ink: string, x: number, y: number, z: number, w: number, h: number, d: number, round = 0.04): Thing => ({
    ink: linear(ink),
    solid: (px, py, pz) => block(px - left - x, py - floor - y, pz - z, w / 2, h / 2, d / 2, round),
  });

const lamp = (left: number, top: number): Thing => ({
  ink: linear('#FFE9B8'),
  solid: (px, py, pz) => {
    const [x, y, z] = [px - left, py - top + 0.85, pz + 0.9];
    return Math.max(Math.hypot(x, y + 0.12, z) - 0.42, -y - 0.16) * 0.9;
  },
});

const WOOD = '#A86F48';

/** A table, a shelf with books, a lamp and a picture on the wall. */
function furnish(left: number, floor: number, width: number, height: number): Thing[] {
  const part = standing(left, floor);
  const books = ['#3A7593', '#F6EFE0', '#D08A6C', '#6FAECB', '#E7C27A', '#3A7593'];
  return [
    part(WOOD, width - 1.5, 1.02, -1, 1.9, 0.12, 1, 0.05),
    part(WOOD, width - 2.25, 0.5, -0.7, 0.11, 1, 0.11),
    part(WOOD, width - 0.75, 0.5, -0.7, 0.11, 1, 0.11),
    part('#FBF6EA', width - 1.1, 1.2, -0.8, 0.22, 0.24, 0.22, 0.05),
    part(WOOD, 2.1, 2.28, -2, 1.5, 0.09, 0.4, 0.03),
    ...books.map((ink, i) => part(ink, 1.55 + 0.17 * i, 2.52 + 0.03 * (i % 3), -2, 0.14, 0.42 + 0.06 * (i % 3), 0.3, 0.02)),
    part('#FBF6EA', width - 1.5, 2.4, -2.18, 1.1, 0.9, 0.08, 0.03),
    part('#6FAECB', width - 1.5, 2.4, -2.14, 0.86, 0.66, 0.06, 0.01),
    part('#5B4A3C', width / 2 + 0.25, height - 0.35, -0.9, 0.04, 0.7, 0.04, 0.01),
    lamp(left + width / 2 + 0.25, floor + height),
  ];
}

/** One's own room: a lamp over a desk with the paper for the next planes, and what is pinned above it. */
function furnishOwn(left: number, floor: number, width: number, height: number): Thing[] {
  const part = standing(left, floor);
  return [
    part(WOOD, 0.72, 0.86, -1.2, 1.3, 0.12, 1, 0.05),
    part(WOOD, 1.26, 0.42, -0.9, 0.11, 0.84, 0.11),
    part('#FBF6EA', 0.5, 1, -1.1, 0.6, 0.16, 0.5, 0.02),
    part('#D08A6C', 1.1, 1.04, -1.1, 0.2, 0.24, 0.2, 0.05),
    part('#6FAECB', 0.62, 1.78, -2.16, 0.4, 0.52, 0.06, 0.01),
    part('#FBF6EA', 1.14, 1.7, -2.16, 0.34, 0.42, 0.06, 0.01),
    part('#5B4A3C', width - 0.7, height - 0.3, -0.9, 0.04, 0.6, 0.04, 0.01),
    lamp(left + width - 0.7, floor + height + 0.1),
  ];
}

/** The lit room is open to the left, one's own to the right. */
const furnished = ([x, floor, width, height]: NonNullable<House['room']>, wall: number) =>
  x < 0 ? furnish(0, floor, x + width, height) : furnishOwn(x, floor, wall - x, height);

/** A house stands with its front at a depth of 0. */
export function houseOf({ outline, panes, chimney, wall, roof, room }: House): Model {
  const walls = outline.map(([x, y]) => [x, y === 0 ? -1 : y] as const);
  const slopes = outline.slice(1, -2).map((from, i) => {
    const to = outline[i + 2];
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]);
    return {
      x: (from[0] + to[0]) / 2,
      y: (from[1] + to[1]) / 2,
      cos: (to[0] - from[0]) / length,
      sin: (to[1] - from[1]) / length,
      half: length / 2 + 0.2,
    };
  });
  const body: Solid = (x, y, z) => {
    const flat = toOutline(walls, x, y) + 0.1;
    const deep = Math.abs(z + DEPTH) - DEPTH + 0.1;
    let distance = Math.hypot(Math.max(flat, 0), Math.max(deep, 0)) + Math.min(Math.max(flat, deep), 0) - 0.1;
    for (const [px, py, w, h] of z > -1.2 ? panes : []) {
      const [cx, cy] = [x - px - w / 2, y - py - h / 2];
      if (-beside(cx, cy, w, h) > distance) distance = Math.max(distance, -block(cx, cy, z, w / 2, h / 2, 0.28, 0.1));
    }
    return distance;
  };
  const roofs: Solid = (x, y, z) => {
    let distance = 1e9;
    for (const slope of slopes) {
      const [dx, dy] = [x - slope.x, y - slope.y];
      distance = Math.min(
        distance,
        block(dx * slope.cos + dy * slope.sin, dy * slope.cos - dx * slope.sin - 0.02, z + DEPTH, slope.half, 0.2, DEPTH + 0.24, 0.14),
      );
    }
    return distance;
  };
  const frames: Solid = (x, y, z) => {
    let distance = 1e9;
    if (z < -1) return 1;
    for (const [px, py, w, h] of panes) {
      const [cx, cy] = [x - px - w / 2, y - py - h / 2];
      if (beside(cx, cy, w, h) - 0.3 > distance) continue;
      distance = Math.min(
        distance,
        block(cx, cy + h / 2 + 0.05, z - 0.04, w / 2 + 0.14, 0.08, 0.16, 0.06),
        block(cx, cy, z + 0.22, 0.045, h / 2, 0.07, 0.03),
        block(cx, cy - 0.1, z + 0.22, w / 2, 0.045, 0.07, 0.03),
      );
    }
    return distance;
  };
  const stack: Solid = (x, y, z) => {
    if (!chimney) return 1e9;
    const [cx, top] = chimney;
    return Math.min(block(x - cx, y - top + 1.5, z + 1, 0.38, 1.5, 0.38, 0.1), block(x - cx, y - top + 0.1, z + 1, 0.5, 0.14, 0.5, 0.1));
  };
  const hollow: Solid = (x, y, z) =>
    room ? block(x - room[0] - room[2] / 2, y - room[1] - room[3] / 2, z, room[2] / 2, room[3] / 2, 2.2, 0.12) : 1e9;
  const things = room ? furnished(room, outline[outline.length - 1][0]) : [];
  const inRoom: Solid = (x, y, z) => {
    if (!things.length) return 1e9;
    let distance = hollow(x, y, z);
    if (distance > 1.5) return distance;
    distance = 1e9;
    for (const thing of things) distance = Math.min(distance, thing.solid(x, y, z));
    return distance;
  };
  const solid: Solid = (x, y, z) =>
    Math.min(Math.max(body(x, y, z), -hollow(x, y, z)), roofs(x, y, z), frames(x, y, z), stack(x, y, z), inRoom(x, y, z));
  const [wallInk, roofInk] = [linear(wall), linear(roof)];
  return {
    solid,
    depth: 0.6,
    paint(x, y, z) {
      if (roofs(x, y, z) < 0.015) return roofInk;
      if (frames(x, y, z) < 0.015) return FRAME;
      if (stack(x, y, z) < 0.015) return POT;
      for (const thing of things) if (thing.solid(x, y, z) < 0.015) return thing.ink;
      if (room && hollow(x, y, z) < 0.02) return y < room[1] + 0.03 ? FLOOR : y < room[1] + 1 ? PANEL : PAPER;
      return z < -0.2 && panes.some(([px, py, w, h]) => x > px && x < px + w && y > py && y < py + h) ? GLASS : wallInk;
    },
  };
}

/** A cloud of balls that melt into each other. */
export function cloudOf(balls: readonly (readonly [x: number, y: number, z: number, r: number])[]): Model {
  const ink = linear('#F6EFE0');
  return {
    depth: 2,
    paint: () => ink,
    solid(x, y, z) {
      let distance = 1e9;
      for (const [bx, by, bz, r] of balls) {
        const next = Math.hypot(x - bx, y - by, z - bz) - r;
        const near = Math.max(0.45 - Math.abs(distance - next), 0) / 0.45;
        distance = Math.min(distance, next) - near * near * 0.45 * 0.25;
      }
      return distance;
    },
  };
}

const ball = (x: number, y: number, z: number, r: number) => Math.hypot(x, y, z) - r;
const egg = (x: number, y: number, z: number, w: number, h: number, d: number) => (Math.hypot(x / w, y / h, z / d) - 1) * Math.min(w, h, d);
const melt = (a: number, b: number, soft: number) => {
  const near = Math.max(soft - Math.abs(a - b), 0) / soft;
  return Math.min(a, b) - near * near * soft * 0.25;
};

const gather = (things: Thing[]): Model => ({
  depth: 1,
  solid: (x, y, z) => {
    let distance = 1e9;
    for (const thing of things) distance = Math.min(distance, thing.solid(x, y, z));
    return distance;
  },
  paint: (x, y, z) => things.reduce((best, thing) => (thing.solid(x, y, z) < best.solid(x, y, z) ? thing : best)).ink,
});

/** Somebody of clay, a metre and a half high, with arms that reach up to a plane. */
export function personOf({ coat, hair, skin, hat }: Person): Model {
  const things: Thing[] = [
    { ink: linear(coat), solid: (x, y, z) => melt(egg(x, y - 0.42, z, 0.36, 0.55, 0.3), egg(x, y - 0.1, z, 0.42, 0.2, 0.34), 0.2) },
    {
      ink: linear(coat),
      solid: (x, y, z) =>
        Math.min(
          egg(0.8 * (x - 0.36) - 0.6 * (y - 0.74), 0.6 * (x - 0.36) + 0.8 * (y - 0.74), z - 0.1, 0.1, 0.24, 0.1),
          egg(0.8 * (x + 0.36) + 0.6 * (y - 0.74), -0.6 * (x + 0.36) + 0.8 * (y - 0.74), z - 0.1, 0.1, 0.24, 0.1),
        ),
    },
    {
      ink: linear(skin),
      solid: (x, y, z) =>
        Math.min(ball(x, y - 1.16, z, 0.29), ball(x - 0.53, y - 0.95, z - 0.1, 0.09), ball(x + 0.53, y - 0.95, z - 0.1, 0.09)),
    },
    {
      ink: linear('#33414C'),
      solid: (x, y, z) => Math.min(ball(x + 0.17, y - 1.17, z - 0.25, 0.034), ball(x + 0.01, y - 1.17, z - 0.29, 0.034)),
    },
    {
      ink: linear(hair),
      solid: (x, y, z) =>
        Math.max(egg(x - 0.04, y - 1.22, z + 0.05, 0.33, 0.32, 0.32), -(y - 1.2 + 0.5 * (0.12 - x) * (z > 0 ? -1 : 1)) * 0.8 - 0.02),
    },
  ];
  if (hat === 'baker')
    things.push({
      ink: linear('#FBF6EA'),
      solid: (x, y, z) => melt(egg(x, y - 1.62, z, 0.34, 0.2, 0.32), egg(x, y - 1.45, z, 0.24, 0.16, 0.24), 0.1),
    });
  if (hat === 'bun') things.push({ ink: linear(hair), solid: (x, y, z) => ball(x - 0.16, y - 1.56, z, 0.15) });
  if (hat === 'cap')
    things.push({
      ink: linear('#D08A6C'),
      solid: (x, y, z) =>
        Math.min(Math.max(egg(x, y - 1.3, z, 0.35, 0.26, 0.34), 1.28 - y), egg(x + 0.3, y - 1.3, z - 0.1, 0.24, 0.05, 0.2)),
    });
  return gather(things);
}

/** The cat of the roofs, sitting. */
export function cat(): Model {
  const fur = linear('#E9E2D4');
  const ear = (x: number, y: number, z: number) => Math.max(egg(x, y, z, 0.08, 0.16, 0.05), -y) * 0.8;
  return gather([
    {
      ink: fur,
      solid: (x, y, z) => {
        const body = melt(egg(x, y - 0.28, z, 0.26, 0.34, 0.24), egg(x - 0.06, y - 0.13, z, 0.32, 0.16, 0.28), 0.15);
        const head = melt(body, egg(x + 0.08, y - 0.7, z - 0.06, 0.22, 0.19, 0.2), 0.08);
        const ears = Math.min(ear(x + 0.2, y - 0.83, z - 0.06), ear(x - 0.04, y - 0.83, z - 0.06));
        const tail = Math.max(Math.abs(Math.hypot(x - 0.34, y - 0.3) - 0.24), Math.abs(z)) - 0.06;
        return Math.min(head, ears, x > 0.3 ? Math.max(tail, 0.02 - y) : 1);
      },
    },
    {
      ink: linear('#33414C'),
      solid: (x, y, z) => Math.min(ball(x + 0.17, y - 0.72, z - 0.235, 0.026), ball(x - 0.01, y - 0.72, z - 0.25, 0.026)),
    },
    { ink: linear('#D08A6C'), solid: (x, y, z) => ball(x + 0.09, y - 0.66, z - 0.265, 0.026) },
  ]);
}
