import { type Point, shape } from '@/kit/canvas/brush';
import { randInt, randRange } from '@/kit/numbers/random';
import { circle } from './brush';
import {
  along,
  at,
  blade,
  blob,
  crescent,
  crown,
  type Drawing,
  disc,
  type Easel,
  flat,
  flock,
  flower,
  frame,
  leaf,
  pine,
  points,
  ridge,
  ripples,
  type Subject,
  stars,
  step,
  through,
  UP,
} from './strokes';

export const mountains: Subject = (easel) => {
  const { rand, ground, floor } = easel;
  ridge(easel, ground - 2, randRange(rand, 24, 34), 0.9, 0.26);
  ridge(easel, ground + 6, randRange(rand, 15, 22), 0.8, 0.36);
  const near = ridge(easel, ground + 14, 10, 0.4, 0.4);
  const x = randRange(rand, 12, 88);
  for (let i = 0; i < 12; i++) {
    const px = x + randRange(rand, -16, 16);
    pine(easel, px, Math.min(floor - 2, near(px) + 7), randRange(rand, 6, 14), randRange(rand, 0.35, 0.65));
  }
  flock(easel, 100 - x, ground - 34, 4, 0.45);
};

export const lonePine: Subject = (easel) => {
  const { rand, ground } = easel;
  const x = rand() < 0.5 ? randRange(rand, 12, 24) : randRange(rand, 76, 88);
  ridge(easel, ground + 1, 22, 0.7, 0.24);
  const near = ridge(easel, ground + 10, 11, 0.3, 0.42);
  pine(easel, x, near(x) + 4, 25, 0.7);
  pine(easel, x + (x < 50 ? 10 : -10), near(x) + 6, 16, 0.55);
};

/** An old tree that has stood in the wind. */
export const oldTree: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  const near = ridge(easel, ground + 13, 12, 0.4, 0.36);
  const x = randRange(rand, 18, 28);
  const grow = (fromX: number, fromY: number, angle: number, length: number, width: number) => {
    const bend = randRange(rand, -0.2, 0.2);
    const [midX, midY] = step(fromX, fromY, angle + bend, length * 0.5);
    const [toX, toY] = step(fromX, fromY, angle, length);
    brush.line(shape(`M${at(fromX, fromY)} Q${at(midX, midY)} ${at(toX, toY)}`), width, 0.75, 0.7);
    if (length < 2.6) {
      for (let i = 0; i < 3; i++)
        leaf(easel, toX, toY, randRange(rand, -3, 0.6), randRange(rand, 1.8, 3.4), 1.5, randRange(rand, 0.25, 0.65));
      return;
    }
    const forks = length > 6 ? 3 : 2;
    for (let i = 0; i < forks; i++)
      grow(toX, toY, angle + (i - (forks - 1) / 2) * randRange(rand, 0.6, 0.95) + 0.06, length * randRange(rand, 0.62, 0.8), width * 0.64);
  };
  grow(x, near(x) + 5, UP + 0.1, 8.6, 1.7);
  for (let i = 0; i < 10; i++) blade(easel, x + randRange(rand, -9, 11), near(x) + 7, randRange(rand, 2, 5), 0.3, 0.5, 0.5);
};

