import { type Machine, type Made, PARTS, type World } from './world';

// The last three machines show what they do from its beginning to its end, and again at each tap.

const SHOWS = { candle: 7.4, umbrella: 6.8, box: 4.6 } as const;
type Show = keyof typeof SHOWS;

export const isShow = (made: Made): made is Show => {
  'worklet';
  return made in SHOWS;
};

/** Seconds until the match is at the wick, and until it is blown out. */
export const [LIGHTS, BLOWS] = [1.2, 4.6];
/** Until there is water, until the umbrella opens, and until both are over. */
export const [POURS, CLOSES] = [0.7, 5.6];
/** Every other time it opens late, and the flower gets something. */
export const opensAt = ({ times }: Machine) => {
  'worklet';
  return times % 2 ? 3.4 : 1.25;
};
/** Sometimes whoever lives in the box is at the switch at once, and sometimes it has to think about it. */
export const pushesAt = ({ times }: Machine) => {
  'worklet';
  return [1.3, 2.7, 0.8][times % 3];
};

const DRIPS = 0.42;

/** For those who want no motion the machine stays where it is, as it looks after so many seconds, until the next tap. */
const HELD = 100;
const SHOWN = { candle: 3, umbrella: 4.4, box: 0.4 } as const;

const lastsFor = ({ made }: Machine) => {
  'worklet';
  return isShow(made) ? SHOWS[made] : 0;
};

export const secondsOf = ({ since }: Machine) => {
  'worklet';
  return since >= HELD ? since - HELD : since;
};

export const showIsOver = (machine: Machine) => {
  'worklet';
  return machine.since >= lastsFor(machine);
};

/** Not before it has come to its end: until then the match, the can or the hand are still on their way. */
export function showAgain(machine: Machine, still: boolean) {
  'worklet';
  const { made, since, after } = machine;
  if (after < 1 || !isShow(made)) return false;
  if (still) {
    machine.since = since >= HELD ? SHOWS[made] : HELD + SHOWN[made];
    return true;
  }
  const ends = { candle: BLOWS + 0.6, umbrella: CLOSES + 0.5, box: pushesAt(machine) + 1 }[made];
  if (since < ends) return false;
  machine.since = 0;
  machine.times++;
  machine.wound = Math.max(machine.wound, SHOWS[made]);
  return true;
}

/** What is heard between two moments. */
function hear({ events, machine }: World, was: number, now: number) {
  'worklet';
  const { made } = machine;
  const passes = (at: number) => was <= at && now > at;
  if (made === 'candle') {
    if (passes(LIGHTS)) events.push({ what: 'match' });
    if (passes(BLOWS)) events.push({ what: 'puff' });
  } else if (made === 'umbrella') {
    if (now > POURS && now < CLOSES && Math.floor(now / DRIPS) > Math.floor(was / DRIPS)) events.push({ what: 'drip' });
    if (passes(opensAt(machine))) events.push({ what: 'opens' });
  } else {
    const pushes = pushesAt(machine);
    if (passes(0.02) || passes(pushes)) events.push({ what: 'switch' });
    if (passes(pushes - 0.6) || passes(pushes + 0.95)) events.push({ what: 'lid' });
  }
}

export function stepShow(world: World, dt: number) {
  'worklet';
  const { machine, events, still } = world;
  if (machine.parts < PARTS || machine.run[7] < 0.4) return;
  const lasts = lastsFor(machine);
  if (machine.after < 1 && machine.since >= lasts) machine.since = still ? lasts : 0;
  if (machine.since < lasts) {
    const was = machine.since;
    machine.since = Math.min(lasts, was + dt);
    hear(world, was, machine.since);
  }
  if (machine.since < lasts || machine.after >= 1) return;
  machine.after = 1;
  events.push({ what: 'buttered' });
}
