import type { SkPath } from '@shopify/react-native-skia';
import { type Point, shape } from '@/kit/canvas/brush';
import { randRange } from '@/kit/numbers/random';
import { circle } from './brush';
import {
  along,
  at,
  blade,
  blob,
  crown,
  type Drawing,
  disc,
  dot,
  type Easel,
  flat,
  flower,
  frame,
  leaf,
  points,
  ridge,
  type Subject,
  sprig,
  stars,
  step,
  through,
  UP,
} from './strokes';

/** Two cups, because one is for somebody else. */
export const twoCups: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const middle = randRange(rand, 42, 58);
  for (const hand of [-1, 1]) {
    const x = middle + hand * 15;
    const y = floor - 9 + hand * 1.5;
    const oval = (dy: number, wide: number, high: number) =>
      shape(`M${at(x - wide, y + dy)} A${wide} ${high} 0 1 1 ${at(x + wide, y + dy)} A${wide} ${high} 0 1 1 ${at(x - wide, y + dy)}Z`);
    const body = (k: number) =>
      shape(
        `M${at(x - 8.6 * k, y - 11.5)} C${at(x - 8.4 * k, y - 3)} ${at(x - 5 * k, y - 0.2)} ${at(x, y + 0.4 * k)} C${at(x + 5 * k, y - 0.2)} ${at(x + 8.4 * k, y - 3)} ${at(x + 8.6 * k, y - 11.5)}Z`,
      );
    brush.lay(oval(0.6, 13.5, 2.8), 0.55, 0.3);
    brush.keep(oval(0.3, 12.9, 2.4), 0.55, 0.3);
    brush.lay(oval(0.4, 6.4, 1.2), 0.35, 0.4);
    brush.line(
      shape(`M${at(x + hand * 8.2, y - 9.6)} C${at(x + hand * 14, y - 11)} ${at(x + hand * 13, y - 3.4)} ${at(x + hand * 6.6, y - 3.6)}`),
      1.1,
      0.55,
      0.2,
    );
    brush.lay(body(1), 0.62, 0.1, along(`${x - 9},${y} ${x + 9},${y}`, 0.7, 1.3));
    brush.keep(body(0.95), 0.6, 0.5);
    for (let i = -1; i <= 1; i++) flower(easel, x + i * 4.4, y - 6 + Math.abs(i) * -0.6, 1.7, 0.7);
    brush.lay(oval(-11.5, 8.6, 1.9), 0.6, 0.2);
    brush.keep(oval(-11.5, 8.1, 1.6), 0.6);
    brush.lay(oval(-11.2, 7.2, 1.25), 0.85, 0.7);
    const sway = randRange(rand, 2, 3.4);
    for (const dx of [-2.4, 1.8]) {
      const top = y - randRange(rand, 26, 31);
      brush.keep(
        shape(
          `M${at(x + dx, y - 13)} C${at(x + dx - sway, y - 18)} ${at(x + dx + sway, y - 21)} ${at(x + dx, top)} C${at(x + dx + sway + 1.6, y - 21)} ${at(x + dx - sway + 1.8, y - 18)} ${at(x + dx + 0.8, y - 13)}Z`,
        ),
        0.34,
        0.7,
      );
    }
  }
};

/** How far the birds' twig lies below its middle at `x`. */
function twigAt(x: number) {
  const left = x < 58;
  const t = left ? (x + 3) / 61 : (x - 58) / 45;
  const [from, bend, to] = left ? [6, -3, 1] : [1, 5, -5];
  return (1 - t) ** 2 * from + 2 * t * (1 - t) * bend + t * t * to;
}

export const twoBirds: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const y = floor - 17;
  brush.line(shape(`M-3 ${y + 6} Q30 ${y - 3} 58 ${y + 1} T103 ${y - 5}`), 0.9, 0.8, 0.9);
  for (const [x, hand] of [
    [randRange(rand, 36, 40), 1],
    [randRange(rand, 52, 56), -1],
  ] as const) {
    const p = (dx: number, dy: number) => at(x + dx * hand, y + dy);
    brush.lay(
      shape(
        `M${p(-11, 6)} L${p(-5, -3)} C${p(-3, -9)} ${p(0, -13)} ${p(4, -12)} C${p(6, -12)} ${p(7, -10.5)} ${p(7, -9.5)} L${p(8.6, -8.8)} L${p(6.8, -8)} C${p(7, -3)} ${p(4, 0)} ${p(-1, 0)} C${p(-4, 0)} ${p(-7, 3)} ${p(-11, 6)}Z`,
      ),
      0.6,
      hand > 0 ? 0.1 : 0.5,
      along(`${x},${y - 12} ${x},${y}`, 1.1, 0.45),
    );
    brush.lay(shape(`M${p(-8, 3)} C${p(-5, -5)} ${p(-1, -8)} ${p(2, -6)} C${p(2, -2)} ${p(-3, 0)} ${p(-8, 3)}Z`), 0.75, 0.5);
    dot(easel, x + 4.4 * hand, y - 10, 0.4, 0.9);
  }
  for (let i = 0; i < 9; i++) {
    const x = i < 5 ? i * 6.5 : 66 + (i - 5) * 9;
    leaf(
      easel,
      x,
      y + twigAt(x),
      randRange(rand, 0.4, 2.6) * (rand() < 0.5 ? -1 : 1),
      randRange(rand, 6, 11),
      3.8,
      randRange(rand, 0.35, 0.6),
    );
  }
};

/** Paper kept white, with a rim of paint. */
function pale({ brush }: Easel, outline: SkPath, white: number, rim = 0.5, soft = 0.15) {
  brush.hide(outline);
  brush.lay(outline, rim, 0.3);
  brush.keep(outline, white, soft);
}