/** Stones balanced on one another, each a single wet stroke that dried dark below. */
export const cairn: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  const x = randRange(rand, 14, 24);
  ridge(easel, ground, 16, 0.6, 0.22);
  let y = floor - 6;
  let wide = randRange(rand, 11, 13);
  for (let i = 0; i < 6; i++) {
    const high = wide * randRange(rand, 0.3, 0.44);
    const cx = x + randRange(rand, -0.14, 0.14) * wide;
    const tilt = randRange(rand, -0.09, 0.09) * wide;
    const p = (dx: number, dy: number) => at(cx + dx * wide, y - high + dy * high + dx * tilt);
    const stone = shape(
      `M${p(-1, 0.1)} C${p(-1, -0.6)} ${p(-0.6, -1)} ${p(randRange(rand, -0.2, 0.1), -1)} C${p(0.6, -1)} ${p(1, -0.5)} ${p(1, 0.1)} C${p(1, 0.7)} ${p(0.55, 1)} ${p(0, 1)} C${p(-0.6, 1)} ${p(-1, 0.75)} ${p(-1, 0.1)}Z`,
    );
    brush.lay(
      stone,
      randRange(rand, 0.38, 0.6),
      randRange(rand, 0.1, 0.8),
      along(`${cx - wide * 0.4},${y - 2 * high} ${cx + wide * 0.3},${y}`, 0.45, 1.5),
    );
    brush.keep(
      shape(`M${p(-0.72, -0.3)} C${p(-0.5, -0.85)} ${p(0.1, -0.9)} ${p(0.5, -0.62)} C${p(0.1, -0.5)} ${p(-0.4, -0.4)} ${p(-0.72, -0.3)}Z`),
      0.34,
      0.5,
    );
    y -= high * 1.93;
    wide *= randRange(rand, 0.7, 0.86);
  }
  for (let i = 0; i < 14; i++)
    blade(easel, x + randRange(rand, -18, 26), floor + 2, randRange(rand, 5, 13), randRange(rand, -0.3, 0.3), 0.8, 0.4);
};

export const sunrise: Subject = (easel) => {
  const { rand, ground } = easel;
  const x = randRange(rand, 25, 75);
  disc(easel, x, ground - 6, randRange(rand, 11, 15), 0.72, 0.3);
  ridge(easel, ground + 1, 14, 0.6, 0.3);
  ridge(easel, ground + 9, 11, 0.4, 0.42);
  flock(easel, x - 12, ground - 27, randInt(rand, 4, 6), 0.6);
};

function balloon({ brush }: Easel, x: number, y: number, r: number, pigment: number) {
  const gore = (from: number, to: number) => {
    const side = (out: number) =>
      `C${at(x + out * r * 0.34, y + r * 1.15)} ${at(x + out * r * 1.34, y + r * 0.75)} ${at(x + out * r, y - r * 0.1)} C${at(x + out * r * 0.96, y - r * 0.8)} ${at(x + out * r * 0.5, y - r)} ${at(x, y - r)}`;
    const back = (out: number) =>
      `C${at(x + out * r * 0.5, y - r)} ${at(x + out * r * 0.96, y - r * 0.8)} ${at(x + out * r, y - r * 0.1)} C${at(x + out * r * 1.34, y + r * 0.75)} ${at(x + out * r * 0.34, y + r * 1.15)} ${at(x + out * r * 0.2, y + r * 1.35)}`;
    return shape(`M${at(x + from * r * 0.2, y + r * 1.35)} ${side(from)} ${back(to)}Z`);
  };
  const seams = [-1, -0.72, -0.28, 0.28, 0.72, 1] as const;
  seams.slice(1).forEach((to, i) => {
    const from = seams[i] ?? -1;
    brush.lay(gore(from, to), pigment * (1 + 0.22 * i), i % 2 ? 0.95 : 0.1, along(`${x},${y - r} ${x},${y + r * 1.3}`, 0.7, 1.3));
    if (i % 2) brush.keep(gore(from, to), 0.55, r * 0.03);
  });
  for (const hand of [-1, 1])
    brush.line(shape(`M${at(x + hand * r * 0.2, y + r * 1.35)} L${at(x + hand * r * 0.14, y + r * 1.72)}`), r * 0.035, 0.8, 0.8);
  brush.lay(shape(`M${at(x - r * 0.17, y + r * 1.7)} H${x + r * 0.17} L${at(x + r * 0.13, y + r * 1.98)} H${x - r * 0.13}Z`), 0.9, 0.8);
}

export const balloons: Subject = (easel) => {
  const { rand, ground } = easel;
  ridge(easel, ground + 4, 17, 0.7, 0.28);
  ridge(easel, ground + 13, 11, 0.4, 0.4);
  const x = randRange(rand, 20, 30);
  balloon(easel, x, ground - 2, 9.5, 0.5);
  balloon(easel, x + randRange(rand, 30, 38), ground - 1, 4.4, 0.36);
  balloon(easel, x + randRange(rand, 50, 58), ground - 11, 2.6, 0.28);
};

