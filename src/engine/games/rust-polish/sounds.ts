import { useRef } from 'react';
import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { MetalEvent } from './sim';

const CLONKS = variants('rust-clonk', 3);
const TICKS = variants('metal-tick', 3);
const SCRAPES = variants('rust-scrape', 3);
/** A bugle has no more than these. */
const CALLS = variants('rust-bugle', 4);

/** A scale of five, for a saw. */
const SAW = [0.5, 0.5612, 0.63, 0.7492, 0.8409, 1, 1.1225, 1.26];

/** Tubes of a wind chime. */
const TUBES = variants('chime', 5);

export const METAL_SOUNDS = [
  ...TUBES,
  ...CLONKS,
  ...TICKS,
  ...SCRAPES,
  ...CALLS,
  'rust-wool',
  'rust-grey',
  'rust-cloth',
  'rust-whistle',
  'rust-bell-0',
  'rust-bell-1',
  'rust-bolt',
  'rust-drawer',
  'sparkle',
  'gong',
  'glass-sings',
  'mirror-breath',
  'drip',
  'lock-springs',
];

/** Wool grinds in rust and hisses on bare metal; the cloth hums. A bell clonks until it is bare. */
export function useMetalSounds(game: OpenGame, { play, feel }: Tell) {
  const wool = useHandSound('rust-wool', game);
  const grey = useHandSound('rust-grey', game);
  const cloth = useHandSound('rust-cloth', game);
  const whistle = useHandSound('rust-whistle', game);
  const air = useHandSound('toy-fan', game);
  const sung = useRef(-1);
  return (event: MetalEvent) => {
    switch (event.what) {
      case 'rub': {
        const quick = clamp(event.pace / 1100, 0, 1);
        if (event.tool === 'cloth') return cloth(0.08 + 0.5 * quick);
        wool((0.1 + 0.75 * quick) * clamp(0.15 + event.rust, 0, 1));
        grey((0.06 + 0.45 * quick) * clamp(0.9 - event.rust, 0, 1));
        return feel('selection');
      }
      case 'clang':
        play(another(CLONKS), { rate: about(1), volume: 0.5 * event.strength * (1 - event.clear) });
        if (event.clear > 0.1)
          play(`rust-bell-${event.strength > 0.5 ? 1 : 0}`, { rate: about(1) ** 0.2, volume: 0.7 * event.strength * event.clear });
        return event.strength > 0.3 && feel('light');
      case 'boom':
        play(another(CLONKS), { rate: about(0.7), volume: 0.5 * event.strength * (1 - 0.7 * event.clear) });
        play('gong', { rate: about(1) ** 0.2, volume: 0.1 + 0.6 * event.strength * event.clear });
        return feel('medium');
      case 'sings': {
        // five notes from the handle to the tip: one sounds until the hand is at the next
        const note = Math.round(event.high * (SAW.length - 1));
        if (note === sung.current) return;
        sung.current = note;
        return play('glass-sings', { rate: SAW[note], volume: 0.45 * event.much });
      }
      case 'breath':
        return play('mirror-breath', { volume: 0.3 });
      case 'oil':
        return play('drip', { rate: about(0.8), volume: 0.4 });
      case 'opens':
        play('lock-springs', { volume: 0.6 });
        return feel('heavy');
      case 'note':
        play(CALLS[Math.round(event.high * (CALLS.length - 1))], { volume: 0.6 });
        return feel('soft');
      case 'chime':
        play(TUBES[event.tube], { volume: 0.4 });
        return feel('soft');
      case 'beat':
        play('metal-tick-1', { rate: event.right ? 0.62 : 0.54, volume: 0.3 });
        return feel('selection');
      case 'steam':
        return whistle(event.much < 0.25 ? 0 : 0.75 * event.much ** 2);
      case 'air':
        return air(0.7 * event.much);
      case 'bright':
        play('sparkle', { rate: 0.85, volume: 0.35 });
        return feel('success');
      case 'grip':
        return play(another(TICKS), { rate: 0.7, volume: 0.5 });
      case 'click':
        play('rust-bolt', { rate: about(1), volume: 0.6 });
        return feel('medium');
      case 'clings':
        for (const [n, tick] of TICKS.entries()) play(tick, { rate: 1.2 + 0.2 * n, volume: 0.3 });
        return feel('medium');
      case 'key':
        play(another(TICKS), { rate: 1.05, volume: 0.55 });
        return feel('light');
      case 'scrape':
        play(another(SCRAPES), { rate: about(1), volume: 0.5 });
        return feel('light');
      case 'fits':
        return play('sparkle', { rate: 1.2, volume: 0.25 });
      case 'next':
        play('rust-drawer', { volume: 0.6 });
        return feel('heavy');
    }
  };
}
