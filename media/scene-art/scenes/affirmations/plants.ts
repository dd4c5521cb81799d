import { type Point, shape } from '@/kit/canvas/brush';
import { pick, randInt, randRange } from '@/kit/numbers/random';
import { circle } from './brush';
import {
  along,
  at,
  blade,
  blob,
  disc,
  dot,
  type Easel,
  flower,
  frame,
  GREENERY,
  leaf,
  points,
  ridge,
  type Subject,
  splatter,
  sprig,
  step,
  through,
  UP,
} from './strokes';

export const blossom: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  let [x, y, angle] = [-3, floor - randRange(rand, 3, 12), -0.35];
  let bough = `M${at(x, y)}`;
  const buds: [number, number][] = [];
  for (let i = 0; i < 9; i++) {
    angle += randRange(rand, -0.3, 0.26);
    if (y < ground + 4) angle = Math.max(angle, randRange(rand, -0.15, 0.1)); // the words stand above
    [x, y] = step(x, y, angle, randRange(rand, 6, 11));
    bough += ` L${at(x, y)}`;
    const twig = step(x, y, angle - randRange(rand, 0.5, 1.2), randRange(rand, 5, 13));
    brush.line(shape(`M${at(x, y)} L${at(...twig)}`), 0.45, 0.7, 0.9);
    buds.push([x, y], [twig[0], twig[1]]);
  }
  brush.line(shape(bough), 0.95, 0.85, 0.9);
  for (const [bx, by] of buds) {
    if (rand() < 0.66) flower(easel, bx, by, randRange(rand, 3.8, 7.4), 0.5, 0.62);
    else dot(easel, bx, by, randRange(rand, 0.8, 1.5), 0.7);
  }
  splatter(easel, 70, floor - 24, 22, 12, 0.35);
};

export const peony: Subject = (easel) => {
  const { rand, floor } = easel;
  const x = randRange(rand, 68, 82);
  for (const [dx, dy, size] of [
    [0, 0, 17],
    [-23, 11, 11],
    [9, 20, 12],
  ] as const) {
    sprig(easel, x + dx * 0.7, floor + 4, UP + dx * 0.012, {
      length: 16 - dy * 0.3,
      leaves: 3,
      size: 12,
      slim: 0.5,
      bend: 0.1,
      pigment: 0.42,
    });
    flower(easel, x + dx, floor - 25 + dy, size, 0.5, 0.45);
    flower(easel, x + dx, floor - 25 + dy, size * 0.62, 0.5, 0.3);
  }
  splatter(easel, x - 20, floor - 30, 20, 14, 0.3);
};

export const herbs: Subject = (easel) => {
  const { rand, floor } = easel;
  const kinds = [
    { size: 9, slim: 0.62 },
    { size: 12, slim: 0.26 },
    { size: 8, slim: 0.42 },
  ];
  for (let i = 0; i < 7; i++) {
    const x = 4 + i * 15 + randRange(rand, -4, 4);
    const edge = Math.abs(x - 50) / 50;
    sprig(easel, x, floor + 3, UP + randRange(rand, -0.16, 0.16), {
      ...pick(rand, kinds),
      length: randRange(rand, 13, 22) + 17 * edge,
      leaves: randInt(rand, 5, 8),
      bend: randRange(rand, -0.5, 0.5),
      pigment: randRange(rand, 0.25, 0.55),
    });
  }
  splatter(easel, 50, floor - 28, 30, 12, 0.4);
};

export const bough: Subject = (easel) => {
  const { rand, floor } = easel;
  const left = rand() < 0.5;
  for (let i = 0; i < 3; i++)
    sprig(easel, left ? -3 : 103, floor - 3 - i * 7, left ? -0.24 - i * 0.2 : Math.PI + 0.24 + i * 0.2, {
      length: 58 - i * 14,
      leaves: 8,
      size: 15,
      slim: 0.5,
      bend: left ? 0.35 : -0.35,
      pigment: 0.42 - i * 0.07,
    });
  splatter(easel, left ? 70 : 30, floor - 22, 18, 12, 0.4);
};

export const posy: Subject = (easel) => {
  const { rand, floor } = easel;
  for (let i = 0; i < 22; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 5, 17), randRange(rand, -0.3, 0.3), 0.8, randRange(rand, 0.15, 0.4));
  for (let i = 0; i < 13; i++) {
    const x = randRange(rand, 2, 98);
    const long = randRange(rand, 9, 26) + 12 * (Math.abs(x - 50) / 50);
    const [tx, ty] = blade(easel, x, floor + 2, long, randRange(rand, -0.2, 0.2), 0.7, 0.42);
    leaf(easel, x, floor - long * 0.35, UP + randRange(rand, -1, 1), 8, 2.6, 0.38);
    flower(easel, tx, ty, randRange(rand, 3, 7.4), randRange(rand, 0.45, 0.7), rand() < 0.6 ? 0.6 : 0);
  }
  splatter(easel, 50, floor - 28, 34, 16, 0.35);
};

