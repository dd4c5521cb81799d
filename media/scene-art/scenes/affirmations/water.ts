import { type Point, shape } from '@/kit/canvas/brush';
import { randRange } from '@/kit/numbers/random';
import { circle } from './brush';
import {
  along,
  at,
  BLOOM,
  blade,
  blob,
  disc,
  drizzle,
  type Easel,
  flock,
  frame,
  glints,
  leaf,
  pine,
  points,
  ridge,
  ripples,
  type Subject,
  sprig,
  stars,
  step,
  through,
  UP,
} from './strokes';

export const reeds: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  const x = randRange(rand, 6, 20);
  ripples(easel, 55, ground + 3, 9, 0.2);
  for (let i = 0; i < 11; i++)
    blade(
      easel,
      x + randRange(rand, -7, 9),
      floor + 2,
      randRange(rand, 16, 36),
      randRange(rand, -0.12, 0.24),
      randRange(rand, 0.7, 1.6),
      randRange(rand, 0.22, 0.5),
    );
  for (let i = 0; i < 3; i++) {
    const [tx, ty] = blade(easel, x + randRange(rand, -4, 8), floor + 2, randRange(rand, 29, 38), randRange(rand, -0.03, 0.12), 0.6, 0.4);
    leaf(easel, tx, ty + 1, UP + 0.08, 8, 2.4, 0.75);
  }
};

export const lake: Subject = (easel) => {
  const { rand, ground } = easel;
  const x = randRange(rand, 25, 75);
  const far = ridge(easel, ground + 1, 15, 0.5, 0.28);
  for (let i = 0; i < 9; i++) {
    const px = x + randRange(rand, -22, 22);
    pine(easel, px, far(px) + 9, randRange(rand, 5, 9), 0.32);
  }
  ripples(easel, x, ground + 5, 14, 0.26);
  flock(easel, 100 - x, ground - 26, 3, 0.4);
};

export const willow: Subject = (easel) => {
  const { rand, ground } = easel;
  for (let i = 0; i < 5; i++)
    sprig(easel, 101 - i * 4.5, -4, Math.PI / 2 + randRange(rand, -0.05, 0.15), {
      length: randRange(rand, 34, 78) - i * 5,
      leaves: 12,
      size: 7,
      slim: 0.2,
      bend: randRange(rand, -0.1, 0.35),
      pigment: 0.3,
      spread: 0.5,
    });
  ripples(easel, 60, ground + 4, 10, 0.22);
};

export const lilies: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ripples(easel, 50, ground + 6, 12, 0.25);
  const pad = (x: number, y: number, wide: number) => {
    const high = wide * 0.3;
    const cut = randRange(rand, 0.2, 2.9);
    const rim = Array.from({ length: 25 }, (_, i) => {
      const angle = cut + 0.16 + (i / 24) * (2 * Math.PI - 0.32);
      return `L${at(x + Math.cos(angle) * wide, y + Math.sin(angle) * high)}`;
    });
    brush.lay(
      shape(`M${at(x, y)} ${rim.join(' ')}Z`),
      randRange(rand, 0.4, 0.65),
      randRange(rand, 0.6, 1),
      along(`${x - wide},${y - high} ${x + wide},${y + high}`, 0.5, 1.3),
    );
  };
  const home = randRange(rand, 22, 34);
  for (let i = 0; i < 8; i++) {
    const part = (i + rand()) / 8;
    pad(home + randRange(rand, -26, 34) * (0.5 + part), ground + 12 + (floor - ground - 14) * part, randRange(rand, 4, 6) + 6 * part);
  }
  const [x, y] = [home + 4, ground + 20];
  for (const [spread, long] of points('1.25,8 -1.25,8 0.85,9.5 -0.85,9.5 0.42,10.5 -0.42,10.5 0,10')) {
    const petal = (inset: number) => {
      const tip = step(x, y, UP + spread, long * inset);
      const side = (hand: number) => step(x, y, UP + spread + hand * 0.42 * inset, long * 0.62 * inset);
      return shape(`M${at(x, y)} Q${at(...side(-1))} ${at(...tip)} Q${at(...side(1))} ${at(x, y)}Z`);
    };
    brush.lay(petal(1), 0.5, BLOOM);
    brush.keep(petal(0.93), 0.66, 0.25);
  }
};

