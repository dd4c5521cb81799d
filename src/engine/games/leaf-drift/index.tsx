import { useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { useLine } from '../../shared/words/useLine';
import { drawForest, freeForest, paintForest } from './art';
import { busyOf, placeOf } from './forest';
import { beginFall, blowTo, HANDS, sling } from './hands';
import { stepWorld } from './sim';
import { LEAF_SOUNDS, useLeafSounds } from './sounds';
import { beginning, below, ending, labelFor, lineFor } from './words';
import { FIRST, forestOf, type Kept, type LeafEvent, newWorld } from './world';

const LEAF_DRIFT = {
  sounds: LEAF_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOf,
  paint: paintForest,
  free: freeForest,
  make: newWorld,
  step: stepWorld,
  draw: drawForest,
  hands: HANDS,
};

/** A leaf falls through the trees, and a breeze from your finger says where to. */
export default function LeafDrift(game: OpenGame) {
  const [line, say, times] = useLine();
  const [says, setSays] = useState('');
  const [end, setEnd] = useState<string>();
  const [stuck, setStuck] = useState(false);
  const danced = useRef(0);
  const onEvent = (event: LeafEvent) => {
    const { what, fresh } = event;
    answer(event);
    if (what === 'dances') danced.current++;
    if (what === 'web' || what === 'flies') setStuck(what === 'web');
    if (what === 'lands') {
      tell.complete();
      setEnd(ending(event, newest.current, danced.current));
      keep({ day: dayKey() });
      if (fresh) tell.best({ score: newest.current.found.length });
    }
    if (what === 'stands') setStands(true);
    if (what === 'ground') setSays(below(groundOf(newest.current)));
    const words = lineFor(event, newest.current);
    if (words) say(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, LEAF_DRIFT, onEvent);
  const answer = useLeafSounds(tell);
  /** Whether the place has given its answer: only then there is a way on. */
  const [stands, setStands] = useState(kept.does === 'lies');

  const next = () => {
    const { seed, round, found, day, spot } = kept;
    const used = day !== dayKey() ? (forestOf(kept).spots[spot]?.kind ?? '') : '';
    const fresh: Kept = { ...FIRST, seed, round: round + 1, found, before: found, day, used: used === 'window' ? '' : used };
    keep(fresh);
    danced.current = 0;
    say(undefined);
    setEnd(undefined);
    setStands(false);
    act(beginFall, newWorld(fresh, place));
  };
  const { does } = kept;
  const middle = (place.top + place.bottom) / 2;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept, does === 'lies' ? forestOf(kept).spots[kept.spot]?.kind : undefined)}>
        {does !== 'lies' && !stuck && (
          <>
            <Spot label="Blow to the left" x={0.75 * place.width} y={middle} width={90} onActivate={() => act(blowTo, -1)} />
            <Spot label="Blow to the right" x={0.25 * place.width} y={middle} width={90} onActivate={() => act(blowTo, 1)} />
          </>
        )}
        {stuck && <Spot label="Pull the leaf back, and let go" x={place.width / 2} y={middle} width={120} onActivate={() => act(sling)} />}
      </Surface>
      {does === 'lies' && stands ? (
        <Onward key={kept.round} say={end} label="Next leaf" onPress={next} />
      ) : (
        <Line key={times}>{line ?? beginning(kept)}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}

/** What stands on the ground, from left to right. */
const groundOf = (kept: Kept) =>
  forestOf(kept)
    .spots.filter(({ kind }) => kind !== 'window')
    .sort((a, b) => a.x - b.x)
    .map(({ kind }) => kind);