function wheat(easel: Easel, x: number, length: number, lean: number, pigment: number) {
  const { brush, floor, rand } = easel;
  const [tipX, tipY] = blade(easel, x, floor + 2, length, lean, 0.7, pigment * 0.9);
  const angle = UP + lean * 1.5;
  for (let i = 0; i < 7; i++) {
    const [gx, gy] = step(tipX, tipY, angle, i * 1.75);
    for (const hand of [-1, 1]) {
      leaf(easel, gx, gy, angle + hand * 0.42, 3.4 - i * 0.2, 1.5, pigment);
      const [ax, ay] = step(gx, gy, angle + hand * 0.3, 3);
      brush.line(
        shape(`M${at(ax, ay)} L${at(...step(ax, ay, angle + hand * randRange(rand, 0.1, 0.3), 4.5))}`),
        0.16,
        pigment * 0.8,
        GREENERY,
      );
    }
  }
}

export const field: Subject = (easel) => {
  const { rand } = easel;
  const lean = randRange(rand, -0.16, 0.16);
  for (let i = 0; i < 20; i++) {
    const x = randRange(rand, -2, 102);
    wheat(
      easel,
      x,
      randRange(rand, 12, 22) + 16 * (Math.abs(x - 50) / 50),
      lean + randRange(rand, -0.08, 0.08),
      randRange(rand, 0.3, 0.62),
    );
  }
};

/** A seed head: spokes with tufts, some already on their way. */
function dandelion(easel: Easel, x: number, length: number, lean: number, size: number, pigment: number) {
  const { brush, floor, rand } = easel;
  const [cx, cy] = blade(easel, x, floor + 2, length, lean, 0.8, pigment);
  const tuft = (tx: number, ty: number, angle: number, stalk: number) => {
    const [hx, hy] = step(tx, ty, angle, stalk);
    brush.line(shape(`M${at(tx, ty)} L${at(hx, hy)}`), 0.16, pigment, 0.5);
    for (let i = -2; i <= 2; i++)
      brush.line(shape(`M${at(hx, hy)} L${at(...step(hx, hy, angle + i * 0.42, size * 0.24))}`), 0.14, pigment * 0.8, 0.4);
  };
  for (let i = 0; i < 30; i++) if (rand() < 0.86) tuft(cx, cy, (i * 2 * Math.PI) / 30, size * randRange(rand, 0.62, 0.95));
  dot(easel, cx, cy, size * 0.12, pigment * 1.3);
  for (let i = 0; i < 5; i++)
    tuft(cx + size * randRange(rand, 1.2, 4), cy - size * randRange(rand, 0.2, 1.9), randRange(rand, -1.6, -0.4), size * 0.4);
}

export const seeds: Subject = (easel) => {
  const { rand, floor } = easel;
  for (let i = 0; i < 16; i++)
    blade(easel, randRange(rand, 0, 60), floor + 2, randRange(rand, 8, 20), randRange(rand, -0.3, 0.3), 1.1, 0.35);
  dandelion(easel, 18, 42, 0.05, 10, 0.62);
  dandelion(easel, 38, 23, 0.12, 7, 0.5);
};

export const windyGrass: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  const lean = randRange(rand, 0.25, 0.45);
  disc(easel, randRange(rand, 66, 80), ground - 8, 9, 0.6, 0.3);
  for (let i = 0; i < 46; i++)
    blade(
      easel,
      i * 2.3 - 8 + randRange(rand, -2, 2),
      floor + 2,
      randRange(rand, 9, 27),
      lean * randRange(rand, 0.6, 1.3),
      randRange(rand, 0.6, 1.5),
      randRange(rand, 0.2, 0.55),
    );
  for (let i = 0; i < 6; i++) {
    const [x, y] = blade(easel, randRange(rand, 0, 80), floor + 2, randRange(rand, 24, 36), lean, 0.6, 0.45);
    flower(easel, x, y, randRange(rand, 2.4, 4.4), 0.6);
  }
};

/** The same seedling on six days. */
export const seedling: Subject = (easel) => {
  const { rand, floor } = easel;
  for (let day = 0; day < 6; day++) {
    const x = 10 + day * 16 + randRange(rand, -2, 2);
    sprig(easel, x, floor - 3, UP + randRange(rand, -0.08, 0.08), {
      length: 5 + day * 6.2,
      leaves: 1 + day,
      size: 5 + day * 1.3,
      slim: 0.55,
      bend: randRange(rand, -0.25, 0.25),
      pigment: randRange(rand, 0.4, 0.6),
      spread: 0.95,
    });
    for (let i = 0; i < 7; i++)
      dot(easel, x + randRange(rand, -4, 4), floor - 3 + randRange(rand, -0.6, 1.2), randRange(rand, 0.3, 0.8), 0.45, 0.5);
  }
};

