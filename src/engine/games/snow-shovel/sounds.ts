import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SnowEvent } from './yard';

const THUMPS = variants('snow-thump', 3);
const CRACKS = variants('crust-cracks', 2);

export const SNOW_SOUNDS = [...THUMPS, ...CRACKS, 'plough-passes', 'swoosh', 'key-door', 'bell-soft', 'tea-sip', 'whoosh'];

/** The world is hushed: scrape, thump, breath. */
export function useSnowSounds(game: OpenGame, { play, feel }: Tell) {
  const scrape = useHandSound('shovel-scrape', game);
  return (event: SnowEvent) => {
    switch (event.what) {
      case 'scrape':
        return scrape(0.15 + 0.7 * Math.min(1, event.speed / 420));
      case 'thrown':
        play('swoosh', { rate: about(0.75), volume: 0.2 });
        return feel('soft');
      case 'thump':
      case 'pat':
      case 'hop':
      case 'snowman':
      case 'block':
      case 'igloo':
        play(another(THUMPS), { rate: about(event.what === 'pat' ? 1.25 : 1), volume: event.what === 'pat' ? 0.5 : 0.65 });
        return feel(event.what === 'thump' ? 'medium' : 'soft');
      case 'cracks':
        play(another(CRACKS), { rate: about(1), volume: 0.6 });
        return feel('medium');
      case 'heavy':
      case 'holds':
        return feel('light');
      case 'rattle':
        return play('key-door', { rate: about(0.9), volume: 0.3 });
      case 'plough':
        return play('plough-passes', { volume: 0.6 });
      case 'opens':
        play('key-door', { volume: 0.45 });
        play('bell-soft', { volume: 0.2 });
        return feel('success');
      case 'rides':
        return play('whoosh', { rate: 0.7, volume: 0.3 });
      case 'stands':
        return play('tea-sip', { rate: about(1), volume: 0.3 });
    }
  };
}
