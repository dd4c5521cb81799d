import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { ANIMAL, SHEEP } from '@/engine/games/lawn-mower/looks';
import { clamp } from '@/kit/numbers/random';
import { march, type Vec } from '../../shared/solids/glazed';
import { LOOK } from './mower';

/** Bodies of somebody who walks along u; y is up, w is to his side. The last part is the nearest of all. */
type Parts = (u: number, y: number, w: number) => number[];
type Animal = { parts: Parts; glaze: (part: number, u: number, y: number, w: number) => Vec };

const ball = (u: number, y: number, w: number, radius: number) => Math.hypot(u, y, w) - radius;
const egg = (u: number, y: number, w: number, a: number, b: number, c: number) => {
  const far = Math.hypot(u / a, y / b, w / c);
  return (far - 1) * Math.min(a, b, c);
};
function rod(u: number, y: number, w: number, [au, ay]: [number, number], [bu, by]: [number, number], from: number, to: number) {
  const [du, dy] = [bu - au, by - ay];
  const k = clamp(((u - au) * du + (y - ay) * dy) / (du * du + dy * dy), 0, 1);
  return Math.hypot(u - au - k * du, y - ay - k * dy, w) - from - (to - from) * k;
}
const join = (a: number, b: number, soft: number) => {
  const k = clamp(0.5 + (0.5 * (b - a)) / soft, 0, 1);
  return b + (a - b) * k - soft * k * (1 - k);
};

const hedgehog: Animal = {
  parts: (u, y, w) => {
    const spines = 0.012 * Math.sin(70 * u + 5 * Math.sin(40 * w)) * Math.sin(66 * w) * Math.sin(58 * y + 20 * u);
    return [
      egg(u + 0.02, y - 0.09, w, 0.155, 0.115, 0.12) + spines,
      join(rod(u, y, w, [0.08, 0.08], [0.185, 0.05], 0.07, 0.022), ball(u - 0.07, y - 0.13, Math.abs(w) - 0.07, 0.024), 0.02),
      Math.min(ball(u - 0.205, y - 0.055, w, 0.02), ball(u - 0.135, y - 0.1, Math.abs(w) - 0.037, 0.013)),
    ];
  },
  glaze: (part, u, y, w) => {
    if (part === 1) return [0.93, 0.76, 0.56];
    if (part === 2) return [0.13, 0.1, 0.1];
    const tip = Math.sin(70 * u + 5 * Math.sin(40 * w)) * Math.sin(66 * w) * Math.sin(58 * y + 20 * u);
    return tip < -0.1 ? [0.86, 0.7, 0.5] : [0.42, 0.28, 0.2];
  },
};

const hen: Animal = {
  parts: (u, y, w) => {
    const body = join(egg(u + 0.01, y - 0.13, w, 0.18, 0.13, 0.135), rod(u, y, w, [-0.1, 0.17], [-0.23, 0.29], 0.075, 0.03), 0.07);
    const neck = rod(u, y, w, [0.1, 0.18], [0.15, 0.32], 0.075, 0.052);
    const wing = egg(u + 0.03, y - 0.15, Math.abs(w) - 0.115, 0.12, 0.07, 0.035);
    const comb = Math.min(
      ball(u - 0.19, y - 0.385, w, 0.022),
      ball(u - 0.155, y - 0.398, w, 0.026),
      ball(u - 0.118, y - 0.385, w, 0.022),
      ball(u - 0.2, y - 0.275, w, 0.02),
    );
    const beak = rod(u, y, w, [0.19, 0.32], [0.235, 0.305], 0.02, 0.006);
    const eye = ball(u - 0.175, y - 0.335, Math.abs(w) - 0.04, 0.011);
    return [Math.min(join(body, neck, 0.06), wing), comb, beak, eye];
  },
  glaze: (part, u) =>
    [u < -0.17 ? [0.86, 0.62, 0.42] : [1.24, 1.19, 1.06], [0.95, 0.26, 0.22], [1, 0.68, 0.2], [0.12, 0.09, 0.09]][part] as Vec,
};