export const night: Subject = (easel) => {
  const { rand, ground, floor } = easel;
  stars(easel, ground - 4, 90);
  crescent(easel, randRange(rand, 22, 78), randRange(rand, 24, 32), randRange(rand, 5, 7), 0.85);
  const near = ridge(easel, ground + 8, 12, 0.4, 0.3);
  for (let group = 0; group < 4; group++) {
    const middle = randRange(rand, 2, 98);
    const tall = randRange(rand, 11, 27);
    for (let i = 0; i < 6; i++) {
      const x = middle + randRange(rand, -11, 11);
      pine(easel, x, Math.min(floor, near(x) + 8), tall * randRange(rand, 0.4, 1), randRange(rand, 0.4, 0.75));
    }
  }
};

export const village: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  stars(easel, ground - 8, 90);
  ridge(easel, ground + 3, 15, 0.6, 0.3);
  const middle = randRange(rand, 38, 62);
  for (let i = 0; i < 14; i++) pine(easel, middle + randRange(rand, -40, 40), ground + 15, randRange(rand, 8, 21), 0.55);
  // The far houses first, the near ones lower and larger.
  for (let i = 0; i < 7; i++) {
    const part = i / 6;
    const x = middle + ((i * 23) % 56) - 27 + randRange(rand, -2, 2);
    const y = ground + 12 + (floor - ground - 20) * part;
    const half = 3 + 1.8 * part + randRange(rand, -0.3, 0.5);
    const wall = half * randRange(rand, 1.2, 1.5);
    const roof = wall + half * randRange(rand, 0.8, 1.1);
    const eaves = (out: number, drop: number) =>
      `${at(x - half - out, y - wall + drop)} L${at(x, y - roof - out + drop * 0.6)} L${at(x + half + out, y - wall + drop)}`;
    brush.keep(
      shape(`M${at(x - half * 2, y)} Q${at(x, y - 1.4)} ${at(x + half * 2, y)} Q${at(x, y + 2)} ${at(x - half * 2, y)}Z`),
      0.14,
      0.8,
    );
    brush.hide(shape(`M${at(x - half, y)} L${eaves(0, 0)} L${at(x + half, y)}Z`));
    brush.lay(shape(`M${at(x - half, y)} L${eaves(0, 0)} L${at(x + half, y)}Z`), 0.7, 0.4);
    brush.keep(
      shape(`M${eaves(1, 0.7)} L${at(x + half * 0.95, y - wall + 0.2)} L${at(x, y - roof + 0.9)} L${at(x - half * 0.95, y - wall + 0.2)}Z`),
      0.4,
      0.12,
    );
    // Somebody is still up.
    if (i % 3 === 1) continue;
    const wx = x + randRange(rand, -0.35, 0.35) * half;
    const wy = y - wall * 0.78;
    brush.light(circle(wx, wy + 1, 3.4), 0.26, 1.8);
    brush.light(shape(`M${at(wx - 0.85, wy)} h1.7 v2.1 h-1.7Z`), 0.95, 0.1);
  }
};