export const lighthouse: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  const x = randRange(rand, 15, 24);
  const foot = ground + 9;
  const top = foot - 20;
  for (const reach of [7, 11]) brush.keep(shape(`M${at(x, top - 2)} L${at(104, top - reach)} L${at(104, top + reach - 3)}Z`), 0.14, 1.6);
  const rock = shape(
    `M-6 ${floor + 6} L-6 ${foot - 3} Q${at(x - 8, foot - 4)} ${at(x + 4, foot - 1)} T${at(x + 16, foot + 9)} Q${at(x + 24, foot + 15)} ${at(x + 27, floor + 6)}Z`,
  );
  const tower = (from: number, to: number) => {
    const half = (part: number) => 2.8 - 1 * part;
    const y = (part: number) => foot - (foot - top) * part;
    return shape(
      `M${at(x - half(from), y(from))} L${at(x - half(to), y(to))} L${at(x + half(to), y(to))} L${at(x + half(from), y(from))}Z`,
    );
  };
  brush.keep(tower(0, 1), 0.75);
  brush.lay(tower(0, 1), 0.06, 0.3);
  brush.keep(tower(0.02, 0.98), 0.5);
  for (const from of [0.1, 0.44, 0.78]) brush.lay(tower(from, from + 0.18), 0.75, 0.85, along(`${x - 3},0 ${x + 3},0`, 0.75, 1.3));
  brush.lay(
    shape(`M${at(x - 2.5, top)} h5 v-0.8 h-5Z M${at(x - 1.7, top - 3.5)} L${at(x, top - 5.6)} L${at(x + 1.7, top - 3.5)}Z`),
    1,
    0.8,
  );
  brush.light(shape(`M${at(x - 1.3, top - 0.8)} h2.6 v-2.7 h-2.6Z`), 0.95, 0.3);
  brush.lay(rock, 0.6, 0.5, along(`${x},${foot - 4} ${x},${floor}`, 1.1, 0.4));
  ripples(easel, 64, ground + 6, 13, 0.35);
  flock(easel, 62, ground - 20, 3, 0.5);
};

export const mooredBoat: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  const x = randRange(rand, 30, 70);
  const y = ground + 13;
  stars(easel, ground - 6, 110);
  ridge(easel, ground + 2, 13, 0.6, 0.3);
  brush.lay(
    shape(
      `M${at(x - 11, y - 3.4)} Q${at(x, y - 0.4)} ${at(x + 11, y - 4)} Q${at(x + 9, y + 1.6)} ${at(x + 5, y + 2)} L${at(x - 6, y + 2)} Q${at(x - 9, y + 1)} ${at(x - 11, y - 3.4)}Z`,
    ),
    0.8,
    0.5,
  );
  brush.line(shape(`M${at(x + 1, y - 1)} L${at(x + 1.4, y - 23)} M${at(x + 1.2, y - 5)} L${at(x - 8, y - 4.6)}`), 0.45, 0.85, 0.5);
  brush.light(circle(x + 1.4, y - 10, 3.6), 0.34, 2.2);
  brush.light(circle(x + 1.4, y - 10, 0.8), 0.95, 0.2);
  for (let i = 0; i < 7; i++) {
    const half = randRange(rand, 0.8, 3.4);
    brush.light(
      shape(`M${at(x + 1.4 - half, y + 4 + i * 2.1)} h${(2 * half).toFixed(2)} v0.4 h${(-2 * half).toFixed(2)}Z`),
      0.34 - i * 0.035,
      0.25,
    );
  }
};

export const moonrise: Subject = (easel) => {
  const { rand, ground } = easel;
  const x = randRange(rand, 24, 76);
  stars(easel, ground - 8, 60);
  disc(easel, x, ground - 7, randRange(rand, 8, 11), 0.62, 0.25);
  ridge(easel, ground + 2, 10, 0.5, 0.3);
  for (let i = 0; i < 9; i++)
    easel.brush.keep(
      shape(
        `M${at(x - randRange(rand, 2, 8), ground + 9 + i * 2.6)} h${randRange(rand, 4, 12).toFixed(1)} v0.5 h-${randRange(rand, 3, 9).toFixed(1)}Z`,
      ),
      0.2,
      0.4,
    );
};