/** Somebody has lost it, and it weighs nothing. */
export const feather: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const to = frame(randRange(rand, 46, 54), floor - 12, 1, randRange(rand, -0.3, -0.16));
  const spine = (part: number): Point => [-34 + 66 * part, 5 * Math.sin(part * 2.6) - 3];
  brush.lay(blob(to('-30,5 0,6 30,3.4 0,8')), 0.3, 0.5);
  for (const hand of [-1, 1])
    for (let i = 0; i < 84; i++) {
      const part = 0.16 + (0.84 * i) / 84;
      const [x, y] = spine(part);
      const full = 8.6 * Math.sin(Math.PI * Math.min(1, (part - 0.1) / 0.92)) ** 0.6;
      // Here and there the barbs have come apart.
      if (Math.sin(i * 0.41 + hand * 2) > 0.93) continue;
      const reach = full * randRange(rand, 0.88, 1.04) * (hand > 0 ? 0.72 : 1);
      const tip: Point = [x + reach * 0.95, y + hand * reach];
      const barb = to([[x, y], [x + reach * 0.5, y + hand * reach * 0.36], tip, [x + reach * 0.6 + 0.9, y + hand * reach * 0.36]]);
      brush.lay(blob(barb), randRange(rand, 0.3, 0.55), 0.25, along([barb[0], barb[2]], 0.6, 1.2));
      brush.keep(blob(barb), 0.62 - 0.34 * Math.abs(Math.sin(part * 9)), 0.1);
    }
  for (let i = 0; i < 12; i++) {
    const [x, y] = spine(0.08 + i * 0.008);
    brush.line(
      through(
        to(
          `${x},${y} ${x + randRange(rand, 1, 3)},${y + randRange(rand, -5, 5)} ${x + randRange(rand, 0, 4)},${y + randRange(rand, -7, 7)}`,
        ),
      ),
      0.16,
      0.34,
      0.3,
    );
  }
  brush.line(through(to([0, 0.25, 0.5, 0.75, 0.98].map(spine))), 0.55, 0.7, 0.4);
};

/** Asleep, and not sorry for it. */
export const cat: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const to = frame(randRange(rand, 46, 56), floor - 11, 1.16);
  const cushion = to('-27,4 -22,0 0,-1.6 22,0 27,4 21,9 0,10.4 -21,9');
  brush.lay(blob(to('-30,8.4 0,6 30,8.4 0,12')), 0.4, 0.6);
  pale(easel, blob(cushion), 0.5, 0.5, 0.4);
  for (let i = 0; i < 9; i++)
    brush.line(through(to(`${-23 + i * 5.6},${3 + Math.abs(i - 4) * 0.2} ${-22 + i * 5.5},6 ${-20 + i * 5},8.6`)), 0.22, 0.3, 0.2);
  const body = to('-18,3 -18.4,-4 -12,-10.4 -2,-12.4 9,-10 16,-4 16.4,2.4 10,5.2 -8,5.6');
  brush.hide(blob(body));
  brush.lay(blob(body), 0.72, 0.3, along(to('0,-12 0,6'), 0.55, 1.3));
  for (const [x, y, turn] of [
    [-6, -11.6, 0.2],
    [-1, -12, 0],
    [4, -11.2, -0.2],
    [9, -9, -0.5],
    [13, -5.4, -0.8],
  ] as const)
    brush.line(through(to(`${x},${y} ${x + 0.6 + turn},${y + 3} ${x + 2 * turn},${y + 6}`)), 1, 0.55, 0.5);
  const tail = to('15.6,0 13,5.4 4,7 -5,6.4 -11,4');
  brush.line(through(tail), 4.2, 0.95, 0.4);
  brush.line(through(tail), 3.2, 0.6, 0.3);
  // The head lies on the paws, a little to one side.
  const face = frame(...to('-12.6,-0.8')[0], 1.16, 0.12);
  const head = face('-6.8,1.4 -6.6,-3 -6.2,-8.4 -2.6,-5.4 2.6,-5.4 6.2,-8.4 6.6,-3 6.8,1.4 3.6,4.6 -3.6,4.6');
  brush.keep(blob(face('-8,2 -7,-5 0,-7 7,-5 8,2 0,6.4')), 0.2, 0.8);
  brush.hide(blob(head));
  brush.lay(blob(head), 0.6, 0.25, along(face('0,-7 0,5'), 0.9, 1.1));
  for (const hand of [-1, 1]) {
    brush.keep(blob(face(`${hand * 5.6},-6.6 ${hand * 5.4},-3.8 ${hand * 3.4},-5`)), 0.34, 0.2);
    brush.keep(blob(face(`0,1 ${hand * 2.8},1.6 ${hand * 2.4},3.8 0,3.6`)), 0.5, 0.3);
    brush.line(through(face(`${hand * 4.6},-0.6 ${hand * 3.2},0.4 ${hand * 1.7},-0.4`)), 0.46, 1.4, 0.7);
    for (const drop of [0, 1.2])
      brush.line(through(face(`${hand * 2.6},${2.2 + drop * 0.4} ${hand * 9},${1.4 + drop * 1.6}`)), 0.13, 0.7, 0.5);
  }
  for (const dx of [-1.6, 0, 1.6]) brush.line(through(face(`${dx},-5 ${dx * 0.9},-2.8`)), 0.5, 0.8, 0.5);
  brush.lay(blob(face('-0.9,1 0.9,1 0,2')), 1.3, 0.05);
};

