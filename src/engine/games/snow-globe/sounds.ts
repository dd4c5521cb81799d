import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { pitchOf } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import { WHOLE } from './balls';
import type { GlobeEvent } from './globe';
import { FINDS } from './hands';

const SWIRLS = variants('globe-swirl', 3);
const TOCKS = variants('glass-tock', 3);
const STEPS = variants('snow-step', 3);
const SLIPS = variants('snow-slip', 2);
/** What the comb plucks when the hare is found, by how often. */
const FOUND = ['G4', 'C5', 'E5', 'G5'].map(pitchOf);
export const GLOBE_SOUNDS = [...SWIRLS, ...TOCKS, ...STEPS, ...SLIPS, 'wood-place'];

/** Water behind thick glass, snow, wood, and a comb of steel: all of it small, and heard from outside. */
export function useGlobeSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const ratchet = useRatchet(game);
  const comb = useVoice(game, 'kalimba');
  const { after } = useTimers();

  return (event: GlobeEvent) => {
    switch (event.what) {
      case 'shaken':
        play(another(SWIRLS), { volume: clamp(0.15 + 0.7 * event.force, 0, 0.8), rate: about(0.86 + 0.24 * event.force) });
        return feel(event.force > 0.5 ? 'medium' : 'soft');
      case 'foot':
        return play('wood-place', { volume: clamp(0.6 * event.speed, 0.04, 0.4), rate: about(0.72) });
      case 'knock':
        play(another(TOCKS), { volume: 0.5, rate: about(event.on === 'glass' ? 1 : 0.94) });
        return feel('light');
      case 'gathers':
        return feel('selection');
      case 'drops':
        if (event.many < 12) return;
        play(another(SLIPS), { volume: clamp(0.003 * event.many, 0.12, 0.5), rate: about(0.95) });
        return feel('soft');
      case 'piled':
        for (let n = 0; n < event.balls; n++) after(250 + 110 * n, () => comb.current?.ring(FOUND[n], { loudness: 0.3 }));
        return feel(event.balls === WHOLE ? 'success' : 'soft');
      case 'slips':
        return play(another(SLIPS), { volume: clamp(0.5 * event.much, 0.15, 0.5), rate: about(1.3 - 0.35 * event.much) });
      case 'step':
        if (event.who === 'fox') return;
        return play(another(STEPS), { volume: event.who === 'hare' ? 0.14 : 0.1, rate: about(event.who === 'hare' ? 1.25 : 0.95) });
      case 'teeth':
        return ratchet(event.pace, 0.4);
      case 'wound-up':
        return feel('medium');
      case 'note':
        comb.current?.ring(event.pitch, { loudness: event.loud * (0.92 + 0.08 * Math.random()) });
        return;
      case 'found':
        comb.current?.ring(FOUND[event.times], { loudness: 0.5 });
        return feel(event.times === FINDS ? 'success' : 'soft');
      case 'nose':
        return feel('success');
    }
  };
}
