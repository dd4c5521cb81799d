import { useCallback } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { drawChimes, freeChimes, paintChimes } from './art';
import { Spots } from './Spots';
import {
  blow,
  busyOn,
  type ChimeEvent,
  FIRST,
  FLEDGES,
  flick,
  hangOthers,
  type Kept,
  leaveFinger,
  moveChimes,
  newChimes,
  nextMorning,
  placeChimes,
  resting,
  stepChimes,
  touchChimes,
  tuneTube,
} from './sim';
import { CHIME_SOUNDS, useChimeSounds } from './sounds';

const CHIMES = {
  sounds: CHIME_SOUNDS,
  first: FIRST,
  place: placeChimes,
  busy: busyOn,
  paint: paintChimes,
  free: freeChimes,
  make: (kept: Kept, place: ReturnType<typeof placeChimes>, still: boolean) => newChimes(kept, place, still),
  step: stepChimes,
  draw: drawChimes,
  hands: { down: touchChimes, move: moveChimes, up: leaveFinger, resting },
};

/**
 * A swipe is a gust. It plays the chimes, moves on to those next door and down the valley, and each tone lights a window there. After three
 * gusts it is dusk.
 */
export default function WindChimes(game: OpenGame) {
  const onEvent = (event: ChimeEvent) => {
    answer(event, newest.current);
    if (event.what === 'dusk') tell.complete();
  };
  const { kept, newest, place, act, tell, stage, surface } = useToy(game, CHIMES, onEvent);
  const answer = useChimeSounds(game, tell);
  const onBlow = useCallback((speed: number) => void act(blow, speed), [act]);
  const onFlick = useCallback((tube: number) => void act(flick, tube, 0.6), [act]);
  const onTune = useCallback((tube: number) => void act(tuneTube, tube), [act]);
  const onHang = useCallback(() => void act(hangOthers), [act]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessibilityLabel={`Wind chimes, ${counted(kept.gone, 'gust')} gone by, ${counted(kept.lit.length, 'window')} lit`}
      >
        {stage.ready && (
          <Spots
            place={place}
            steps={kept.steps}
            matters={kept.matters}
            onBlow={onBlow}
            onFlick={onFlick}
            onTune={onTune}
            onHang={onHang}
          />
        )}
      </Surface>
      {kept.dusk ? <Onward say={endOf(kept)} label="Next morning" onPress={() => act(nextMorning)} /> : <Line>{wordsFor(kept)}</Line>}
    </Stage>
  );
}

function wordsFor({ round, gone, hung, tuned, young, flown }: Kept) {
  if (round === 0)
    return gone === 0 ? 'Swipe, and there is wind.' : ['Each tone finds a window.', 'Strong for far hills, soft for near ones.'][gone - 1];
  if (round >= FLEDGES && flown < 3 && young > 0) return flown === 0 ? 'They would like to fly. Blow softly.' : 'One more, just as softly.';
  if (!hung) return 'Tap the wooden plate for other tubes.';
  return round > 1 && !tuned ? 'Pull a tube longer by its end.' : undefined;
}

const NESTS = ['It has brought twigs.', 'Three eggs. Blow gently.'];

const FLOWN = ['Both of them flew today.', 'One of them flew today.', 'Too windy for a first flight.'];

function endOf({ round, lit, young }: Kept) {
  if (lit.length === 0) return 'Not a window. They all sleep well.';
  return `${counted(lit.length, 'window')} lit. ${NESTS[round] ?? FLOWN[young]}`;
}
