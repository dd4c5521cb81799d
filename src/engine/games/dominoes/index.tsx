import { useCallback, useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useInterval } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Row } from '../../shared/words/Row';
import { Tool } from '../../shared/words/Tool';
import { drawTable, freeTable, paintTable, TONES } from './art';
import { downTable, fillGap, moveTable, nod, pushFirst, raise, setUp, takeBack, upTable } from './hands';
import { FOOT, placeTable, type TablePlace } from './places';
import { resting, stepTable, WAVE } from './sim';
import { DOMINO_SOUNDS, useAnswer } from './sounds';
import { type DominoEvent, FIRST, type Kept, newTable } from './stones';
import { beginningOf, labelFor, lineFor } from './words';

const DOMINOES = {
  sounds: DOMINO_SOUNDS,
  first: FIRST,
  place: placeTable,
  busy: ({ far, near }: TablePlace) => ({ top: far, bottom: near }),
  paint: paintTable,
  free: freeTable,
  make: (kept: Kept, place: ReturnType<typeof placeTable>) => newTable(kept, place),
  step: stepTable,
  draw: drawTable,
  hands: { down: downTable, move: moveTable, up: upTable, resting },
};

/** So long a line of words has the place below the plate for itself. */
const READ_MS = 7700;
/** So often the first one of the first line rocks, until somebody pushes it. */
const NODS_MS = 3500;
const NODS = 5;
/** So many of a new colour lie there for whoever comes back to a line. */
const MORE = 50;

const ACTIONS = {
  setUp: { name: 'setUp', label: 'Set up a line' },
  push: { name: 'push', label: 'Push the first one' },
  fill: { name: 'fill', label: 'Put in the missing one' },
  raise: { name: 'raise', label: 'Stand up the last one' },
};

/** A line that one draws, and that falls. What has fallen has scales, and sooner or later opens its eyes. */
export default function Dominoes(game: OpenGame) {
  const answer = useAnswer(game);
  const [line, setLine] = useState<string>();
  const [strokes, setStrokes] = useState(0);
  const [state, setState] = useState<'stands' | 'falls' | 'waits' | 'asks'>('stands');
  const onEvent = (event: DominoEvent) => {
    answer(event, tell);
    const { what } = event;
    if (what === 'waits' || what === 'asks') setState(what);
    if (what === 'stands') setStrokes(event.strokes);
    if (what === 'falls') setStrokes(0);
    if (what === 'gone' || what === 'risen') setState('stands');
    if (what === 'stands' || what === 'gone' || what === 'risen') keep({ day: dayKey() });
    if (what === 'end' && event.count >= WAVE) {
      tell.complete();
      tell.best({ score: event.count });
    }
    if (what === 'gone') setLine(undefined);
    const next = lineFor(event, newest.current);
    if (next) setLine(next);
  };
  const [later] = useState(() => (kept: Kept) => kept.stones.length >= WAVE && kept.day !== '' && kept.day !== dayKey());
  const { kept, keep, newest, place, act, tell, paused, stage, surface } = useToy(game, DOMINOES, onEvent);

  useEffect(() => {
    if (!stage.ready || !later(newest.current)) return;
    const tone = 1 + (newest.current.tone % (TONES.length - 1));
    keep({ spare: MORE, tone, day: dayKey() });
    act(
      (table, tone, more) => {
        'worklet';
        table.tone = tone;
        table.spare = more;
      },
      tone,
      MORE,
    );
    setLine('Your line still stands, and fifty more lie beside it.');
  }, [stage.ready, later, keep, newest, act]);

  useEffect(() => {
    if (!line) return;
    const timer = setTimeout(() => setLine(undefined), READ_MS);
    return () => clearTimeout(timer);
  }, [line]);

  const unpushed = kept.round === 0 && kept.stones.length >= WAVE && state === 'stands';
  const [nods, setNods] = useState(0);
  const nodsAgain = useCallback(() => {
    act(nod);
    setNods((before) => before + 1);
  }, [act]);
  useInterval(nodsAgain, unpushed && nods < NODS && stage.ready && !paused ? NODS_MS : null);

  const action =
    state === 'waits' ? ACTIONS.fill : state === 'asks' ? ACTIONS.raise : kept.stones.length > 1 ? ACTIONS.push : ACTIONS.setUp;
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={[action]}
        onAccessibilityAction={() => act({ fill: fillGap, raise, push: pushFirst, setUp }[action.name as keyof typeof ACTIONS])}
      />
      <Line>{line ?? (strokes ? undefined : beginningOf(kept))}</Line>
      {strokes > 0 && !line && (
        <Row top={place.near + 8} height={FOOT - 8}>
          <Tool icon="undo" label="Undo" ink={game.dark ? '#D3ECEA' : '#0D3335'} onPress={() => act(takeBack)} />
        </Row>
      )}
    </Stage>
  );
}