export const candle: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 38, 62), floor - 8];
  brush.light(circle(x, y - 24, 22), 0.14, 9);
  brush.light(circle(x, y - 23, 9), 0.2, 4);
  const dish = blob(frame(x, y)('-14,0 -8,3.6 8,3.6 14,0 7,-1.6 -7,-1.6'));
  brush.light(blob(frame(x, y)('-22,4 0,1 22,4 0,8')), 0.16, 2);
  brush.lay(dish, 0.7, 0.3);
  brush.light(dish, 0.34, 0.3);
  brush.line(through(frame(x, y)('12.6,-0.6 17.4,-3.6 18,0.6 13,1.4')), 1.1, 0.8, 0.3);
  const wax = blob(frame(x, y)('-3.6,0 -3.5,-8 -3.6,-16.4 -1,-15.8 1.4,-16.2 3.6,-16.8 3.5,-8 3.6,0 0,1'));
  brush.keep(wax, 0.5, 0.2);
  brush.light(blob(frame(x, y)('-3.3,-9 -3.4,-16 3.4,-16.4 3.2,-9 0,-7.4')), 0.7, 1);
  brush.light(blob(frame(x, y)('2.4,-16 4.2,-13 4.4,-8.6 3.2,-8.6')), 0.6, 0.2);
  brush.line(through(frame(x, y)('0,-16 0.3,-17.4 -0.1,-18.8')), 0.34, 1, 0.5);
  brush.light(blob(frame(x, y)('-1.6,-19.2 -1.1,-22 0.3,-26.8 1.4,-22 1.7,-19.4 0,-17.8')), 0.98, 0.3);
  brush.keep(blob(frame(x, y)('-0.7,-19.2 0,-22.4 0.8,-19.2 0,-18.2')), 0.9, 0.3);
};

/** Turned down, with the small lamp on. */
export const bed: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 34, 42), floor - 7];
  const lamp: Point = [x + 42, y - 15];
  brush.light(circle(...lamp, 21), 0.15, 8);
  const post = (px: number, tall: number) => {
    brush.line(shape(`M${at(px, y + 4)} V${(y - tall).toFixed(2)}`), 1.7, 1.1, 0.4);
    brush.lay(circle(px, y - tall - 1.2, 1.7), 1.1, 0.4);
  };
  const end = (px: number, tall: number, wide: number) =>
    brush.lay(blob(`${px},${y} ${px},${y - tall} ${px + wide / 2},${y - tall - 1.6} ${px + wide},${y - tall} ${px + wide},${y}`), 1, 0.4);
  end(x + 26, 15, 3);
  post(x + 29.4, 17);
  brush.lay(flat(frame(x, y)('-28,-3 29,-3 29,1 -28,1')), 1.1, 0.4);
  const pillow = blob(frame(x, y)('12,-9 15,-13.4 22,-14.6 27.4,-12 27.6,-7 16,-6.6'));
  brush.light(pillow, 0.24, 0.3);
  brush.keep(pillow, 0.62, 0.3);
  const quilt = blob(frame(x, y)('-29,-2 -28.4,-8 -20,-10.4 -4,-10 9,-11 14.6,-9.4 15,-2.4 4,-0.6 -12,-1.6 -22,-0.4'));
  brush.hide(quilt);
  brush.keep(quilt, 0.34, 0.3);
  for (let i = 0; i < 8; i++)
    brush.line(through(`${x - 25 + i * 5},${y - 9.6} ${x - 26 + i * 5},${y - 5.4} ${x - 25 + i * 5.1},${y - 1.4}`), 0.26, 0.6, 0.3);
  for (const dy of [3.4, 6.2])
    brush.line(through(`${x - 28.4},${y - dy} ${x - 6},${y - dy - 0.6} ${x + 14},${y - dy - 0.4}`), 0.26, 0.6, 0.3);
  const turned = blob(frame(x, y)('7.6,-11.2 13.4,-10.6 15.6,-6 15,-1.6 10.4,-1.4 10,-6.4'));
  brush.keep(turned, 0.66, 0.2);
  end(x - 30.4, 9, 2.4);
  post(x - 30, 11);
  // The table beside it.
  brush.lay(flat(frame(x, y)('36,-6 48,-6 47,4 37,4')), 1.1, 0.4);
  brush.lay(flat(frame(x, y)('35,-7.2 49,-7.2 49,-5.8 35,-5.8')), 1.2, 0.4);
  brush.line(shape(`M${at(lamp[0], y - 7)} V${(lamp[1] + 2).toFixed(2)}`), 0.9, 1.1, 0.4);
  brush.light(
    flat(`${lamp[0] - 5.4},${lamp[1] + 3} ${lamp[0] - 2.8},${lamp[1] - 4} ${lamp[0] + 2.8},${lamp[1] - 4} ${lamp[0] + 5.4},${lamp[1] + 3}`),
    0.86,
    0.3,
  );
};

/** A window with the lamp still on. */
export const window: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 34, 66), floor - 6];
  brush.light(circle(x, y - 16, 26), 0.13, 8);
  const pane = flat(frame(x, y)('-13,0 -13,-31 13,-31 13,0'));
  brush.light(pane, 0.82, 0.3);
  brush.light(circle(x + 5, y - 13, 6), 0.95, 3);
  for (const hand of [-1, 1]) {
    const curtain = blob(
      `${x + hand * 13},${y - 29.4} ${x + hand * 3},${y - 29.8} ${x + hand * 5.4},${y - 20} ${x + hand * 10.4},${y - 11} ${x + hand * 9},${y} ${x + hand * 13},${y}`,
    );
    brush.lay(curtain, 0.34, 0.1);
    brush.light(curtain, 0.5, 0.3);
    for (const fold of [11.6, 9.4, 7])
      brush.line(
        through(`${x + hand * (fold - 1)},${y - 30} ${x + hand * (fold + 0.6)},${y - 18} ${x + hand * 11},${y - 11}`),
        0.3,
        0.3,
        0.3,
      );
  }
  brush.line(shape(`M${at(x, y)} V${(y - 31).toFixed(2)} M${at(x - 13, y - 19)} h26`), 0.8, 1.1, 0.5);
  brush.line(pane, 1.5, 1.1, 0.5);
  // A plant on the sill, and whoever watches the night.
  brush.lay(flat(frame(x, y)('-16,0 16,0 15,2.4 -15,2.4')), 1.1, 0.5);
  brush.lay(flat(frame(x, y)('-9.4,-3.8 -4,-3.8 -4.8,0 -8.6,0')), 1.1, 0.4);
  for (let i = 0; i < 8; i++) leaf(easel, x - 6.7, y - 3.6, UP + (i - 3.5) * 0.32, randRange(rand, 4.4, 7.4), 1.9, 1);
  const sit = frame(x + 5.4, y, 0.8);
  brush.lay(blob(sit('-3.2,0.4 -3.4,-4 -1.8,-7.6 -2,-11.4 -1.2,-10.2 0.6,-10.2 1.4,-11.4 1.5,-7.8 3.2,-4 3.4,0.4')), 1.3, 0.5);
  brush.line(through(sit('2.6,0 5,0.8 5.4,3.6 4,5')), 0.9, 1.3, 0.5);
};

