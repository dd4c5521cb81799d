import { rand } from '@/kit/numbers/random';
import { type Lake, tipOf } from './world';

const MOST_SPARKS = 240;

/** Takes a spark, if there are not too many. */
export function addSpark(lake: Lake, x: number, y: number, vx: number, vy: number, star: boolean) {
  'worklet';
  if (lake.sparks.length >= MOST_SPARKS) return;
  const chance = rand(lake);
  lake.sparks.push({
    x,
    y,
    vx,
    vy,
    age: 0,
    lasts: (star ? 0.24 : 0.1) + (star ? 0.34 : 0.18) * chance,
    star,
    size: 0.6 + 0.5 * rand(lake),
    turn: 6.3 * chance,
  });
}

/** Iron that burns flies off to all sides, and goes on with the hand. */
export function throwSparks(lake: Lake, count: number, vx: number, vy: number) {
  'worklet';
  const { x, y } = tipOf(lake);
  for (let n = 0; n < count; n++) {
    const way = 6.2832 * rand(lake);
    const fast = (320 + 520 * rand(lake)) * lake.place.scale;
    addSpark(lake, x, y, fast * Math.cos(way) + 0.35 * vx, fast * Math.sin(way) + 0.35 * vy, false);
  }
}

/** The rods fly, slow down, and split into little stars, which fall and fade. */
export function stepSparks(lake: Lake, dt: number) {
  'worklet';
  const { sparks } = lake;
  let left = 0;
  const old = sparks.length;
  for (let i = 0; i < old; i++) {
    const spark = sparks[i];
    spark.age += dt;
    const drag = Math.exp(-(spark.star ? 5 : 3.4) * dt);
    spark.vx *= drag;
    spark.vy = spark.vy * drag + (spark.star ? 190 : 60) * dt;
    spark.x += spark.vx * dt;
    spark.y += spark.vy * dt;
    if (spark.age < spark.lasts) {
      sparks[left++] = spark;
      continue;
    }
    if (spark.star) continue;
    const count = 1 + Math.floor(1.5 * rand(lake));
    for (let n = 0; n < count; n++) {
      const way = 6.2832 * rand(lake);
      addSpark(lake, spark.x, spark.y, 0.3 * spark.vx + 70 * Math.cos(way), 0.3 * spark.vy + 70 * Math.sin(way), true);
    }
  }
  for (let i = old; i < sparks.length; i++) sparks[left++] = sparks[i];
  sparks.length = left;
}