function house({ brush }: Easel, x: number, y: number, size: number, lit: boolean) {
  const to = frame(x, y, size);
  const cut = (drawing: Drawing) => flat(to(drawing));
  const front = cut('-4,0 -4,-5 -0.5,-9 3,-5 3,0');
  const side = cut('3,0 3,-5 9,-5 9,0');
  brush.hide(front);
  brush.lay(front, 0.5, 0.2);
  brush.keep(front, lit ? 0.2 : 0.74, 0.1);
  brush.hide(side);
  brush.lay(side, 0.55, 0.3);
  brush.keep(side, lit ? 0.1 : 0.5, 0.1);
  const roof = cut('-0.9,-9.8 3.6,-4.6 9.8,-4.6 6,-9.8');
  brush.hide(roof);
  brush.lay(roof, 0.95, 0.3);
  brush.line(through(to('-4.8,-4.4 -0.7,-9.4')), 0.8 * size, 0.95, 0.3);
  brush.lay(cut('5.6,-9.4 5.6,-12 7,-12 7,-9.4'), 0.9, 0.5);
  for (const [wx, wy] of points('-1.4,-5.2 5,-3.6 7,-3.6')) {
    const pane = cut(frame(wx, wy)('0,0 1.2,0 1.2,1.7 0,1.7'));
    if (lit) brush.light(pane, 0.95, 0.12);
    else brush.lay(pane, 0.9, 0.5);
  }
  brush.lay(cut('-1.4,0 -1.4,-2.6 0.4,-2.6 0.4,0'), 0.9, 0.4);
  if (lit) brush.light(circle(...to('5.8,-2.8')[0], 4 * size), 0.2, 2 * size);
}

/** A path that winds up to a door. */
const homeward =
  (lit: boolean): Subject =>
  (easel) => {
    const { brush, rand, floor, ground } = easel;
    if (lit) stars(easel, ground - 8, 90);
    ridge(easel, ground + 1, 13, 0.6, 0.22);
    const near = ridge(easel, ground + 10, 8, 0.16, 0.36);
    const x = randRange(rand, 60, 70);
    const top = near(x) + 1.5;
    const side = (hand: number) =>
      Array.from({ length: 10 }, (_, i): Point => {
        const part = i / 9;
        return [x - 0.6 + 19 * Math.sin(part * 4.6) * part - 22 * part + hand * (0.5 + 5.6 * part ** 1.4), top + (floor + 4 - top) * part];
      });
    const path = blob([...side(-1), ...side(1).reverse()]);
    brush.lay(path, 0.24, 0.3);
    brush.keep(path, lit ? 0.2 : 0.46, 0.35);
    for (let i = 0; i < 4; i++) pine(easel, x + randRange(rand, 12, 24), top + 2.4, randRange(rand, 9, 17), 0.6);
    house(easel, x, top + 1, 0.95, lit);
    for (let i = 0; i < 24; i++) {
      const [px, py] = side(i % 2 ? -1 : 1)[2 + Math.floor(rand() * 7)];
      blade(easel, px, py + 1, randRange(rand, 1.4, 4), randRange(rand, -0.4, 0.4), 0.5, 0.5);
    }
  };
export const homewardByDay = homeward(false);
export const homewardByNight = homeward(true);

/** Sand, with the light on one side of every crest. */
export const dunes: Subject = ({ brush, rand, floor, ground }) => {
  for (let i = 0; i < 4; i++) {
    const part = i / 3;
    const peak = [randRange(rand, 60, 80), randRange(rand, 20, 36), randRange(rand, 62, 84), randRange(rand, 26, 44)][i];
    const y = ground - 7 + i * 9;
    const crest: Point[] = [
      [-8, y + 9],
      [peak - 30, y + 5],
      [peak - 10, y + 0.6],
      [peak, y],
      [peak + 14, y + 4.4],
      [peak + 34, y + 7],
      [108, y + 10],
    ];
    const hill = blob([...crest, [112, floor + 14], [-12, floor + 14]]);
    brush.hide(hill);
    brush.lay(hill, 0.26 + 0.1 * part, 0.1, along(`0,${y} 0,${y + 20}`, 0.9, 0.3));
    const lee = blob(
      `${peak},${y} ${peak + 14},${y + 4.4} ${peak + 34},${y + 7} 112,${y + 11} 100,${y + 20} ${peak + 22},${y + 15} ${peak + 3},${y + 9} ${peak - 5},${y + 17} ${peak - 2},${y + 6}`,
    );
    brush.lay(lee, 0.4 + 0.12 * part, 0.35, along(`0,${y} 0,${y + 16}`, 1.2, 0.05));
    for (let k = 0; k < 7; k++) {
      const [rx, ry] = [peak - randRange(rand, 12, 40), y + randRange(rand, 7, 13)];
      brush.line(through(frame(rx, ry)('-6,0.6 0,0 6,0.5')), 0.2, 0.3, 0.3);
    }
  }
};

