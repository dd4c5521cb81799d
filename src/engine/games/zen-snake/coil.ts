import { turnBetween } from '@/kit/numbers/motion';
import { smoothstep } from '@/kit/numbers/random';
import { type Body, RADIUS, STEP } from './body';

/** From one turn of a sleeping snake to the next. */
const APART = 2.14 * RADIUS;
const HEART = 1.62 * RADIUS;

export type Place = { x: number; y: number };

/** A spiral from its heart outwards, one place every `STEP`, round (0, 0). `hand` is 1 or -1. */
export function spiral(length: number, hand: number, heart?: number): Place[] {
  'worklet';
  const places: Place[] = [];
  let angle = 0.4;
  for (let s = 0; s <= length + 3 * STEP; s += STEP) {
    const far = (heart ?? HEART) + (APART * angle) / (2 * Math.PI);
    places.push({ x: Math.cos(angle) * far, y: hand * Math.sin(angle) * far });
    angle += STEP / far;
  }
  return places;
}

/** How a snake rolls up: which way it points at each of its points, before and after. */
export type Curling = { from: number[]; to: number[]; start: Place; end: Place; hand: number };

const middle = (xs: number[], ys: number[]): Place => {
  'worklet';
  let x = 0;
  let y = 0;
  for (let i = 0; i < xs.length; i++) {
    x += xs[i];
    y += ys[i];
  }
  return { x: x / xs.length, y: y / xs.length };
};

export const middleOfAll = (places: Place[]) => {
  'worklet';
  return middle(
    places.map(({ x }) => x),
    places.map(({ y }) => y),
  );
};

/** Directions from each place to the next, without a jump from one side of the circle to the other. */
function directions(places: Place[]) {
  'worklet';
  const turns: number[] = [];
  let last = 0;
  for (let i = 0; i + 1 < places.length; i++) {
    const raw = Math.atan2(places[i + 1].y - places[i].y, places[i + 1].x - places[i].x);
    last = i === 0 ? raw : last + turnBetween(last, raw);
    turns.push(last);
  }
  return turns;
}

const mean = (list: number[]) => {
  'worklet';
  let sum = 0;
  for (const one of list) sum += one;
  return sum / Math.max(1, list.length);
};

export function startCurling({ xs, ys, length }: Body, end: Place): Curling {
  'worklet';
  const count = Math.min(xs.length, Math.ceil(length / STEP) + 3);
  const lying: Place[] = [];
  for (let i = 0; i < count; i++) lying.push({ x: xs[xs.length - 1 - i], y: ys[xs.length - 1 - i] });
  const from = directions(lying);
  // It rolls up the way that it lies already.
  const hand = from[from.length - 1] < from[0] ? -1 : 1;
  const to = directions(spiral(count * STEP, hand)).slice(0, from.length);
  const whole = Math.round((mean(from) - mean(to)) / (2 * Math.PI)) * 2 * Math.PI;
  for (let i = 0; i < to.length; i++) to[i] += whole;
  const xsNow = lying.map((place) => place.x);
  const ysNow = lying.map((place) => place.y);
  return { from, to, start: middle(xsNow, ysNow), end, hand };
}

/** Lays the body as far rolled up as `t` says, from 0 to 1, head first. No part of it is stretched. */
export function curl(body: Body, { from, to, start, end }: Curling, t: number) {
  'worklet';
  const count = from.length;
  const xs: number[] = new Array(count + 1);
  const ys: number[] = new Array(count + 1);
  let x = 0;
  let y = 0;
  xs[count] = 0;
  ys[count] = 0;
  for (let i = 0; i < count; i++) {
    const k = smoothstep(0, 1, 1.5 * t - (0.5 * i) / count);
    const turn = from[i] + (to[i] - from[i]) * k;
    x += Math.cos(turn) * STEP;
    y += Math.sin(turn) * STEP;
    xs[count - 1 - i] = x;
    ys[count - 1 - i] = y;
  }
  const now = middle(xs, ys);
  const k = smoothstep(0, 1, t);
  const dx = start.x + (end.x - start.x) * k - now.x;
  const dy = start.y + (end.y - start.y) * k - now.y;
  for (let i = 0; i <= count; i++) {
    xs[i] += dx;
    ys[i] += dy;
  }
  body.xs = xs;
  body.ys = ys;
  body.x = xs[count];
  body.y = ys[count];
}