function butterfly({ brush, rand }: Easel, x: number, y: number, size: number, pigment: number) {
  const lean = randRange(rand, -0.7, 0.7);
  for (const hand of [-1, 1]) {
    const fold = hand > 0 ? 1 : randRange(rand, 0.55, 0.95);
    const p = (out: number, up: number) =>
      at(
        x + (Math.cos(lean) * out * hand * fold + Math.sin(lean) * up) * size,
        y + (Math.sin(lean) * out * hand * fold - Math.cos(lean) * up) * size,
      );
    const upper = `M${p(0.04, 0.1)} C${p(0.3, 0.9)} ${p(1, 1.15)} ${p(1.1, 0.8)} C${p(1.15, 0.4)} ${p(0.7, 0.05)} ${p(0.04, 0)}Z`;
    const lower = `M${p(0.04, 0)} C${p(0.6, 0.05)} ${p(0.9, -0.2)} ${p(0.75, -0.6)} C${p(0.55, -0.9)} ${p(0.2, -0.5)} ${p(0.04, -0.1)}Z`;
    for (const wing of [upper, lower])
      brush.lay(shape(wing), pigment, randRange(rand, 0, 0.3), along(`${x},${y} ${x + hand * size},${y - size * 0.6}`, 0.5, 1.5));
    brush.keep(
      shape(`M${p(0.15, 0.16)} C${p(0.4, 0.7)} ${p(0.8, 0.9)} ${p(0.88, 0.7)} C${p(0.9, 0.45)} ${p(0.6, 0.18)} ${p(0.15, 0.16)}Z`),
      0.5,
      size * 0.05,
    );
  }
  const [hx, hy] = step(x, y, UP + lean, size * 0.36);
  brush.line(shape(`M${at(...step(x, y, UP + lean, -size * 0.4))} L${at(hx, hy)}`), size * 0.09, pigment * 1.5, 0.8);
  for (const hand of [-0.4, 0.4])
    brush.line(shape(`M${at(hx, hy)} L${at(...step(hx, hy, UP + lean + hand, size * 0.5))}`), size * 0.03, pigment * 1.3, 0.8);
}

export const butterflies: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  for (let i = 0; i < 5; i++)
    sprig(easel, 4 + i * 9, floor + 3, UP + randRange(rand, -0.1, 0.35), {
      length: randRange(rand, 15, 36) - i * 2,
      leaves: 6,
      size: 8,
      slim: 0.36,
      bend: 0.4,
      pigment: randRange(rand, 0.3, 0.55),
    });
  butterfly(easel, randRange(rand, 60, 70), ground + 2, 8, 0.6);
  butterfly(easel, randRange(rand, 80, 90), ground - 12, 4.6, 0.5);
  butterfly(easel, randRange(rand, 44, 52), ground + 17, 4, 0.5);
};

export const orchard: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  let [x, y, angle] = [-3, ground + 2, 0.12];
  let twig = `M${at(x, y)}`;
  const joints: [number, number][] = [];
  for (let i = 0; i < 10; i++) {
    angle += randRange(rand, -0.12, 0.16);
    [x, y] = step(x, y, angle, randRange(rand, 5.5, 8));
    twig += ` L${at(x, y)}`;
    joints.push([x, y]);
  }
  brush.line(shape(twig), 0.9, 0.85, 0.8);
  for (const [jx, jy] of joints)
    for (const hand of [-1, 1])
      leaf(easel, jx, jy, hand * randRange(rand, 0.5, 1.5), randRange(rand, 7, 11), 4.2, randRange(rand, 0.4, 0.65));
  joints.forEach(([jx, jy], i) => {
    if (i % 2 || rand() < 0.2) return;
    const r = randRange(rand, 3.2, 4.5);
    const low = Math.min(floor - r - 1, jy + randRange(rand, 5, 9) + r);
    brush.line(shape(`M${at(jx, jy)} Q${at(jx + 1, jy + 3)} ${at(jx, low - r * 0.8)}`), 0.4, 0.9, 0.8);
    brush.lay(circle(jx, low, r), 0.8, 0.12, along(`${jx - r},${low - r} ${jx + r},${low + r}`, 0.7, 1.4));
    brush.keep(circle(jx - r * 0.35, low - r * 0.3, r * 0.3), 0.5, r * 0.14);
  });
};

/** Fans of a ginkgo on their way down, and those that have arrived. */
export const ginkgo: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  const fan = (x: number, y: number, size: number, turn: number) => {
    const to = frame(x, y, size, turn);
    const rim = Array.from({ length: 9 }, (_, i): Point => {
      const angle = UP + (i - 4) * 0.29;
      const r = 6 * (i === 4 ? 0.74 : randRange(rand, 0.92, 1.06));
      return [Math.cos(angle) * r, Math.sin(angle) * r];
    });
    const outline = blob(to([[-0.3, 0.2], ...rim, [0.3, 0.2]]));
    const [left, right] = rand() < 0.5 ? [0.6, 1.3] : [1.3, 0.6];
    brush.lay(outline, randRange(rand, 0.35, 0.6), randRange(rand, 0, 0.7), along(to('-4,-3 4,-3'), left, right));
    if (rand() < 0.6) brush.light(outline, randRange(rand, 0.16, 0.4), 0.2);
    for (let i = 1; i < 8; i++) brush.line(through(to(`0,0 ${rim[i][0] * 0.82},${rim[i][1] * 0.82}`)), 0.1 * size, 0.5, 0.6);
    brush.line(through(to(`0,0 0.5,2.6 ${randRange(rand, -0.6, 2)},5`)), 0.3 * size, 0.75, 0.6);
  };
  for (let i = 0; i < 13; i++) {
    const part = i / 12;
    fan(4 + 92 * ((i * 0.38 + rand() * 0.16) % 1), floor - 3 - 16 * (1 - part) ** 1.2, 0.5 + 0.55 * part, randRange(rand, -1.9, 1.9));
  }
  fan(randRange(rand, 8, 18), ground - 7, 0.62, randRange(rand, 0.4, 1.2));
  fan(randRange(rand, 80, 90), ground - 21, 0.46, randRange(rand, -1.4, -0.5));
};

