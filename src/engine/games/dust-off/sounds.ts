import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Frieze } from './frieze';
import type { DigEvent } from './world';

const FLAKES = variants('dust-flake', 4);
const PINGS = variants('glaze-ping', 3);
const FEET = variants('dust-foot', 3);
const DROPS = variants('basin-drop', 3);

/** What the figures on a band sound like as they move. */
const STEPS: Record<Frieze, { sounds: readonly string[]; volume: number; rate: number }> = {
  runners: { sounds: FEET, volume: 0.3, rate: 1 },
  jugglers: { sounds: FEET, volume: 0.2, rate: 1.5 },
  dolphins: { sounds: DROPS, volume: 0.2, rate: 0.8 },
  frogs: { sounds: DROPS, volume: 0.18, rate: 1.25 },
  cranes: { sounds: variants('dust-wing', 2), volume: 0.3, rate: 1 },
};

export const DIG_SOUNDS = [
  ...FLAKES,
  ...PINGS,
  ...FEET,
  ...DROPS,
  ...STEPS.cranes.sounds,
  'dust-sand',
  'dust-clay',
  'dust-whirl',
  'dust-joins',
  'dust-stands',
  'sand-slide-1',
];

/** Bristles in sand, and on hollow clay: both as quick as the hand. */
export function useDigSounds(game: OpenGame, { play, feel }: Tell, frieze: Frieze) {
  const sand = useHandSound('dust-sand', game);
  const clay = useHandSound('dust-clay', game);
  const whirl = useHandSound('dust-whirl', game);
  return (event: DigEvent) => {
    switch (event.what) {
      case 'brush': {
        const quick = clamp(event.pace / 900, 0, 1);
        sand((0.1 + 0.7 * quick) * clamp(0.25 + event.sand - 0.6 * event.clay, 0, 1));
        clay((0.1 + 0.6 * quick) * event.clay);
        if (quick > 0.2) feel('selection');
        return;
      }
      case 'turns':
        return whirl(clamp(0.1 + 0.12 * event.pace, 0, 0.5));
      case 'whirl':
        return whirl(clamp(0.07 * event.pace, 0, 0.6));
      case 'flake':
        play(another(FLAKES), { rate: about(1.5 - 0.5 * event.size), volume: 0.25 + 0.3 * event.size });
        return feel('light');
      case 'scarab':
        return play('dust-foot-1', { rate: 1.9, volume: 0.14 });
      case 'joins':
        play('dust-joins', { rate: about(1), volume: 0.8 });
        return feel('medium');
      case 'free':
        play('sand-slide-1', { rate: 0.9, volume: 0.4 });
        return feel('success');
      case 'stands':
        play('dust-stands', { rate: about(1), volume: 0.8 });
        return feel('heavy');
      case 'flick':
        play(another(PINGS), { rate: about(0.8), volume: 0.5 });
        return feel('medium');
      case 'step': {
        const { sounds, volume, rate } = STEPS[frieze];
        return play(another(sounds), { rate: about(rate) * (0.95 + 0.1 * event.high), volume });
      }
    }
  };
}