/** A row of cypresses on a hill, and the farm that they lead to. */
export const cypresses: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  ridge(easel, ground, 12, 0.6, 0.2);
  const near = ridge(easel, ground + 9, 9, 0.12, 0.34);
  const tree = (x: number, y: number, tall: number) => {
    const wide = tall * 0.13;
    const side = (hand: number) =>
      [0.05, 0.25, 0.5, 0.75].map(
        (part): Point => [x + hand * wide * Math.sin(Math.PI * (part * 0.75 + 0.22)) * randRange(rand, 0.85, 1.15), y - tall * part],
      );
    const outline = blob([...side(-1), [x + randRange(rand, -0.3, 0.3), y - tall], ...side(1).reverse()]);
    brush.lay(outline, randRange(rand, 0.62, 0.85), randRange(rand, 0.6, 0.95), along(`${x - wide},${y} ${x + wide},${y}`, 0.6, 1.3));
  };
  const x = randRange(rand, 18, 26);
  house(easel, x, near(x) + 2, 0.8, false);
  tree(x - 7, near(x - 7) + 3, 15);
  for (let i = 0; i < 8; i++) {
    const tx = x + 17 + i * 7.4;
    tree(tx, near(tx) + 3.4, 9 + i * 1.3 + randRange(rand, -1, 1));
  }
  for (let i = 0; i < 7; i++)
    brush.line(through(`-4,${ground + 17 + i * 3.4} 40,${ground + 15 + i * 3.6} 104,${ground + 19 + i * 3.2}`), 0.24, 0.3, 0.5);
};

export const gate: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const y = floor - 5;
  const picket = (x: number, tall: number, foot = y) => {
    const outline = shape(
      `M${at(x - 1.2, foot)} V${(foot - tall).toFixed(2)} L${at(x, foot - tall - 1.8)} L${at(x + 1.2, foot - tall)} V${foot.toFixed(2)}Z`,
    );
    brush.lay(outline, 0.6, 0.4);
    brush.keep(outline, 0.72, 0.12);
  };
  const rail = (from: number, to: number, up: number, drop = 0) => {
    const outline = shape(`M${at(from, y - up)} L${at(to, y - up + drop)} v1.4 L${at(from, y - up + 1.4)}Z`);
    brush.lay(outline, 0.62, 0.4);
    brush.keep(outline, 0.62, 0.12);
  };
  for (let i = 0; i < 16; i++)
    blade(easel, randRange(rand, -2, 102), y + 3, randRange(rand, 6, 15), randRange(rand, -0.3, 0.3), 0.8, randRange(rand, 0.25, 0.5));
  const middle = randRange(rand, 42, 56);
  const path = blob(`${middle - 5},${y - 9} ${middle + 5},${y - 9} ${middle + 12},${floor + 6} ${middle - 18},${floor + 6}`);
  brush.keep(path, 0.34, 1);
  for (const [from, to] of [
    [-4, middle - 12],
    [middle + 12, 104],
  ]) {
    rail(from, to, 11);
    rail(from, to, 4.5);
    for (let x = from + 1; x < to; x += 4.3) picket(x, randRange(rand, 12.6, 13.4));
  }
  for (const x of [middle - 11, middle + 11]) {
    const post = shape(`M${at(x - 1.8, y + 1)} V${(y - 19).toFixed(2)} h3.6 V${(y + 1).toFixed(2)}Z`);
    brush.lay(post, 0.75, 0.5);
    brush.keep(post, 0.5, 0.2);
    brush.lay(circle(x, y - 20.4, 1.9), 0.75, 0.4);
  }
  // It stands open.
  for (let i = 0; i < 4; i++) picket(middle + 8.4 - i * 1.7, 13 + i * 0.7, y + 1 + i * 0.9);
  for (let i = 0; i < 9; i++) {
    const x = i < 5 ? randRange(rand, 0, middle - 12) : randRange(rand, middle + 14, 100);
    const [tx, ty] = blade(easel, x, floor + 2, randRange(rand, 9, 19), randRange(rand, -0.2, 0.2), 0.6, 0.5);
    flower(easel, tx, ty, randRange(rand, 2.2, 3.8), 0.62, rand() < 0.5 ? 0.5 : 0);
  }
};

