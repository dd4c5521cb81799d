import { useCallback, useState } from 'react';
import type { OpenGame } from '../../open';
import { useLean } from '../../shared/hand/useLean';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawSlime, freeSlime, paintSlime } from './art';
import { fetchStray, leanSlime, leaveSlime, moveSlime, openJar, pourOut, takeThing, tearOff, touchSlime } from './hands';
import { newSlime, resting, stepSlime } from './sim';
import { busyOn, FIRST, placeSlime, type SlimeEvent } from './slime';
import { answer, SLIME_SOUNDS } from './sounds';
import { deedsFor, firstLine, labelFor, lineFor, saidFor } from './words';

const SLIME = {
  sounds: SLIME_SOUNDS,
  first: FIRST,
  place: placeSlime,
  busy: busyOn,
  paint: paintSlime,
  free: freeSlime,
  make: newSlime,
  step: stepSlime,
  draw: drawSlime,
  rehearses: 0.2,
  hands: { down: touchSlime, move: moveSlime, up: leaveSlime, resting },
};

const DEEDS = { fetch: fetchStray, take: takeThing, pour: pourOut };

/**
 * Slime is poured out of its jar and torn to lumps. Left alone, they find each other, go back to bed, pull the lid on, and hum in there
 * what was done to them.
 */
export default function Slime(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: SlimeEvent) => {
    answer(event, tell);
    const words = lineFor(event, newest.current);
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    if (event.what === 'shut' && newest.current.tears.length > 0) tell.complete();
  };
  const { kept, newest, act, tell, paused, stage, surface } = useToy(game, SLIME, onEvent);
  const out = kept.lumps.length > 0;
  useLean(
    out && !paused,
    useCallback((x, y) => void act(leanSlime, x, y), [act]),
  );

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={deedsFor(kept)}
        onAccessibilityAction={({ nativeEvent: { actionName } }) =>
          act(DEEDS[actionName as keyof typeof DEEDS] ?? (kept.shut ? openJar : out ? tearOff : pourOut))
        }
      />
      <Said>{says}</Said>
      {kept.shut ? (
        <Onward
          say={kept.tears.length > 0 ? 'All in bed. They hum what you did.' : undefined}
          label="Open it"
          onPress={() => act(openJar)}
        />
      ) : (
        <Line>{line || firstLine(kept)}</Line>
      )}
    </Stage>
  );
}
