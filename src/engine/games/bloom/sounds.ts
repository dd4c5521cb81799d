import { useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import { isDeep, returned } from './returns';
import { type BloomEvent, BRAKES } from './sim';

export const BLOOM_SOUNDS = ['wood-block'];

/** How much the air takes from a note that comes from next door. */
const DISTANCE = 0.5;

/** Lets the horn be heard and felt: one voice is here, the other far away, and each return moves from one to the other. */
export function useBloomSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const near = useVoice(game, 'horn');
  const far = useVoice(game, 'horn');
  const hum = useHandSound('bee-hum', game);
  const [deep] = useState(() => isDeep(new Date().getHours()));
  useEffect(() => far.current?.cover(DISTANCE), [far]);

  return (event: BloomEvent) => {
    if (event.what === 'note') {
      const { pitch, loudness, swell, far: distance } = returned(event, deep);
      const { after, round } = event;
      if (distance < 1) near.current?.ring(pitch, { loudness: loudness * (1 - distance), after, swell });
      if (distance > 0) far.current?.ring(pitch, { loudness: loudness * Math.sqrt(distance), after, swell: 1.4 * swell });
      if (round === 0) feel('soft');
    }
    if (event.what === 'turns') {
      for (const voice of [near, far]) voice.current?.turnAt(event.speed, BRAKES);
      if (event.speed < 1) feel('medium');
    }
    if (event.what === 'hums') hum(event.loud);
    if (event.what === 'flower') {
      const { pitch } = returned({ groove: 0, way: 0, round: 0, piece: 0 }, deep);
      far.current?.ring(pitch, { loudness: 0.5, swell: 0.2 });
      feel('soft');
    }
    if (event.what === 'wood') {
      play('wood-block', { rate: 0.6, volume: 0.3 });
      feel('soft');
    }
    if (event.what === 'closed') feel('soft');
  };
}