/** Somebody reads in there. */
export const tent: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  stars(easel, ground - 6, 120);
  const near = ridge(easel, ground + 8, 9, 0.3, 0.34);
  for (let i = 0; i < 13; i++) {
    const x = i < 7 ? randRange(rand, -2, 34) : randRange(rand, 76, 102);
    pine(easel, x, near(x) + 6, randRange(rand, 10, 26), randRange(rand, 0.5, 0.8));
  }
  const [x, y] = [randRange(rand, 50, 60), floor - 8];
  brush.light(blob(frame(x, y)('-22,2 0,-1 22,2 0,6')), 0.22, 2);
  const side = shape(`M${at(x - 12, y + 1)} L${at(x - 2, y - 14)} L${at(x + 7, y - 12)} L${at(x + 16, y)}Z`);
  const front = shape(`M${at(x - 12, y + 1)} L${at(x - 2, y - 14)} L${at(x + 7, y + 2.4)}Z`);
  brush.light(side, 0.42, 0.3);
  brush.light(front, 0.74, 0.3);
  brush.light(shape(`M${at(x - 4.6, y + 1.6)} L${at(x - 2, y - 13)} L${at(x + 1.4, y + 2)}Z`), 0.96, 0.5);
  brush.line(
    shape(
      `M${at(x - 2, y - 14)} L${at(x + 7, y + 2.4)} M${at(x - 2, y - 14)} L${at(x - 12, y + 1)} M${at(x - 2, y - 14)} L${at(x + 7, y - 12)} L${at(x + 16, y)}`,
    ),
    0.3,
    1,
    0.4,
  );
  for (let i = 0; i < 12; i++)
    blade(easel, x + randRange(rand, -26, 26), floor + 2, randRange(rand, 3, 8), randRange(rand, -0.3, 0.3), 0.8, 0.7);
};

/** The field has done its work. */
export const bales: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground, 9, 0.4, 0.2);
  for (let i = 0; i < 150; i++) {
    const part = rand() ** 0.7;
    blade(
      easel,
      randRange(rand, -2, 102),
      ground + 8 + (floor - ground - 6) * part,
      0.6 + 2.8 * part,
      randRange(rand, -0.2, 0.2),
      0.16 + 0.4 * part,
      randRange(rand, 0.2, 0.5),
    );
  }
  const bale = (x: number, y: number, r: number) => {
    brush.lay(blob(frame(x + r * 0.9, y + r * 0.92, r)('-1.8,0 0,-0.2 2,0 0,0.2')), 0.5, 0.5);
    const drum = blob(frame(x, y, r)('0,-1 1.5,-0.92 2.05,-0.5 2.1,0.4 1.6,0.9 0,1 -0.8,0.6 -0.95,0 -0.7,-0.7'));
    brush.hide(drum);
    brush.lay(drum, 0.5, 0.35, along(`${x},${y - r} ${x + r},${y + r}`, 0.5, 1.4));
    brush.keep(circle(x, y, r * 0.93), 0.3, 0.3);
    const straw = Array.from({ length: 44 }, (_, i) => step(x, y, i * 0.5, r * 0.92 * (1 - i / 46)));
    brush.line(through(straw), 0.055 * r, 0.7, 0.4);
    for (let i = 0; i < 9; i++) {
      const up = randRange(rand, -0.85, 0.8);
      brush.line(through(frame(x, y, r)(`${Math.sqrt(1 - up * up)},${up} 1.5,${up * 0.95} 2,${up * 0.8}`)), 0.035 * r, 0.55, 0.4);
    }
  };
  bale(randRange(rand, 66, 74), ground + 9, 2.6);
  bale(randRange(rand, 40, 48), ground + 11, 3.6);
  bale(randRange(rand, 14, 22), floor - 12, 8.4);
  flock(easel, 62, ground - 16, 4, 0.45);
};