/** Rollers that run in, each with a lip of foam. */
export const waves: Subject = ({ brush, rand, floor, ground }) => {
  for (let row = 0; row < 5; row++) {
    const part = row / 4;
    const y = ground + 3 + (floor - ground - 3) * part ** 1.25;
    const high = 1.4 + 4.2 * part;
    const long = 16 + 20 * part;
    const shift = randRange(rand, 0, long);
    const crest: Point[] = [];
    for (let x = -long - shift; x < 104 + long; x += long) {
      const tall = high * randRange(rand, 0.75, 1.2);
      crest.push([x, y + 0.2 * tall], [x + 0.42 * long, y - 0.55 * tall], [x + 0.62 * long, y - tall], [x + 0.8 * long, y - 0.5 * tall]);
    }
    const swell = [...crest, [108, y + 9 + 6 * part], [-8, y + 9 + 6 * part]] as Point[];
    brush.lay(blob(swell), 0.3 + 0.18 * part, 0.25, along(`0,${y - high} 0,${y + 4 + 7 * part}`, 1.15, 0));
    for (let i = 0; i < crest.length - 2; i += 4) {
      const [a, b, c, d] = crest.slice(i, i + 4);
      if (!d) continue;
      const thick = 0.28 + 0.75 * part;
      brush.keep(blob([a, b, c, d, [c[0] - 0.4, c[1] + thick * 1.7], [b[0] + 1, b[1] + thick]]), 0.62, 0.12);
      for (let drop = 0; drop < 5; drop++)
        brush.keep(
          circle(c[0] + randRange(rand, -2, 4) * (0.5 + part), c[1] - randRange(rand, 0, 2.4) * part, 0.14 + 0.3 * part * rand()),
          0.6,
        );
    }
  }
};

function sail(easel: Easel, x: number, y: number, size: number, pigment: number) {
  const { brush } = easel;
  const to = frame(x, y, size);
  brush.lay(blob(to('-5,-1 0,-0.6 5.6,-1.4 4,0.9 -3.6,0.9')), pigment, 0.6);
  const main = to('0.3,-14 0.5,-2 6,-2.2 4.2,-7.5');
  const jib = to('-0.5,-12.4 -0.6,-2.1 -4.8,-2 -2.8,-6.4');
  for (const cloth of [main, jib]) {
    brush.lay(blob(cloth), 0.35 * pigment, 0.2);
    brush.keep(blob(cloth), 0.74, 0.1 * size);
  }
  brush.line(through(to('0,-14.6 0,-1')), 0.28 * size, pigment, 0.7);
  glints(easel, x, y + 1.8 * size, 4 * size, Math.round(6 * size), 0.4);
}

/** One near, the others on their way. */
export const sails: Subject = (easel) => {
  const { rand, ground } = easel;
  const x = randRange(rand, 22, 34);
  ripples(easel, 60, ground + 4, 16, 0.24);
  sail(easel, x + randRange(rand, 48, 56), ground + 1.4, 0.3, 0.4);
  sail(easel, x + randRange(rand, 30, 38), ground + 3, 0.46, 0.5);
  sail(easel, x, ground + 12, 1.15, 0.62);
  flock(easel, x + 26, ground - 14, 3, 0.4);
};

export const steppingStones: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ripples(easel, 50, ground + 4, 18, 0.2);
  const side = randRange(rand, -0.6, 0.6);
  for (let i = 0; i < 7; i++) {
    const part = i / 6;
    const y = ground + 4.5 + (floor - ground - 9) * part ** 1.2;
    const x = 50 + 26 * Math.sin(side + part * 3.6) * (0.5 + 0.5 * part);
    const wide = 2.4 + 7.4 * part;
    const to = frame(x, y, wide, randRange(rand, -0.05, 0.05));
    const rim = Array.from({ length: 9 }, (_, k): Point => {
      const angle = (k / 9) * 2 * Math.PI;
      const r = randRange(rand, 0.88, 1.1);
      return [Math.cos(angle) * r, Math.sin(angle) * r * 0.34];
    });
    brush.keep(blob(to(rim.map(([dx, dy]) => [dx * 1.22, dy * 1.35 + 0.14]))), 0.22, 0.5);
    brush.lay(blob(to(rim.map(([dx, dy]) => [dx, dy + 0.2]))), 0.85, 0.55);
    brush.hide(blob(to(rim)));
    brush.lay(blob(to(rim)), 0.42, 0.4, along(`${x - wide},${y - wide * 0.3} ${x + wide},${y + wide * 0.3}`, 0.6, 1.3));
    brush.keep(blob(to('-0.7,-0.08 -0.2,-0.25 0.4,-0.2 0,-0.08')), 0.34, 0.06 * wide);
  }
};