function tulip({ brush, rand }: Easel, x: number, y: number, size: number, pigment: number, pale: number) {
  const to = frame(x, y, size, randRange(rand, -0.16, 0.16));
  const petal = (points: Point[], strength: number) => {
    brush.lay(blob(to(points)), pigment * strength, randRange(rand, 0, 0.15), along(to('0,-9 0,0.5'), 0.7, 1.4));
    if (pale) brush.keep(blob(to(points.map(([dx, dy]) => [dx * 0.9, dy * 0.93 - 0.4]))), pale * randRange(rand, 0.7, 1.1), 0.25 * size);
  };
  petal(
    [
      [-2.2, -1.4],
      [-2.6, -5.6],
      [0, -9.6],
      [2.6, -5.6],
      [2.2, -1.4],
    ],
    0.8,
  );
  petal(
    [
      [0, 0.4],
      [-3.4, -1.4],
      [-4.2, -5.4],
      [-3, -9],
      [-1, -5.6],
      [0.6, -2],
    ],
    1,
  );
  petal(
    [
      [0, 0.4],
      [3.4, -1.4],
      [4.2, -5.4],
      [3, -9],
      [1, -5.6],
      [-0.6, -2],
    ],
    1.1,
  );
}

/** A long leaf that bends over. */
function strap({ brush, rand }: Easel, x: number, y: number, length: number, lean: number, width: number, pigment: number) {
  const tip: Point = [x + lean * length, y - length * randRange(rand, 0.72, 0.95)];
  const middle: Point = [x + lean * length * 0.3, y - length * 0.6];
  brush.lay(
    blob([[x - width * 0.3, y], [middle[0] - width / 2, middle[1]], tip, [middle[0] + width / 2, middle[1] + 1], [x + width * 0.3, y]]),
    pigment,
    randRange(rand, 0.55, 1),
    along([[x, y], tip], 0.5, 1.2),
  );
  brush.line(through([[x, y], middle, [tip[0], tip[1] + 1]]), 0.16, pigment, GREENERY);
}

export const tulips: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  for (let i = 0; i < 9; i++) {
    const x = 6 + i * 11 + randRange(rand, -3, 3);
    const long = randRange(rand, 13, 21) + 9 * (Math.abs(x - 50) / 50);
    for (const hand of [-1, 1])
      strap(
        easel,
        x + hand,
        floor + 3,
        long * randRange(rand, 0.7, 1),
        hand * randRange(rand, 0.15, 0.42),
        randRange(rand, 2, 3.4),
        randRange(rand, 0.25, 0.5),
      );
    const top: Point = [x + randRange(rand, -1.6, 1.6), floor - long];
    brush.line(through([[x, floor + 3], [x + 0.4, floor - long * 0.5], top]), 0.7, 0.5, GREENERY);
    tulip(easel, top[0], top[1] + 0.6, randRange(rand, 0.8, 1.15), randRange(rand, 0.5, 0.75), rand() < 0.5 ? 0.6 : 0);
  }
};