export const kite: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  const near = ridge(easel, ground + 10, 9, 0.2, 0.32);
  for (let i = 0; i < 40; i++) {
    const x = randRange(rand, -2, 102);
    blade(easel, x, near(x) + randRange(rand, 3, 20), randRange(rand, 2, 6), randRange(rand, 0.3, 0.6), 0.5, 0.4);
  }
  const [x, y] = [randRange(rand, 76, 82), ground - 12];
  const to = frame(x, y, 1.1, 0.5);
  const cut = (drawing: Drawing) => flat(to(drawing));
  const quarters: [Point[], number, number][] = [
    [
      [
        [0, -9],
        [0, -2],
        [-6, -2],
      ],
      0.8,
      0.05,
    ],
    [
      [
        [0, -9],
        [6, -2],
        [0, -2],
      ],
      0.4,
      0.9,
    ],
    [
      [
        [-6, -2],
        [0, -2],
        [0, 10],
      ],
      0.45,
      0.9,
    ],
    [
      [
        [6, -2],
        [0, 10],
        [0, -2],
      ],
      0.85,
      0.05,
    ],
  ];
  for (const [points, pigment, hue] of quarters) {
    brush.hide(cut(points));
    brush.lay(cut(points), pigment, hue);
    if (hue > 0.5) brush.keep(cut(points), 0.5, 0.1);
  }
  const tail = to('0,10 2.4,14 -1.6,18 1.6,22.5 -1,26');
  brush.line(through(tail), 0.25, 0.8, 0.5);
  for (const [bx, by] of tail.slice(1))
    for (const hand of [-1, 1]) brush.lay(blob(`${bx},${by} ${bx + hand * 2},${by - 1.1} ${bx + hand * 2.2},${by + 1}`), 0.75, 0.05);
  brush.line(through([to('0,-2')[0], [x - 26, ground + 3], [x - 52, near(x - 52) + 4]]), 0.16, 0.7, 0.5);
  // Whoever holds the string.
  const [cx, cy] = [x - 52, near(x - 52) + 4];
  brush.lay(blob(frame(cx, cy)('-1.6,5.4 -1.3,0 0,-1.4 1.3,0 1.8,5.4')), 0.85, 0.1);
  brush.lay(circle(cx, cy - 2.8, 1.25), 0.7, 0.6);
  brush.line(shape(`M${at(cx + 0.4, cy - 0.2)} L${at(cx + 2.6, cy - 1.6)}`), 0.6, 0.85, 0.1);
  brush.line(shape(`M${at(cx - 0.6, cy + 5)} L${at(cx - 1, cy + 8)} M${at(cx + 0.8, cy + 5)} L${at(cx + 1.3, cy + 8)}`), 0.6, 0.9, 0.7);
};