/** Linen in the wind. */
export const washing: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  for (let i = 0; i < 44; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 3, 9), randRange(rand, 0.05, 0.5), 0.8, randRange(rand, 0.2, 0.45));
  const top = ground - 3;
  const rope = (x: number) => top + 3 * Math.sin((x / 100) * Math.PI);
  for (const x of [5, 95]) {
    brush.line(shape(`M${at(x, top - 3)} V${(floor + 3).toFixed(2)} M${at(x - 3.4, top)} h6.8`), 0.9, 0.8, 0.7);
  }
  brush.line(through([0, 25, 50, 75, 100].map((x): Point => [x, rope(x)])), 0.25, 0.8, 0.6);
  const cloth = (from: number, wide: number, long: number, white: number, hue: number) => {
    const blown = randRange(rand, 1.6, 3.4);
    const [a, b] = [rope(from), rope(from + wide)];
    const outline = blob(
      `${from},${a} ${from + wide / 2},${(a + b) / 2 + 0.3} ${from + wide},${b} ${from + wide + blown * 0.8},${b + long * 0.5} ${from + wide + blown * 1.6},${b + long} ${from + wide * 0.6 + blown},${(a + b) / 2 + long + 1.6} ${from + blown * 1.2},${a + long - 0.6} ${from + blown * 0.4},${a + long * 0.5}`,
    );
    brush.hide(outline);
    brush.lay(outline, 0.6, hue);
    brush.keep(outline, white, 0.14);
    for (let i = 1; i < 5; i++) {
      const fx = from + (wide * i) / 5;
      brush.line(
        through(
          `${fx},${rope(fx) + 1} ${fx + blown * 0.6},${rope(fx) + long * 0.5} ${fx + blown * 1.3},${rope(fx) + long * randRange(rand, 0.75, 0.95)}`,
        ),
        0.3,
        0.24,
        0.2,
      );
    }
    for (const peg of [from + 0.8, from + wide - 0.8]) brush.line(shape(`M${at(peg, rope(peg) - 1)} v2.4`), 0.6, 0.9, 0.7);
    return outline;
  };
  cloth(10, 19, 16, 0.84, 0.3);
  const striped = cloth(33, 12, 11, 0.7, 0.1);
  brush.line(striped, 0.3, 0.5, 0.05);
  cloth(49, 17, 14.5, 0.42, 0.05);
  // A shirt that waves.
  const to = frame(79, rope(79));
  const shirt = blob(to('-6,0 -2,1 2,1 6,0 10.6,4.4 8.4,7.4 5.8,5.6 7.2,14 -3.4,14.6 -5,5.8 -8,7 -9.6,3.6'));
  pale(easel, shirt, 0.82, 0.6);
  for (const dy of [4, 7, 10, 13]) brush.lay(circle(...to(`1,${dy}`)[0], 0.3), 0.7, 0.5);
};

export const teapot: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const to = frame(randRange(rand, 58, 64), floor - 6, 1.12);
  const steam = (x: number, y: number, tall: number) => {
    const sway = randRange(rand, 1.6, 2.8);
    const rising: Point[] = [
      [x, y],
      [x - sway, y - tall * 0.34],
      [x + sway, y - tall * 0.66],
      [x, y - tall],
    ];
    brush.keep(
      blob(
        to([
          ...rising,
          ...rising
            .slice(1, 3)
            .reverse()
            .map(([px, py]): Point => [px + 1.2, py]),
        ]),
      ),
      0.32,
      0.7,
    );
  };
  brush.lay(blob(to('-42,3 0,0.4 24,3 0,5.4')), 0.4, 0.5);
  const spout = blob(to('-10,-4.6 -15.4,-7.4 -18,-13.4 -20.6,-15 -18,-16 -15,-13 -12.4,-10.6 -9,-11'));
  pale(easel, spout, 0.66, 0.6);
  const handle = through(to('10,-14 17.4,-15.4 19.4,-9 14.4,-4 10,-4'));
  brush.line(handle, 2.2, 0.6, 0.3);
  const body = blob(to('-9,0.6 -12.6,-5 -11.4,-12 -6,-16.4 6,-16.4 11.4,-12 12.6,-5 9,0.6 0,1.6'));
  pale(easel, body, 0.72, 0.6, 0.3);
  brush.lay(body, 0.3, 0.2, along(to('-4,-10 13,0'), 0, 1.2));
  for (const [x, y, r] of [
    [-4, -7, 2.6],
    [2.4, -9.4, 2],
    [4.4, -4, 2.2],
    [-7.6, -10.6, 1.5],
  ] as const) {
    leaf(easel, ...to(`${x + 1},${y + 1}`)[0], randRange(rand, 0.3, 2.6), 3.6, 1.5, 0.5);
    flower(easel, ...to(`${x},${y}`)[0], r, 0.7);
  }
  pale(easel, blob(to('-6,-16.2 -4,-18.6 4,-18.6 6,-16.2 0,-15.4')), 0.6, 0.6);
  brush.lay(circle(...to('0,-19.8')[0], 1.5), 0.75, 0.1);
  const cup = blob(to('-38,-10 -37,-3.6 -33,0.6 -28,0.6 -24,-3.6 -23,-10'));
  brush.line(through(to('-37.4,-8.4 -42,-8 -41,-3.2 -36.4,-3.4')), 1.1, 0.6, 0.3);
  pale(easel, cup, 0.74, 0.6, 0.3);
  brush.lay(blob(to('-37.6,-10 -30.5,-11.6 -23.4,-10 -30.5,-8.5')), 0.85, 0.6);
  flower(easel, ...to('-30.5,-4.4')[0], 2.2, 0.7);
  steam(-32, -13, 13);
  steam(-28.4, -13, 10);
};

