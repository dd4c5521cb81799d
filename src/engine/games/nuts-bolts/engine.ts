import { approach } from '@/kit/numbers/motion';
import { balloonSits, letGo, stepBalloon } from './balloon';
import { addMarble, marblesLie, SPIN, stepMarbles } from './marbles';
import { isShow, showAgain, showIsOver, stepShow } from './show';
import { BITES, type Machine, PARTS, type Trick, type World } from './world';

/** Seconds until the bread is brown, and until the butter is on it. */
export const TOASTS = 2.2;
const BUTTERS = 5.2;
/** So long it flies from the toaster to its place. */
export const flightOf = (trick: Trick) => {
  'worklet';
  return trick === 'bitten' ? 2.8 : 0.95;
};
/** It has flown and come to rest by then. */
const RESTS = TOASTS + 4;
const WAITS = 0.9;
const SCRAPES = 2.6;

/** It runs on for so many more seconds: no machine is wound up for ever. */
export function wind(machine: Machine, seconds: number) {
  'worklet';
  if (machine.parts) machine.wound = Math.max(machine.wound, Math.min(9, machine.wound + seconds));
}

/** The toast is for whoever built the machine: one bite at each tap. */
function bite(machine: Machine): Played {
  'worklet';
  if (machine.butter < 1 || machine.bites >= BITES || machine.after < 1) return;
  // It only hops: nobody has such teeth.
  if (machine.trick === 'nut') {
    machine.toast = TOASTS + flightOf(machine.trick);
    return 'refuse';
  }
  machine.bites++;
  return 'bite';
}

type Played = 'bite' | 'refuse' | 'another' | 'whizz' | 'again' | undefined;

/** A machine that runs is there to be played with; says what that did. */
export function playWith(machine: Machine, still: boolean): Played {
  'worklet';
  if (machine.parts < PARTS) return;
  if (machine.made === 'toaster') return bite(machine);
  if (machine.made === 'balloon') return letGo(machine) ? 'whizz' : undefined;
  if (isShow(machine.made)) return showAgain(machine, still) ? 'again' : undefined;
  if (!addMarble(machine)) return;
  machine.wound = Math.max(machine.wound, 30);
  return 'another';
}

export function machineStands(machine: Machine) {
  'worklet';
  const { made, parts, run, butter, after, toast } = machine;
  for (let n = 0; n < PARTS; n++) if (run[n] !== (n < parts ? 1 : 0)) return false;
  if (made === 'marbles') return parts < PARTS || (after >= 1 && marblesLie(machine));
  if (made === 'balloon') return (parts < PARTS || after >= 1) && balloonSits(machine);
  if (isShow(made)) return parts < PARTS || (after >= 1 && showIsOver(machine));
  return (parts < 7 || toast >= RESTS) && (parts < PARTS || (butter >= 1 && after >= 1));
}

export function stepMachine(world: World, dt: number) {
  'worklet';
  const { machine, events, still } = world;
  const { run, parts, made } = machine;
  for (let n = 0; n < PARTS; n++) run[n] = still ? (n < parts ? 1 : 0) : approach(run[n], n < parts ? 1 : 0, dt, 0.5);
  const makes = !machineStands(machine);
  machine.wound = Math.max(0, machine.wound - dt);
  machine.pace = approach(
    machine.pace,
    !still && (machine.wound > 0 || (makes && parts >= (made === 'toaster' ? 7 : PARTS))) ? 1 : 0,
    dt,
    0.45,
  );
  const before = Math.floor(machine.turn / (2 * Math.PI));
  machine.turn += (made === 'marbles' ? SPIN : 1.5) * run[0] * machine.pace * dt;
  machine.second += (made === 'toaster' ? 2.1 : 4.2) * run[1] * run[2] * machine.pace * dt;
  if (made === 'marbles') return stepMarbles(world, dt);
  if (made === 'balloon') return stepBalloon(world, dt);
  if (isShow(made)) return stepShow(world, dt);
  machine.bell = Math.min(9, machine.bell + dt);
  if (Math.floor(machine.turn / (2 * Math.PI)) > before && run[3] > 0.5) {
    machine.bell = 0;
    events.push({ what: 'bell' });
  }
  if (run[6] > 0.4 && machine.toast < RESTS) {
    const was = machine.toast;
    machine.toast = still ? RESTS : machine.toast + dt;
    if (was < TOASTS && machine.toast >= TOASTS) events.push({ what: 'toast' });
    // Up there, where nobody sees it, somebody has waited for this.
    const top = TOASTS + flightOf(machine.trick) / 2;
    if (machine.trick === 'bitten' && was < top && machine.toast >= top) {
      machine.bites++;
      events.push({ what: 'bitten' });
    }
  }
  if (parts < PARTS || run[7] < 0.4 || machine.toast < TOASTS + flightOf(machine.trick) + 0.05) return;
  if (machine.butter < 1) {
    machine.butter = still ? 1 : Math.min(1, machine.butter + dt / BUTTERS);
    // It stands a moment, well buttered, before it goes over.
    const changes = machine.trick === 'falls' || machine.trick === 'dry';
    machine.after = changes ? -WAITS : 1;
    if (machine.butter === 1 && !changes) events.push({ what: 'buttered' });
    return;
  }
  if (machine.after >= 1) return;
  const { after, trick } = machine;
  const speed = after < 0 ? 1 : trick === 'falls' ? 0.8 + 5 * after : 1 / SCRAPES;
  machine.after = still ? 1 : Math.min(1, after + speed * dt);
  if (machine.after < 1) return;
  if (trick === 'falls') events.push({ what: 'flop' });
  events.push({ what: 'buttered' });
}
