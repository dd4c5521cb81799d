import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { MALLET, PUCK } from './place';
import type { Habit } from './rounds';
import { TABLE } from './sheet';
import type { Player, World } from './world';

/** How often they think, in a second, and how many thoughts ago they saw the puck. */
export const THOUGHTS = 60;
const LATEST = 15;

type Skill = {
  /** Units a second: no faster than a hand. */
  pace: number;
  late: number;
  /** How far beside its aim a shot may go. */
  misses: number;
  /** Seconds of taking aim: one sees where it will go. */
  aims: number;
  /** How far beside a quick puck it may expect it. */
  errs: number;
  /** How much of a hard shot it throws back, against a stiff hand. */
  throws: number;
};

export const SKILLS: Record<Habit, Skill> = {
  corner: { pace: 210, late: 15, misses: 14, aims: 0.7, errs: 115, throws: 0.1 },
  excited: { pace: 290, late: 14, misses: 30, aims: 0.3, errs: 92, throws: 0.45 },
  copies: { pace: 325, late: 14, misses: 24, aims: 0.4, errs: 86, throws: 0.45 },
  nods: { pace: 350, late: 13, misses: 20, aims: 0.35, errs: 82, throws: 0.4 },
  good: { pace: 470, late: 10, misses: 14, aims: 0.22, errs: 50, throws: 1 },
  guide: { pace: 620, late: 9, misses: 8, aims: 0.2, errs: 40, throws: 1 },
};

const REACH = PUCK + MALLET;
/** From where a puck is shot. */
const BEHIND = REACH + 16;
const HOME = MALLET + 30;
/** A corner of the goal, from its middle. */
const CORNER = 40;

/** Where its eyes go, how wide they are open, and whether it is glad. */
function look(world: World, player: Player, dt: number) {
  'worklet';
  const { puck, phase, seconds, place } = world;
  const { face, aims, asleep } = player;
  const cheers = phase === 'scored' && (player.near ? puck.y < 0 : puck.y > 0);
  face.open = approach(face.open, asleep ? 0.08 : 1, dt, asleep ? 0.5 : 0.07);
  face.glad = approach(face.glad, cheers ? 1 : 0, dt, 0.3);
  face.blink = face.blink < -0.14 ? 2 + 2.5 * Math.abs(Math.sin(7 * seconds + player.skin)) : face.blink - dt;
  // Whoever takes aim looks there.
  const toX = aims > 0 ? player.aim : puck.x;
  const toY = aims > 0 ? (player.near ? 0 : place.long) : puck.y;
  const [dx, dy] = [toX - player.x, toY - player.y];
  const far = Math.sqrt(dx * dx + dy * dy) || 1;
  face.x = approach(face.x, (dx / far) * (aims > 0 ? 2 : 1), dt, aims > 0 ? 0.07 : 0.12);
  face.y = approach(face.y, dy / far, dt, 0.12);
}

/** Where in the goal a player wants to shoot: each has a habit there, too. */
function aimOf(world: World, player: Player) {
  'worklet';
  const { practised, shot, me, others } = world;
  const { habit, near } = player;
  const miss = (rand(world) - 0.5) * 2 * SKILLS[habit ?? 'good'].misses;
  if (world.alone && !near) return me.x;
  if (habit === 'guide') return CORNER * (shot ?? 0) + miss;
  if (practised && !near) return CORNER * practised + miss;
  if (habit === 'corner') return CORNER + miss;
  if (habit !== 'good') return miss * 1.5;
  const foe = near ? others[0] : me;
  const side = foe.x > 0 ? -1 : 1;
  // Now and then by way of the rim.
  return rand(world) < 0.3 ? side * 2 * (TABLE.half - PUCK) + miss : side * CORNER + miss;
}

/** From behind, but never through the rim: from beside it a puck is shot along it, and from the own end across. */
function wayFor(x: number, y: number, wish: number): [number, number] {
  'worklet';
  const wide = TABLE.half - MALLET;
  const ux = clamp(wish, (x - wide) / BEHIND, (x + wide) / BEHIND);
  const uy = Math.sqrt(Math.max(0, 1 - ux * ux));
  const most = Math.max(0.2, (y - MALLET - 2) / BEHIND);
  return uy > most ? [(wish < 0 ? -1 : 1) * Math.sqrt(1 - most * most), most] : [ux, uy];
}

/** Of two in one half, whoever guards the goal leaves what is far from it to the other. */
function mine(world: World, { post, near }: Player, y: number) {
  'worklet';
  const { long } = world.place;
  if (post === 'goal') return y < (near ? 0.2 : 0.25) * long;
  return y > (post ? 0.2 : -1) * long && y < 0.5 * long + 8;
}

