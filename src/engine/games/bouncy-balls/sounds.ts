import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { type BouncyEvent, ROOMS } from './room';

const THUDS = variants('rubber-thud', 3);
const PINGS = variants('rubber-ping', 3);
const SPLASHES = variants('pool-lift', 2);
const PATS = variants('basin-drop', 3);
const TWANGS = variants('line-twang', 3);
const CREAKS = variants('beam-creak', 3);
const DRUMS = [0, 1, 2];
/** The longer a bell, the lower. */
const BELLS = [4, 7, 8, 9, 11];
/** What each kind is in pitch, and how loud: the red one is a thud, the pink one a ping. */
const VOICES = [
  { of: THUDS, rate: 0.8, loud: 1 },
  { of: THUDS, rate: 1.05, loud: 0.85 },
  { of: THUDS, rate: 1.4, loud: 0.7 },
  { of: PINGS, rate: 0.85, loud: 0.62 },
  { of: PINGS, rate: 1.16, loud: 0.55 },
];
export const BOUNCY_SOUNDS = [
  ...THUDS,
  ...PINGS,
  ...SPLASHES,
  ...PATS,
  ...TWANGS,
  ...CREAKS,
  ...variants('drum', DRUMS),
  ...variants('kalimba', BELLS),
  'dish-plug',
  'gulp',
  'rust-drawer',
  'thud',
  'bell-soft',
  'drip',
];

/** Seconds between two that are heard: more of them would be a noise, not a hail. */
const APART_MS = 22;
let heard = 0;

/** Lets an event be heard and felt. */
export function answer(event: BouncyEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'bounce': {
      const { kind, hard, floor } = event;
      const now = Date.now();
      if (now - heard < APART_MS * (1 - 0.6 * hard)) return;
      heard = now;
      const { of, rate, loud } = VOICES[kind];
      // the last patter is soft, but it is heard to its end
      play(another(of), {
        volume: clamp(loud * (0.05 + 0.95 * hard ** 0.7) * (floor ? 1 : 0.6), 0, 1),
        rate: about(rate) * (0.96 + 0.1 * hard),
      });
      if (hard > 0.45 && kind < 2) feel('light');
      return;
    }
    case 'rings':
      note('kalimba', BELLS[event.bell], { volume: clamp(0.12 + 0.75 * event.hard, 0, 0.8) });
      return event.hard > 0.4 ? feel('selection') : undefined;
    case 'grasp':
    case 'hangs':
      return feel('selection');
    case 'toss':
      return feel(event.count > 3 ? 'medium' : 'light');
    case 'knock':
      play(THUDS[0], { volume: 0.3, rate: 0.6 });
      return feel('medium');
    case 'pull':
      play(another(CREAKS), { volume: 0.2, rate: about(1) });
      return feel('soft');
    case 'drum':
      note('drum', 0, { volume: 0.8 });
      play(another(TWANGS), { volume: 0.3, rate: 0.8 });
      return feel('heavy');
    case 'opens':
      return play('rust-drawer', { volume: 0.35, rate: 1.3 });
    case 'through':
      return play(event.kind > 2 ? another(PINGS) : another(THUDS), { volume: 0.16, rate: about(0.7) });
    case 'caught':
    case 'brings':
      play(another(PATS), { volume: 0.2, rate: 0.6 });
      return feel('soft');
    case 'splash':
      play(another(PATS), { volume: 0.55 * event.hard, rate: about(0.7 + 0.12 * event.kind) });
      return event.hard > 0.5 ? feel('soft') : undefined;
    case 'surface':
      return play(another(SPLASHES), { volume: 0.4 * event.hard, rate: about(0.8 + 0.1 * event.kind) });
    case 'plug':
      play('dish-plug', { volume: 0.7 });
      return feel('medium');
    case 'drops':
      play('rust-drawer', { volume: 0.5, rate: 0.7 });
      return feel('soft');
    case 'lands':
      play('thud', { volume: 0.8, rate: 0.8 });
      play('bell-soft', { volume: 0.22, rate: 2 - 0.25 * event.storey });
      return feel('heavy');
  }
}

/** What one hears of a room through the crack of its flap. */
export function hint(round: number, { play, note }: Tell) {
  switch (ROOMS[round % ROOMS.length]) {
    case 'drum':
      return note('drum', 1, { volume: 0.16 });
    case 'bath':
      return play('drip', { volume: 0.25 });
    case 'bells':
      return note('kalimba', BELLS[Math.floor(5 * Math.random())], { volume: 0.14 });
    case 'lift':
      return play(another(CREAKS), { volume: 0.3, rate: 0.8 });
    default:
      return play(another(PINGS), { volume: 0.12, rate: about(0.8) });
  }
}