/** A few firs on a rock, and once more in the water. */
export const island: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  ridge(easel, ground + 1, 9, 0.5, 0.2);
  const x = randRange(rand, 34, 66);
  const y = ground + 9;
  for (let i = 0; i < 11; i++) {
    const dx = randRange(rand, -10, 10);
    const tall = randRange(rand, 13, 24) * (1 - Math.abs(dx) / 18);
    pine(easel, x + dx, y - 1.5, tall, randRange(rand, 0.5, 0.75));
    brush.lay(
      blob(
        `${x + dx - 0.1 * tall},${y + 1.6} ${x + dx + 0.1 * tall},${y + 1.6} ${x + dx + 0.3},${y + 1 + 0.8 * tall} ${x + dx - 0.3},${y + 1 + 0.8 * tall}`,
      ),
      0.24,
      0.5,
      along(`0,${y} 0,${y + tall}`, 1, 0.1),
    );
  }
  brush.lay(blob(frame(x, y)('-15,0.8 -10,-1.8 -2,-3 7,-2.4 14,0.6 0,1.3')), 0.8, 0.45, along(`0,${y - 3} 0,${y + 1.3}`, 0.6, 1.3));
  glints(easel, x, y + 2.4, 17, 9, 0.3);
  ripples(easel, x, ground + 16, 9, 0.24);
};

/** Planks that lead out onto a lake. */
export const jetty: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground + 1, 12, 0.5, 0.24);
  ripples(easel, 70, ground + 5, 14, 0.24);
  const far = randRange(rand, 52, 60);
  const [near, end] = [randRange(rand, 22, 32), ground + 9];
  const edge = (part: number, hand: number): Point => {
    const y = end + (floor + 4 - end) * part;
    return [far + (near - far) * part + hand * (2.6 + 13.5 * part), y];
  };
  const board = (from: number, to: number) => {
    const corners = [edge(from, -1), edge(from, 1), edge(to, 1), edge(to, -1)];
    return shape(`M${corners.map((corner) => at(...corner)).join(' L')}Z`);
  };
  for (const [part, tall] of points('0.04,4 0.3,6.5 0.68,10'))
    for (const hand of [-1, 1]) {
      const [x, y] = edge(part, hand * 1.06);
      brush.line(shape(`M${at(x, y - 0.34 * tall)} V${(y + 0.8 * tall).toFixed(2)}`), 0.7 + 1.7 * part, 0.9, 0.6);
    }
  brush.hide(board(0, 1));
  let from = 0;
  while (from < 1) {
    const to = Math.min(1, from + 0.022 + 0.085 * from);
    brush.lay(
      board(from + 0.12 * (to - from), to),
      randRange(rand, 0.32, 0.6),
      randRange(rand, 0.3, 0.8),
      along([edge(from, -1), edge(from, 1)], 0.7, 1.2),
    );
    from = to;
  }
};

