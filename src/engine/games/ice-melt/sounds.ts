/*
 * Answers what happens to a block of ice with sound and with something felt in the hand. Two
 * tables say which sounds a frozen thing needs: those it answers with, and those for work other
 * than warming. The hook asks for them by the thing in the block, works out a pitch, and gives
 * back a function that takes one event at a time. That function picks sound, rate and volume by
 * the kind of event, mostly scaled by its strength, and remembers nothing between events.
 */
import { clamp } from '@/kit/numbers/random';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Block } from './blocks';
import type { IceEvent } from './ice';
import type { Thing } from './looks';

/**
 * Shared by `tick`, `cuts` and `freezes`, which differ only in rate and volume, so a change of
 * these recordings is heard in all three.
 */
const TICKS = variants('ice-tick', 4);
const KNOCKS = variants('ice-knock', 3);
const BREAKS = variants('ice-break', 3);
const DROPS = variants('basin-drop', 3);
const LAPS = variants('basin-lap', 3);

/** What floats answers a hand. */
const CALLS: Record<Thing, { sounds: readonly string[]; volume: number; rate?: number }> = {
  duck: { sounds: variants('ice-quack', 3), volume: 0.5 },
  frog: { sounds: variants('ice-croak', 3), volume: 0.6 },
  lantern: { sounds: ['flame'], volume: 0.3 },
  bottle: { sounds: variants('glaze-ping', 3), volume: 0.25 },
  lily: { sounds: LAPS, volume: 0.4 },
  whale: { sounds: LAPS, volume: 0.3 },
  buoy: { sounds: variants('hill-bell', 3), volume: 0.5 },
  fish: { sounds: DROPS, volume: 0.35, rate: 0.8 },
  seal: { sounds: variants('dachshund-yap', 3), volume: 0.4, rate: 0.58 },
  snowman: { sounds: variants('snow-step', 3), volume: 0.4 },
  penguin: { sounds: variants('rust-bugle', 2), volume: 0.3, rate: 1.35 },
  butterfly: { sounds: variants('wing-flap', 3), volume: 0.14, rate: 1.5 },
  snail: { sounds: variants('pane-slide', 2), volume: 0.35, rate: 1.1 },
  star: { sounds: ['sparkle'], volume: 0.35 },
  dinosaur: { sounds: variants('dog-howl', 3), volume: 0.2, rate: 0.7 },
  chameleon: { sounds: ['wood-place'], volume: 0.35 },
  swan: { sounds: variants('glaze-ping', 3), volume: 0.4 },
  robin: { sounds: variants('piper-peep', 2), volume: 0.35, rate: 0.86 },
  elephant: { sounds: variants('rust-bugle', 2), volume: 0.4, rate: 0.74 },
};

/**
 * What does not depend on the thing in the ice. A thing's own sounds are asked for in
 * `useIceSounds`.
 */
export const ICE_SOUNDS = [
  ...TICKS,
  ...KNOCKS,
  ...BREAKS,
  ...DROPS,
  ...LAPS,
  'ice-thaw',
  'ice-slab',
  'flame',
  'splash',
  'foam-hiss',
  'cork-squeak',
  'pop',
  'chime-high',
];

/**
 * These four are left out of `ICE_SOUNDS`: they come in through `WORK`, with the things that need
 * them.
 */
const BELLS = variants('china-bell', 3);
const PINGS = variants('glaze-ping', 3);
const WOOL = variants('wool-slips', 2);
const GRATES = variants('slab-grates', 3);
/** Heard while a hand does something else than to warm it. */
const WORK: Partial<Record<Thing, readonly string[]>> = {
  bottle: ['bubble'],
  penguin: WOOL,
  snail: BELLS,
  star: BELLS,
  dinosaur: GRATES,
  swan: PINGS,
  robin: BELLS,
  elephant: ['mirror-splash'],
};
/** Five notes up, and on. */
const SCALE = [1, 9 / 8, 5 / 4, 3 / 2, 5 / 3, 2];
/**
 * Cuts a share from 0 to 1 into six equal steps. 0.5 gives index 3, so 0.75 * 3/2 = 1.125. A share
 * of 1 would give index 6, past the end, and is held at the last note, 1.5. Below 0 there is no
 * note, and the rate would be NaN.
 */
const noteAt = (share: number) => 0.75 * SCALE[Math.min(SCALE.length - 1, Math.floor(share * SCALE.length))];