export const poppies: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  for (let i = 0; i < 26; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 6, 17), randRange(rand, -0.3, 0.3), 0.8, randRange(rand, 0.2, 0.45));
  const cup = (x: number, y: number, size: number) => {
    const to = frame(x, y, size, randRange(rand, -0.3, 0.3));
    const crinkled = (points: Point[]) =>
      blob(to(points.map(([dx, dy]) => [dx + randRange(rand, -0.4, 0.4), dy + randRange(rand, -0.4, 0.4)])));
    const fade = along(to('0,-7 0,3'), 0.75, 1.35);
    brush.lay(
      crinkled([
        [-5.6, -1],
        [-6.4, -4.6],
        [-3, -7.4],
        [0.4, -6.6],
        [3.4, -7.6],
        [6.6, -4.4],
        [5.4, -0.8],
        [0, 0.4],
      ]),
      0.62,
      0.05,
      fade,
    );
    brush.lay(circle(...to('0,-2.4')[0], 1.7 * size), 1.3, 0.9);
    for (let i = 0; i < 9; i++) dot(easel, ...to(`${randRange(rand, -2.8, 2.8)},${randRange(rand, -4.4, -1.8)}`)[0], 0.24 * size, 1.5, 0.9);
    brush.lay(
      crinkled([
        [-6.2, -3],
        [-3, -1.6],
        [0, -1.8],
        [3, -1.6],
        [6.2, -3],
        [5, 1.8],
        [0, 3.8],
        [-5, 1.8],
      ]),
      0.72,
      0.02,
      fade,
    );
    brush.keep(blob(to('-4.4,0 -1.6,-0.4 -1,1.8 -3.4,1.6')), 0.22, 0.5 * size);
  };
  const stalk = (x: number, top: Point) =>
    brush.line(through([[x, floor + 2], [x + (top[0] - x) * 0.2, (floor + top[1]) / 2], top]), 0.42, 0.7, 0.8);
  for (const [x, long, size] of [
    [16, 30, 1.05],
    [35, 17, 0.8],
    [54, 13, 1.1],
    [72, 20, 0.74],
    [87, 31, 1.2],
  ] as const) {
    const top: Point = [x + randRange(rand, -4, 4), floor - long + randRange(rand, -2, 2)];
    stalk(x, [top[0], top[1] + 3 * size]);
    cup(...top, size);
  }
  for (const x of [26, 64]) {
    const top: Point = [x + randRange(rand, -2, 2), floor - randRange(rand, 20, 25)];
    brush.line(
      through([[x, floor + 2], [x - 0.5, top[1] + 6], top, [top[0] + 2, top[1] - 0.6], [top[0] + 3.2, top[1] + 1.6]]),
      0.4,
      0.7,
      0.8,
    );
    brush.lay(blob(frame(top[0] + 3.4, top[1] + 3.6)('0,-2.4 1.3,0 0,2.2 -1.3,0')), 0.75, 0.8);
  }
};

/** One that looks over the edge of the card, and a small one behind it. */
export const sunflower: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const head = (x: number, y: number, r: number) => {
    for (const [count, long, white] of [
      [19, 1.95, 0.2],
      [17, 1.78, 0.5],
    ] as const)
      for (let i = 0; i < count; i++) {
        const angle = (i / count) * 2 * Math.PI + randRange(rand, -0.1, 0.1);
        const to = frame(x, y, r, angle);
        const reach = long * randRange(rand, 0.9, 1.08);
        const petal = blob(to(`0.72,-0.16 1.25,-0.24 ${reach},${randRange(rand, -0.08, 0.08)} 1.25,0.24 0.72,0.16`));
        brush.lay(petal, 0.55, 0.1, along([to('0.8,0')[0], to(`${reach},0`)[0]], 1.4, 0.7));
        brush.light(blob(to(`0.95,-0.1 1.3,-0.17 ${reach - 0.12},0 1.3,0.17 0.95,0.1`)), white, 0.05 * r);
      }
    brush.hide(circle(x, y, r * 0.92));
    brush.lay(circle(x, y, r * 0.92), 0.95, 0.8, along(`${x - r},${y - r} ${x + r},${y + r}`, 0.8, 1.3));
    for (let i = 0; i < 150; i++) {
      const [dx, dy] = step(x, y, i * 2.39996, r * 0.88 * Math.sqrt(i / 150));
      brush.keep(circle(dx, dy, 0.034 * r), 0.34 * (i / 150), 0);
    }
  };
  const x = randRange(rand, 76, 82);
  const stem = (from: number, [tx, ty]: Point, wide: number) =>
    brush.line(through(`${from},${floor + 4} ${from - 1},${(floor + ty) / 2} ${tx},${ty}`), wide, 0.6, GREENERY);
  stem(24, [20, floor - 18], 1);
  leaf(easel, 23, floor - 6, -0.5, 12, 7, 0.42);
  leaf(easel, 23, floor - 9, Math.PI + 0.4, 11, 6, 0.36);
  head(20, floor - 20, 4.4);
  stem(x + 3, [x, floor - 16], 2);
  leaf(easel, x, floor - 3, Math.PI + 0.25, 24, 13, 0.45);
  head(x, floor - 15, 8.6);
};

export const lavender: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  for (let i = 0; i < 24; i++) {
    const x = randRange(rand, 2, 98);
    const long = randRange(rand, 15, 23) + 13 * (Math.abs(x - 50) / 50) ** 1.4;
    const lean = (x - 50) * 0.003 + randRange(rand, -0.1, 0.1);
    const [tx, ty] = blade(easel, x, floor + 2, long, lean, 0.5, 0.42);
    const angle = UP + lean;
    const pigment = randRange(rand, 0.4, 0.8);
    for (let ring = 0; ring < 7; ring++) {
      const [rx, ry] = step(tx, ty, angle, ring * 1.35 - 1);
      const wide = [0.8, 1.25, 1.35, 1.2, 1, 0.75, 0.45][ring];
      for (const part of [-1, -0.35, 0.35, 1])
        brush.lay(
          circle(rx + part * wide, ry + randRange(rand, -0.3, 0.3) + 0.3 * Math.abs(part), randRange(rand, 0.42, 0.72)),
          pigment * randRange(rand, 0.7, 1.2),
          0.05,
        );
    }
  }
};

