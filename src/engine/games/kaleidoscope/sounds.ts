import { clamp } from '@/kit/numbers/random';
import type { useTimers } from '@/kit/time/timers';
import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { GLASS, PHOTO } from './looks';
import type { TubeEvent } from './tube';

const SHARDS = variants('shard', 5);
/** What lies in the drawer, from the first bead to the leaf: each meets the others in its own way. Feather and leaf only rustle. */
const THINGS = ['shard-button', 'shard-button', 'rustle', 'shard-key', 'shard-button', 'rustle'];
const CHIMES = [0, 1, 2, 3, 4, 5, 6, 7];
export const TUBE_SOUNDS = [...SHARDS, 'shard-button', 'shard-key', 'rustle', 'click-soft', 'slide-rasp', ...variants('chime', CHIMES)];

const soundOf = (kind: number) => (kind < GLASS || kind >= PHOTO ? SHARDS[(kind * 3) % SHARDS.length] : THINGS[kind - GLASS]);

/** From one note of a star's chord to the next. */
const ROLL_MS = 130;

/** Each colour is a note, so each star has a chord of its own: what lies in its heart. */
const chordOf = (kinds: readonly number[]) => [...new Set(kinds.map((kind) => (kind * 5 + 1) % CHIMES.length))].sort((a, b) => a - b);

export function answer(
  event: TubeEvent,
  { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>,
  after: ReturnType<typeof useTimers>['after'],
) {
  switch (event.what) {
    case 'clack': {
      const rustles = soundOf(event.kind) === 'rustle';
      const volume = clamp(event.speed / 900, 0.03, 0.42) * (rustles ? 0.3 : 1);
      return play(soundOf(event.kind), { volume, rate: (rustles ? 1.5 : 0.86) + 0.24 * Math.random() + event.speed / 4000 });
    }
    case 'round':
      return feel('selection');
    case 'drawer':
      play('slide-rasp', { volume: 0.2, rate: 0.8 });
      return feel('soft');
    case 'taken':
      return feel('selection');
    case 'dropped':
      play(soundOf(event.kind), { volume: 0.5, rate: 0.9 });
      if (event.kind >= PHOTO) for (const [i, name] of SHARDS.entries()) after(35 * (i + 1), () => play(name, { volume: 0.35, rate: 1.1 }));
      return feel('light');
    case 'pressed':
      play('click-soft', { volume: 0.4 });
      return feel('light');
    case 'star':
      play('click-soft', { volume: 0.5, rate: 0.85 });
      for (const [i, index] of chordOf(event.kinds).entries()) after(ROLL_MS * (i + 1), () => note('chime', index, { volume: 0.34 }));
      return feel('medium');
    case 'window':
      return feel('success');
  }
}