/** Still warm. */
export const bread: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const to = frame(randRange(rand, 46, 54), floor - 7, 1.08);
  brush.lay(blob(to('-38,5 0,1 38,5 0,9')), 0.4, 0.6);
  const board = blob(to('-36,2 -33,-0.6 31,-0.6 37,1 31,4.4 -32,4.6'));
  brush.hide(board);
  brush.lay(board, 0.6, 0.6);
  brush.keep(blob(to('-34,1 30,0 34,1 0,1.6')), 0.3, 0.2);
  const loaf = blob(to('-25,-1 -26.4,-7 -19,-13.6 -4,-16.4 11,-15 21,-9.4 22.4,-2.6 16,0.6 -16,1'));
  brush.hide(loaf);
  brush.lay(loaf, 0.72, 0.25, along(to('0,-16 0,1'), 0.75, 1.35));
  for (let i = 0; i < 5; i++) {
    const x = -17 + i * 8.4;
    const cut = blob(to(`${x - 3.4},-6.6 ${x - 0.6},-12.4 ${x + 3.6},${-14.4 + Math.abs(i - 2) * 0.8} ${x + 1.8},-9.6`));
    brush.keep(cut, 0.72, 0.35);
    brush.line(through(to(`${x - 3.4},-6.6 ${x - 0.8},-12.2 ${x + 3.4},${-14.4 + Math.abs(i - 2) * 0.8}`)), 0.3, 0.9, 0.5);
  }
  for (let i = 0; i < 50; i++)
    brush.keep(circle(...to(`${randRange(rand, -22, 18)},${randRange(rand, -13, -2)}`)[0], randRange(rand, 0.15, 0.4)), 0.4, 0);
  for (const [x, turn] of points('27,-0.2 30.4,0.14 33,0.42')) {
    const [tx, ty] = to(`${x + turn * 10},-12`)[0];
    brush.line(through([to(`${x},0`)[0], [tx, ty]]), 0.35, 0.7, 0.7);
    for (let i = 0; i < 6; i++)
      for (const hand of [-1, 1]) leaf(easel, ...step(tx, ty, UP + turn, i * 1.6), UP + turn + hand * 0.44, 3.2 - i * 0.2, 1.4, 0.7);
  }
  for (const x of [-8, 0, 7])
    brush.keep(blob(to(`${x},-18 ${x - 1.8},-23 ${x + 1.6},-27 ${x + 0.4},-31 ${x + 2.9},-27 ${x - 0.4},-23`)), 0.26, 0.8);
};

export const letter: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const to = frame(randRange(rand, 44, 54), floor - 14, 1.1, randRange(rand, -0.2, -0.1));
  brush.lay(flat(to('-21,-10 23,-9.4 22.6,13.6 -20,13')), 0.34, 0.6);
  pale(easel, flat(to('-22,-12 22,-12 22,12 -22,12')), 0.84, 0.6);
  brush.lay(flat(to('-22,12 0,-3 22,12')), 0.14, 0.2, along(to('0,-3 0,12'), 1.3, 0.3));
  brush.line(
    shape(
      `M${to('-22,12 0,-2 22,12')
        .map((point) => at(...point))
        .join(' L')}`,
    ),
    0.26,
    0.5,
    0.3,
  );
  const flap = blob(to('-22,-12 -11,-4.4 0,3.4 11,-4.4 22,-12 0,-12.4'));
  brush.lay(flap, 0.5, 0.4);
  brush.keep(flap, 0.8, 0.2);
  const seal = to('0,1.6')[0];
  brush.hide(circle(...seal, 3.7));
  brush.lay(blob(Array.from({ length: 11 }, (_, i) => step(...seal, i * 0.571, 3.7 * randRange(rand, 0.9, 1.14)))), 1, 0.03);
  brush.keep(blob(frame(...seal, 0.38)('0,4 -4.4,-0.6 -3.6,-4 -1.2,-4 0,-2 1.2,-4 3.6,-4 4.4,-0.6')), 0.42, 0.15);
  const sprigAt = to('24,9')[0];
  sprig(easel, ...sprigAt, -0.9, { length: 19, leaves: 7, size: 6, slim: 0.36, bend: -0.4, pigment: 0.6 });
  for (let i = 0; i < 4; i++) flower(easel, ...step(...sprigAt, -0.9 + randRange(rand, -0.3, 0.3), 7 + i * 4.4), 1.9, 0.6, 0.4);
};

