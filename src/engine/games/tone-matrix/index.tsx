import { useCallback, useRef, useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { freeMatrix, paintMatrix } from './art';
import { drawMatrix } from './draw';
import { busyOn, placePlate } from './layout';
import { type Kept, NEW_KEPT } from './loops';
import { Squares } from './Squares';
import {
  follow,
  leaveMatrix,
  type MatrixEvent,
  moveMatrix,
  newMatrix,
  nextState,
  resting,
  showPage,
  stepMatrix,
  tapKnob,
  touchMatrix,
  wake,
} from './sim';
import { MATRIX_SOUNDS, useMatrixSounds } from './sounds';

const TONE_MATRIX = {
  sounds: MATRIX_SOUNDS,
  first: NEW_KEPT,
  place: placePlate,
  busy: busyOn,
  paint: paintMatrix,
  free: freeMatrix,
  make: newMatrix,
  step: stepMatrix,
  draw: drawMatrix,
  hands: { down: touchMatrix, move: moveMatrix, up: leaveMatrix, resting },
  longestStep: 0.2, // a slow frame must not hold up the beat
};

/** Rounds after which somebody has really listened. */
const VISIT = 15;

/**
 * A bar of light goes round over eight by eight squares, and those that are lit sound under it: each round, or now and then. When all of
 * it has been heard the ring closes, the squares turn into the windows of a house, and its people go to bed.
 */
export default function ToneMatrix(game: OpenGame) {
  const [asleep, setAsleep] = useState(false);
  const rounds = useRef(0);
  const onEvent = (event: MatrixEvent) => {
    answer(event);
    if (event.what === 'round' && newest.current.touches > 0 && ++rounds.current === VISIT) tell.complete();
    if (event.what === 'asleep') setAsleep(true);
    if (event.what === 'woken') setAsleep(false);
  };
  const { kept, newest, place, act, change, tell, stage, surface } = useToy(game, TONE_MATRIX, onEvent);
  const answer = useMatrixSounds(game, tell, kept.knobs, (late) => change(follow, late));

  const onTap = useCallback((at: number) => void act(nextState, at), [act]);
  const onKnob = useCallback((knob: number) => void act(tapKnob, knob), [act]);
  const onPage = useCallback((way: 1 | -1) => void act(showPage, way), [act]);

  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Squares {...kept} place={place} onTap={onTap} onKnob={onKnob} onPage={onPage} />}</Surface>
      {asleep ? <Onward say="All asleep but the cat." label="Wake them" onPress={() => act(wake)} /> : <Line>{wordsFor(kept)}</Line>}
    </Stage>
  );
}

function wordsFor({ touches, loops, at }: Kept) {
  if (touches === 0) return 'Tap squares to light them.';
  if (touches > 60) return;
  if (/[2-4]/.test(loops[at])) return 'More dots, fewer sounds. Tap to put it out.';
  if (touches >= 4) return 'Hold a square to hear it less often.';
}