/** They come up while it is still winter. */
export const snowdrops: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const snow = through(
    `-6,${floor - 6} 14,${floor - 8} 34,${floor - 5.4} 58,${floor - 8.6} 80,${floor - 6} 106,${floor - 9} 108,${floor + 8} -8,${floor + 8}`,
    true,
  );
  const bell = (x: number, y: number, size: number, hand: 1 | -1) => {
    const to = frame(x, y, size, hand * 0.12, hand);
    brush.lay(circle(...to('0,0')[0], 1.05 * size), 0.8, 0.85);
    for (const points of [
      [
        [0, 0.4],
        [-3.2, 3],
        [-3.6, 7],
        [-1.6, 8.8],
        [-0.2, 5],
      ],
      [
        [0, 0.4],
        [3.2, 3],
        [3.6, 7],
        [1.6, 8.8],
        [0.2, 5],
      ],
      [
        [0, 0.2],
        [-1.8, 3.6],
        [-1.5, 8],
        [0, 9.6],
        [1.5, 8],
        [1.8, 3.6],
      ],
    ] as Point[][]) {
      brush.lay(blob(to(points)), 0.55, 0.4);
      brush.keep(blob(to(points.map(([dx, dy]) => [dx * 0.93, dy * 0.96 + 0.1]))), 0.9, 0.08);
    }
    brush.line(through(to('-0.7,7.6 0,8.4 0.7,7.6')), 0.3 * size, 0.6, 0.9);
  };
  for (const [x, long, hand] of [
    [14, 27, 1],
    [24, 19, -1],
    [46, 16, 1],
    [68, 18, -1],
    [80, 24, 1],
    [90, 30, -1],
  ] as const) {
    const foot = floor - 4;
    for (const side of [-1, 1])
      strap(easel, x + side, foot + 3, long * randRange(rand, 0.6, 0.9), side * randRange(rand, 0.08, 0.24), 1.7, 0.55);
    const top: Point = [x + hand * 1.4, foot - long];
    const hook: Point = [x + hand * 5, foot - long + 2.6];
    brush.line(through([[x, foot + 2], [x + hand * 0.3, foot - long * 0.6], top, hook]), 0.5, 0.7, 0.85);
    bell(hook[0] + hand * 0.2, hook[1] + 0.7, randRange(rand, 0.72, 0.92), hand);
  }
  brush.lay(snow, 0.18, 0.2);
  brush.keep(snow, 0.82, 0.7);
  for (let i = 0; i < 26; i++)
    brush.keep(circle(randRange(rand, 0, 100), floor * rand(), randRange(rand, 0.25, 0.7)), randRange(rand, 0.3, 0.7), 0.15);
};

/** Fronds, and one that is still rolled up. */
export const ferns: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const frond = (x: number, long: number, lean: number, pigment: number) => {
    let [px, py, angle] = [x, floor + 3, UP + lean * 0.4];
    const spine: Point[] = [[px, py]];
    const count = 19;
    for (let i = 0; i < count; i++) {
      angle += lean * 0.075;
      [px, py] = step(px, py, angle, long / count);
      spine.push([px, py]);
      const part = i / count;
      const reach = long * 0.3 * Math.sin(Math.PI * Math.min(1, 0.16 + 0.84 * part)) ** 0.8 * (i < 3 ? 0 : 1);
      if (reach > 0.6)
        for (const hand of [-1, 1])
          leaf(easel, px, py, angle + hand * randRange(rand, 1, 1.2), reach, reach * 0.26, pigment * randRange(rand, 0.75, 1.1));
    }
    brush.line(through(spine), 0.42, pigment, GREENERY);
  };
  frond(8, 42, 0.75, 0.4);
  frond(20, 36, -0.6, 0.32);
  frond(92, 44, -0.7, 0.42);
  frond(78, 30, 0.55, 0.34);
  const x = randRange(rand, 44, 56);
  const curl = Array.from({ length: 26 }, (_, i): Point => {
    const angle = -i * 0.46;
    const r = 5.2 * (1 - i / 27);
    return [x + 5.2 + Math.cos(angle + Math.PI) * r, floor - 14 + Math.sin(angle + Math.PI) * r * -1];
  });
  brush.line(through([[x - 1, floor + 3], [x - 0.6, floor - 6], ...curl]), 1.15, 0.7, 0.7);
  for (let i = 0; i < 20; i += 1)
    dot(easel, curl[i][0] + randRange(rand, -0.5, 0.5), curl[i][1] + randRange(rand, -0.5, 0.5), 0.5, 0.6, 0.9);
};