/** It rains, and somebody has thought of the smallest. */
export const umbrella: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 42, 58), floor - 4];
  for (let i = 0; i < 110; i++) {
    const [rx, ry, long] = [randRange(rand, 0, 104), randRange(rand, 2, floor - 6), randRange(rand, 1.6, 4.4)];
    if (Math.abs(rx - x) < 21 && ry > y - 32) continue;
    brush.line(shape(`M${at(rx, ry)} l${at(-0.16 * long, long)}`), 0.24, randRange(rand, 0.12, 0.3), 0.2);
  }
  for (let i = 0; i < 24; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 4, 10), randRange(rand, -0.3, 0.3), 0.8, randRange(rand, 0.25, 0.45));
  const to = frame(x, y, 1.05, -0.1);
  brush.line(through(to('0,-29 0,-4 0.2,0.4 2.6,2 4.6,-0.6')), 0.9, 0.95, 0.6);
  const hems = [-17.6, -12, -4.2, 4.2, 12, 17.6];
  const up = (out: number): Point => [out * 0.82, -30.6 + 0.024 * out * out];
  for (let i = 0; i < 5; i++) {
    const [from, end] = [hems[i], hems[i + 1]];
    const hem = (out: number) => -18 + 0.004 * out * out;
    const gore = blob(
      to([
        [0, -31.4],
        up(from),
        [from, hem(from) - 0.8],
        [from, hem(from)],
        [(from + end) / 2, hem(from) - 2.3],
        [end, hem(end)],
        [end, hem(end) - 0.8],
        up(end),
      ]),
    );
    brush.hide(gore);
    brush.lay(gore, i % 2 ? 0.6 : 0.85, 0.06, along(to('-18,-20 18,-20'), 0.7, 1.3));
    if (i % 2) brush.keep(gore, 0.55, 0.25);
  }
  for (const hem of hems.slice(1, -1)) brush.line(through(to([[0, -31.4], up(hem), [hem, -18]])), 0.2, 0.9, 0.5);
  brush.line(through(to('0,-31 0,-33.6')), 0.7, 0.95, 0.6);
  const [fx, fy] = [x + 9, y - 8];
  brush.line(through(`${fx - 0.4},${floor + 2} ${fx + 0.4},${y - 3} ${fx},${fy}`), 0.5, 0.75, 0.85);
  leaf(easel, fx, y - 1, UP + 0.9, 6, 2.6, 0.6);
  leaf(easel, fx, y, UP - 0.9, 6, 2.6, 0.6);
  flower(easel, fx, fy, 3.8, 0.7, 0.7);
};

/** Room for three. */
export const nest: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 46, 56), floor - 12];
  brush.line(through(`-4,${floor + 2} ${x - 26},${y + 8} ${x},${y + 6.6} ${x + 24},${y + 1} 104,${y - 9}`), 2, 0.9, 0.8);
  brush.line(through(frame(x, y)('12,4.6 22,9 36,12')), 1, 0.85, 0.8);
  for (let i = 0; i < 9; i++)
    leaf(
      easel,
      i < 4 ? i * 8 : x + 18 + (i - 4) * 8,
      i < 4 ? floor - i * 1.6 : y + 2 - (i - 4) * 1.6,
      UP + randRange(rand, -1.2, 1.2),
      randRange(rand, 7, 11),
      4.4,
      randRange(rand, 0.35, 0.6),
    );
  brush.lay(blob(frame(x, y)('-18,-3 0,-6.4 18,-3 13,5 0,7.6 -13,5')), 0.75, 0.8);
  for (const [dx, dy, turn] of [
    [-6, -4.4, -0.2],
    [5.6, -4.2, 0.24],
    [-0.2, -6.2, 0],
  ] as const) {
    const egg = frame(x + dx, y + dy, 1, turn)('0,-4.9 3.1,-2 3.3,1.4 0,3.8 -3.3,1.4 -3.1,-2');
    pale(easel, blob(egg), 0.84, 0.6);
    for (let i = 0; i < 9; i++)
      dot(easel, x + dx + randRange(rand, -2, 2), y + dy + randRange(rand, -3.4, 1), randRange(rand, 0.14, 0.34), 0.6, 0.5);
  }
  for (let i = 0; i < 120; i++) {
    const angle = randRange(rand, 0.06, Math.PI - 0.06);
    const r = randRange(rand, 0.84, 1.08);
    const [tx, ty] = [x + Math.cos(angle) * 18 * r, y - 2 + Math.sin(angle) * 9 * r * randRange(rand, 0.24, 1)];
    const long = randRange(rand, 4, 9);
    brush.line(
      through(
        `${tx - long},${ty - long * 0.3 * Math.cos(angle) + randRange(rand, -1, 1)} ${tx},${ty} ${tx + long},${ty + randRange(rand, -1.6, 1) - long * 0.16 * Math.cos(angle)}`,
      ),
      randRange(rand, 0.2, 0.5),
      randRange(rand, 0.4, 1),
      randRange(rand, 0.3, 0.95),
    );
  }
};

/** Lights that somebody has set on the water. */
export const lanterns: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  stars(easel, ground - 10, 60);
  ridge(easel, ground + 1, 11, 0.5, 0.3);
  for (let i = 0; i < 9; i++) {
    const part = i / 8;
    const [x, y] = [6 + 88 * ((i * 0.382 + 0.12 + rand() * 0.05) % 1), ground + 6 + (floor - ground - 14) * part ** 1.1];
    const to = frame(x, y, 0.3 + 0.85 * part, randRange(rand, -0.05, 0.05));
    brush.light(circle(x, y - 2, 3 + 8 * part), 0.2, 1 + 3 * part);
    brush.light(flat(to('-3.4,0 -3.9,-6.6 3.9,-6.6 3.4,0')), 0.62, 0.2);
    brush.light(blob(to('-1.6,-0.4 0,-5 1.6,-0.4')), 0.97, 0.5);
    brush.lay(flat(to('-5,0 5,0 4.4,1.1 -4.4,1.1')), 0.95, 0.4);
    brush.line(flat(to('-3.4,0 -3.9,-6.6 3.9,-6.6 3.4,0')), 0.12 + 0.2 * part, 0.7, 0.3);
    for (let k = 0; k < 4; k++) {
      const half = (3 - k * 0.5) * (0.3 + 0.85 * part) * randRange(rand, 0.5, 1);
      const gy = y + (2.2 + k * 1.7) * (0.3 + 0.85 * part);
      brush.light(blob(`${x - half},${gy} ${x},${gy - 0.25} ${x + half},${gy} ${x},${gy + 0.25}`), 0.44 - k * 0.09, 0.15);
    }
  }
};