function koi({ brush, rand }: Easel, x: number, y: number, size: number, turn: number) {
  const to = frame(x, y, size, turn);
  const sway = randRange(rand, -0.5, 0.5);
  const body: Point[] = [
    [10, 0],
    [8.4, -2],
    [4, -2.9],
    [-2, -2 + sway],
    [-7.4, -0.5 + 1.6 * sway],
    [-7.4, 0.5 + 1.6 * sway],
    [-2, 2.1 + sway],
    [4, 2.9],
    [8.4, 2],
  ];
  const tail: Point[] = [
    [-7, 1.6 * sway],
    [-11, -2.6 + 2 * sway],
    [-14.4, -3 + 3 * sway],
    [-12, 2 * sway],
    [-14, 3.4 + 3 * sway],
    [-10.6, 2.5 + 2 * sway],
  ];
  brush.lay(blob(to(body.map(([dx, dy]) => [dx - 1, dy + 2.6]))), 0.28, 0.5);
  brush.lay(blob(to(tail)), 0.34, 0.1);
  brush.keep(blob(to(tail)), 0.42, 0.2);
  for (const hand of [-1, 1]) {
    const fin: Point[] = [
      [4.5, 2.2 * hand],
      [3.4, 5.6 * hand],
      [0.6, 6.4 * hand],
      [1.8, 3 * hand],
    ];
    brush.keep(blob(to(fin)), 0.4, 0.2);
  }
  brush.lay(blob(to(body)), 0.5, 0.1);
  brush.keep(blob(to(body.map(([dx, dy]) => [dx * 0.96, dy * 0.86]))), 0.78, 0.12);
  const spots: Point[][] = [
    [
      [7, -1.6],
      [4.6, -2.4],
      [2.6, -0.6],
      [4.6, 1.4],
      [7, 1],
    ],
    [
      [-0.4, -1.8],
      [-3.6, -1.2 + sway],
      [-3, 1.2 + sway],
      [0.4, 1.4],
    ],
  ];
  for (const spot of spots) {
    brush.light(blob(to(spot)), 0.9, 0.12);
  }
  for (const hand of [-1, 1]) brush.lay(circle(...to(`8.2,${1.4 * hand}`)[0], 0.3 * size), 1.3, 0.7);
}

/** Rings that a drop leaves on water, seen from the side. */
function rings({ brush }: Easel, x: number, y: number, size: number, strength: number) {
  for (const [i, r] of [0.3, 0.62, 1].entries()) {
    const ring = (k: number) =>
      shape(
        `M${at(x - size * r * k, y)} a${size * r * k} ${size * r * k * 0.3} 0 1 1 ${2 * size * r * k} 0 a${size * r * k} ${size * r * k * 0.3} 0 1 1 ${-2 * size * r * k} 0Z`,
      );
    brush.line(ring(1), 0.34, strength * (1 - 0.25 * i), 0.3);
  }
}

export const twoKoi: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  rings(easel, randRange(rand, 70, 80), ground + 8, 14, 0.34);
  rings(easel, randRange(rand, 14, 24), floor - 6, 10, 0.3);
  koi(easel, randRange(rand, 30, 36), ground + 12, 0.92, randRange(rand, -0.35, -0.15));
  koi(easel, randRange(rand, 60, 66), floor - 9, 1.15, Math.PI + randRange(rand, 0, 0.25));
};

export const paperBoat: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  const [x, y] = [randRange(rand, 40, 60), ground + 17];
  ripples(easel, 50, ground + 4, 14, 0.22);
  const to = frame(x, y, 1.35, randRange(rand, -0.06, 0.06));
  const facet = (points: Point[], white: number, shade: number) => {
    const outline = shape(
      `M${to(points)
        .map((point) => at(...point))
        .join(' L')}Z`,
    );
    brush.lay(outline, 0.6, 0.3);
    brush.keep(outline, white, 0.08);
    if (shade) brush.lay(outline, shade, 0.2, along(to('0,-9 0,2'), 1.2, 0.5));
  };
  facet(
    [
      [0, -10.5],
      [-4.6, -1.6],
      [4.6, -1.6],
    ],
    0.86,
    0,
  );
  facet(
    [
      [0, -10.5],
      [0.4, -1.6],
      [4.6, -1.6],
    ],
    0.7,
    0.16,
  );
  facet(
    [
      [-12, -5],
      [-7.6, 2],
      [7.6, 2],
      [12, -5],
      [4.4, -1.7],
      [-4.4, -1.7],
    ],
    0.88,
    0,
  );
  facet(
    [
      [-12, -5],
      [-4.4, -1.7],
      [0, 2],
      [-7.6, 2],
    ],
    0.74,
    0.14,
  );
  brush.line(through(to('-4.4,-1.7 0,2')), 0.18, 0.5, 0.3);
  brush.line(through(to('4.4,-1.7 0,2')), 0.18, 0.4, 0.3);
  glints(easel, x, y + 4.4, 11, 8, 0.5);
  rings(easel, x, y + 3, 24, 0.24);
};