export const mushrooms: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  for (let i = 0; i < 34; i++)
    blade(
      easel,
      randRange(rand, -2, 102),
      floor + 2,
      randRange(rand, 4, 13),
      randRange(rand, -0.35, 0.35),
      0.8,
      randRange(rand, 0.25, 0.5),
    );
  const one = (x: number, foot: number, size: number, turn: number) => {
    const to = frame(x, foot, size, turn);
    const stem = to('-1.7,0.6 -1.1,-6 -1.2,-11 1.2,-11 1.1,-6 1.9,0.6');
    brush.lay(blob(stem), 0.45, 0.4);
    brush.keep(blob(to('-1.3,0 -0.8,-6 -0.9,-10.4 0.4,-10.4 0.4,-6 0.6,0')), 0.72, 0.25 * size);
    brush.lay(blob(to('-7,-9.6 0,-8.4 7,-9.6 4,-11 -4,-11')), 0.62, 0.6);
    const cap = to('-7.4,-9.7 -5.8,-14 0,-17 5.8,-14 7.4,-9.7 0,-10.8');
    brush.hide(blob(cap));
    brush.lay(blob(cap), 0.75, 0.06, along(to('-4,-16 5,-9'), 0.7, 1.35));
    for (let i = 0; i < 6; i++) {
      const angle = UP + (i - 2.5) * 0.42 + randRange(rand, -0.1, 0.1);
      const r = randRange(rand, 2.6, 5);
      brush.keep(
        circle(...to(`${Math.cos(angle) * r * 1.15},${-10.8 + Math.sin(angle) * r}`)[0], size * randRange(rand, 0.36, 0.75)),
        0.72,
        0.1,
      );
    }
  };
  const x = randRange(rand, 58, 66);
  one(x + 11, floor - 4, 0.66, 0.16);
  one(x, floor - 1, 1.15, -0.06);
  one(x - 14, floor - 1, 0.5, -0.2);
  for (let i = 0; i < 12; i++)
    blade(easel, x + randRange(rand, -22, 22), floor + 2, randRange(rand, 3, 8), randRange(rand, -0.4, 0.4), 0.9, 0.6);
};

/** Rose hips, which winter leaves alone. */
export const rosehips: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const twig: Point[] = Array.from({ length: 9 }, (_, i) => [
    -4 + i * 11.5,
    floor - 8 - 14 * Math.sin((i / 8) * 2.5) + randRange(rand, -1, 1),
  ]);
  brush.line(through(twig), 0.85, 0.9, 0.85);
  for (const [x, y] of twig.slice(1)) {
    for (const hand of [-1, 1]) {
      const angle = UP + hand * randRange(rand, 0.3, 1.4);
      if (rand() < 0.5) leaf(easel, x, y, angle, randRange(rand, 6, 9), 3.4, randRange(rand, 0.3, 0.55));
      const [bx, by] = step(x, y, angle + randRange(rand, -0.5, 0.5), randRange(rand, 4.5, 8));
      brush.line(through(`${x},${y} ${(x + bx) / 2 + 0.5},${(y + by) / 2} ${bx},${by}`), 0.32, 0.85, 0.8);
      const size = randRange(rand, 0.8, 1.15);
      const to = frame(bx, by, size, angle - UP + randRange(rand, -0.2, 0.2));
      const hip = to('0,0.8 -1.9,-0.8 -1.8,-3 0,-4.4 1.8,-3 1.9,-0.8');
      brush.lay(blob(hip), 0.95, 0.04, along(to('-2,-3 2,0'), 0.75, 1.4));
      brush.keep(blob(to('-1,-2.8 -0.4,-3.2 -0.6,-1.8 -1.1,-1.6')), 0.6, 0.15);
      for (const tip of [-0.7, 0, 0.7]) brush.line(through(to(`0,-4.2 ${tip},-5.6`)), 0.22, 0.95, 0.8);
    }
  }
};

/** A cactus in flower. */
export const cactus: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground + 1, 11, 0.3, 0.22);
  const ball = (x: number, y: number, r: number) => {
    const outline = frame(x, y, r)('0,-1 0.72,-0.72 1,0 0.74,0.72 0,0.94 -0.74,0.72 -1,0 -0.72,-0.72');
    brush.lay(blob(frame(x + 0.5 * r, y + 0.92 * r, r)('-1.4,0 0,-0.15 1.3,0 0,0.14')), 0.5, 0.5);
    brush.hide(blob(outline));
    brush.lay(blob(outline), 0.66, 0.85, along(`${x - r},${y - r} ${x + r},${y + 0.6 * r}`, 0.55, 1.3));
    for (let rib = -3; rib <= 3; rib++) {
      const out = Math.sin((rib / 3.6) * (Math.PI / 2));
      brush.line(
        through(`${x + out * r * 0.2},${y - 0.93 * r} ${x + out * r * 0.86},${y - 0.1 * r} ${x + out * r * 0.56},${y + 0.85 * r}`),
        0.24,
        0.7,
        0.8,
      );
      for (let i = 0; i < 6; i++) {
        const t = (i + 0.5) / 6;
        const [sx, sy] = [x + out * r * (0.2 + 0.7 * Math.sin(Math.PI * Math.min(t, 0.62))), y - 0.9 * r + 1.7 * r * t];
        for (const turn of [-0.9, 0, 0.9]) brush.keep(blob([[sx, sy], step(sx, sy, UP + turn + out, 0.17 * r), [sx + 0.16, sy]]), 0.6, 0);
      }
    }
  };
  const x = randRange(rand, 66, 74);
  ball(x - 19, floor - 8, 5.4);
  ball(x, floor - 11, 10.4);
  flower(easel, x - 2, floor - 22, 5.6, 0.6, 0.7);
  flower(easel, x + 5, floor - 20.4, 3.6, 0.6, 0.6);
  flower(easel, x - 19, floor - 13.4, 3, 0.6, 0.6);
  for (let i = 0; i < 9; i++) dot(easel, randRange(rand, 4, 96), floor - randRange(rand, 0.5, 5), randRange(rand, 0.4, 1.3), 0.5, 0.6);
};