export const owl: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  stars(easel, ground - 10, 80);
  const x = randRange(rand, 30, 40);
  disc(easel, x + 2, ground - 1, 17, 0.5, 0.2);
  const y = floor - 10;
  brush.line(through(`-4,${y + 3} ${x},${y + 0.6} 70,${y + 3} 104,${y - 4}`), 2, 1.1, 0.6);
  for (let i = 0; i < 8; i++)
    leaf(easel, 52 + i * 6.4, y + 2.4 - (i > 4 ? (i - 4) * 1.2 : 0), UP + randRange(rand, -1.5, 1.5), randRange(rand, 6, 10), 3.6, 0.9);
  const to = frame(x, y, 1.08);
  const body = to('-6.4,0 -8.4,-8 -7.4,-15 -7.4,-21.6 -4,-19.6 4,-19.6 7.4,-21.6 7.4,-15 8.4,-8 6.4,0 0,1.6');
  brush.hide(blob(body));
  brush.lay(blob(body), 0.95, 0.4);
  brush.keep(blob(to('-4.6,-1.6 -5.6,-7 0,-11 5.6,-7 4.6,-1.6 0,0')), 0.2, 0.6);
  for (let row = 0; row < 4; row++)
    for (let i = -2; i <= 2; i++)
      brush.line(
        through(
          to(
            `${i * 2 - 0.7 + (row % 2)},${-8 + row * 2} ${i * 2 + (row % 2)},${-7.2 + row * 2} ${i * 2 + 0.7 + (row % 2)},${-8 + row * 2}`,
          ),
        ),
        0.3,
        0.9,
        0.4,
      );
  for (const hand of [-1, 1]) {
    brush.keep(circle(...to(`${hand * 3.3},-15.4`)[0], 3), 0.34, 0.3);
    // Half asleep.
    brush.line(through(to(`${hand * 5.4},-15.6 ${hand * 3.3},-14.2 ${hand * 1.3},-15.6`)), 0.55, 1.4, 0.5);
  }
  brush.light(blob(to('-0.9,-14 0.9,-14 0,-11.6')), 0.7, 0.1);
  for (const dx of [-3.4, -1.8, 1.8, 3.4]) brush.light(blob(to(`${dx - 0.5},0 ${dx},-1 ${dx + 0.5},0 ${dx},1.8`)), 0.4, 0.1);
};

/** Two trees and nothing to do. */
export const hammock: Subject = (easel) => {
  const { brush, rand, floor, ground } = easel;
  ridge(easel, ground + 3, 9, 0.3, 0.24);
  const y = ground + 6;
  for (const [x, lean] of points('10,0.04 90,-0.05')) {
    brush.lay(
      blob(
        `${x - 3.4},${floor + 3} ${x - 1.7},${floor - 12} ${x - 2 + lean * 30},${y - 16} ${x + 2 + lean * 30},${y - 16} ${x + 1.7},${floor - 12} ${x + 3.4},${floor + 3}`,
      ),
      0.8,
      0.7,
      along(`${x - 3},0 ${x + 3},0`, 0.7, 1.2),
    );
    crown(easel, x + lean * 30, y - 17, 11, 0.55);
  }
  const sag = (part: number, deep: number): Point => [24 + 52 * part, y - 4 + deep * Math.sin(Math.PI * part) ** 0.8];
  const parts = [0, 0.2, 0.4, 0.6, 0.8, 1];
  for (const [from, end] of [
    [[11.4, y - 11], sag(0, 0)],
    [[88.6, y - 11], sag(1, 0)],
  ] as const)
    brush.line(through([from as Point, end]), 0.4, 0.85, 0.6);
  const cloth = blob([
    ...parts.map((part) => sag(part, 15)),
    ...parts
      .slice(1, -1)
      .reverse()
      .map((part) => sag(part, 9)),
  ]);
  pale(easel, cloth, 0.66, 0.6, 0.2);
  for (let i = 1; i < 9; i++) brush.line(through([sag(i / 9, 9), sag(i / 9, 12), sag(i / 9, 15)]), 0.5, i % 2 ? 0.5 : 0.2, 0.05);
  brush.line(through(parts.map((part) => sag(part, 15.2))), 0.4, 0.7, 0.4);
  const pillow = blob(frame(...sag(0.2, 5.4), 1, 0.34)('-5,-2 0,-3 5,-2 5.4,1.4 0,2.4 -5.4,1.4'));
  pale(easel, pillow, 0.84, 0.5);
  for (let i = 0; i < 30; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 3, 9), randRange(rand, -0.3, 0.3), 0.8, 0.45);
};

