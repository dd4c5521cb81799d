/*
 * Turns what happens on the lawn into sound and touch. The hook sets up two running sounds, motor
 * and cuts, and returns one handler that takes each LawnEvent and either drives those two or plays
 * a single sound through the stage's play and feel. Events without a case, such as 'path' or
 * 'waits', pass through silently.
 */
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { useTurning } from '../../shared/ratchet/useTurning';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Kind } from './gardens';
import type { LawnEvent } from './world';

const MUNCHES = variants('sheep-munch', 3);
const CLUCKS = variants('hen-cluck', 2);
const PEEPS = variants('chick-peep', 2);

export const LAWN_SOUNDS = [
  ...MUNCHES,
  ...CLUCKS,
  ...PEEPS,
  'mower-motor',
  'mower-cuts',
  'sheep-baa',
  'motor-chokes',
  'grass-combs-0',
  'grass-combs-1',
  'line-twang-0',
  'whoosh',
  'bell-soft',
];
/** She chews no quicker than this. */
const CHEWS_MS = 210;
/**
 * Kept outside the hook, so the pause between two bites holds across renders and is shared by
 * everyone who uses the hook.
 */
let chewed = 0;

/** The motor putters as fast as it goes, and lower in thick grass; what is cut flies against the deck. */
export function useLawnSounds(game: OpenGame, { play, feel }: Tell, kind: Kind) {
  const motor = useTurning('mower-motor', game);
  const cuts = useHandSound('mower-cuts', game);
  return (event: LawnEvent) => {
    switch (event.what) {
      case 'runs': {
        const { pace, load, strain } = event;
        // At pace 1, load 0.5 and no strain the motor gets 0.98 and 0.61. Pace counts up to 1.8 in
        // the first number, but only up to 1 in the second.
        if (kind !== 'sheep')
          motor(0.78 + 0.3 * Math.min(1.8, pace) - 0.2 * load - 0.16 * strain, 0.34 + 0.2 * Math.min(1, pace) + 0.14 * load);
        return;
      }
      case 'cut':
        return cuts(0.25 + 0.2 * event.much);
      case 'munch': {
        const now = performance.now();
        // Only a munch that is played moves the mark: of munches at 0, 150 and 220 ms the second
        // is dropped and the third is heard.
        if (now - chewed < CHEWS_MS) return;
        chewed = now;
        return play(another(MUNCHES), { rate: about(1), volume: 0.5 });
      }
      case 'strains':
        return feel('light');
      case 'taut':
        play('line-twang-0', { rate: about(0.8), volume: 0.25 });
        return feel('soft');
      case 'wakes':
        return play('grass-combs-0', { rate: about(1), volume: 0.4 });
      case 'clucks':
        return play(another(CLUCKS), { rate: about(1), volume: 0.5 });
      case 'lost':
      case 'found':
        return play(another(PEEPS), { rate: about(event.what === 'lost' ? 0.92 : 1.1), volume: 0.5 });
      case 'clean':
        if (kind === 'sheep') play('sheep-baa', { rate: about(1), volume: 0.5 });
        play('whoosh', { rate: 0.8, volume: 0.3 });
        return feel('success');
      case 'risen':
        return play('bell-soft', { volume: 0.25 });
    }
  };
}