/** A river that comes from far away and takes its time. */
export const river: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground - 1, 13, 0.6, 0.24);
  const shift = randRange(rand, 0, 1.2);
  const bank = (hand: number) =>
    Array.from({ length: 13 }, (_, i): Point => {
      const part = i / 12;
      const middle = 52 + 30 * Math.sin(shift + 5.6 * part ** 0.7) * (0.25 + 0.75 * part);
      return [middle + hand * (0.7 + 15 * part ** 1.5), ground + 2.5 + (floor + 5 - ground) * part ** 1.25];
    });
  const water = blob([...bank(-1), ...bank(1).reverse()]);
  brush.lay(water, 0.4, 0.2);
  brush.keep(water, 0.6, 0.3);
  brush.lay(water, 0.16, 0.1, along(`0,${ground} 0,${floor}`, 0.2, 1.4));
  for (const hand of [-1, 1]) brush.line(through(bank(hand)), 0.3, 0.5, 0.6);
  for (let i = 0; i < 16; i++) {
    const k = 3 + Math.floor(rand() * 9);
    const [x, y] = bank(rand() < 0.5 ? -1 : 1)[k];
    blade(easel, x, y + 1, (1 + k / 3) * randRange(rand, 0.8, 1.6), randRange(rand, -0.3, 0.3), 0.2 + k / 18, 0.5);
  }
};

export const rain: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  ridge(easel, ground + 1, 9, 0.5, 0.2);
  for (let i = 0; i < 11; i++) {
    const part = (i + rand()) / 11;
    rings(easel, randRange(rand, 4, 96), ground + 4 + (floor - ground - 5) * part, randRange(rand, 2.5, 4) + 7 * part, 0.55);
  }
  drizzle(easel);
};

export const heron: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  const [x, y] = [randRange(rand, 64, 74), floor - 7];
  ripples(easel, 40, ground + 4, 12, 0.22);
  for (let i = 0; i < 8; i++)
    blade(
      easel,
      x + randRange(rand, 12, 28),
      floor + 2,
      randRange(rand, 12, 27),
      randRange(rand, -0.05, 0.2),
      randRange(rand, 0.7, 1.4),
      0.4,
    );
  const to = frame(x, y, 0.92);
  for (const [dx, bend] of points('-0.6,-0.5 1.6,0.6')) brush.line(through(to(`${dx},-12 ${dx + bend},-6 ${dx - 0.2},1`)), 0.36, 0.9, 0.6);
  const neck = points('-4.6,-17 -7,-20.4 -5.4,-23.6 -4.4,-26.6 -6.2,-29');
  brush.line(through(to(neck)), 1.5, 0.6, 0.3);
  brush.line(through(to(neck)), 0.9, 0.2, 0.2);
  const body = points('-6,-17.6 -2,-19 4,-16.6 11.4,-9.4 5,-10.4 -1,-11 -5,-14');
  brush.lay(blob(to(body)), 0.62, 0.3, along(to('-6,-17 10,-10'), 0.6, 1.35));
  brush.keep(blob(to('-5,-16.6 -2,-17.8 2,-15.6 0,-13 -4,-14')), 0.45, 0.5);
  for (const [dx, dy] of points('9,-8 7,-8.8 5,-9.2')) brush.line(through(to(`${dx - 6},${dy - 4} ${dx},${dy}`)), 0.22, 0.9, 0.5);
  brush.lay(blob(to('-4.8,-29.4 -6.2,-30.4 -8,-29.6 -8,-28.4 -6,-28')), 0.6, 0.3);
  brush.lay(
    shape(
      `M${to('-7.8,-29.7 -14,-27.9 -7.8,-28.2')
        .map((point) => at(...point))
        .join(' L')}Z`,
    ),
    0.95,
    0.5,
  );
  brush.line(through(to('-6,-30.2 -3,-30 0.4,-27.6')), 0.3, 0.95, 0.6);
  rings(easel, x, y + 1, 8, 0.4);
};