/** An acorn that has made up its mind. */
export const acorn: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 40, 58), floor - 8];
  for (let i = 0; i < 60; i++)
    dot(easel, randRange(rand, 0, 100), floor - 4.4 + randRange(rand, -0.7, 4), randRange(rand, 0.3, 1), randRange(rand, 0.3, 0.6), 0.6);
  brush.line(through(frame(x, y)('5.5,0 8,2 7.4,6 9,12')), 0.8, 0.7, 0.5);
  const tip: Point = [x + 5, y - 21];
  brush.line(through([[x + 5, y], [x + 7.6, y - 4], [x + 5.4, y - 12], tip]), 0.8, 0.62, GREENERY);
  leaf(easel, x + 5.8, y - 12, -0.35, 12, 5.4, 0.5);
  leaf(easel, x + 5.6, y - 14, Math.PI + 0.5, 11, 5, 0.44);
  leaf(easel, ...tip, UP + 0.45, 9, 4.2, 0.5);
  leaf(easel, ...tip, UP - 0.6, 7, 3.2, 0.42);
  const to = frame(x, y, 1.15, 0.14);
  const nut = to('-3,-3.5 2.6,-3.4 6.4,-0.6 7.6,0 6.4,0.8 2.6,3.5 -3,3.4');
  brush.hide(blob(nut));
  brush.lay(blob(nut), 0.7, 0.3, along(to('0,-3.6 0,3.6'), 0.6, 1.35));
  brush.keep(blob(to('-1,-2.2 2.6,-2 4,-1 0,-1.2')), 0.42, 0.4);
  const cap = to('-2,-4.2 -5,-3.8 -6.8,0 -5,3.8 -2,4.2 -1.2,0');
  brush.hide(blob(cap));
  brush.lay(blob(cap), 0.95, 0.8);
  for (let i = 0; i < 22; i++) brush.keep(circle(...to(`${randRange(rand, -5.8, -2)},${randRange(rand, -3.2, 3.2)}`)[0], 0.3), 0.3, 0);
  brush.line(through(to('-6.6,0 -9.4,-1')), 0.8, 0.9, 0.8);
};

/** Nobody on this card is in a hurry. */
export const snail: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const y = floor - 9;
  for (let i = 0; i < 18; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 5, 15), randRange(rand, -0.3, 0.3), 0.9, randRange(rand, 0.2, 0.45));
  const bent: Point[] = [
    [-6, floor + 2],
    [22, y + 1.6],
    [50, y - 0.4],
    [78, y + 3],
    [100, floor - 1],
  ];
  brush.lay(blob([...bent, [70, floor - 1], [40, floor - 2], [10, floor + 4]]), 0.5, 0.8, along(`0,${y} 100,${y}`, 1.2, 0.6));
  brush.line(through(bent.map(([x, at]) => [x, at + 2.4])), 0.3, 0.6, 0.8);
  const to = frame(randRange(rand, 50, 58), y - 0.2, 1.1);
  const body = to('-13,0.2 -6,-1.4 2,-1.8 7.6,-3 9.4,-7 12,-7.6 13.2,-5.6 11.4,-1.6 7,0.6 -4,0.9');
  brush.lay(blob(body), 0.5, 0.3);
  brush.keep(blob(to('-10,0 -4,-0.8 7,-1.6 10.4,-5.6 11.8,-5.8 10.4,-2 6,0 -4,0.4')), 0.5, 0.3);
  for (const [tx, ty] of points('14,-12 11.4,-12.6')) {
    brush.line(through(to(`${12 + (tx - 12) * 0.2},-7 ${tx},${ty}`)), 0.42, 0.7, 0.4);
    brush.lay(circle(...to(`${tx},${ty}`)[0], 0.55), 1, 0.6);
  }
  const centre = to('-1,-7.4')[0];
  brush.hide(circle(...centre, 7.6));
  brush.lay(circle(...centre, 7.6), 0.72, 0.12, along(`${centre[0] - 6},${centre[1] - 6} ${centre[0] + 6},${centre[1] + 6}`, 0.55, 1.4));
  const coil = Array.from({ length: 40 }, (_, i) => step(...centre, 0.9 + i * 0.42, 7.3 * (1 - i / 41) ** 0.85));
  brush.line(through(coil), 0.55, 1, 0.6);
  const sheen = Array.from({ length: 14 }, (_, i) => step(...centre, 3.2 + i * 0.14, 5.9));
  for (let i = 0; i < 12; i++) brush.keep(circle(...sheen[i], 0.5), 0.34, 0.4);
};
