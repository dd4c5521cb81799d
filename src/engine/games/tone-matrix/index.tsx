import { useCallback, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../../shared/rest/useHeardAtOnce';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { freeMatrix, paintMatrix } from './art';
import { drawMatrix } from './draw';
import { placePlate } from './layout';
import { type Kept, NEW_KEPT, turnPage } from './loops';
import { Squares } from './Squares';
import {
  askPage,
  follow,
  layLoop,
  leaveMatrix,
  type MatrixEvent,
  moveMatrix,
  newMatrix,
  nextState,
  resting,
  stepMatrix,
  tapKnob,
  touchMatrix,
} from './sim';
import { MATRIX_SOUNDS, useMatrixSounds } from './sounds';

const HANDS = { down: touchMatrix, move: moveMatrix, up: leaveMatrix, resting };
/** Rounds after which somebody has really listened. */
const VISIT = 15;

/** A bar of light goes round over eight by eight squares, and those that are lit sound under it: each round, or now and then. */
export default function ToneMatrix(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, NEW_KEPT);
  const [kept, setKept] = useState(first);
  const newest = useRef(first);
  const rounds = useRef(0);
  const [returned, setReturned] = useState(false);
  useSounds(MATRIX_SOUNDS);

  const [place] = useState(() => placePlate(game, area)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintMatrix(dark, place, size), [dark, place]),
    freeMatrix,
  );

  const store = (next: Kept) => {
    newest.current = next;
    setKept(next);
    keep(next);
  };
  const answer = useMatrixSounds(game, tell, first.knobs, (late) => change(follow, late));

  const onEvent = (event: MatrixEvent) => {
    answer(event);
    const now = newest.current;
    if (event.what === 'keep') {
      const loops = now.loops.map((loop, at) => (at === now.at ? event.squares : loop));
      store({ ...now, loops, knobs: event.knobs, touches: now.touches + 1 });
    }
    if (event.what === 'page') {
      const next = turnPage(now, event.way);
      store(next);
      act(layLoop, next.loops, next.at);
    }
    if (event.what === 'round' && now.touches > first.touches && ++rounds.current === VISIT) complete();
    if (event.what === 'again') setReturned(true);
  };
  const make = () => newMatrix(place, host.reduce_motion, newest.current);
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { change, act, picture, gesture } = useRestingScene(make, stepMatrix, drawMatrix, hands, {
    art,
    paused,
    onEvent,
    longestStep: 0.2, // a slow frame must not hold up the beat
  });

  const onTap = useCallback(
    (at: number) => {
      act(nextState, at);
    },
    [act],
  );
  const onKnob = useCallback(
    (knob: number) => {
      act(tapKnob, knob);
    },
    [act],
  );
  const onPage = useCallback(
    (way: 1 | -1) => {
      act(askPage, way);
    },
    [act],
  );

  const { loops, at, knobs } = kept;
  return (
    <Stage game={game} ready={art !== undefined} portrait={(canvas) => art && drawMatrix(canvas, make(), area, art)}>
      <Surface gesture={gesture} picture={picture}>
        {art && (
          <Squares
            place={place}
            squares={loops[at]}
            knobs={knobs}
            loop={`${at + 1} of ${loops.length}`}
            onTap={onTap}
            onKnob={onKnob}
            onPage={onPage}
          />
        )}
      </Surface>
      <Line>{wordsFor(kept, returned)}</Line>
    </Stage>
  );
}

function wordsFor({ touches, loops, at }: Kept, returned: boolean) {
  if (touches === 0) return 'Tap squares to light them.';
  if (touches > 60) return;
  if (returned) return 'You have heard it all. It begins again.';
  if (/[2-4]/.test(loops[at])) return 'More dots, fewer sounds. Tap to put it out.';
  if (touches >= 4) return 'Hold a square to hear it less often.';
}