/** Ice crackles under warm hands: the more of them, the more. Now and then it ticks, and one feels it. */
export function useIceSounds(game: OpenGame, { play, feel }: Tell, { thing, brood }: Block) {
  // A thing without an entry in `WORK` adds nothing, hence the empty list.
  useSounds([...CALLS[thing].sounds, ...(WORK[thing] ?? [])]);
  // A brood sounds half as high again, on top of the thing's own rate: a seal's 0.58 becomes 0.87.
  // Only `clear`, `does` and `call` use this pitch.
  const pitch = (brood ? 1.5 : 1) * (CALLS[thing].rate ?? 1);
  // These two are hooks and must stay out here: React does not allow them inside the function
  // returned below.
  const thaw = useHandSound('ice-thaw', game);
  const hum = useHandSound('glass-hum', game);
  // Each case returns, so none runs on into the next. A new kind of event stays silent until it
  // gets a case.
  return (event: IceEvent) => {
    switch (event.what) {
      case 'melts':
        // Clear ice still crackles at 0.6 of the level: with `much` at 1 that is 0.33 without
        // frost and 0.55 with full frost.
        return thaw(0.55 * event.much * (0.6 + 0.4 * event.frost));
      case 'tick':
        play(another(TICKS), { rate: about(1), volume: 0.3 + 0.4 * event.strength });
        return feel('light');
      case 'clear':
        // heard through the ice
        return play(another(CALLS[thing].sounds), { rate: 0.8 * about(pitch), volume: 0.4 * CALLS[thing].volume });
      case 'kick':
        play(another(KNOCKS), { rate: 0.7, volume: 0.5 });
        return feel('medium');
      case 'knock':
        // A harder knock sounds lower, from 1.3 down to 1.1. The clamp keeps a strength beyond 1
        // from lowering it further.
        play(another(KNOCKS), { rate: about(1.3 - 0.2 * clamp(event.strength, 0, 1)), volume: 0.35 });
        return feel('selection');
      case 'breaks':
        play(another(BREAKS), { rate: about(1), volume: 0.5 + 0.3 * event.strength });
        return feel('medium');
      case 'drop':
        // Large drops fall lower and louder: rate 1.35 and volume 0.06 at strength 0, 0.95 and
        // 0.22 at 1. They are heard but not felt.
        return play(another(DROPS), { rate: about(1.35 - 0.4 * event.strength), volume: 0.06 + 0.16 * event.strength });
      case 'blows':
        play('pop', { rate: 0.5, volume: 0.4 });
        play('foam-hiss', { rate: about(1.3), volume: 0.4 });
        return feel('soft');
      case 'rings':
        // ice dulls it
        play(another(CALLS.buoy.sounds), { rate: about(0.72), volume: 0.1 + 0.3 * event.strength });
        return feel('light');
      case 'lights':
        return play('flame', { volume: 0.35 });
      case 'free':
        play('ice-slab', { volume: 0.7 });
        return feel('success');
      case 'splash':
        play('splash', { rate: about(event.strength > 0.7 ? 1 : 1.4), volume: 0.4 * event.strength });
        return feel('soft');
      case 'does': {
        // The bottle gives its cork here. Its pings from `CALLS` are still used by `clear` and
        // `call`.
        if (thing === 'bottle') {
          play('cork-squeak', { volume: 0.4 });
          return play('pop', { rate: 0.8, volume: 0.5 });
        }
        return play(another(CALLS[thing].sounds), { rate: about(pitch), volume: CALLS[thing].volume });
      }
      case 'hatches':
        play(another(CALLS.duck.sounds), { rate: about(1.6), volume: 0.4 });
        return feel('medium');
      case 'opens':
        // For other things this returns false and plays nothing.
        return (thing === 'lily' || thing === 'butterfly') && play('chime-high', { volume: 0.25 });
      case 'tugs':
        // Strength 1 is the turning point: below it the wool sounds high and feels light, from
        // there on it sounds low and feels firmer.
        play(another(WOOL), { rate: about(event.strength < 1 ? 1.2 : 0.85), volume: 0.25 + 0.3 * event.strength });
        return feel(event.strength < 1 ? 'light' : 'medium');
      case 'back':
        play(another(WOOL), { rate: 1.7, volume: 0.6 });
        play(another(CALLS.penguin.sounds), { rate: about(1.6), volume: 0.16 });
        return feel('heavy');
      case 'bumps':
        // Harder bumps ring higher as well as louder. Exactly 0.5 still feels medium, with volume
        // 0.29.
        play(another(BELLS), { rate: about(0.6 + 0.2 * event.strength), volume: 0.12 + 0.34 * event.strength });
        return feel(event.strength > 0.5 ? 'heavy' : 'medium');
      case 'chimes':
        // One fixed bell rather than `another`, so that the rate alone makes the note.
        play(BELLS[0], { rate: noteAt(event.strength), volume: 0.4 });
        return feel('light');
      case 'cuts':
        // `halve` sends the share of parts cut through, so the pitch climbs with the work: 1 of 12
        // gives about 0.76, 7 of 12 about 1.11.
        play(another(TICKS), { rate: 0.7 + 0.7 * event.strength, volume: 0.5 });
        return feel('light');
      case 'layer':
        // The other way round than `cuts`: the rate sinks from 1.25 to 0.9 as strength goes to 1.
        play(another(GRATES), { rate: 1.25 - 0.35 * event.strength, volume: 0.45 });
        return feel('medium');
      case 'freezes':
        play(another(TICKS), { rate: 0.8, volume: 0.6 });
        // `join` sends 0.5 for pieces that freeze together and 1 once all are one. Only the latter
        // gets the higher ping and the feel of success.
        play(another(PINGS), { rate: about(event.strength < 1 ? 0.9 : 1.2), volume: 0.3 });
        return feel(event.strength < 1 ? 'medium' : 'success');
      case 'loose':
        // Strength is the size of the bubble here, from 0.6 to 1.2, not a share. The largest comes
        // loose at rate 1, the smallest at 1.3.
        play('bubble', { rate: 1.6 - 0.5 * event.strength, volume: 0.3 });
        return feel('light');
      case 'pops':
        // Size again: the largest bubble pops at 0.94, the smallest at 1.42.
        play('pop', { rate: 1.9 - 0.8 * event.strength, volume: 0.35 });
        return feel('light');
      case 'sings':
        return hum(0.5 * event.strength);
      case 'verse':
        play(another(BREAKS), { rate: about(1.2), volume: 0.5 });
        // who hears it sings along
        play(another(CALLS.robin.sounds), { rate: noteAt(event.strength), volume: 0.18 });
        return feel('medium');
      case 'throws':
        play('mirror-splash', { rate: about(1.3), volume: 0.2 + 0.25 * event.strength });
        return feel('soft');
      case 'call':
        // As in `does`, but here the bottle pings like any other thing, and the hand feels it.
        play(another(CALLS[thing].sounds), { rate: about(pitch), volume: CALLS[thing].volume });
        return feel('soft');
    }
  };
}