const chick: Animal = {
  parts: (u, y, w) => [
    join(ball(u + 0.015, y - 0.065, w, 0.064), ball(u - 0.04, y - 0.135, w, 0.046), 0.03),
    rod(u, y, w, [0.08, 0.135], [0.105, 0.127], 0.014, 0.005),
    ball(u - 0.062, y - 0.15, Math.abs(w) - 0.033, 0.009),
  ],
  glaze: (part) =>
    [
      [1, 0.83, 0.3],
      [0.95, 0.5, 0.16],
      [0.13, 0.1, 0.08],
    ][part] as Vec,
};

const LOCKS = Array.from({ length: 46 }, (_, i): Vec => {
  const high = 1 - (1.75 * (i + 0.5)) / 46;
  const turn = i * 2.39996;
  const wide = Math.sqrt(1 - high * high);
  return [0.2 * wide * Math.cos(turn), 0.215 + 0.13 * high, 0.14 * wide * Math.sin(turn)];
});
const sheep: Animal = {
  parts: (u, y, w) => {
    let wool = egg(u, y - 0.215, w, 0.2, 0.13, 0.14);
    if (wool < 0.14) for (const [a, b, c] of LOCKS) wool = Math.min(wool, Math.hypot(u - a, y - b, w - c) - 0.056);
    else wool -= 0.05;
    const tuft = Math.min(ball(u - 0.235, y - 0.36, w, 0.05), ball(u - 0.2, y - 0.35, Math.abs(w) - 0.035, 0.042));
    const face = join(
      rod(u, y, w, [0.22, 0.3], [0.335, 0.235], 0.066, 0.046),
      rod(u, y + 0.25 * Math.abs(w), Math.abs(w) - 0.1, [0.2, 0.325], [0.205, 0.32], 0.03, 0.03),
      0.04,
    );
    const legs = Math.max(Math.hypot(Math.abs(u) - 0.12, Math.abs(w) - 0.08) - 0.026, Math.abs(y - 0.07) - 0.07);
    const eye = ball(u - 0.285, y - 0.305, Math.abs(w) - 0.05, 0.014);
    return [Math.min(wool, tuft), Math.min(face, legs), eye];
  },
  glaze: (part) =>
    [
      [1, 0.97, 0.89],
      [0.3, 0.25, 0.25],
      [1, 1, 0.96],
    ][part] as Vec,
};

type Frame = { x: number; y: number; width: number; height: number; detail: number; turns: number; across: number };

/** A row of turns for each, clockwise from one who walks to the right. */
const turned = (animals: Animal[], frame: Frame) => {
  const { x, y, detail, turns, across } = frame;
  const [width, height] = [frame.width * detail, frame.height * detail];
  const rows = turns / across;
  return {
    width: width * across,
    height: height * rows * animals.length,
    quality: 80,
    draw(canvas: SkCanvas) {
      animals.forEach(({ parts, glaze }, n) => {
        for (let i = 0; i < turns; i++) {
          const turn = (2 * Math.PI * i) / turns;
          const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
          const own = (a: number, b: number, c: number): Vec => [a * cos - c * sin, b, -a * sin - c * cos];
          const draw = march(
            width,
            height,
            [-x * detail, -y * detail],
            detail,
            (a, b, c) => 0.8 * Math.min(...parts(...own(a, b, c))),
            (p) => {
              const place = own(...p);
              const near = parts(...place);
              return glaze(near.indexOf(Math.min(...near)), ...place);
            },
            LOOK,
          );
          const [left, top] = [(i % across) * width, (n * rows + Math.floor(i / across)) * height];
          canvas.save();
          canvas.clipRect(Skia.XYWHRect(left, top, width, height), ClipOp.Intersect, false);
          draw(canvas, left, top);
          canvas.restore();
        }
      });
    },
  };
};

export const animals = {
  'lawn-animals': turned([hedgehog, hen, chick], ANIMAL),
  'lawn-sheep': turned([sheep], SHEEP),
};