/** What somebody does next. All look from their own goal: there `y` is 0, and the other one is at `long`. */
export function think(world: World, player: Player, dt: number) {
  'worklet';
  const { puck, me, past, place, phase, since, score } = world;
  const { long } = place;
  const { habit, near, post } = player;
  if (!habit) return;
  look(world, player, dt);
  if (player.here < 0.9) return;
  const skill = SKILLS[habit];
  const own = (y: number) => {
    'worklet';
    return near ? long - y : y;
  };
  const goTo = (x: number, y: number, pace: number) => {
    'worklet';
    player.toX = x;
    player.toY = own(y);
    player.pace = pace;
  };

  // Good company: whoever leads by far takes it easy.
  const ahead = near ? 0 : score[1] - score[0];
  const pace = skill.pace * (ahead > 1 ? 0.78 : 1);
  const errs = skill.errs * (ahead > 1 ? 1.4 : 1);
  if (world.alone && !near) {
    // Whoever watches passes back what stays lying there.
    const lies = own(puck.y) < 0.5 * long && Math.abs(puck.vx) + Math.abs(puck.vy) < 50;
    if (!(lies && post !== 'field') && player.after === 0) return goTo(player.skin % 2 ? 120 : -120, HOME - 14, 200);
  }
  if (phase === 'scored') {
    player.aims = 0;
    player.strikes = 0;
    player.after = 0;
    // Whoever is glad can't sit still.
    return goTo(player.face.glad > 0.3 && !place.still ? 34 * Math.sin(since * 15) : 0, post === 'field' ? 0.34 * long : HOME, 620);
  }

  if (habit === 'nods') {
    const quiet = world.quiet > 2.2 && own(puck.y) > 0.44 * long;
    if (quiet && !player.asleep) world.events.push({ what: 'dozes' });
    // A puck that has come to rest before it is as good as a noise.
    const there = own(puck.y) < HOME + REACH || (own(puck.y) < 0.5 * long - 12 && Math.abs(puck.vx) + Math.abs(puck.vy) < 12);
    if (player.asleep && (world.quiet < 0.1 || there)) {
      world.quiet = 0;
      player.asleep = false;
      world.events.push({ what: 'wakes' });
    } else if (quiet) {
      player.asleep = true;
    }
    // Asleep, it slides out of its goal.
    if (player.asleep) return goTo(-92, HOME - 12, 45);
    if (player.face.open < 0.7) return;
  }

  const before = past[Math.max(0, past.length - skill.late)] ?? puck;
  const lag = Math.min(past.length, skill.late) / THOUGHTS;
  const [vx, vy] = [before.vx, near ? -before.vy : before.vy];
  const x = clamp(before.x + vx * lag, -TABLE.half + PUCK, TABLE.half - PUCK);
  const y = clamp(own(before.y) + vy * lag, PUCK, long - PUCK);

  const excited = habit === 'excited' && score[0] + score[1] > 0 && since < 5;
  const incoming = vy < -230;
  if (player.strikes <= 0 && (incoming || !mine(world, player, y) || vy > 260)) {
    player.after = 0;
    player.aims = 0;
    // The longer nothing falls, the less they are with it: a match has its pace.
    if (!incoming) player.guess = (rand(world) - 0.5) * 2 * errs * (1 + Math.max(0, since - 14) / 14);
    if (excited) return goTo(place.still ? 90 : 105 * Math.sin(since * 5), HOME + 30, 560);
    if (habit === 'copies' && !incoming && y > 0.5 * long) return goTo(me.x, clamp(long - me.y, HOME - 20, 0.4 * long), pace);
    const front = post === 'field' ? 0.34 * long : HOME;
    // Where it will arrive, thrown back by the rim on its way.
    const arrives = incoming ? x + (vx * (y - front)) / -vy : 0.5 * x;
    const wide = TABLE.half - PUCK;
    const back = Math.abs(arrives) > wide ? Math.sign(arrives) * (2 * wide - Math.abs(arrives)) : arrives;
    const limit = post === 'field' ? TABLE.half : TABLE.goal;
    return goTo(clamp(incoming ? back + player.guess : back, -limit, limit), front, pace);
  }
  if (habit === 'guide' && world.shot === undefined) return goTo(0.5 * x, HOME, pace);

  // After the puck: first behind it, then a look to where it shall go, then through it.
  if (player.after === 0) player.aim = aimOf(world, player);
  player.after += dt;
  const [ax, ay] = [player.aim - x, long - y];
  const far = Math.sqrt(ax * ax + ay * ay) || 1;
  const [ux, uy] = wayFor(x, y, ax / far);
  const [dx, dy] = [player.x - x, own(player.y) - y];
  const behind = -(dx * ux + dy * uy);
  const aside = Math.abs(dx * uy - dy * ux);
  if (player.strikes > 0) {
    player.strikes -= dt;
    goTo(x + ux * 60, y + uy * 60, pace * 1.25);
    if (player.strikes <= 0 || behind < 20) {
      player.strikes = 0;
      player.after = 0;
      if (habit === 'guide') world.shot = undefined;
    }
    return;
  }
  const enough = 1.8 + 500 / pace;
  if (player.after > enough) {
    // Nothing can get behind a puck at the rim: then from wherever one is.
    if (player.after > enough + 0.8) player.after = 0.01;
    return goTo(x, y, pace);
  }
  if (behind > REACH * 0.8 && aside < 14) {
    player.aims += dt;
    if (player.aims > skill.aims) {
      player.aims = 0;
      player.strikes = 0.5;
    }
  } else {
    player.aims = 0;
  }
  if (behind < 10) {
    // Round the puck, not through it into the own goal.
    const side = dx === 0 ? 1 : Math.sign(dx);
    return goTo(clamp(x + side * (REACH + 12), -TABLE.half + MALLET, TABLE.half - MALLET), y - 30, pace);
  }
  goTo(x - ux * BEHIND, Math.max(MALLET + 2, y - uy * BEHIND), pace);
}

/** What was seen is remembered for as long as anybody is late. */
export function notice({ past, puck }: World) {
  'worklet';
  past.push({ x: puck.x, y: puck.y, vx: puck.vx, vy: puck.vy });
  if (past.length > LATEST) past.shift();
}