function duck(easel: Easel, x: number, y: number, size: number, pale: number) {
  const { brush } = easel;
  const to = frame(x, y, size);
  brush.lay(blob(to('-7,-3.8 -4,-2.9 0,-3.6 3,-3.4 5,-1.4 3,0.7 -3,0.8 -6,-1')), 0.7, 0.5, along(to('0,-4 0,1'), 0.8, 1.3));
  brush.lay(blob(to('2.4,-3 2.8,-6.2 4.4,-7.6 6.2,-6.6 6,-4.6 4.8,-2.6')), 0.8, 0.2);
  brush.lay(blob(to('5.9,-6.3 8.4,-5.4 6,-5')), 1, 0.1);
  brush.keep(blob(to('-4,-2.4 0,-3 2,-1.6 -1,-0.2 -4,-0.8')), pale, 0.3 * size);
  glints(easel, x, y + 1.4 * size, 7 * size, 4, 0.4);
}

/** Mother first. */
export const ducks: Subject = (easel) => {
  const { rand, floor, ground } = easel;
  ripples(easel, 50, ground + 4, 14, 0.22);
  for (let i = 0; i < 6; i++) blade(easel, randRange(rand, 0, 12), floor + 2, randRange(rand, 12, 26), randRange(rand, -0.1, 0.16), 1, 0.4);
  const y = floor - 11;
  duck(easel, 76, y, 1.3, 0.4);
  for (let i = 0; i < 4; i++) duck(easel, 57 - i * 10 + randRange(rand, -1, 1), y + 1.5 + randRange(rand, -1, 2), 0.56, 0.55);
};

/** A stone arch, and its other half in the water. */
export const bridge: Subject = (easel) => {
  const { brush, rand, ground } = easel;
  ridge(easel, ground, 12, 0.6, 0.22);
  const [x, y] = [randRange(rand, 44, 56), ground + 12];
  const arch = (r: number, high: number, down = 1) => `A${r} ${high} 0 0 ${down > 0 ? 1 : 0} `;
  const body = `M${at(x - 40, y + 1)} Q${at(x - 18, y - 12)} ${at(x, y - 12.4)} Q${at(x + 18, y - 12)} ${at(x + 40, y + 1)} L${at(x + 13, y + 1)} ${arch(13, 9.4, -1)}${at(x - 13, y + 1)}Z`;
  brush.hide(shape(body));
  brush.lay(shape(body), 0.62, 0.5, along(`${x},${y - 12} ${x},${y}`, 0.65, 1.25));
  for (let i = 0; i <= 12; i++) {
    const angle = Math.PI * (1 + i / 12);
    const [ix, iy] = [x + Math.cos(angle) * 13, y + 1 + Math.sin(angle) * 9.4];
    brush.line(shape(`M${at(ix, iy)} L${at(x + Math.cos(angle) * 15, y + 1 + Math.sin(angle) * 11.3)}`), 0.22, 0.95, 0.6);
  }
  for (let i = 0; i < 26; i++) {
    const dx = randRange(rand, -30, 30);
    if (Math.abs(dx) < 16) continue;
    brush.line(
      shape(`M${at(x + dx, y - randRange(rand, 0, 4.5) * (1 - Math.abs(dx) / 42))} h${randRange(rand, 1, 2.6).toFixed(2)}`),
      0.2,
      0.9,
      0.6,
    );
  }
  brush.keep(
    shape(
      `M${at(x - 38, y + 0.3)} Q${at(x - 18, y - 12)} ${at(x, y - 12.4)} Q${at(x + 18, y - 12)} ${at(x + 38, y + 0.3)} Q${at(x + 18, y - 11.2)} ${at(x, y - 11.6)} Q${at(x - 18, y - 11.2)} ${at(x - 38, y + 0.3)}Z`,
    ),
    0.34,
    0.15,
  );
  const mirrored = `M${at(x - 34, y + 2)} L${at(x - 13, y + 2)} ${arch(13, 8, -1)}${at(x + 13, y + 2)} L${at(x + 34, y + 2)} Q${at(x + 16, y + 11)} ${at(x, y + 11.4)} Q${at(x - 16, y + 11)} ${at(x - 34, y + 2)}Z`;
  brush.lay(shape(mirrored), 0.28, 0.4, along(`${x},${y + 2} ${x},${y + 12}`, 1.1, 0.3));
  glints(easel, x, y + 3, 26, 12, 0.28);
};
