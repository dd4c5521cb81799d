import type { OpenGame } from '../../open';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ZipEvent } from './sim';

const BRASS = { ticks: variants('zip-tooth', 3), purr: 'zip-run', recorded: 40 };
const GRIP = variants('paper-grip', 2);
const CLICK = variants('needle-click', 3);

export const ZIP_SOUNDS = [...GRIP, ...CLICK, 'cloth-lift', 'shoe-lace', 'jig-snap-0', 'enamel-out', 'rust-scrape-0', 'rust-scrape-1'];

/** Above so many teeth a second the hand feels no single ones. */
const FELT = 12;

export function useZipSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const ratchet = useRatchet(game, BRASS);
  return (event: ZipEvent) => {
    switch (event.what) {
      case 'teeth':
        // the finer a zip, the quieter it is
        ratchet(event.pace, 0.62 - 0.04 * event.on);
        return event.pace < FELT && feel('selection');
      case 'grips':
        play(another(CLICK), { volume: 0.4, rate: about(0.9 + 0.05 * event.on) });
        return feel('selection');
      case 'opened':
        play('cloth-lift', { volume: 0.4, rate: about(0.8 + 0.06 * event.on) });
        return feel('light');
      case 'shut':
        play(another(CLICK), { volume: 0.8, rate: about(0.8) });
        return feel('light');
      case 'stops':
      case 'refuses':
      case 'caught':
        play(another(GRIP), { volume: 0.6, rate: about(0.7) });
        return feel('rigid');
      case 'freed':
        play('shoe-lace', { volume: 0.5, rate: about(1.1) });
        return feel('soft');
      case 'strains':
        return play('cloth-lift', { volume: 0.14, rate: about(1.3) });
      case 'unsnaps':
        play('enamel-out', { volume: 0.9, rate: about(0.8) });
        return feel('medium');
      case 'snaps':
      case 'joins':
        play('jig-snap-0', { volume: 0.8, rate: about(event.what === 'joins' ? 0.8 : 1) });
        return feel('medium');
      case 'rubs':
        play(another(['rust-scrape-0', 'rust-scrape-1']), { volume: 0.5, rate: about(1.3 - 0.4 * event.left) });
        return feel('selection');
      case 'next':
        return play('cloth-lift', { volume: 0.5, rate: about(0.75) });
      case 'sleeps':
      case 'wakes':
        return feel('success');
    }
  };
}