/** It has been to the market. */
export const bicycle: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  for (let i = 0; i < 26; i++)
    blade(easel, randRange(rand, -2, 102), floor + 2, randRange(rand, 3, 10), randRange(rand, -0.3, 0.3), 0.8, 0.4);
  const to = frame(randRange(rand, 46, 52), floor - 4, 0.98);
  const tubes = (points: Point[], thick: number, pigment = 0.95, hue = 0.1) =>
    brush.line(
      shape(
        `M${to(points)
          .map((point) => at(...point))
          .join(' L')}`,
      ),
      thick,
      pigment,
      hue,
    );
  for (const wheel of [-17, 17]) {
    const hub = to(`${wheel},-10`)[0];
    for (let i = 0; i < 14; i++) brush.line(shape(`M${at(...hub)} L${at(...step(...hub, i * 0.4488, 9.4))}`), 0.12, 0.6, 0.5);
    brush.line(circle(...hub, 9.6), 0.95, 0.95, 0.7);
    brush.lay(circle(...hub, 1), 1, 0.6);
  }
  tubes(
    [
      [-17, -10],
      [-2, -10],
      [12.6, -24],
    ],
    0.95,
  );
  tubes(
    [
      [-17, -10],
      [-7.4, -24.4],
      [-2, -10],
    ],
    0.95,
  );
  tubes(
    [
      [-7.4, -23],
      [12.6, -24],
    ],
    0.95,
  );
  tubes(
    [
      [17, -10],
      [12, -28.4],
      [8.6, -30],
    ],
    0.95,
  );
  tubes(
    [
      [-7.4, -24],
      [-8.6, -27.6],
    ],
    0.8,
    1,
    0.6,
  );
  brush.lay(blob(to('-13.4,-28.4 -8,-28.8 -3.4,-28 -7,-26.8 -12.6,-26.8')), 1, 0.7);
  brush.lay(circle(...to('-2,-10')[0], 2), 0.95, 0.6);
  tubes(
    [
      [-2, -10],
      [0.6, -6.4],
    ],
    0.5,
    1,
    0.6,
  );
  const basket = flat(to('12.6,-29 24.6,-29 22.8,-20.4 14.4,-20.4'));
  for (let i = 0; i < 9; i++) {
    const [fx, fy] = to(`${13.4 + i * 1.3},${-30 - 3.4 * Math.sin((i / 8) * Math.PI) - randRange(rand, 0, 2)}`)[0];
    leaf(easel, fx, fy + 1, UP + randRange(rand, -1.2, 1.2), 5, 2, 0.6);
    flower(easel, fx, fy, randRange(rand, 1.7, 2.7), 0.6, rand() < 0.6 ? 0.7 : 0);
  }
  pale(easel, basket, 0.5, 0.7);
  for (let i = 1; i < 5; i++)
    tubes(
      [
        [12.6 + i * 0.34, -29 + i * 1.9],
        [24.6 - i * 0.34, -29 + i * 1.9],
      ],
      0.3,
      0.6,
      0.5,
    );
  for (let i = 1; i < 7; i++)
    tubes(
      [
        [12.6 + i * 1.7, -29],
        [14.2 + i * 1.24, -20.4],
      ],
      0.3,
      0.6,
      0.5,
    );
};

/** One bird, and what it has to say. */
export const songbird: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const [x, y] = [randRange(rand, 52, 60), floor - 12];
  brush.line(through(`104,${y + 5} 70,${y + 1.6} ${x},${y + 0.6} 30,${y + 4} 12,${y - 1}`), 1, 0.85, 0.85);
  for (let i = 0; i < 10; i++) {
    const lx = i < 5 ? 12 + i * 6 : 70 + (i - 5) * 7;
    leaf(easel, lx, y + (i < 5 ? 1.4 : 2.6), UP + randRange(rand, -1.6, 1.6), randRange(rand, 6, 10), 3.8, randRange(rand, 0.35, 0.6));
  }
  const to = frame(x, y, 1.3);
  brush.lay(blob(to('6,-2.4 14.4,3.6 13.4,5.4 4,0')), 0.85, 0.5);
  const body = to('-6.6,-12.6 -4.4,-15 -1,-14.4 3.4,-9.4 7,-3.4 4,-0.4 -1.6,0 -6,-3.6 -6.6,-8');
  brush.hide(blob(body));
  brush.lay(blob(body), 0.72, 0.3, along(to('0,-15 0,0'), 1.1, 0.6));
  brush.keep(blob(to('-6,-8.4 -4,-10 -2,-5 0,-1.2 -3,-1.4 -5.4,-4')), 0.62, 0.5);
  brush.lay(blob(to('-0.6,-10 3.6,-7 8,-0.8 2.6,-2.6 -0.8,-5.6')), 0.9, 0.6, along(to('0,-10 8,0'), 0.7, 1.3));
  brush.lay(flat(to('-6.4,-13.4 -10,-15.4 -6.7,-12.6')), 1, 0.4);
  brush.lay(flat(to('-6.6,-12.4 -9.6,-12.2 -6.4,-11.6')), 1, 0.4);
  brush.lay(circle(...to('-4.4,-12.8')[0], 0.62), 1.5, 0.7);
  for (const dx of [-1.4, 1]) brush.line(through(to(`${dx},-0.4 ${dx - 0.2},1.4`)), 0.4, 0.95, 0.6);
  for (let i = 0; i < 3; i++) {
    const arc = Array.from({ length: 5 }, (_, k) => step(...to('-10,-14')[0], Math.PI + 0.3 + (k - 2) * 0.24, 4 + i * 3.6));
    brush.line(through(arc), 0.34, 0.5 - i * 0.12, 0.1);
  }
};

/** The sun comes in, and the plant on the sill with it. */
export const sunOnTheWall: Subject = (easel) => {
  const { brush, rand, floor } = easel;
  const x = randRange(rand, 24, 32);
  // What is straight in the window leans on the wall.
  const to = (drawing: Drawing) => points(drawing).map(([dx, dy]): Point => [x + dx + 0.34 * dy, floor - 14 - dy + 0.16 * dx]);
  for (const column of [0, 21])
    for (const row of [0, 21]) {
      const pane = flat(to(frame(column, row)('0,0 19,0 19,19 0,19')));
      brush.light(pane, 0.16, 1.1);
      brush.keep(pane, 0.44, 0.7);
    }
  const pot = flat(to('22,-1 32,-1 34,8 20,8'));
  brush.hide(pot);
  brush.lay(pot, 0.34, 0.4);
  for (let i = 0; i < 9; i++) {
    const foot = to('27,8')[0];
    const turn = UP + 0.2 + (i - 4) * 0.24;
    const tip = step(...foot, turn, randRange(rand, 8, 19));
    brush.line(through([foot, tip]), 0.34, 0.34, 0.5);
    const leafy = frame(...tip, randRange(rand, 0.8, 1.2), turn + Math.PI / 2)('0,2 -2.6,-1 0,-6 2.6,-1');
    brush.hide(blob(leafy));
    brush.lay(blob(leafy), 0.32, 0.5);
  }
};