/** A bench under a tree that has seen many people sit. */
export const bench: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  const near = ridge(easel, ground + 9, 7, 0.2, 0.3);
  const tx = randRange(rand, 16, 22);
  const foot = near(tx) + 8;
  brush.lay(blob(frame(tx, foot)('-2.4,1 -1.1,-5 -1,-14 0.8,-14 1.1,-5 2.8,1')), 0.85, 0.7);
  for (const [bx, by] of points('-4.6,-16 5,-15.4 0.8,-20'))
    brush.line(through(`${tx},${foot - 9} ${tx + bx * 0.4},${foot - 12} ${tx + bx},${foot + by}`), 0.8, 0.85, 0.7);
  crown(easel, tx, foot - 18, 11, 0.6);
  const [x, y] = [tx + 36, foot + 5];
  const plank = (dy: number, from: number, to: number, thick: number) => {
    const outline = shape(`M${at(x + from, y + dy)} L${at(x + to, y + dy)} v${thick} L${at(x + from, y + dy + thick)}Z`);
    brush.hide(outline);
    brush.lay(outline, 0.75, 0.5, along(`${x - 14},${y} ${x + 14},${y}`, 0.75, 1.2));
    brush.keep(shape(`M${at(x + from, y + dy)} L${at(x + to, y + dy)} v${thick * 0.3} L${at(x + from, y + dy + thick * 0.3)}Z`), 0.34, 0.1);
  };
  for (const leg of [-12, 12])
    brush.line(
      shape(
        `M${at(x + leg * 0.96, y - 12)} L${at(x + leg, y - 4)} V${(y + 3).toFixed(2)} M${at(x + leg, y - 4)} L${at(x + leg * 1.06, y - 3)} V${(y + 4.4).toFixed(2)}`,
      ),
      0.8,
      0.95,
      0.6,
    );
  for (const dy of [-12.4, -9.8, -7.2]) plank(dy, -14.4, 14.4, 1.7);
  for (const dy of [-4.4, -2.6]) plank(dy, -15, 15, 1.5);
  brush.lay(blob(frame(x, y)('-17,4.6 0,3.4 18,4.6 0,6')), 0.4, 0.5);
  for (let i = 0; i < 22; i++)
    leaf(
      easel,
      randRange(rand, 2, 98),
      floor - randRange(rand, 1, 12),
      randRange(rand, 0, 6.3),
      randRange(rand, 1.6, 3),
      1.3,
      randRange(rand, 0.3, 0.65),
    );
};

/** Water that finds its way down. */
export const waterfall: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground - 4, 16, 0.8, 0.2);
  const x = randRange(rand, 66, 74);
  const [lip, pool] = [ground - 3, floor - 9];
  const cliff = (hand: 1 | -1, from: number) =>
    blob(
      `${from},${lip + 2} ${from + hand * 4},${lip - 3} ${from + hand * 16},${lip - 6} ${from + hand * 60},${lip - 3} ${from + hand * 70},${floor + 9} ${from + hand * 5},${pool + 3} ${from + hand * 1.6},${lip + 18}`,
    );
  for (const [hand, from] of [
    [-1, x - 6],
    [1, x + 6],
  ] as const) {
    brush.hide(cliff(hand, from));
    brush.lay(cliff(hand, from), 0.58, 0.4, along(`${from},0 ${from + hand * 46},0`, 1.25, 0.5));
    for (let i = 0; i < 16; i++) {
      const [cx, cy] = [from + hand * randRange(rand, 3, 30), lip + randRange(rand, 1, 20)];
      brush.line(
        through(
          `${cx},${cy} ${cx + hand * randRange(rand, 1, 4)},${cy + randRange(rand, 0.4, 1.4)} ${cx + hand * randRange(rand, 4, 7)},${cy + randRange(rand, 2, 5)}`,
        ),
        0.35,
        0.75,
        0.5,
      );
    }
    for (let i = 0; i < 4; i++) pine(easel, from + hand * (9 + i * 7), lip - 2.6, randRange(rand, 5, 11), 0.65);
  }
  // In threads, thin where it leaves the edge, one behind the other.
  for (let i = 0; i < 34; i++) {
    const dx = randRange(rand, -6.4, 6.4);
    const [from, to] = [lip + randRange(rand, -0.4, 5), pool + randRange(rand, -6, 1.6)];
    const wide = randRange(rand, 0.3, 1.1);
    brush.keep(
      blob(
        `${x + dx},${from} ${x + dx * 1.06 + wide * 0.4},${(from + to) / 2} ${x + dx * 1.22 + wide},${to} ${x + dx * 1.22 - wide},${to} ${x + dx * 1.06 - wide * 0.4},${(from + to) / 2}`,
      ),
      randRange(rand, 0.3, 0.7),
      0.25,
    );
  }
  for (let i = 0; i < 14; i++)
    brush.keep(circle(x + randRange(rand, -13, 13), pool + randRange(rand, -2.4, 3), randRange(rand, 1.4, 3.4)), 0.3, 1.1);
  ripples(easel, x - 10, pool + 2, 9, 0.3);
};
