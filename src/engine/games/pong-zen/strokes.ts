import { clamp, rand } from '@/kit/numbers/random';
import { TABLE } from './place';
import { isWet } from './puddles';
import { type Bear, type Kept, SIGHTS, type World } from './world';

/** In centimetres. Our bat is a little before the table, his a little behind it. */
export const NEAR = -14;
export const FAR = TABLE.long + 12;
export const BLADE = 17;
const PULL = { flat: 560, soft: 780, high: 1420 };
/** A rally that can't get any longer: all has joined the evening. */
const ALL = 60;
/** From there on, a rally is worth a moon. */
export const LONG = 20;

/** The cub has every second ball. */
export const isHers = ({ cub, strokes }: World) => {
  'worklet';
  return cub !== undefined && strokes % 2 === 1;
};

/** Where he plays to. To begin with it is easy to reach, and then each time a hand's width farther; in a match he looks where you are not. */
function aimOf(world: World) {
  'worklet';
  const { bat, rally, match, strength } = world;
  if (match) return clamp((bat.x > 0 ? -1 : 1) * (14 + 14 * strength + 34 * rand(world)), -64, 64);
  const wide = Math.min(62, 12 + 4 * rally);
  const side = rand(world) < 0.5 ? -1 : 1;
  // The first ones come to where your bat is.
  const from = bat.x * (1 - 0.4 * Math.min(1, rally / 8));
  return clamp(from + side * wide * (0.5 + 0.5 * rand(world)), -64, 64);
}

/** The ball comes over to us. */
export function strokeOfTheirs(world: World, who: Bear) {
  'worklet';
  const { ball, flight, evening, puddles } = world;
  flight.from = { x: ball.x, y: ball.y, z: ball.z };
  // Mostly he sees the puddles, too.
  for (let tries = 0; tries < 4; tries++) {
    const x = aimOf(world);
    flight.touch = { x: ball.x + (x - ball.x) * 0.7, z: 58 + 26 * rand(world) };
    flight.to = { x, y: 22 + 8 * rand(world), z: NEAR };
    if (!isWet(puddles, flight.touch.x, flight.touch.z) || rand(world) < 0.12) break;
  }
  flight.pull = evening === 'tall' || who === world.cub ? PULL.high : PULL.soft;
  flight.curve = world.match ? (rand(world) - 0.5) * 16 * world.strength : 0;
  world.mine = false;
  world.t = 0;
  world.phase = 'plays';
  who.push.speed += 9;
  world.events.push({ what: 'tick', hard: who === world.cub ? 0.2 : 0.5 });
}

/** The last ball flies out over the lake. */
export function sendUp(world: World) {
  'worklet';
  const { ball, flight } = world;
  flight.from = { x: ball.x, y: ball.y, z: ball.z };
  world.phase = 'rises';
  world.since = 0;
  world.events.push({ what: 'rises', kept: { over: true } });
}

/** A slow hand plays it softly back; a quick one flat and in a curve; one that lifts the bat, high; from the edge it pops up. */
export function strokeOfOurs(world: World) {
  'worklet';
  const { bat, ball, flight, cub, word } = world;
  const off = clamp((ball.x - bat.x) / BLADE, -1.1, 1.1);
  const edge = Math.abs(off) > 0.78;
  const quick = clamp(Math.abs(bat.vx) / 260, 0, 1);
  const lifts = bat.vy > 70 || word === 'high';
  const hers = isHers(world);
  world.word = undefined;
  world.rally++;
  world.strokes++;
  flight.from = { x: ball.x, y: ball.y, z: ball.z };
  const aim = clamp(ball.x * 0.5 + off * 46 + bat.vx * 0.1, -66, 66);
  const x = cub ? (hers ? clamp(aim, cub.x - 6, cub.x + 24) : clamp(aim, -8, 66)) : aim;
  flight.touch = { x: ball.x + (x - ball.x) * 0.66, z: edge ? 176 : 204 };
  flight.to = { x, y: hers && !lifts ? 44 : 24, z: FAR };
  flight.pull = edge || lifts ? PULL.high : PULL.soft + (PULL.flat - PULL.soft) * quick;
  flight.curve = edge ? 0 : clamp(bat.vx / 12, -26, 26);
  world.mine = true;
  world.t = 0;
  bat.push.speed += edge ? 4 : 7 + 5 * quick;
  bat.turn.speed += edge ? Math.sign(off) * 13 : 2.4 * off + 4 * clamp(bat.vx / 260, -1, 1);
  const { rally, strokes } = world;
  const kept: Partial<Kept> = { rally, strokes };
  world.events.push({ what: edge ? 'edge' : 'tock', hard: quick, kept });
  if (strokes % 10 === 0 && world.joined < SIGHTS.length) {
    const sight = world.joined++;
    world.events.push({ what: 'joins', sight, kept: { joined: world.joined } });
  }
  if (rally >= ALL && !world.match) sendUp(world);
}
